#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class TagUIController;

// A reward as an icon and its amount, side by side in the middle: the rows of quests, chests and results.
//   pair->Init("gold", 150, "", 2);
//   StartRoutine(pair->PlayAnimAndUpdateReward());  // counts up to 300
class RewardIconQuantityPair final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> QuantityLabel;
  engine::Ref<TagUIController> Race, Quality;  // of a unit
  float AutoArrangeSpace = 20;                 // between icon and amount
  FIELDS(Component, Icon, QuantityLabel, Race, Quality, AutoArrangeSpace)

  // "xp", "vp", "gold", "gem", "energy" (below 0 it is filled up), "card", "chest", or "unit" with its id.
  void Init(const std::string& rewardType, int64_t rewardAmount, const std::string& rewardArg = "",
            float multiplier = 1, float displayMultiplier = 1);
  // In two seconds, from the amount with the multiplier that is displayed to that with the real one.
  engine::Routine PlayAnimAndUpdateReward();

 private:
  void Show(const std::string& quantity);

  int64_t m_RewardAmount = 0;
  float m_Multiplier = 1, m_DisplayMultiplier = 1;
};

}  // namespace game
