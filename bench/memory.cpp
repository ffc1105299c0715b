// What the memory holds after each of ten equal battles. It should stay as it is after the second.
#include <malloc.h>

#include <cstdlib>
#include <fstream>

#include "Battle.h"
#include "Screen.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/modes/BattleCommands.h"
#include "battle/screen/GameStageView.h"
#include "engine/core/Clock.h"
#include "engine/draw/Screen.h"
#include "ui/GameStateManager.h"

using namespace game;

namespace {

// Runs one battle from its building until it has been left and the screen has settled, so that
// each measurement in main is taken in the same state.
void Fight(float seconds) {
  StageManager& stage = *StageManager::Instance();
  BuildBattle(1);
  GameStateManager::SwitchToState<PlayStageState>();
  while (!stage.CurrentBattle->IsRunning) Frame();
  stage.Play(PlayerMoveKind::AutoPlayOn);
  // The end is reckoned on the game's clock and not by IsRunning, so the frames go on for the
  // given time even if the battle is decided earlier.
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
    // The first argument is the length of a battle in seconds, 60 without one.
    Fight(count > 1 ? std::strtof(arguments[1], nullptr) : 60);
    long pages = 0;
    // The second number is the resident size; reading twice into one variable drops the first, the
    // total size.
    std::ifstream("/proc/self/statm") >> pages >> pages;
    // Pages are taken as 4 KB: 25600 of them give 100 MB.
    std::printf("%2d: %4ld MB, %zu of it used on the heap\n", battle, pages * 4 / 1024,
                mallinfo2().uordblks >> 20);
    std::fflush(stdout);
  }
}
