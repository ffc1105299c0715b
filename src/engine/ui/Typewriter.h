#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Geometry.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Widget;

// Reveals the label on the same object letter by letter.
class Typewriter : public Component {
 public:
  float LettersInSecond = 20;
  bool IgnoreTimeScale = true;
  Event<> OnFinished;
  FIELDS(Component, LettersInSecond, IgnoreTimeScale)

  // From the first letter again.
  void Restart();
  // Shows the whole text now.
  void Finish();
  bool IsRunning() const { return m_IsRunning; }

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

 private:
  void HideRest(Widget* label, std::vector<Vertex>& vertices);

  bool m_IsRunning = true;
  float m_Shown = 0;   // letters
  int m_Letters = -1;  // of the text, as last drawn
};

}  // namespace engine::ui
