#pragma once

#include "ui/ResTopItem.h"

namespace game {

class Countdown;

// The player's stamina, with its limit, and the time until the next point comes.
class EnergyHudWidget final : public ResTopItem {
 public:
  engine::Ref<engine::SceneObject> CountDownNode;
  engine::Ref<Countdown> CountDownLb;
  FIELDS(ResTopItem, CountDownNode, CountDownLb)

  void OnUpdate() override;

 private:
  std::string TextOf(int64_t amount) const override;
  void ShowCountDown();

  int m_Limit = 0;
  int64_t m_NextPoint = 0;
};

}  // namespace game
