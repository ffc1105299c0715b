/*
 * Shows cards of a unit on a reward cell, with the player's own stock of them below, and turns a
 * card into hero data for other screens. ShowUnitCards fills the cell and hands the unit to a
 * RewardUnitComponent, which looks it up in the inventory at each refresh and draws the numbers
 * through ShowCardCount.
 */
#include "features/album/UnitCards.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/UnitInventory.h"
#include "ui/BaseItemCell.h"
#include "ui/Refreshed.h"
#include "ui/StarComponent.h"

namespace game {

namespace {

// What the player has of a unit, below a cell that shows some of its cards.
class RewardUnitComponent final : public Refreshed {
 public:
  engine::Ref<engine::ui::Label> CardCountLabel;
  engine::Ref<engine::ui::ProgressBar> CardCountBar;
  FIELDS(Refreshed, CardCountLabel, CardCountBar)

  void Init(const UnitPrototype& unit) {
    m_Unit = &unit;
    Refresh();
  }
  void Refresh() override {
    if (!m_Unit) return;
    const auto own = PlayerData::Get().Record<UnitInventory>().FindUnit(m_Unit->BaseUnitId());
    // Stands in for a unit that the inventory lacks, as a locked card with a count of 0. It is
    // declared here because the reference below may point to it until the end of the method.
    UnitInventoryItem none(m_Unit->BaseUnitPrototype(), 0);
    none.CardLocked = true;
    const UnitInventoryItem& card = own ? *own : none;
    ShowCardCount(card, card.CardCount, *CardCountLabel, *CardCountBar);
    const auto* cell = Host()->Parent()->Get<BaseItemCell>();
    cell->Stars->SetData(card.Rarity());
    cell->UpTip->SetActive(card.CanUnlock(false) || card.CanEvolve(false));
  }

 private:
  const UnitPrototype* m_Unit = nullptr;
};

REGISTER(RewardUnitComponent)

}  // namespace

void ShowUnitCards(BaseItemCell& cell, const UnitPrototype& unit, int count) {
  cell.SetData(RewardData(ERewardType::HeroType, Units[unit.BaseUnitId()].IntBaseUnitId, 1));
  cell.Count->SetText(count > 0 ? engine::Format("× {0}", count) : "");
  auto* own = cell.Host()->FindInTree<RewardUnitComponent>();
  // A cell that is used again keeps its child and only gets the new unit.
  if (!own) own = engine::Instantiate("Gallery/OwnCards", cell.Host())->Get<RewardUnitComponent>();
  own->Init(unit);
}

void ShowCardCount(const UnitInventoryItem& card, int cards, engine::ui::Label& count,
                   engine::ui::ProgressBar& bar) {
  const int cost = card.CalcEvolveCost();
  const bool isHighest = cost < 0;
  count.SetText(isHighest ? std::to_string(cards) : engine::Format("{0}/{1}", cards, cost));
  // 3 cards at a cost of 10 read "3/10" and fill 0.3 of the bar. A negative cost means there is no
  // next star, so the bar is full; a cost of 0 counts as 1 to avoid a division by zero.
  bar.SetValue(isHighest ? 1 : static_cast<float>(cards) / static_cast<float>(std::max(cost, 1)));
}

std::shared_ptr<HeroData> AsHero(const UnitInventoryItem& card) {
  const UnitPrototype& unit = *card.Prototype();
  // The inner max keeps the upper bound at 1 or more, as clamp requires. Player level 12 with a
  // MaxLevel of 10 gives 10.
  return HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = unit.BaseUnitId(),
       .Level = std::clamp(PlayerData::Get().PlayerLevel(), 1, std::max(unit.MaxLevel, 1)),
       .Star = std::max(card.Rarity(), 1)});
}

}  // namespace game
