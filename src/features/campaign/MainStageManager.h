#pragma once

#include <string>
#include <vector>

#include "battle/sim/BattleId.h"

namespace game {

// The rules of the story's way from stage to stage and from chapter to chapter. The chapter on show need not
// be the highest one that the player has reached.
class MainStageManager {
 public:
  // "2-14"
  static std::string StageName(const BattleId& stage);
  // Of one that a table names as {chapter, area, stage}; "" when it names none.
  static std::string StageName(const std::vector<int>& stage);
  // The stage's place in its chapter, counted through its areas.
  static int StageNumber(const BattleId& stage);
  // The screen before a battle.
  static void OpenBattle(const BattleId& battle);

  // What there is to do next. Once the last stage is won: a battle beside the way, a star that is left, the
  // battles of the day.
  struct Step {
    BattleId Battle;
    std::string Words = "", Icon = "";  // what the player is told then
  };
  static Step NextStep();
  static void TakeNextStep();
  // For a task that wants a stage played: the next one or, when nothing is left of the story, its last one
  // again.
  static void PlayStage();
  // For one that wants a stage swept: the last that is won.
  static void SweepStage();

  // Of the chapter on show.
  static bool IsPlayerClearLastLevel();
  // Whether there is such a chapter, and the player's level is high enough.
  static bool IsPlayerCanGoTo(int chapter);
  // Nothing keeps the player from a chapter that he has never been to.
  static bool CanPlayerGotoNextChapter();

  // On the main screen, one that the player has reached.
  static void ShowChapter(int chapter);
  // Shows the next chapter, or leads to the map of the world, where a new one is entered. Tells what is
  // missing, and reminds of star boxes.
  static void GoToNextChapter();
};

}  // namespace game
