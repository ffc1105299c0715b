#include "features/bag/RoomInBag.h"

#include "features/bag/BuyKnapsackCountDialog.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/TipDialog.h"

namespace game {

bool HasRoomInBag(int cards) {
  if (cards == 0 || PlayerData::Get().HasEnoughHeroBagCount(cards)) return true;
  if (BuyKnapsackCountDialog::ExtensionsLeft() > 0) BuyKnapsackCountDialog::Open();
  TipDialog::Refuse("UI/Knapsack/BagFull");
  return false;
}

bool HasRoomInBag(const std::vector<RewardData>& rewards) {
  auto isCard = [](const RewardData& reward) {
    return reward.RewardType == ERewardType::HeroType || reward.RewardType == ERewardType::TailorUnit;
  };
  return HasRoomInBag(static_cast<int>(std::ranges::count_if(rewards, isCard)));
}

}  // namespace game
