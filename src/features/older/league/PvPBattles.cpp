/*
 * Makes the older league a BattleMode, registered by the constant at the end. An opponent is
 * identified by his place in PvPBattles, counted from 1, which IdOf and FindRow convert both ways.
 * The score lives in PvPTracking: Begin creates it, Progress shows its total during the battle,
 * and Update adds that total to the player's points.
 */
#include "features/older/league/PvPBattles.h"

#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleWinDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPLoseDialog.h"
#include "features/older/league/PvPScore.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/league/SearchingOpponentDialog.h"
#include "features/relics/MonsterRelics.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"
#include "ui/Toast.h"

namespace game {

BattleId IdOf(const PvPBattlePrototype& opponent) {
  // Compares addresses, so the opponent must be a row of the table itself; a copy would never
  // match and the search would run past the end. The third row gives StageId 3.
  int place = 1;
  while (&PvPBattles.At(place - 1) != &opponent) ++place;
  return {.Type = LeagueType, .StageId = place};
}

std::vector<std::shared_ptr<HeroData>> CardsOf(const ArmyPrototype& army) {
  std::vector<std::shared_ptr<HeroData>> cards;
  auto add = [&](const std::string& id, int level) {
    // An id without a unit gives no card, so an index in the result doesn't tell the place in the
    // army.
    if (const UnitPrototype* unit = Units.Find(id))
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = unit->BaseUnitId(), .Level = level, .Star = unit->Rarity, .Relics = NoRelics()}));
  };
  add(army.TowerUnit, army.TowerLevel);
  add(army.HeroUnit, army.HeroLevel);
  for (size_t i = 0; i < army.Units.size(); ++i) add(army.Units[i], army.UnitLevels[i]);
  return cards;
}

namespace {

PvPTracking& Tracking() {
  return PlayerData::Get().Record<PvPTracking>();
}

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  // StageId 3 is the row at index 2; 0 or a number beyond the size gives null.
  return id.StageId >= 1 && id.StageId <= PvPBattles.Size() ? &PvPBattles.At(id.StageId - 1) : nullptr;
}

void Begin(const BattleId&, ArmySupport&, ArmySupport&) {
  Tracking().Reset();
  // Set after Reset, so the battle starts with a new score whatever Reset clears.
  Tracking().Score = std::make_shared<PvPScore>();
}

void Update(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  Tracking().UpdateWinStreak(report.iswin());
  // Needs the score that Begin made. The points are added after a defeat as well; here only the
  // streak depends on the outcome.
  const int points = Tracking().Score->Total();
  Tracking().AddPoints(points);
  if (points > 0) ToastUtils::SendVPReceived(points);
}

void ShowEnd(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  if (report.iswin())
    DialogManager::QueueDialog<BattleWinDialog>()->SetData(report.battleupdate(), {});
  else
    DialogManager::QueueDialog<PvPLoseDialog>();
}

// Enemies dereferences the row, so its id must lie within the table. Return opens the search
// again, which leads the player on to his next opponent.
const BattleMode league(
    LeagueType, {.Rules = {.Row = &FindRow},
                 .Title = [](const BattleId&) -> std::string { return "Arena/Title"; },
                 .Enemies = [](const BattleId& id) { return CardsOf(*FindRow(id)->EnemyArmyPrototype); },
                 .IsPractice = true,
                 .Difficulty = [](const BattleId&) { return Tracking().SmartDifficulty(); },
                 .Prepare = &Begin,
                 .Progress = [] { return engine::Format("{0:N0}", Tracking().Score->Total()); },
                 .End = &Update,
                 .ShowEnd = &ShowEnd,
                 .Return = [](const BattleId&) { DialogManager::QueueDialog<SearchingOpponentDialog>(); }});

}  // namespace

}  // namespace game
