/*
 * Finds out who holds a place in a war city, whether it may be attacked and which cards fight
 * there. A guard's cards are built from the design tables, those of any other place from the
 * server's message.
 */
#include "features/guildwar/Defenders.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/MonsterCards.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "foundation/TimeUtils.h"
#include "guildModel.pb.h"
#include "model/HeroData.h"

namespace game {

const GvGNPCPrototype* FindGuard(const ::DefenseFormation& place) {
  // The uid is a guard's row ID only for this type, so the type is tested first; the uid of a
  // squad must not be looked up here.
  return place.type() == Defender::Guard ? GvGNPCDatas.Find(static_cast<int>(place.uid())) : nullptr;
}

bool IsEmbattled(const ::DefenseFormation& place) {
  return TimeUtils::IsAhead(place.battlelockendtime());
}

Refusal WhyNotAttack(int cityId, const ::DefenseFormation& place) {
  const GuildPvPManager& war = GuildPvPManager::Get();
  // The first reason found is the one told: the stage of the war, then the city, then the place
  // itself.
  if (war.IsPrepareStage()) return "Gvg/Battle/BattleErrorTips";
  if (war.GetGuildCityData(cityId).CityState() == GuildCityData::Shut) return "Error/189";
  return IsEmbattled(place) ? "Error/193" : "";
}

// The stars begin with the tower, the equipment ends with it.
static MonsterCards CardsOf(const GvGNPCPrototype& guard) {
  const PvEBattlePrototype& battle = PvEBattles[guard.BattleID];
  const std::string* units[] = {&battle.Unit01, &battle.Unit02, &battle.Unit03,
                                &battle.Unit04, &battle.Hero,   &battle.Tower};
  MonsterCards cards{{}, guard.EquipID, guard.EquipLevel, guard.NPCRelicID};
  for (size_t i = 0; i < std::size(units); ++i) {
    // Stars are shifted by one slot: the tower, at i = 5, gets (5 + 1) % 6 = 0, and Unit01 gets 1.
    // A slot beyond the end of BattleStars counts as one star.
    const size_t star = (i + 1) % std::size(units);
    cards.Enemies.push_back(
        {*units[i], guard.BattleLevel, star < guard.BattleStars.size() ? guard.BattleStars[star] : 1});
  }
  return cards;
}

std::vector<std::shared_ptr<HeroData>> CardsIn(const ::DefenseFormation& place) {
  if (const GvGNPCPrototype* guard = FindGuard(place)) return CardsOf(*guard).Make();
  // Built once and shared by all cards of the squad.
  const auto relics = std::make_shared<const RelicSuits>(BuildRelicSuits(place.relic()));
  std::vector<std::shared_ptr<HeroData>> cards;
  for (const ::BattleHero& card : place.hero())
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(card, relics));
  return cards;
}

}  // namespace game
