/*
 * Plays the battles of a simulation on the ordinary battle screen and logs who won each. Watch
 * pairs the players of each batch and awaits Fight for every round; Fight builds the battle, waits
 * until it runs, lets Begin prepare the screen and then waits for the end. All fights share one
 * StageManager and one battle row, so a battle has to be gone before the next is built. When Fight
 * comes back and there is no battle any more, somebody has left, and Watch stops.
 */
#include "features/developer/BattleSimulationManager.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/modes/BattleMode.h"
#include "battle/screen/GameStageView.h"
#include "battle/screen/SpeedToggleWidget.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "features/developer/Simulation.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/TimeManager.h"

namespace game {

using engine::NextFrame, engine::Routine;

namespace {

constexpr auto SimulationType = static_cast<BattleType>(103);

engine::Static<PvEBattlePrototype> row;

// Row returns the shared row whatever id is asked for, so it has to be filled before the battle is
// built. ShowEnd does nothing: Fight and Watch decide what follows a battle.
const BattleMode simulated(SimulationType,
                           {.Rules = {.Row = [](const BattleId&) -> const AbstractBattlePrototype* {
                              return &*row;
                            }},
                            .IsPractice = true,
                            .ShowEnd = [](const ::BattleEndRequest&, const ::BattleEndResponse&) {}});

// As fast as the machine can show it smoothly, by looking ten times in a second.
Routine AdjustTimeScale(engine::Ref<SpeedToggleWidget> speed) {
  constexpr float interval = 0.1f, smooth = 30, step = 0.1f, fastest = 3;
  for (float scale = 1; speed;) {
    const int frames = engine::Clock::FrameCount();
    const double start = engine::Clock::RealTime();
    co_await engine::RealSeconds(interval);
    // Divides by the time that really passed, as a slow frame can make the wait longer than the
    // interval.
    const double rate = (engine::Clock::FrameCount() - frames) / (engine::Clock::RealTime() - start);
    // Climbs slowly and falls fast. With 6 frames in 0.1 s the rate is 60, and 1 becomes 1.1; with
    // 2 frames it is 20, and 3 becomes 1.5, then 1.
    scale = rate > smooth ? std::min(scale + step, fastest) : std::max(scale / 2, 1.f);
    // The widget or the battle may have gone during the wait, so both are looked up again.
    if (speed && StageManager::FindBattle() && StageManager::FindBattle()->IsRunning)
      TimeManager::RequestTimeScale(speed.Get(), scale);
  }
}

// The player's cards are put away, unless he shall try something out.
void Begin(GameStageView& view, const SimulatorGlobalConfig& config, const SimulationPlayerPrototype& left,
           const SimulationPlayerPrototype& right) {
  StageManager& stage = *StageManager::Instance();
  if (config.IsDebugMode)
    stage.EnemyAi->Pause();
  else
    LeadArmies(left, right);
  view.LowerPart->SetActive(config.IsDebugMode);
  view.AiButton->SetActive(config.IsDebugMode);
  // Though hidden, the widget remains the one in whose name the time scale is requested, here and
  // in AdjustTimeScale.
  view.SpeedWidget->Host()->SetActive(false);
  // A negative value asks for the automatic pace; any other is used as it stands.
  if (config.TimeScale < 0)
    view.StartRoutine(AdjustTimeScale(view.SpeedWidget));
  else
    TimeManager::RequestTimeScale(view.SpeedWidget.Get(), config.TimeScale);
}

// The references have to outlive the routine. They do, because Watch holds the simulation by value
// and awaits each fight.
Routine Fight(const SimulatorGlobalConfig& config, const std::string& place,
              const SimulationPlayerPrototype& left, const SimulationPlayerPrototype& right, uint64_t seed) {
  row->Stage = place;
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle({.Type = SimulationType}, *row, 0, seed);
  stage.SetArmies(engine::Make<ArmyInstance>(left.Army, true), engine::Make<ArmyInstance>(right.Army, false));
  GameStateManager::SwitchToState<PlayStageState>();
  while (stage.FindBattle() && !stage.FindBattle()->IsRunning) co_await NextFrame();
  co_await NextFrame();  // the screen has said who plays
  if (auto* view = dynamic_cast<GameStageView*>(GameStateManager::GetCurrentView()))
    Begin(*view, config, left, right);
  while (stage.FindBattle() && stage.FindBattle()->IsRunning) co_await NextFrame();
  // No battle at all, as opposed to one that has stopped running, means that it was left: there is
  // no winner to log.
  if (!stage.FindBattle()) co_return;
  const BattleInstance& battle = *stage.FindBattle();
  engine::Console::Log(engine::Format("{0} has beaten {1} after {2:F0} s",
                                      (battle.Win ? left : right).Army.Id,
                                      (battle.Win ? right : left).Army.Id, battle.GameDuration()));
  constexpr float celebration = 3;
  co_await engine::RealSeconds(celebration);
}

}  // namespace

Routine BattleSimulationManager::Watch(Simulation simulation) {
  GameConfig::Change().OnboardingEnabled = GameConfig::Change().Analytics.Enabled = false;
  GameConfig::Change().TowerAbilitiesEnabled = simulation.Config.IsTowersEnabled;
  // The right player starts one after the left, so each pair meets once per round and nobody meets
  // himself: A, B and C give AB, AC and BC, and with 5 rounds 15 battles. The round is also the
  // seed.
  for (const AutoBatchMatchupPrototype& batch : simulation.Batches)
    for (auto left = batch.Players.begin(); left != batch.Players.end(); ++left)
      for (auto right = left + 1; right != batch.Players.end(); ++right)
        for (int round = 1; round <= batch.ReplayTimes; ++round) {
          co_await Fight(simulation.Config, batch.StageId, *left, *right, static_cast<uint64_t>(round));
          if (!StageManager::FindBattle()) co_return;
          // The old battle and the transition both have to be over before the next one is built.
          GameStateManager::SwitchToState<MainScreenState>();
          while (StageManager::FindBattle() || GameStateManager::Transitioning()) co_await NextFrame();
        }
  engine::Device::Quit();
}

}  // namespace game
