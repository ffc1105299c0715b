/*
 * Decides when the player is asked for something. A lobby visit starts the Check routine, which
 * waits a second, passes the limits on visits, time and maps, and queues the rate dialog or, if
 * that isn't due, the like dialog. Visits are counted in memory, the time of the last popup is in
 * the preferences, and what was asked or declined is in the player's settings. The evaluate dialog
 * takes another way: it comes from the end of one battle and ignores these limits.
 */
#include "features/reminders/ReminderPopups.h"

#include <charconv>

#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/DateTime.h"
#include "engine/io/Preferences.h"
#include "features/oldmaps/MapTracking.h"
#include "features/reminders/GotoEvaluateDialog.h"
#include "features/reminders/LikeFbDialog.h"
#include "features/reminders/RateTheGameDialog.h"
#include "foundation/EventManager.h"
#include "foundation/Managers.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/OpenPage.h"

namespace game {

using engine::DateTime;

namespace {

const std::string LastPopupSeen = "LastPopupSeen";  // ticks since year 1, in decimal

// Text that doesn't parse leaves ticks at 0, so the span reaches back to year 1 and the wait
// counts as over.
int64_t MillisecondsSinceLastPopup() {
  std::string stored = engine::Preferences::Text(LastPopupSeen);
  int64_t ticks = 0;
  std::from_chars(stored.data(), stored.data() + stored.size(), ticks);
  return (DateTime::UtcNow().Ticks() - ticks) / engine::TimeSpan::TicksPerMillisecond;
}

bool ShouldShowRateDialog() {
  const GameConfig& settings = GameConfig::Get();
  return settings.RateMyApp.Enabled && !StorePage().empty() &&
         SettingUtil::GetPlayerInt(EPlayerSettingKey::NeverAskToRate) != 1;
}

}  // namespace

void ReminderPopups::OnStart() {
  EventManager::AddListener<&ReminderPopups::OnBattleEnded>(this);
}

void ReminderPopups::OnBattleEnded(const GameEndedEvent&) {
  const BattleInstance* battle = StageManager::FindBattle();
  constexpr BattleId goodMoment{BattleType::Story, 3, 2, 2};
  if (battle && battle->Id == goodMoment && PlayerData::Get().IsShowEvaluation &&
      SettingUtil::GetPlayerInt(EPlayerSettingKey::Evaluated) == 0)
    DialogManager::PopDialog<GotoEvaluateDialog>();
}

void ReminderPopups::CheckForPopups() {
  // Keeps a single check pending: another call begins the wait anew.
  StopRoutine(m_Check);
  m_Check = StartRoutine(Check());
}

void ReminderPopups::CancelPopupsCheck() {
  StopRoutine(m_Check);
}

engine::Routine ReminderPopups::Check() {
  // Cancelling during this wait leaves the visit uncounted, as the counter rises later, in
  // IsTimeForPopup.
  co_await engine::RealSeconds(1);
  if (GlassPaneManager::Instance()->IsShowingOnboarding()) {
    m_ViewCounter = 0;
    co_return;
  }
  if (!IsTimeForPopup()) co_return;
  // The like reminder comes last because it records its request when it returns true, so it may be
  // called only where its dialog follows.
  if (ShouldShowRateDialog())
    DialogManager::QueueDialog<RateTheGameDialog>();
  else if (ShouldShowLikeDialogReminder())
    DialogManager::QueueDialog<LikeFbDialog>();
  else
    co_return;
  m_ViewCounter = 0;
  engine::Preferences::Set(LastPopupSeen, std::to_string(DateTime::UtcNow().Ticks()));
}

bool ReminderPopups::IsTimeForPopup() {
  const auto& settings = GameConfig::Get().Popups;
  // The counter rises before the other conditions are tested, so a visit counts even if they
  // refuse.
  return ++m_ViewCounter >= settings.ViewsBeforePopups &&
         MillisecondsSinceLastPopup() >= settings.TimeBetweenPopups &&
         PlayerData::Get().Record<MapTracking>().MapCounter >= settings.MinimumMapsUntilFirstPopup;
}

// After 10 more wins, then after 20, 40 and each 80.
bool ReminderPopups::ShouldShowLikeDialogReminder() {
  using Key = EPlayerSettingKey;
  const auto& settings = GameConfig::Get().FacebookLikeReminder;
  const std::vector<int>& winsBetween = settings.LevelsBetweenAsk;
  bool isPossible = settings.Enabled && !winsBetween.empty() && !GameConfig::Get().Facebook.PageURL.empty();
  if (!isPossible || SettingUtil::GetPlayerInt(Key::NeverAskToLike) == 1) return false;
  int asked = std::max(SettingUtil::GetPlayerInt(Key::BattleLikeAskIndex), 0);
  int wins = PlayerData::Get().Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::TotalBattleWon);
  // With 10, 20, 40 and 80 in the list, asked = 0 takes 10, and asked = 7 stays at the last, 80.
  int winsNeeded = winsBetween[std::min<size_t>(asked, winsBetween.size() - 1)];
  // Wins count from the last request: asked at 10 with 20 needed, 29 is too few (19) and 30 is
  // enough.
  if (wins - SettingUtil::GetPlayerInt(Key::LastBattleLikeAsk) < winsNeeded) return false;
  SettingUtil::SetPlayerInt(Key::LastBattleLikeAsk, wins);
  SettingUtil::SetPlayerInt(Key::BattleLikeAskIndex, asked + 1);
  return true;
}

MANAGER(ReminderPopups)

}  // namespace game
