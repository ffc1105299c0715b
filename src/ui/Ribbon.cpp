/*
 * After the updates of a frame, checks whether the title has changed since the last fit, and if so
 * sizes title, ribbon and arc anew from the template's measures.
 */
#include "ui/Ribbon.h"

#include "engine/core/Class.h"
#include "engine/ui/Bend.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

namespace game {

void Ribbon::OnLateUpdate() {
  if (m_FittedText != Title->Text()) Fit();
}

void Ribbon::Fit() {
  constexpr float longest = 1.3f;
  m_FittedText = Title->Text();
  auto* ribbon = Get<engine::ui::Sprite>();
  auto* bend = Title->Get<engine::ui::Bend>();
  // Read once, before the first resize, so that later stretches don't pile up.
  if (m_Width == 0) {
    m_Width = ribbon->Width();
    m_TitleWidth = Title->Width();
    m_Radius = bend->Radius;
  }
  Title->SetSize(m_TitleWidth, Title->Height());
  // Measured at the template's width: a font of 40 laid out at 32 wants 1.25 times the width.
  // Beyond 1.3 the text stays smaller instead.
  const float wanted = Title->FontSize() / Title->Layout().FontSize();
  const float stretch = std::min(wanted, longest);
  Title->SetSize(m_TitleWidth * stretch, Title->Height());
  ribbon->SetSize(m_Width * stretch, ribbon->Height());
  bend->Radius = m_Radius * stretch * stretch;  // an arc that is pulled wide gets flat
}

REGISTER(Ribbon)

}  // namespace game
