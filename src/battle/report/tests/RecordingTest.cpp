/*
 * Checks that recordings play out the same, in two ways. The first test plays stored files and
 * compares the whole text, with state and course. The second fills the tables, stages battles of
 * four types with many kinds of support, and compares a recording with one taken after its replay.
 * Both use the Stage of the fixture and clean it up before the next battle is built from a
 * recording.
 */
#include "battle/report/BattleRecording.h"
#include "battle/sim/BuffPrototype.h"
#include "battle/sim/GuildTechLevelPrototype.h"
#include "battle/sim/GvGAuraPrototype.h"
#include "battle/sim/RelicAbilityPrototype.h"
#include "battle/sim/RelicStarAblityPrototype.h"
#include "battle/sim/RougeBuffPrototype.h"
#include "engine/io/Files.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "model.pb.h"
#include "model/RelicPrototype.h"
#include "model/RelicSuitData.h"
#include "model/RelicSuitPrototype.h"
#include "model/UnitInventoryItem.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

using RecordingTest = BattleTest;

// Each file beside this one is a battle, with its end and a hash of all steps until then: whatever the
// compiler makes of the rules, and whatever the process did before, they are the same. When rules or tables
// were changed on purpose:
//   TAKE_NEW_ENDS=1 ./test battle/report
TEST_F(RecordingTest, EachBattleComesToItsEndAgain) {
  const std::string folder = "src/battle/report/tests/recordings/";
  std::vector<std::string> names = engine::Files::List(folder);
  // With an empty folder the loop would check nothing and the test would pass.
  ASSERT_FALSE(names.empty());
  for (const std::string& name : names) {
    // Play starts from the file alone, so its Write has to give back each character of it, down to
    // the newline at the end.
    BattleRecording played = BattleRecording::Read(engine::Files::Read(folder + name)).Play();
    if (std::getenv("TAKE_NEW_ENDS"))
      engine::Files::Write(folder + name, played.Write());
    else
      EXPECT_EQ(played.Write(), engine::Files::Read(folder + name)) << name;
    Stage.Cleanup();
  }
}

TEST_F(RecordingTest, WhateverDecidesABattleIsRecorded) {
  // The rows below are tied to the support further down: the relic there belongs to suit 1 and has
  // quality 3, which reaches the three stars that ability 1 asks for, and the guild tech {4, 2} is
  // matched by techId and techLevel, not by the row's id.
  Fill(RelicSuitDatas, R"({"id": 1, "suitnum": 2})");
  Fill(RelicDatas, R"({"id": 10103, "suit": 1, "quality": 3})");
  Fill(RelicStarAblityDatas, R"({"id": 1, "suitid": 1, "requiredStars": 3, "ability": [1]})");
  Fill(RelicAbilityDatas, R"({"id": 1, "type": 9, "para": [1, 2, 500]})");
  Fill(GuildTechLevelPrototypeDatas, R"({"id": 1, "techId": 4, "techLevel": 2, "type": 10, "param": [200]})");
  Fill(GvGAuraDatas, R"({"id": 1, "Type": 1, "Params": [2, 50]})");
  Fill(RougeBuffPrototypeDatas, R"({"id": 1, "activeType": 1, "buffType": 5, "buffPara": ["1", "100"]})");
  Fill(BuffDatas, R"({"Id": 1, "Type": 5, "EffectCamp": [0], "EffectArmy": [2], "EffecUnitType": [3],
    "DrutionTime": 1, "FSMPath": "Cold/DEBUFF_Freeze.template"})");
  // The arena leads to its battle by name: id 1 points to "ring", the row filled next.
  Fill(ArenaDatas, R"({"id": 1, "battleStage": "ring"})");
  Fill(ArenaPvPBattleDatas, R"({"id": "ring", "stage": "low-crossing", "enemyAi": "steady"})");
  Fill(EndLessModeDatas, R"({"id": 1, "stage": "low-crossing", "enemyAi": "steady", "limitTime": 300,
    "totalWaves": 10})");
  Fill(GuildBossPrototypeDatas, R"({"id": 1, "stage": "low-crossing", "enemyAi": "steady"})");

  for (const BattleId& id : {BattleId{BattleType::Story, 1, 2, 3}, BattleId{BattleType::Arena, 1},
                             BattleId{BattleType::Endless}, BattleId{BattleType::GuildBoss}}) {
    Id = id;
    Messages<::RelicInfo> relics;
    ::RelicInfo& relic = *relics.Add();
    relic.set_suitid(1);
    relic.set_sequence(1);
    relic.set_quality(3);
    // A help that WriteArmy or ReadArmy forgot could change the replay or its text, so several
    // kinds are given at once.
    ArmySupport support{.GuildTechs = {{4, 2}},
                        .GvGBuffs = {{1, 2}},
                        .BattleBuffs = {{1, 3}},
                        .Relics = BuildRelicSuits(relics),
                        .Environment = {1}};
    constexpr int freeze = 1;
    PrepareCards(support, support, freeze);
    // Racial levels and fragments are kept by the battle, not by the armies. They are set before
    // the field is built, as Play does it.
    Stage.CurrentBattle->RacialLevels.Set(Race::human, 2);
    for (const auto& card : Stage.EnemyArmy->UnitsDatas())
      Stage.CurrentBattle->AddUnitFragment(card->Uuid, {107, 0.5f});
    Stage.BuildField();
    Stage.StartGame();
    // One move comes before the first run and one between the two, so the replay has to fit them
    // in at different steps.
    Stage.Play(PlayerMoveKind::AutoPlayOn);
    Run(30);
    Stage.Play(PlayerMoveKind::UseEquipSkill);
    Run(30);

    // Has to be taken before Cleanup, since Take reads the battle that stands on the stage.
    const std::string recording = BattleRecording::Take().Write();
    Stage.Cleanup();
    BattleRecording::Read(recording).Play();
    // Takes a new recording instead of using what Play returns, because that one has a course and
    // this text has none.
    EXPECT_EQ(BattleRecording::Take().Write(), recording);
    // Guards against an empty success: two battles in which the player's units did no damage could
    // be equal as well.
    EXPECT_FALSE(StageManager::FindBattle()->PlayerUnitDamageCountMap.IsEmpty()) << id.ToText();
  }
}

}  // namespace
}  // namespace game
