#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// How fast the player watches: the speeds of the setting "GameSpeeds", one after the other. The faster ones
// need a privilege.
class SpeedToggleWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Label;
  FIELDS(Component, Label)

  // The one with which battles begin: what the player chose last, if he may.
  static int FirstLevel();
  // The faster ones have to be earned.
  static bool IsFasterAllowed();

  void OnStart() override;
  // Back to that one.
  void Reset();
  void OnClick();
  METHODS(Component, OnClick)

 private:
  void Apply(size_t level);

  size_t m_Level = 0;
};

}  // namespace game
