#include "features/bag/RoomInBag.h"

#include "features/bag/BuyKnapsackCountDialog.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "ui/TipDialog.h"

namespace game {

Refusal WhyNoRoomInBag(int cards) {
  if (cards == 0 || PlayerData::Get().HasEnoughHeroBagCount(cards)) return {};
  return engine::Callback<>([] {
    if (BuyKnapsackCountDialog::ExtensionsLeft() > 0) BuyKnapsackCountDialog::Open();
    TipDialog::Refuse("UI/Knapsack/BagFull");
  });
}

Refusal WhyNoRoomInBag(const std::vector<RewardData>& rewards, int times) {
  int64_t cards = 0;
  for (const RewardData& reward : rewards)
    if (reward.RewardType == ERewardType::HeroType || reward.RewardType == ERewardType::TailorUnit)
      cards += std::max<int64_t>(reward.Count, 1);
  return WhyNoRoomInBag(static_cast<int>(cards) * times);
}

}  // namespace game
