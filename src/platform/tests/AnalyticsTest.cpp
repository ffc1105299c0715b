/*
 * Checks what the analytics service is told when the game pauses, a unit is new or a battle is
 * left. The fixture switches play test tracking on before Login and then clears the calls, so each
 * test sees only its own.
 */
#include "battle/screen/PausedDialog.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "data/GameConfig.h"
#include "engine/device/services/Analytics.h"
#include "engine/scene/FrameLoop.h"
#include "foundation/EventManager.h"
#include "hero.pb.h"
#include "model/PlayerData.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

using testing::ElementsAre;

class AnalyticsTest : public ServerTest {
 protected:
  AnalyticsTest() {
    GameConfig::Change().Analytics.PTCEnabled = true;
    Login();
    Service.Calls.clear();
  }
  engine::FakeAnalytics& Service = engine::FakeAnalytics::Get();
};

TEST_F(AnalyticsTest, ASessionLastsWhileSomebodyPlays) {
  engine::FrameLoop::Pause(true);
  EXPECT_THAT(Service.Calls, ElementsAre("StopSession()"));
  engine::FrameLoop::Pause(false);
  EXPECT_THAT(Service.Calls, ElementsAre("StopSession()", testing::StartsWith("StartSession(")));
}

TEST_F(AnalyticsTest, PlayTestsHearOfNewUnitsAndLeftBattles) {
  MayDiffer.insert({"card 4711"});
  ::Hero card;
  card.set_uuid(4711);
  card.set_configid("slinger_01");
  card.set_star(1);
  card.set_herolevel(1);
  // The same uuid comes twice, and only the first time is the unit new: one "New Unit" is
  // expected, not two.
  for (int times = 0; times < 2; ++times) PlayerData::Get().UpdateHero(card);
  // The queued event keeps a pointer to it until Play delivers it, so it has to live that long.
  const AbstractBattlePrototype battle;
  EventManager::QueueEvent(GameQuitEvent{&battle});
  Play(1);
  EXPECT_THAT(Service.Calls, ElementsAre(R"(TrackPlaytest(entry, name="New Unit", unit="slinger_01"))",
                                         R"(TrackPlaytest(entry, name="Battle quit"))"));
}

}  // namespace

}  // namespace game
