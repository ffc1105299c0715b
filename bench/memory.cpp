// What the memory holds after each of ten equal battles. It should stay as it is after the second.
#include <malloc.h>

#include <cstdlib>
#include <fstream>

#include "Screen.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/modes/BattleCommands.h"
#include "battle/screen/GameStageView.h"
#include "battle/sim/driver/BattleRows.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "ui/GameStateManager.h"

using namespace game;

namespace {

engine::Pin<ArmyInstance> Squad(bool isPlayer) {
  ArmyPrototype army;
  army.Units = {"gatewarden_01", "slinger_01", "drumbreaker_01", "reedarcher_01"};
  army.UnitLevels = {5, 5, 5, 5};
  army.HeroUnit = isPlayer ? "oda_01" : "gorrum_01";
  army.TowerUnit = isPlayer ? "lanternkeep_01" : "mossjaw_01";
  return engine::Make<ArmyInstance>(army, isPlayer);
}

void Fight(float seconds) {
  StageManager& stage = *StageManager::Instance();
  BattleId id{game::BattleType::Story, 1, 2, 3};
  stage.BuildBattle(id, *BattleRows::Find(id), 0, 1);
  stage.SetArmies(Squad(true), Squad(false));
  GameStateManager::SwitchToState<PlayStageState>();
  while (!stage.CurrentBattle->IsRunning) Frame();
  stage.Play(PlayerMoveKind::AutoPlayOn);
  for (double end = engine::Clock::GameTime() + seconds; engine::Clock::GameTime() < end;) Frame();
  LeaveBattle();
  while (stage.FindBattle() || GameStateManager::Transitioning()) Frame();
  for (int i = 0; i < 60; ++i) Frame();
}

}  // namespace

int main(int count, char** arguments) {
  ::Init player;
  player.set_uid(1);
  StartGame(player, {"extra_gamedata", "extra_screen", "extra_corvaletophud", "extra_mainstage"});
  engine::Screen::SetSize(480, 270);  // the processor draws it
  GameStateManager::SwitchToState("MainScreenState");
  for (int i = 0; i < 60; ++i) Frame();
  for (int battle = 1; battle <= 10; ++battle) {
    Fight(count > 1 ? std::strtof(arguments[1], nullptr) : 60);
    long pages = 0;
    std::ifstream("/proc/self/statm") >> pages >> pages;
    std::printf("%2d: %4ld MB, %zu of it used on the heap\n", battle, pages * 4 / 1024,
                mallinfo2().uordblks >> 20);
    std::fflush(stdout);
  }
}
