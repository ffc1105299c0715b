/*
 * Runs the player changes one after another on a single player and checks that each either
 * happens, with its effect in the matching record, or returns false. The order matters, because
 * later calls build on what earlier ones left: purses, cards, slots and battles carry over from
 * line to line. Several changes are tried both before and after their condition is met.
 */
#include "features/older/PlayerChanges.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/ResourceType.h"
#include "features/older/PlayerResources.h"
#include "features/older/league/PvPTracking.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "features/oldmaps/GateRewards.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/MapUtils.h"
#include "features/oldmaps/TrainTracking.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "testing/MainScreenTest.h"

namespace game {
namespace {

using PlayerChangesTest = MainScreenTest;

TEST_F(PlayerChangesTest, EachHappensOrIsRefused) {
  MayDiffer.insert({"level"});
  PlayerData& player = PlayerData::Get();
  player.SetPlayerLevel(20, 0);

  auto& purses = player.Record<PlayerResourceHandler>();
  EXPECT_TRUE(GrantFreeResourceChange.Execute(ResourceType::gold, 50));
  EXPECT_TRUE(GrantPaidResourceChange.Execute(ResourceType::gold, 20));
  EXPECT_FALSE(GrantFreeResourceChange.Execute(ResourceType::energy, 50));
  EXPECT_TRUE(SpendResourceChange.Execute(ResourceType::gold, 30));
  // 50 free and 20 paid gold less 30 leaves 40, so 41 is just one too many. The refused call must
  // also stay out of the spending history checked below.
  EXPECT_FALSE(SpendResourceChange.Execute(ResourceType::gold, 41));
  EXPECT_FALSE(SpendResourceChange.Execute(ResourceType::energy, 1));
  EXPECT_EQ(purses.GetCurrentResourceAmount(ResourceType::gold), 40);
  auto& history = player.Record<PlayerHistoryTracking>();
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::GoldSpend), 30);

  const UnitPrototype& oda = Units["oda_01"];
  EXPECT_TRUE(GrantUnitCardsToPlayerChange.Execute(oda, 5));
  EXPECT_TRUE(SpendUnitCardChange.Execute(oda, 3));
  // 5 cards less 3 leaves 2, so a second 3 is refused and takes nothing, not even the 2.
  EXPECT_FALSE(SpendUnitCardChange.Execute(oda, 3));
  const auto card = player.Record<UnitInventory>().FindUnit("oda_01");
  EXPECT_EQ(card->CardCount, 2);
  // Fatigue that would not run out by itself, so only the accepted energy change can have ended
  // it.
  card->FatigueEnds = std::numeric_limits<int64_t>::max();
  EXPECT_FALSE(GrantEnergyChange.Execute(3));
  EXPECT_TRUE(GrantEnergyChange.Execute(-1));
  EXPECT_FALSE(card->IsFatigued());
  EXPECT_TRUE(ModifyLivesChange.Execute(2));
  EXPECT_FALSE(ModifyLivesChange.Execute(-3));

  EXPECT_TRUE(AddSquadSlotChange.Execute(1));
  EXPECT_FALSE(AddSquadSlotChange.Execute(1)) << "he has it";
  // A reference into the player's own slots: the changes below act on the stored slot, which must
  // be added before a squad can be assigned to it.
  TrainSlotData& bench = player.Record<TrainTracking>().Slots.at(1);
  EXPECT_FALSE(AssignTrainingChange.Execute(bench, 0)) << "it is locked";
  EXPECT_TRUE(AddTrainingSlotChange.Execute(bench));
  EXPECT_TRUE(AssignTrainingChange.Execute(bench, 0));
  EXPECT_TRUE(ForceTrainingCompleteChange.Execute(bench));
  EXPECT_EQ(bench.State, TrainingState::Complete);

  GameConfig::Change().Races.EnabledRaces = {"human", "orc"};
  MapUtils::CheckMaps();
  auto& maps = player.Record<MapTracking>();
  // The maps are checked under the new races first; only then is the current gate prepared and are
  // the ids read.
  GateRewards::Prepare(*maps.CurrentGate());
  const MapId gate = maps.CurrentGate()->MapId, map = maps.Maps.front().Id;
  EXPECT_FALSE(MarkMapRewardClaimedChange.Execute(map));
  EXPECT_FALSE(MarkGateObjectiveClaimedChange.Execute(gate, GateObjective::Victory));
  // The first flag alone, the victory, is enough for both rewards refused above.
  for (BattleSave* battle : maps.Battles()) battle->UpdateBattleObjectives(true, false, false);
  EXPECT_TRUE(MarkMapRewardClaimedChange.Execute(map));
  EXPECT_TRUE(MarkGateObjectiveClaimedChange.Execute(gate, GateObjective::Victory));
  EXPECT_FALSE(MarkGateObjectiveClaimedChange.Execute(gate, GateObjective::Victory)) << "only once";
  EXPECT_TRUE(PvEBattleWonChange.Execute(*maps.Battles().front()));
  EXPECT_EQ(maps.Battles().front()->TimesWon, 1);

  EXPECT_TRUE(UpdateLeagueScoreChange.Execute(120));
  EXPECT_EQ(player.Record<PvPTracking>().PointsOfWeek(), 120);
  EXPECT_TRUE(ResetLeagueScoreChange.Execute());
  EXPECT_EQ(player.Record<PvPTracking>().PointsOfWeek(), 0);
  EXPECT_TRUE(MarkOBStepCompleteChange.Execute("Army Intro"));
  EXPECT_TRUE(player.Record<OnboardTracking>().IsStepComplete("Army Intro"));
  EXPECT_TRUE(MarkDailyRewardClaimedChange.Execute());
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::TotalDailyRewardsClaimed), 1);
  // Starts from 7, so that the reset to 0 by the level up can be seen.
  history.SetTrackedInfo(TrackedInfoKey::BattlePlayedBeforeLevelUp, 7);
  EXPECT_TRUE(PlayerLevelUpChange.Execute());
  EXPECT_EQ(history.GetTrackedInfo(TrackedInfoKey::BattlePlayedBeforeLevelUp), 0);
  // Same level, but with 1 in place of 0 as the second value, and the level up is refused.
  player.SetPlayerLevel(20, 1);
  EXPECT_FALSE(PlayerLevelUpChange.Execute());

  // These share one type, so a single loop can show that each of them refuses even an amount of 1.
  for (const auto* change :
       {&ModifyXPChange, &SpendEnergyChange, &ModifyBattleXPChange, &ModifySPChange, &ResetBattleLevel})
    EXPECT_FALSE(change->Execute(1));
}

}  // namespace
}  // namespace game
