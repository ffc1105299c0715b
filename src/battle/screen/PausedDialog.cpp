/*
 * Stops the battle while the dialog is open, tells how it stands, and lets the player go on, start
 * over or give up. DoShow and DoHide are a pair: what the first pauses and listens to, the second
 * resumes and lets go. Giving up passes through a question, and its answer leads to Quit, which
 * reports the battle before leaving it.
 */
#include "battle/screen/PausedDialog.h"

#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/modes/BattleMode.h"
#include "battle/report/BattleOutcome.h"
#include "battle/screen/BattleAdverts.h"
#include "battle/screen/HudObjectives.h"
#include "battle/sim/Stars.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/TimeManager.h"
#include "foundation/TransformExtensions.h"
#include "model/Price.h"
#include "platform/AdTipsDialog.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

// What the dialog tells of a battle without goals: the time left, and the score, or the enemy tower's life.
static std::vector<BattleScore> Standings(const BattleInstance& battle) {
  std::vector<BattleScore> standings;
  if (HudObjectives::HasGoals(battle)) return standings;
  if (const float limit = TimeLimitOf(battle); !std::isinf(limit)) {
    // Rounded up in the same way as the clock of HudObjectives, so that both tell the same second.
    const int left = engine::CeilToInt(std::max(limit - battle.GameDuration(), 0.f));
    standings.push_back({"Battle/Pause/TimeLeft", engine::Format("{0}:{1:D2}", left / 60, left % 60)});
  }
  const std::vector<BattleScore> scores = BattleMode::Of(battle.Id.Type).Scores();
  standings.insert(standings.end(), scores.begin(), scores.end());
  const UnitInstance* tower = StageManager::Instance()->EnemyArmy->TowerUnit();
  // The tower's life stands in for a score, so modes that have scores of their own don't show it.
  if (scores.empty() && tower)
    standings.push_back(
        {"Battle/Pause/TheirTower", engine::Format("{0:0%}", LifeInPercent(tower->LifeAsPercent()) / 100.0)});
  return standings;
}

bool PausedDialog::DoShow() {
  // This comes before the pause and the listener, so a refused dialog leaves nothing to undo.
  if (!StageManager::FindBattle()) return false;
  TimeManager::PauseGame();
  EventManager::AddListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  const BattleId& id = StageManager::FindBattle()->Id;
  StageName->SetTerm(BattleMode::Of(id.Type).Title(id));
  // Makes one line from the template for each standing; with goals the list is empty.
  SoFar->Show(Standings(*StageManager::FindBattle()), Standing,
              [](engine::SceneObject& line, const BattleScore& standing) {
                line.Get<engine::Localizer>()->SetTerm(standing.Name);
                line.Find("Value")->Get<engine::ui::Label>()->SetText(standing.Value);
              });
  bool isOffered = BattleAdverts::IsStartOverOffered(id);
  StartOver->SetActive(isOffered);
  // Two buttons need more room than one, so GiveUp moves further left when StartOver is offered.
  TransformExtensions::SetLocalX(GiveUp, isOffered ? -350 : -270);
  return AbstractDialog::DoShow();
}

void PausedDialog::DoHide() {
  // The listener goes before the game is resumed, so that this dialog's own resuming doesn't call
  // OnResumed and close it a second time.
  EventManager::RemoveListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  TimeManager::ResumeGame();
}

void PausedDialog::OnResumed() {
  // When something else resumes the game, the dialog may not stay open over a running battle.
  CloseDialog();
}

void PausedDialog::OnRestartBtnClick() {
  DialogManager::PopDialog<AdTipsDialog>()->OnInit(BattleAdverts::StartOver, "");
}

void PausedDialog::BTN_BackToMainScreen() {
  const BattleId& id = StageManager::FindBattle()->Id;
  const Price paid = BattleMode::Of(id.Type).Price(id);
  // Quit is bound to one of the two buttons; the other has no action. The text names the price if
  // the battle has cost something.
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, paid.Amount > 0 ? "Battle/Pause/GiveUpPaid" : "UI/PAUSEUI/PAUSEGAMEDES",
      engine::Bind<&PausedDialog::Quit>(this), nullptr,
      {{"Value", engine::ToText(paid.Amount, "n0")}, {"Name", paid.Name()}});
}

// The server hears of it now, not at the next battle: the next screen tells how many are left.
void PausedDialog::Quit() {
  const BattleInstance& battle = *StageManager::FindBattle();
  // A practice battle is not reported. The report and the event are made from the running battle,
  // so LeaveBattle comes last.
  if (!BattleMode::Of(battle.Id.Type).IsPractice) EndBattleCommand.Send(ReportLeft());
  EventManager::QueueEvent(GameQuitEvent{&battle.Prototype});
  LeaveBattle();
}

REGISTER(PausedDialog)

}  // namespace game
