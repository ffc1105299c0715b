#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class RewardIconQuantityPair;
struct DivisionTierPrototype;

// What some of the places in a division of the older league bring, and where they lead.
class LbTierRewardWidget final : public engine::Component {
 public:
  void Init(const DivisionTierPrototype& tier);

  engine::Ref<engine::ui::Sprite> Trophy;
  engine::Ref<engine::Localizer> Division;
  engine::Ref<engine::ui::Label> RankLabel, MoveLabel;
  engine::Ref<engine::ui::Sprite> Chest;
  engine::Ref<RewardIconQuantityPair> Reward;
  FIELDS(Component, Trophy, Division, RankLabel, MoveLabel, Chest, Reward)
};

}  // namespace game
