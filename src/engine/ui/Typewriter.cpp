/*
 * Counts letters up in OnUpdate and has the label rebuilt, whereupon HideRest makes the vertices
 * of the remaining letters transparent. The label keeps its full layout, so nothing shifts as
 * letters appear.
 */
#include "engine/ui/Typewriter.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"

namespace engine::ui {

REGISTER(Typewriter)

void Typewriter::Restart() {
  m_Shown = 0;
  m_IsRunning = true;
  if (auto* label = Find<Label>()) label->MarkChanged();
}

void Typewriter::Finish() {
  if (!m_IsRunning) return;
  m_IsRunning = false;
  if (auto* label = Find<Label>()) label->MarkChanged();
  OnFinished();
}

void Typewriter::OnEnable() {
  auto* label = Find<Label>();
  if (!label) return;
  label->OnPostFill += Bind<&Typewriter::HideRest>(this);
  label->MarkChanged();
}

void Typewriter::OnDisable() {
  auto* label = Find<Label>();
  if (!label) return;
  label->OnPostFill -= Bind<&Typewriter::HideRest>(this);
  label->MarkChanged();
}

void Typewriter::OnUpdate() {
  if (!m_IsRunning) return;
  int before = static_cast<int>(m_Shown);
  m_Shown += LettersInSecond * (IgnoreTimeScale ? Clock::RealFrameTime() : Clock::FrameTime());
  // Rebuilds only for a whole new letter: at 20 a second, a frame of 0.02 seconds adds 0.4.
  if (static_cast<int>(m_Shown) == before) return;
  if (auto* label = Find<Label>()) label->MarkChanged();
  // The count is -1 until the label was first filled, and so cannot end the run early.
  if (m_Letters >= 0 && m_Shown >= static_cast<float>(m_Letters)) Finish();
}

void Typewriter::HideRest(Widget*, std::vector<Vertex>& vertices) {
  m_Letters = static_cast<int>(vertices.size() / 4);
  if (!m_IsRunning) return;
  // Four vertices make a letter: at 2.7 shown, hiding starts at vertex 8.
  for (size_t i = static_cast<size_t>(m_Shown) * 4; i < vertices.size(); ++i) vertices[i].Color.A = 0;
}

}  // namespace engine::ui
