#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// A ribbon grows with the word on it; a very long one shrinks, too.
class Ribbon final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Title;
  FIELDS(Component, Title)

  void OnLateUpdate() override;

 private:
  void Fit();

  std::string m_FittedText;
  float m_Width = 0, m_TitleWidth = 0, m_Radius = 0;  // as the template has them
};

}  // namespace game
