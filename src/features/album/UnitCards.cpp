#include "features/album/UnitCards.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/UnitInventoryItem.h"
#include "ui/BaseItemCell.h"
#include "ui/StarComponent.h"

namespace game {

void ShowUnitCards(BaseItemCell& cell, const UnitPrototype& unit, int count) {
  cell.SetData(RewardData(ERewardType::HeroType, Units[unit.BaseUnitId()].IntBaseUnitId, 1));
  cell.Stars->SetData(0);
  cell.Count->SetText(count > 0 ? engine::Format("× {0}", count) : "");
}

void ShowCardCount(const UnitInventoryItem& card, engine::ui::Label& count, engine::ui::ProgressBar& bar) {
  const int cost = card.CalcEvolveCost();
  const bool isHighest = cost < 0;
  count.SetText(isHighest ? std::to_string(card.CardCount) : engine::Format("{0}/{1}", card.CardCount, cost));
  bar.SetValue(isHighest ? 1 : static_cast<float>(card.CardCount) / static_cast<float>(std::max(cost, 1)));
}

std::shared_ptr<HeroData> AsHero(const UnitInventoryItem& card) {
  const UnitPrototype& unit = *card.Prototype();
  return HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = unit.BaseUnitId(),
       .Level = std::clamp(PlayerData::Get().PlayerLevel(), 1, std::max(unit.MaxLevel, 1)),
       .Star = std::max(card.Rarity(), 1)});
}

}  // namespace game
