/*
 * Holds the rules for a card's next star: which helper fits which place, whether the card may
 * rise, and whether it is taken elsewhere. The row is that of the star to come, so a card with 5
 * stars reads row 6. An instance refers to the card without owning it, so the card must outlive
 * it. The constructor expects that row to exist; CanRise tells beforehand.
 */
#include "features/heroes/StarUp.h"

#include "battle/sim/UnitPrototype.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/UpgradeStarPrototype.h"

namespace game {

StarUp::StarUp(const HeroData& raised) : m_Raised(raised), m_Row(UpgradeStarDatas[raised.Star + 1]) {}

int StarUp::StarAt(int place) const {
  return place == 0 ? m_Row.SameUnitStar : place == 1 ? m_Row.SameCamp1Star : m_Row.SameCamp2Star;
}

bool StarUp::Fits(const HeroData& helper, int place) const {
  const UnitPrototype &own = *m_Raised.UnitProto, &other = *helper.UnitProto;
  // The star must match exactly: where 5 is asked for, a card with 6 doesn't fit either.
  if (helper.Uuid == m_Raised.Uuid || StarAt(place) == 0 || helper.Star != StarAt(place)) return false;
  return place == 0 ? other.BaseUnitId() == own.BaseUnitId()
                    : other.Race == own.Race && other.Quality <= own.Quality;
}

Refusal StarUp::WhyNotRise(const HeroData& card, int playerLevel) {
  const UpgradeStarPrototype* row = UpgradeStarDatas.Find(card.Star + 1);
  // The row must be tested first, as the lines below read it.
  if (!row || card.UnitProto->CanEvolve == 0) return "UI/Knapsack/Upgrade/Highest";
  // An empty refusal means that the card may rise; CanRise relies on that.
  if (playerLevel >= row->NeedPlayerLevel) return {};
  return {"UpgradeStar/NeedPlayerLevel",
          {{"Level", std::to_string(row->NeedPlayerLevel)}, {"Star", std::to_string(row->Id)}}};
}

bool StarUp::CanRise(const HeroData& card) {
  return !WhyNotRise(card, PlayerData::Get().PlayerLevel());
}

bool StarUp::IsBusy(const HeroData& card) {
  using enum HeroOccupyType;
  PlayerData& player = PlayerData::Get();
  constexpr int mainSquad = 1;
  if (card.IsLock || player.GetSquadIndex(card.Uuid) == mainSquad) return true;
  return std::ranges::any_of(
      std::initializer_list<HeroOccupyType>{AirShip, OfferReward, Formation_JingJiChangFangyu,
                                            Formation_ZhanXingTa, Formation_GuildPvp},
      [&](HeroOccupyType type) { return HeroOccupation::IsBusy(type, player, card.Uuid); });
}

}  // namespace game
