#pragma once

#include "battle/sim/BattleId.h"
#include "features/tutorials/TutorialsHandler.h"

namespace game {

struct HeroData;

// What conditions ask about the player: how far he has come, and what he has. The cards and things are those
// of the first guides; an asset may name others.
class ProgressCondition : public BaseTutorialsCondition {
 public:
  std::vector<int> Stage;  // chapter, area and stage, instead of the usual one
  std::string Footman = "human_sm_renzuxiaobing_01", Swordsman = "human_sm_jianke_01",
              Archer = "human_sm_gongshou_01", Knight = "human_sm_renzuqishi_01",
              Recruit = "human_sm_gouliang_01", Tower = "human_to_chengbao_01",
              Hero = "human_he_baozaowangnv_01";
  std::string Sprite = "elf_sm_shujing_01", ElfRecruit = "elf_sm_gouliang_01";
  int Key = 4001, Splinter = 107;
  FIELDS(BaseTutorialsCondition, Stage, Footman, Swordsman, Archer, Knight, Recruit, Tower, Hero, Sprite,
         ElfRecruit, Key, Splinter)

 protected:
  using Names = std::initializer_list<std::string>;
  using Card = std::shared_ptr<HeroData>;

  // --- The story ---
  // The farthest stage that he has reached is this one.
  bool IsAt(int chapter, int area, int stage) const;
  // He has reached it, and not won yet.
  static bool IsOpen(int chapter, int area, int stage);
  // Chests for stars count from 0. He could take it; he has taken it.
  static bool IsChestDue(int chapter, int chest);
  static bool IsChestTaken(int chapter, int chest);
  // No window covers the main screen.
  static bool IsNothingOpen();

  // --- His cards and things ---
  static int CardCount();
  static std::vector<Card> Owned(const std::string& card);
  static bool HasOneOfEach(Names cards);  // and no second one
  static int LevelOf(const std::string& card);
  static bool SquadHolds(Names cards);  // the first one
  int64_t Keys() const;
  bool HasSplinters() const;  // enough of them, at 1-3

  // --- What the handler stands on ---
  // The player's card that its cell shows, or the details around it; or none.
  static Card ShownCard(const BaseTutorialsHandler& handler);
  static Card ShownDetails(const BaseTutorialsHandler& handler);
  static constexpr int AnyLevel = 999;
  static bool Is(const Card& card, const std::string& name, int lowest, int highest);  // of these levels
};

}  // namespace game

// CONDITION(1001, IsAt(1, 1, 1)) makes Tutorials1001Condition; CONDITION_OF names a base with more to ask
// for.
#define CONDITION(Number, ...) CONDITION_OF(ProgressCondition, Number, __VA_ARGS__)
#define CONDITION_OF(Base, Number, ...)                                                                     \
  class Tutorials##Number##Condition final : public Base {                                                  \
    bool Holds([[maybe_unused]] const BaseTutorialsHandler& handler) const override { return __VA_ARGS__; } \
  };                                                                                                        \
  REGISTER(Tutorials##Number##Condition)
