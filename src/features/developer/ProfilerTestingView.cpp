/*
 * Sets up a battle in which units pile up, with switches for parts of their work, so that the cost
 * of each can be compared. Activate creates the camera and the world, builds the battle and starts
 * Begin, which waits for loading, builds the scenery, starts the game and sends the first units.
 * The toggles then go through m_Units, and Cleanup removes what the view made before it clears the
 * stage.
 */
#include "features/developer/ProfilerTestingView.h"

#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "battle/view/CameraManipulator.h"
#include "battle/view/StageFactory.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/draw/Screen.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/ui/Label.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/LoggerHelper.h"
#include "model/FormationData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "ui/TransitionEffectManager.h"

namespace game {

void ProfilerTestingState::OnBackPressed() {
  TransitionEffectManager::ChangeState<MainScreenState>();
}

void ProfilerTestingView::Activate(AbstractGameState*) {
  m_Camera = engine::Instantiate(Cameras.Get());
  m_World = engine::Instantiate(World.Get());
  StageManager& stage = *StageManager::Instance();
  const BattleId field{BattleType::Story, 1, 1, 1};
  constexpr float difficulty = 0.5f;
  const AbstractBattlePrototype* row = BattleRules::FindRow(field);
  // Without a row there is nothing to build, so Begin is not started and no unit appears.
  if (!row) return LoggerHelper::Error("There is no battle " + field.ToText());
  stage.BuildBattle(field, *row, difficulty, 1);
  // The same formation serves both sides.
  const PlayerArmy squad = PlayerData::Get().Formation().At(1)->PlayerArmy();
  stage.SetArmies(engine::Make<ArmyInstance>(squad, true), engine::Make<ArmyInstance>(squad, false));
  StartRoutine(Begin());
}

engine::Routine ProfilerTestingView::Begin() {
  StageManager& stage = *StageManager::Instance();
  // The scenery and the camera below need the current stage, so loading has to be finished first.
  co_await stage.LoadGame();
  m_Scenery = StageFactory::BuildStage(*stage.CurrentStage, nullptr);
  m_Camera->Get<CameraManipulator>()->LookAtRoad(stage.CurrentStage->LeftTowerLoc.x,
                                                 stage.CurrentStage->RightTowerLoc.x);
  stage.StartGame();
  // With the enemy stopped and the towers held the battle doesn't come to an end by itself, and
  // the crowd can keep growing.
  stage.Cheat(BattleCheat::StopEnemy);
  stage.Cheat(BattleCheat::HoldTowers);
  engine::Battle::Current()->IsPlaying = true;
  constexpr int first = 25;
  for (int i = 0; i < first; ++i) AddUnit();
}

void ProfilerTestingView::Cleanup(AbstractGameState*) {
  for (auto* object : {&m_Camera, &m_World, &m_Scenery}) Destroy(object->Get());
  StageManager::Instance()->Cleanup();
  m_Units.clear();
}

void ProfilerTestingView::AddUnit() {
  // The unit is not spawned here but by a command given to the battle. The label is set inside it,
  // because the count is right only after the spawning.
  engine::Battle::Current()->Command(
      {this, [this] {
         ArmyInstance& army = *StageManager::Instance()->PlayerArmy;
         // The cost is ignored so that mana doesn't limit the crowd. Units are not taken out of
         // the list one by one, so the label tells how many were spawned.
         m_Units.emplace_back(army.SpawnUnit(army.UnitPrototype(1), 1, {.IgnoreCost = true}));
         UnitCountLabel->SetText(engine::Format("Unit Count = {0}", m_Units.size()));
       }});
}

void ProfilerTestingView::ToggleSkeleton() {
  m_IsSkeletonActive = !m_IsSkeletonActive;
  // The list may still refer to units that are gone, and a unit may lack a skeleton, so both are
  // checked.
  for (const auto& unit : m_Units)
    if (unit && unit->SkeletonAnim) unit->SkeletonAnim->Host()->SetActive(m_IsSkeletonActive);
}

void ProfilerTestingView::ToggleFSM() {
  m_IsFSMActive = !m_IsFSMActive;
  // Stops both machines of a unit, the one for its animation and the one for its logic, while its
  // skeleton stays as it is.
  for (const auto& unit : m_Units)
    if (unit)
      for (const auto& machine : {unit->AnimFSM, unit->LogicFSM})
        if (machine) machine->SetEnabled(m_IsFSMActive);
}

void ProfilerTestingView::ChangeVSync() {
  constexpr int kinds = 3;
  // Goes round through the settings: 0, 1, 2 and then 0 again.
  engine::Screen::SetVerticalSync((engine::Screen::VerticalSync() + 1) % kinds);
}

REGISTER(ProfilerTestingState)
REGISTER(ProfilerTestingView)

}  // namespace game
