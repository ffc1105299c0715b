// What it takes to open a battle, and its frames with so many fighters on the screen.
#include "Battle.h"
#include "ProcessorTime.h"
#include "Screen.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/screen/GameStageView.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/audio/AudioClip.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "foundation/AudioManager.h"
#include "ui/GameStateManager.h"

using namespace game;

namespace {

constexpr int Side = 30, Frames = 1200;

}  // namespace

int main() {
  ::Init player;
  player.set_uid(1);
  StartGame(player, {"extra_gamedata", "extra_screen", "extra_corvaletophud", "extra_mainstage"});
  // The main screen comes first, as in the game, so that what both screens share is loaded already.
  GameStateManager::SwitchToState("MainScreenState");
  AudioManager::Instance()->PlayMusic(engine::Resources::Find<engine::AudioClip>("Music/main"), true);
  // A second of game time on the main screen, so that what it still has to do does not count as
  // opening the battle.
  for (int i = 0; i < 60; ++i) Frame();
  StageManager& stage = *StageManager::Instance();
  BuildBattle(1);
  GameStateManager::SwitchToState<PlayStageState>();
  // Starts after the switch, so what SwitchToState does before it returns is in neither sum. The
  // loop then counts frames until the battle runs.
  double opening = 0, longest = 0, begin = ProcessorTime();
  int frames = 0;
  while (!stage.CurrentBattle->IsRunning) {
    double frame = Frame();
    opening += frame;
    longest = std::max(longest, frame);
    ++frames;
  }
  std::printf("opened in %.0f ms and %d frames, the longest of %.0f ms; %.0f ms of work on the main thread\n",
              opening, frames, longest, ProcessorTime() - begin);

  std::vector<double> times, work;
  for (int i = 0; i < Frames; ++i) {
    for (ArmyInstance* army : {stage.PlayerArmy.Get(), stage.EnemyArmy.Get()}) {
      // Both towers get their life back in each frame, so that the battle goes on through all
      // 1,200.
      if (army->TowerUnit()) army->TowerUnit()->SetLife(1e9f);
      // An army of exactly 30 still gets a unit. The command holds copies of army and i, since it
      // may run when this loop has moved on; i % 4 takes the squad's four units in turn.
      if (static_cast<int>(army->Units().size()) <= Side)
        engine::Battle::Current()->Command({army, [army, i] { army->SpawnUnitFree(i % 4); }});
    }
    double began = ProcessorTime();
    double frame = Frame();
    // The first 300 frames only fill the armies. Of the 900 that are kept, At(0.99) takes index
    // 890 of the sorted list.
    if (i < Frames / 4) continue;
    times.push_back(frame);
    work.push_back(ProcessorTime() - began);
  }
  std::printf("%zu + %zu units: a frame %.2f ms, at the 99th percentile %.2f ms; %d draw calls\n",
              stage.PlayerArmy->Units().size(), stage.EnemyArmy->Units().size(), At(0.5, times),
              At(0.99, times), engine::DrawList::Get().Statistics().DrawCalls);
  std::printf("work of the main thread: %.2f ms, at the 99th percentile %.2f ms\n", At(0.5, work),
              At(0.99, work));
}
