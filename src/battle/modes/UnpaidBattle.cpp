#include "battle/modes/UnpaidBattle.h"

#include <google/protobuf/text_format.h>

#include "battle.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/io/Preferences.h"
#include "features/mainscreen/MainScreenView.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "net/CommandManager.h"
#include "ui/DialogManager.h"

namespace game {

using engine::Preferences;
using google::protobuf::TextFormat;

namespace {

std::string Key() {
  return "UnpaidBattle_" + std::to_string(PlayerData::Get().Uuid);
}

std::string AskedKey() {
  return "BattleAskedFor_" + std::to_string(PlayerData::Get().Uuid);
}

// Waits for the main screen, since the window of that battle is gone.
engine::Routine ShowRewards(::RewardList rewards) {
  while (GameStateManager::Transitioning() ||
         !dynamic_cast<MainScreenState*>(GameStateManager::CurrentState()))
    co_await engine::NextFrame();
  RewardManager::Show(rewards, {.OpenObtainHeroWnd = true});
}

// Whether the battle is still on the screen: then its report is on its way already. The id tells it from a
// battle that has begun meanwhile without the server.
bool IsOnScreen(const ::BattleEndRequest& report) {
  return StageManager::FindBattle() && StageManager::Instance()->InstanceID == report.instanceid();
}

void ReportAgain() {
  const std::string kept = Preferences::Text(Key());
  ::BattleEndRequest report;
  const bool isReadable = TextFormat::ParseFromString(kept, &report);
  if (kept.empty() || IsOnScreen(report)) return;
  if (isReadable) EndBattleCommand.Send(report);
  AcceptRewardCommand.Fetch({engine::Nobody, [](const auto& reply) {
                               if (reply.reward().reward_size() > 0)
                                 DialogManager::Instance()->StartRoutine(ShowRewards(reply.reward()));
                             }});
}

// By a run that has ended. What it has to tell of the battle before comes first.
void TakeBackAsked() {
  if (Preferences::Has(AskedKey()) && !CommandManager::Instance()->IsUnderWay(StartBattleCommand))
    EndBattleCommand.Send(::BattleEndRequest());  // of none: it was never fought
}

const LoginStep login(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) {
  ReportAgain();
  TakeBackAsked();
});

}  // namespace

void UnpaidBattle::Keep(const ::BattleEndRequest& report) {
  std::string text;
  TextFormat::PrintToString(report, &text);
  Preferences::Set(Key(), text);
  Preferences::Save();  // at once: the game may end at any moment
}

void UnpaidBattle::Forget() {
  Preferences::Delete(Key());
}

void UnpaidBattle::SetAsked(bool isAsked) {
  if (!isAsked) return Preferences::Delete(AskedKey());
  Preferences::Set(AskedKey(), 1);
  Preferences::Save();
}

}  // namespace game
