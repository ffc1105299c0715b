/*
 * Announces the end of a league week and runs two widgets that tell how the week stands. The
 * dialog closes by itself after some seconds, and its OnClose leads to the results. The timer and
 * the points read the week from PvPTracking, and what they show depends on GameConfig and the
 * player's level.
 */
#include "features/older/league/WeeklyReset.h"

#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "features/older/league/LeagueResults.h"
#include "features/older/league/PvPTracking.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "net/SessionManager.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/ToolTipHandler.h"

namespace game {

void WeeklyResetAnimController::OnInit(const DivisionTierPrototype& tier, std::vector<RankEntry> players) {
  // The tier is held by address and must outlive the dialog; the players move into the closure,
  // which owns them.
  OnClose = {engine::Nobody, [tier = &tier, players = std::move(players)] {
               DialogManager::QueueDialog<DailyResultsDialog>()->OnInit(*tier, players);
             }};
}

bool WeeklyResetAnimController::DoShow() {
  engine::PlaySound("star3.lands");
  // Otherwise the wait of an earlier showing could close this one too soon.
  StopAllRoutines();
  StartRoutine(AutoSkip());
  return AbstractDialog::DoShow();
}

engine::Routine WeeklyResetAnimController::AutoSkip() {
  co_await engine::Seconds(AutoSkipSeconds);
  CloseDialog();
}

void WeeklyTimer::Refresh() {
  // At most one of the two is active: neither when the timer is off or the level too low, and
  // Offline in place of the countdown while reconnecting.
  const bool isShown = GameConfig::Get().Leagues.ShowWeeklyTimer &&
                       PlayerData::Get().PlayerLevel() >= GameConfig::Get().Leagues.MinPlayerLevel;
  const bool isOffline = SessionManager::Instance()->IsReconnecting();
  TimerLabel->Host()->SetActive(isShown && !isOffline);
  Offline->SetActive(isShown && isOffline);
  if (isShown) TimerLabel->ShowUntil(PvPTracking::EndOfWeek(), engine::Bind<&WeeklyTimer::RefreshSoon>(this));
}

bool LeagueHudWidget::IsOpen() {
  const GameConfig& config = GameConfig::Get();
  return config.Leaderboards.Enabled && PlayerData::Get().PlayerLevel() >= config.Leagues.MinPlayerLevel;
}

void LeagueHudWidget::Refresh() {
  const auto& tracking = PlayerData::Get().Record<PvPTracking>();
  Lock->SetActive(!IsOpen());
  Score->Host()->SetActive(IsOpen());
  Score->SetText(engine::ToText(tracking.PointsOfWeek(), "N0"));
  // Set before GetText, so that a text which uses the token finds the level.
  I18NManager::SetToken("lv", std::to_string(GameConfig::Get().Leagues.MinPlayerLevel));
  Get<ToolTipHandler>()->ToolTipKeyText =
      GameManager::GetText(IsOpen() ? "UI_LEAGUE_POINTS" : "UI_LEAGUE_LOCKED");
}

REGISTER(WeeklyResetAnimController)
REGISTER(WeeklyTimer)
REGISTER(LeagueHudWidget)

}  // namespace game
