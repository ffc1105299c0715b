// What the services for analytics learn by themselves, from the game's events.
#include "battle/screen/PausedDialog.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/device/services/SignIn.h"
#include "features/campaign/MainStageManager.h"
#include "foundation/EventManager.h"
#include "foundation/Managers.h"
#include "foundation/Singleton.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "platform/AppEventLogTraceManager.h"

namespace game {

using engine::Analytics;

namespace {

// A session lasts as long as somebody plays.
class FlurryManager final : public Singleton<FlurryManager> {
 public:
  void OnStart() override { StartSession(); }
  void OnDestroy() override { StopSession(); }
  void OnPause(bool isPaused) override {
    // Before the player's data are there, a pause leaves the session as it is. Afterwards each
    // pause ends it, and the return begins a new one.
    if (DataManager::NativePlayerData()) isPaused ? StopSession() : StartSession();
  }

 private:
  // The flag makes repeated calls harmless: when OnPause(false) follows OnStart, there is still
  // one session, and OnDestroy after a pause has nothing left to stop.
  void StartSession() {
    if (!std::exchange(m_IsStarted, true))
      Analytics::Get().StartSession(GameConfig::Get().Analytics.FlurryApiKeyAndroid);
  }
  void StopSession() {
    if (std::exchange(m_IsStarted, false)) Analytics::Get().StopSession();
  }

  bool m_IsStarted = false;
};

// Reports progress at chosen points only: levels and won story battles that stand in its two
// lists.
class MilestoneManager final : public Singleton<MilestoneManager> {
 public:
  void OnStart() override {
    // The event must be named here because OnLevelUp takes no argument; for OnBattleEnded its
    // parameter tells the type.
    EventManager::AddListener<PlayerLevelUpEvent, &MilestoneManager::OnLevelUp>(this);
    EventManager::AddListener<&MilestoneManager::OnBattleEnded>(this);
  }

 private:
  void OnLevelUp() {
    constexpr int levels[] = {2, 5, 10, 15, 20, 25, 30, 40, 50, 60, 70, 80, 90, 100, 150, 200};
    int level = PlayerData::Get().PlayerLevel();
    // Only the level at the time of the event is compared. If the player already stands at 6 by
    // then, 5 goes unreported.
    if (std::ranges::count(levels, level)) AppEventLogTraceManager::LogAchieveLevelEvent(level);
  }

  void OnBattleEnded(const GameEndedEvent& event) {
    const BattleInstance* battle = StageManager::FindBattle();
    // The event itself brings only the result, so the stage is read from the battle that
    // StageManager still knows. Without one there is nothing to report.
    if (!event.PlayerWon || !battle || battle->Id.Type != BattleType::Story) return;
    constexpr int stages[] = {10105, 20101, 20104, 20105, 30103, 30105, 30204, 40105, 50204, 70204, 150204};
    if (!std::ranges::count(stages, battle->Id.Number())) return;
    std::string story = MainStageManager::StageName(battle->Id);
    // This one is sent only if the social network has started; the event below depends instead on
    // a user being signed in.
    AppEventLogTraceManager::LogStoryBattleEvent(story);
    if (engine::SignIn::Get().CurrentUser()) Analytics::Get().LogEvent("PassMainQuest", {{"StoryID", story}});
  }
};

// For play tests.
class PlaytestSessionManager final : public Singleton<PlaytestSessionManager> {
 public:
  void OnStart() override {
    // Without PTCEnabled no listener is added, and the handlers below stay idle.
    if (!GameConfig::Get().Analytics.PTCEnabled) return;
    EventManager::AddListener<&PlaytestSessionManager::OnBattleStarted>(this);
    EventManager::AddListener<GameQuitEvent, &PlaytestSessionManager::OnBattleQuit>(this);
    EventManager::AddListener<PlayerLevelUpEvent, &PlaytestSessionManager::OnLevelUp>(this);
    EventManager::AddListener<&PlaytestSessionManager::OnNewUnit>(this);
  }

 private:
  // A second switch, read anew for each entry: with Enabled off the listeners still run, but
  // nothing is sent.
  static void Track(const Analytics::Texts& entry) {
    if (GameConfig::Get().Analytics.Enabled) Analytics::Get().TrackPlaytest(entry);
  }
  void OnBattleStarted(const GameStartedEvent& event) {
    // Here the battle comes with the event and needs no search in StageManager.
    Track({{"name", "Battle started"}, {"battleId", event.Battle->Id.ToText()}});
  }
  void OnBattleQuit() { Track({{"name", "Battle quit"}}); }
  void OnLevelUp() {
    Track({{"name", "Player Level Up"}, {"level", std::to_string(PlayerData::Get().PlayerLevel())}});
  }
  void OnNewUnit(const PlayerGainedUnitCardsEvent& event) {
    Track({{"name", "New Unit"}, {"unit", event.Unit->Id}});
  }
};

MANAGER(FlurryManager)
MANAGER(MilestoneManager)
MANAGER(PlaytestSessionManager)

}  // namespace

}  // namespace game
