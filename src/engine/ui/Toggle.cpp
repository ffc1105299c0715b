/*
 * Keeps a value that is on or off, fades the mark to match and tells listeners about changes; only
 * clicks make a sound.
 */
#include "engine/ui/Toggle.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/ui/TweenWidget.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(Toggle)

void Toggle::OnCreate() {
  if (Mark) Mark->SetAlpha(m_Value);
}

void Toggle::SetValue(bool value) {
  if (m_Value == value) return;
  m_Value = value;
  // IsOn asks about the component, not the value: while that is off, the fade gets no time.
  if (Mark) TweenAlpha::Begin(Mark->Host(), IsOn() ? 0.15f : 0, value);
  OnChange(value);
  CallAll(this, Calls, value);
}

void Toggle::Click() {
  if (!IsOn()) return;
  // Still the old value, so one that is on plays OffSound.
  PlaySound(m_Value ? OffSound : OnSound);
  SetValue(!m_Value);
}

}  // namespace engine::ui
