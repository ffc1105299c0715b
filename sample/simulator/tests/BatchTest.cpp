/*
 * Plays small batches from configurations that it writes to disk, the way a user's file would come
 * in, and looks at what they leave behind: the sums that PlayBatches returns and the table in the
 * CSV file. One test counts battles and wins, the other makes sure that bad input is refused
 * early.
 */
#include "simulator/Batch.h"

#include "battle/report/BattleStatisticManager.h"
#include "engine/io/Files.h"
#include "features/developer/Simulation.h"
#include "testing/BattleTest.h"

namespace simulator {
namespace {

using engine::Files, engine::Json;

struct BatchTest : game::BattleTest {
  const std::string Folder = Files::PersistentFolder() + "/batches/";

  // One soldier and a tower, both at the same level, so that the level alone decides who is
  // stronger.
  static Json Player(const char* name, int level) {
    return Json::NewObject({{"AiId", "steady"},
                            {"Army", Json::NewObject({{"id", name},
                                                      {"unit01", "drumbreaker_01"},
                                                      {"level01", level},
                                                      {"tower", "lanternkeep_01"},
                                                      {"levelTower", level}})}});
  }
  // Writes over both files on each call. Two replays for each pairing are what the numbers in the
  // tests are built on.
  Json Play(const Json& players, bool aggregateOnly) {
    Files::Write(
        Folder + "batch.json",
        Json::NewObject({{"StageId", "low-crossing"}, {"ReplayTimes", 2}, {"Players", players}}).Write());
    Files::Write(
        Folder + "config.json",
        Json::NewObject({{"batched_files", std::vector{Folder + "batch.json"}}, {"agg_only", aggregateOnly}})
            .Write());
    return PlayBatches(game::Simulation::Read(Folder + "config.json"));
  }
  // Reads the table of the latest run, so it has to be called before the next Play.
  static int CountInTable(const std::string& text) {
    std::string table = Files::Read(game::BattleStatisticManager::Instance()->CurrentCsvPath);
    int count = 0;
    for (size_t at = table.find(text); at != std::string::npos; at = table.find(text, at + 1)) ++count;
    return count;
  }
};

TEST_F(BatchTest, EverybodyMeetsEverybodyAsOftenAsAskedFor) {
  Json strong = Player("strong", 15), calm = Player("calm", 10);
  calm.Set("IsSpecialChanceOverrided", true);  // to 0
  Json players = Json::NewList({strong, calm, Player("weak", 1)});
  Json sums = Play(players, false);
  ASSERT_EQ(sums.Size(), 3);
  // Three armies make three pairings; played twice, that is six battles, and a sum for each
  // pairing.
  EXPECT_EQ(CountInTable("Duration,"), 6 + 3);
  EXPECT_EQ(CountInTable("1. strong,4,4,100.0%"), 1);
  // Lost both to strong, has no battle against itself, and won both against weak.
  EXPECT_EQ(CountInTable("\n2. calm,0--2,----,2--0\n"), 1);
  auto specials = [&sums](const char* army) {
    // The first pairing is strong against calm.
    return sums.At(0)[army]["Units"]["drumbreaker_01"].Int("SpecialActivations");
  };
  EXPECT_GT(specials("1. strong"), 0);
  EXPECT_EQ(specials("2. calm"), 0);

  Play(players, true);
  // Without single battles only the three sums are left; the earlier nine are not in this table.
  EXPECT_EQ(CountInTable("Duration,"), 3);
}

TEST_F(BatchTest, WhatCannotBePlayedIsRefusedBeforeTheFirstBattle) {
  Json lost = Player("lost", 1);
  lost.Set("AiId", "nobody");
  EXPECT_ANY_THROW(Play(Json::NewList({Player("alone", 1)}), true));
  EXPECT_ANY_THROW(Play(Json::NewList({Player("here", 1), lost}), true));
  // Neither refusal has left a battle behind, so none had begun.
  EXPECT_FALSE(game::StageManager::FindBattle());
}

}  // namespace
}  // namespace simulator
