#pragma once

#include "battle/sim/BattleId.h"
#include "features/tutorials/TutorialsHandler.h"

namespace game {

struct HeroData;

// What the conditions ask about the player: how far he has come, and what he has. The cards and things are those
// of the first guides; an asset may name others.
class ProgressCondition : public BaseTutorialsCondition {
 public:
  std::vector<int> Stage;  // chapter, area and stage, instead of the usual one
  std::string Footman = "human_sm_renzuxiaobing_01", Swordsman = "human_sm_jianke_01",
              Archer = "human_sm_gongshou_01", Knight = "human_sm_renzuqishi_01",
              Tower = "human_to_chengbao_01", Hero = "human_he_baozaowangnv_01";
  int Key = 4001, Splinter = 107;
  FIELDS(BaseTutorialsCondition, Stage, Footman, Swordsman, Archer, Knight, Tower, Hero, Key, Splinter)

 protected:
  using Cards = std::vector<std::shared_ptr<HeroData>>;

  // The farthest stage that he has reached is this one.
  bool IsAt(int chapter, int area, int stage) const;
  static bool HasWon(int chapter, int area, int stage);
  static bool HasReached(int chapter, int area, int stage);
  // He has the stars for it, and has not taken it yet.
  static bool IsChestDue(int chapter, int chest);
  static bool IsChestTaken(int chapter, int chest);
  static bool IsNothingOpen();

  static Cards Owned(const std::string& card);
  static bool HasOne(std::initializer_list<std::string> cards);  // of each, and no second
  static int CardCount();
  static int LevelOf(const std::string& card);
  // In the first formation.
  static bool SquadHolds(std::initializer_list<std::string> cards);
  int64_t Keys() const;
};

}  // namespace game

// CONDITION(1001, IsAt(1, 1, 1)) makes Tutorials1001Condition.
#define CONDITION(Number, ...)                                                            \
  class Tutorials##Number##Condition final : public ProgressCondition {                   \
    bool Holds([[maybe_unused]] const BaseTutorialsHandler& handler) const override {     \
      return __VA_ARGS__;                                                                 \
    }                                                                                     \
  };                                                                                      \
  REGISTER(Tutorials##Number##Condition)
