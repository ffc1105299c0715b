// A frame of the main screen.
#include "Screen.h"
#include "story.pb.h"
#include "ui/GameStateManager.h"

int main() {
  ::Init player;
  player.set_uid(1);
  player.set_playerlevel(1);
  ::StoryInfo& stage = *player.add_story();
  stage.set_chapterid(1);
  stage.set_areaindex(1);
  stage.set_stageindex(1);
  StartGame(player, {"extra_gamedata", "extra_screen", "extra_corvaletophud", "extra_mainstage"});
  game::GameStateManager::SwitchToState("MainScreenState");
  // These 300 frames are not kept, so that the switch to the state and what is made on first use
  // stay out of the figures.
  for (int i = 0; i < 300; ++i) Frame();
  std::vector<double> frames(1200);
  for (double& frame : frames) frame = Frame();
  // Both times come from all 1200 frames; the draw calls are read once, after the last.
  std::printf("a frame %.2f ms, at the 99th percentile %.2f ms; %d draw calls\n", At(0.5, frames),
              At(0.99, frames), engine::DrawList::Get().Statistics().DrawCalls);
}
