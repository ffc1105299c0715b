/*
 * Works out how far a card can rise for now, what that costs in gold, and why it may not rise. A
 * LevelUp copies the card's level and cap when it is made, so it must be made anew once the level
 * has changed. WhyNotRise looks at the cap first and at the gold second. TrainEvenly needs no
 * LevelUp: it changes the squad and the gold that it is given.
 */
#include "features/heroes/LevelUp.h"

#include "battle/sim/UnitPrototype.h"
#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "features/shop/NewShopDialog.h"
#include "features/shop/ShopGroupPrototype.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

constexpr int LOWEST_CAP = 25;  // the row of the system table

const HeroData* FindTeacher(Race race) {
  constexpr int teachesFrom = 11;
  const HeroData* teacher = nullptr;
  for (const auto& [uuid, card] : PlayerData::Get().HeroDic())
    if (card->UnitProto->Race == race && card->Star >= teachesFrom &&
        (!teacher || card->Star > teacher->Star))
      teacher = card.get();
  return teacher;
}

// With a teacher of the same race his highest level counts instead of the card's own, so a card
// can rise beyond its own MaxLevel.
int CapOf(const HeroData& card) {
  int playerLevel = PlayerData::Get().PlayerLevel();
  if (const HeroData* teacher = FindTeacher(card.UnitProto->Race))
    return std::min(playerLevel, teacher->MaxLevel());
  return std::min(LevelUp::CapAt(playerLevel), card.MaxLevel());
}

void OfferGold() {
  if (!UnLockManager::IsFunctionOpen(FunctionType::SHOP))
    return TipDialog::Show("UI/Knapsack/Upgrade/EarnGold");
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::GO, "UI/Knapsack/Upgrade/UpgradeLevelError",
      [] { DialogManager::PopDialog<NewShopDialog>()->SetData(GoldGroup); });
}

Refusal WhyAtCap(const HeroData& card, int cap) {
  constexpr int nextTier = 11;
  const UnitPrototype& unit = *card.UnitProto;
  const UnitPrototype* higher = FindUnitPrototype(&unit, std::max(unit.Rarity + 1, nextTier));
  const bool isPlayerTooLow = cap == PlayerData::Get().PlayerLevel();
  const bool isAtItsTop = card.Level >= card.MaxLevel();
  if (isAtItsTop && (!higher || higher->MaxLevel <= card.Level)) return "UI/Knapsack/Upgrade/Highest";
  // While the card is below its own top, or the player's level is the limit, the player has to
  // rise: a cap of 30 asks for level 31.
  if (!isAtItsTop || isPlayerTooLow) return {"Heroes/Details/OwnLevel", {{"Level", std::to_string(cap + 1)}}};
  // Here higher can't be null, as the first return has caught that case.
  return {"AVATAR_FRAME/starlevel",
          {{"Star", std::to_string(higher->Rarity)}, {"Level", std::to_string(higher->MaxLevel)}}};
}

// The first price pays for the step from level 1 to 2. Levels beyond the list cost its last entry:
// with three prices, level 5 pays prices[2].
int PriceAfter(int level, const std::vector<int>& prices) {
  return prices.empty() ? 0 : prices[std::clamp<size_t>(level, 1, prices.size()) - 1];
}

}  // namespace

LevelUp::LevelUp(const HeroData& card)
    : m_Level(card.Level), m_Cap(CapOf(card)), m_Prices(PricesOf(*card.UnitProto)) {}

int LevelUp::CapAt(int playerLevel) {
  return std::max(playerLevel, SystemPara(LOWEST_CAP));
}

const std::vector<int>& LevelUp::PricesOf(const UnitPrototype& unit) {
  switch (unit.UnitType) {
    case UnitType::Hero:
      return CostDatas["UpgradeHero"].cost;
    case UnitType::Tower:
      return CostDatas["UpgradeTower"].cost;
    default:
      return CostDatas["UpgradeMinion"].cost;
  }
}

bool LevelUp::IsNews(const HeroData& card) {
  return SettingUtil::GetNewLevelUp(std::to_string(card.Uuid)) == 0 && !LevelUp(card).IsAtCap();
}

void LevelUp::MarkAsSeen(const HeroData& card) {
  SettingUtil::SetNewLevelUp(std::to_string(card.Uuid), 1);
}

// At level 22 with a cap of 25, a tap for ten buys 3. At the cap it still answers 1, so IsAtCap
// has to be asked separately.
int LevelUp::Steps(bool isTen) const {
  return isTen ? std::clamp(m_Cap - m_Level, 1, 10) : 1;
}

int64_t LevelUp::Price(int steps) const {
  int64_t price = 0;
  for (int level = m_Level; level < m_Level + steps; ++level) price += PriceAfter(level, m_Prices);
  return price;
}

int LevelUp::Affordable(int steps) const {
  int64_t gold = PlayerData::Get().GetAmount(PlayerDataKey::Gold);
  while (steps > 0 && Price(steps) > gold) --steps;
  return steps;
}

Refusal LevelUp::WhyNotRise(const HeroData& card) {
  const LevelUp next(card);
  if (next.IsAtCap()) return WhyAtCap(card, next.Cap());
  return next.Affordable(1) > 0 ? Refusal() : Refusal(&OfferGold);
}

int LevelUp::TrainEvenly(std::vector<Pupil>& squad, int64_t& gold) {
  for (int levels = 0;; ++levels) {
    Pupil* lowest = nullptr;
    // Of equal levels the first in the squad goes first: from levels 3 and 5, the first pupil
    // reaches 6 before the second does.
    for (Pupil& pupil : squad)
      if (pupil.Level < pupil.Cap && (!lowest || pupil.Level < lowest->Level)) lowest = &pupil;
    if (!lowest) return levels;
    const int price = PriceAfter(lowest->Level, lowest->Prices);
    // Ends here even if a pupil with a higher level had a cheaper step, since only the lowest may
    // be served.
    if (price > gold) return levels;
    gold -= price;
    ++lowest->Level;
  }
}

}  // namespace game
