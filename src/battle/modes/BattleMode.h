#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/sim/driver/BattleRules.h"
#include "engine/core/Callback.h"
#include "features/campaign/StoryStages.h"
#include "model/Refusal.h"

class BattleEndRequest;
class BattleEndResponse;
class BattleStartRequest;
class BattleStartResponse;
class BattleSweepResponse;

namespace game {

enum class ETaskType : int;
struct ArmySupport;
struct FormationData;
struct HeroData;
struct Price;
struct RewardData;

// A refusal: the battles of today are fought.
inline constexpr const char* NoBattlesLeft = "Error/49";

// What a battle against a boss or without an end has reached.
struct BattleScore {
  std::string Name;  // a term
  std::string Value;
};

// Whether the player's army plays by itself.
enum class AutoPlay { AsChosen, Never, Always };

// A kind of battle: all that the game has to know of it, in one entry of a .cpp file of its feature.
//   const BattleMode tower(BattleType::Tower, {.Rules = {.Row = &FloorRow},
//                                              .Enemies = &FloorGuards,
//                                              .End = &KeepTower,
//                                              .Return = [](const BattleId&) { FeatureDoor::Enter("TOWER");
//                                              }});
// What an entry leaves out is as for a stage of the story. The sample server has a BattleMode too;
// `./play --battle Tower-3` goes into one at once.
struct BattleMode {
  struct Traits {
    BattleRules Rules;  // what the battle itself asks

    // --- The screen before it ---
    std::string (*Title)(const BattleId& id) = &StoryTitle;  // a term
    // Below it: which stage it is, or how many battles are left.
    std::string (*Note)(const BattleId& id) = nullptr;
    int64_t (*RenewedAt)(const BattleId& id) = nullptr;  // for those that come anew, by the server's clock
    // Another player's cards, if he is the one; nobody while they are not to be seen.
    std::vector<std::shared_ptr<HeroData>> (*Enemies)(const BattleId& id) = &StoryEnemyCards;
    // By how many levels they are weaker now, as they have beaten the player.
    int (*Help)(const BattleId& id) = &StoryHelp;
    // {level, stars} of a squad that has to think there; {} where the stage before tells enough.
    std::vector<int> (*MeantFor)(const BattleId& id) = nullptr;
    std::vector<RewardData> (*Rewards)(const BattleId& id) = nullptr;  // what a victory brings now
    const char* Conditions = nullptr;                                  // a term: what is said beside these
    game::Price (*Price)(const BattleId& id) = &Free;
    // Why it can't begin now, other than for its price: WhyNotFight asks for all.
    Refusal (*WhyNot)(const BattleId& id) = nullptr;
    // For those with stars: 1 for each that the player has. They are for victory, unharmed, in time.
    std::vector<int> (*Stars)(const BattleId& id) = nullptr;
    // For those whose rewards can be had without another battle: whether this one was won.
    bool (*CanSweep)(const BattleId& id) = nullptr;

    // --- The player's squad; see also PlaceOfSquad ---
    bool (*MayJoin)(const BattleId& id, const HeroData& card) = nullptr;
    const char* StaysHome = "Squad/StayHome";  // a term: why somebody can't
    // For one that is kept elsewhere. The editor closes when it is saved; without `saved` the player is still
    // choosing.
    FormationData& (*Squad)(const BattleId& id) = nullptr;
    void (*SaveSquad)(const BattleId& id, const FormationData& squad, engine::Callback<> saved) = nullptr;

    // --- Its beginning ---
    // The battle is played in the game alone: the server doesn't hear of it, and it isn't kept or counted.
    bool IsPractice = false;
    // How hard the battle is made, from 0 to 1.
    float (*Difficulty)(const BattleId& id) = nullptr;
    // Fills in what else the server has to know, such as the chosen opponent.
    void (*Ask)(const BattleId& id, ::BattleStartRequest& request) = nullptr;
    // False when the answer is that there is no battle.
    bool (*Begin)(const BattleId& id, const ::BattleStartResponse& reply) = nullptr;
    ETaskType Task{};  // for which the battle counts
    // What the place does to the player's army and the other one.
    void (*Prepare)(const BattleId& id, ArmySupport& ours, ArmySupport& theirs) = nullptr;

    // --- While it runs ---
    // Beside the clock: "Wave 3 / 20".
    std::string (*Progress)() = nullptr;
    std::vector<BattleScore> (*Scores)() = [] { return std::vector<BattleScore>(); };
    game::AutoPlay AutoPlay = game::AutoPlay::AsChosen;

    // --- Its end ---
    // What has changed by it, also when the player has left. Rewards and costs are his already.
    void (*End)(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) = nullptr;
    void (*Sweep)(const ::BattleSweepResponse& reply) = nullptr;  // what has changed by a sweep
    // For windows of its own.
    void (*ShowEnd)(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) = nullptr;
    // From the main screen to where the player came from.
    void (*Return)(const BattleId& id) = nullptr;
  };
  BattleMode(BattleType type, const Traits& traits);
  BattleMode(const BattleMode&) = delete;

  // What most kinds with a TimeLimit have.
  static float FourMinutes(const BattleId&) { return 240; }

  // Throws for a kind of battle that has none.
  static const Traits& Of(BattleType type);

 private:
  static game::Price Free(const BattleId& id);
};

}  // namespace game
