/*
 * Keeps the state of one battle on an old map: who waits there, what was reached, and a difficulty
 * meter that moves with the results. AdjustEnemies fills the army from the story or from the
 * battle's row and settles levels and stars. UpdateBattleObjectives takes the result of a fight.
 * ToJson stores levels and stars without the units' names, and loading gets the names back from
 * the tables through MembersOf, so soldiers are matched by their place in the list.
 */
#include "features/oldmaps/BattleSave.h"

#include <numeric>

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/LevelCurve.h"
#include "engine/core/Numbers.h"
#include "engine/io/Json.h"
#include "features/oldmaps/MapId.h"
#include "foundation/RandomUtil.h"
#include "settings/CheatsData.h"

namespace game {

using engine::Json;

namespace {

constexpr int LowestLevel = 1, HighestLevel = 100;

// Draws the stars of an enemy who isn't in the story: curves have the share of each number by level. A number
// that other enemies have already becomes less likely, and is impossible from some count on.
int PickRarity(int level, std::map<int, int>& counts) {
  const std::vector<std::string>& curves = GameConfig::Get().PVEBattleUnitsStarCurveId;
  std::vector<float> shares;
  for (const std::string& curve : curves) {
    const LevelCurve* row = LevelCurves.Find(curve);
    // The curve at index 0 is for one star, the next for two, and so on. A curve that isn't in the
    // tables, or is below 0, gives no share.
    shares.push_back(row ? std::max(row->Eval(level), 0.f) : 0);
  }
  const float sum = std::accumulate(shares.begin(), shares.end(), 0.f);
  if (sum <= 0) return 1;
  std::vector<int> rarities;
  std::vector<float> weights;
  for (int rarity = 1; rarity <= std::ssize(shares); ++rarity) {
    constexpr float most = 6;
    const float share = shares[rarity - 1] / sum;
    // A share of 0.5 allows 0.5 * 6 = 3 and drops out above that, once four enemies have the
    // number. A share of 0.1 is cut to 0 and so allows one.
    if (share <= 0 || counts[rarity] > static_cast<int>(share * most)) continue;
    rarities.push_back(rarity);
    // The weight halves with each enemy who has the number already: a share of 0.5 held by two of
    // them weighs 0.125.
    weights.push_back(share / std::exp2(static_cast<float>(counts[rarity])));
  }
  // When every number is used up, it's one star, and that is counted like a drawn one.
  const int picked = rarities.empty() ? 1 : RandomUtil::RandomValue(rarities, weights);
  ++counts[picked];
  return picked;
}

float DeltaFor(const std::vector<float>& deltas, int reached) {
  // The last entry serves for higher counts too: with two entries, three goals read the second.
  // Without entries the meter stays where it is.
  return deltas.empty() ? 0 : deltas[std::min<size_t>(reached, deltas.size() - 1)];
}

// How much stronger or weaker than usual somebody is, by chance between two curves.
float LevelVariation(int level) {
  const std::vector<std::string>& range = GameConfig::Get().PvEBattleLevelRandomRangeId;
  auto at = [&](size_t end) {
    const LevelCurve* curve = end < range.size() ? LevelCurves.Find(range[end]) : nullptr;
    // An end without a curve counts as 0, so without curves there is no variation.
    return curve ? curve->Eval(level) : 0;
  };
  return RandomUtil::Range(at(0), at(1));
}

struct Member {
  std::string Unit;
  int Level = LowestLevel;  // at least
};

// The army that the battle names, or else those whom its own row lists.
std::vector<Member> MembersOf(const PvEBattlePrototype& battle) {
  std::vector<Member> members;
  const ArmyPrototype* army = Armies.Find(battle.EnemyArmyId);
  if (!army)
    for (const std::string& unit : battle.Formation) members.push_back({unit});
  // The levels are read at the same index as the units, so the army's two lists must be equally
  // long.
  for (size_t i = 0; army && i < army->Units.size(); ++i)
    members.push_back({army->Units[i], army->UnitLevels[i]});
  if (army)
    members.insert(members.end(), {{army->HeroUnit, army->HeroLevel}, {army->TowerUnit, army->TowerLevel}});
  // An army may lack a hero or a tower, and their empty names must go before anyone looks the
  // units up.
  std::erase_if(members, [](const Member& member) { return member.Unit.empty(); });
  return members;
}

// The bits of the saved "Fl". Stored saves rely on these values, so they can't be renumbered.
enum Flag { IsUnlocked = 1, IsUnlockSeen = 2, IsArmyAdjusted = 4 };

}  // namespace

// 5 is 1 + 4, which means victory and time limit but not unharmed. BitsOf is the way back and must
// use the same bits.
GateGoals GoalsFrom(int bits) {
  return {(bits & 1) != 0, (bits & 2) != 0, (bits & 4) != 0};
}

int BitsOf(const GateGoals& goals) {
  return goals[0] * 1 + goals[1] * 2 + goals[2] * 4;
}

BattleSave::BattleSave(const BattleId& id, std::string_view battle)
    : Id(id),
      Prototype(PvEBattles.Find(battle)),
      m_SmartDifficulty(GameConfig::Get().PvESmartDifficultyMeterStart) {}

bool BattleSave::IsOpen() const {
  return Unlocked || CheatsData::IsOn(CheatFlag::UnlockAllBattles);
}

// A setting from 0 to 1 replaces the meter, and a value outside that range turns this off.
float BattleSave::SmartDifficulty() const {
  const float hack = GameConfig::Get().HackPvEDifficultyOverride;
  return hack >= 0 && hack <= 1 ? hack : m_SmartDifficulty;
}

void BattleSave::AdjustEnemies(float level, float levelDelta) {
  if (!Prototype) return;
  // An army named in the tables comes before the story, which is asked just when there is none.
  const auto stage = Armies.Contains(Prototype->EnemyArmyId) ? std::nullopt : StageOf(Prototype->Id);
  Enemies = stage ? StoryEnemies(*stage) : std::vector<StoryEnemy>();
  std::map<int, int> counts;
  // Noted before the list is filled from the row, as the levels below are treated differently for
  // the two kinds.
  const bool isOfStory = !Enemies.empty();
  if (!isOfStory)
    for (const auto& [unit, least] : MembersOf(*Prototype)) {
      // The given level is raised to the member's own where that is higher: 12 against 15 gives
      // 15.
      const int own = std::max(engine::RoundToInt(level), least);
      Enemies.push_back({unit, own, PickRarity(own, counts)});
    }
  for (StoryEnemy& enemy : Enemies) {
    // Must come before the change of level below, as it is the level without variation.
    BaseLevel = std::max(BaseLevel, static_cast<float>(enemy.Level));
    // An enemy at 20 with a delta of -2 and a variation of 0.7 comes to 18.7, and so to 19. Those
    // of the story get the delta alone.
    const float delta = levelDelta + (isOfStory ? 0 : LevelVariation(enemy.Level));
    enemy.Level =
        std::clamp(engine::RoundToInt(static_cast<float>(enemy.Level) + delta), LowestLevel, HighestLevel);
    if (const int hack = GameConfig::Get().HackEnemiesRarityOverride; hack >= 1) enemy.Star = hack;
  }
}

void BattleSave::UpdateBattleObjectives(bool victory, bool unharmed, bool timeLimit) {
  const std::array reached{victory, unharmed, timeLimit};
  // A goal counts just with a victory, and one reached earlier isn't lost.
  for (size_t i = 0; victory && i < reached.size(); ++i) Objectives[i] |= reached[i];
  // The meter goes by this battle alone, not by what was reached in earlier ones.
  const auto count = static_cast<int>(std::ranges::count(reached, true));
  const GameConfig& config = GameConfig::Get();
  // Read once, so both meters below start from the same value. It includes the setting that may
  // replace the meter.
  const float before = SmartDifficulty();
  auto after = [&](const std::vector<float>& deltas) {
    return std::clamp(before + DeltaFor(deltas, count), 0.f, 1.f);
  };
  // Happens once: the result is at least 0, so the condition fails from then on.
  if (m_SmartDifficultyDNA < 0) m_SmartDifficultyDNA = after(config.PvESmartDifficultyDNAMeterDelta);
  m_SmartDifficulty = after(config.PvESmartDifficultyMeterDelta);
}

// --- Its saved form ---

BattleSave::BattleSave(const Json& saved)
    : BattleSave(MapId::FromNumber(saved.Int("Id") / 100).Battle(saved.Int("Id") % 100),
                 saved["Pr"].Text("Id")) {
  const int flags = saved.Int("Fl");
  Unlocked = flags & IsUnlocked;
  UnlockSeen = flags & IsUnlockSeen;
  Objectives = GoalsFrom(saved.Int("Ob"));
  // Replaces the starting value from the settings, which the other constructor has put there.
  m_SmartDifficulty = saved.Float("Sd");
  m_SmartDifficultyDNA = saved.Float("Sdd");
  BaseLevel = saved.Float("Bl");
  TimesPlayed = saved.Int("Tp");
  TimesWon = saved.Int("Tw");
  // Without a row there is nobody to list, but the progress read above is kept.
  if (!Prototype) return;
  const Json army = saved["Pr"]["Ar"];
  const std::vector<int> levels = army.Ints("Ul"), stars = army.Ints("Ur");
  size_t soldier = 0;
  for (const auto& [unit, least] : MembersOf(*Prototype)) {
    // Level 1 and one star remain for soldiers beyond the end of the saved lists.
    StoryEnemy& enemy = Enemies.emplace_back(unit, LowestLevel, 1);
    const UnitType type = Units[unit].UnitType;
    if (type == UnitType::Tower) {
      enemy.Level = army.Int("Tl", LowestLevel);
      enemy.Star = army.Int("Tr", 1);
    } else if (type == UnitType::Hero) {
      enemy.Level = army.Int("Hl", LowestLevel);
      enemy.Star = army.Int("Hr", 1);
    } else if (soldier < std::min(levels.size(), stars.size())) {
      enemy.Level = levels[soldier];
      // The index moves on after both lists were read, and for soldiers alone, as hero and tower
      // have keys of their own.
      enemy.Star = stars[soldier++];
    }
  }
}

// Soldiers go into two parallel lists, stars in "Ur" and levels in "Ul". A hero of level 7 with 3
// stars becomes "Hl" 7 and "Hr" 3.
static Json ArmyToJson(const std::vector<StoryEnemy>& enemies) {
  Json army = Json::NewObject({{"Ur", Json::NewList()}, {"Ul", Json::NewList()}});
  for (const auto& [unit, level, star] : enemies) {
    const UnitType type = Units[unit].UnitType;
    if (type == UnitType::Tower || type == UnitType::Hero) {
      const std::string kind = type == UnitType::Tower ? "T" : "H";
      army.Set(kind + "r", star);
      army.Set(kind + "l", level);
    } else {
      army["Ur"].Add(star);
      army["Ul"].Add(level);
    }
  }
  return army;
}

Json BattleSave::ToJson() const {
  Json battle = Json::NewObject();
  if (Prototype)
    battle = Json::NewObject({{"Id", Prototype->Id},
                              {"Rg", Prototype->RewardGold},
                              {"Rx", Prototype->RewardExperiencePoint},
                              {"Lx", Prototype->LossExperiencePoint},
                              {"Ar", ArmyToJson(Enemies)}});
  // The number must match how loading splits it: 302 is read as battle 2 of map number 3.
  return Json::NewObject(
      {{"Id", Id.Number()},
       {"Fl", Unlocked * IsUnlocked + UnlockSeen * IsUnlockSeen + !Enemies.empty() * IsArmyAdjusted},
       {"Sd", m_SmartDifficulty},
       {"Sdd", m_SmartDifficultyDNA},
       {"Bl", BaseLevel},
       {"Ob", BitsOf(Objectives)},
       {"Pr", battle},
       {"Tp", TimesPlayed},
       {"Tw", TimesWon}});
}

}  // namespace game
