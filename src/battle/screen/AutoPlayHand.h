#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

struct AutoPlayEvent;

// While the player's army plays by itself, a hand taps the buttons that it uses.
class AutoPlayHand final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Hand;
  FIELDS(Component, Hand)

  void OnStart() override;

 private:
  void OnPlayed(const AutoPlayEvent& event);
  engine::Routine Tap(engine::Vector3 place);

  int m_Taps = 0;
};

}  // namespace game
