/*
 * Connects the old maps to the rest of the game through two constants: a door that leads to the
 * map screen, and a battle mode made of the callbacks above it. The callbacks get a BattleId and
 * look up its BattleSave in the player's MapTracking, so they share that record and keep nothing
 * themselves. After a fight Update writes the result there, tells the quests, notes the cards to
 * be won and unlocks what comes next.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/Stars.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "features/older/quests/QuestEvents.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/GateRewards.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/MapTracking.h"
#include "features/relics/MonsterRelics.h"
#include "foundation/EventManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/FeatureDoor.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

void OpenMaps() {
  TransitionEffectManager::ChangeState<MapChooserState>();
}

// Without gates in the tables the door isn't offered, even if the setting is on.
bool IsThereAny() {
  return GameConfig::Get().Maps.Enabled && !Gates.IsEmpty();
}

// Counts the benches and the album too, as their doors are on this screen only.
bool HasNews() {
  return GateRewards::IsAnyLeft() || FeatureDoor::HasNews("TRAINING") || FeatureDoor::HasNews("GALLERY");
}

const FeatureDoor door("OLD_MAPS", &OpenMaps, {.IsOnOffer = &IsThereAny, .HasNews = &HasNews});

BattleSave* FindBattle(const BattleId& id) {
  return PlayerData::Get().Record<MapTracking>().FindBattle(id);
}

// No battle and a battle whose row has gone from the tables both give null.
const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const BattleSave* battle = FindBattle(id);
  return battle ? battle->Prototype : nullptr;
}

// What it is called. Who works at the tables may have a setting show its number or its row.
std::string Title(const BattleId& id) {
  const std::string& shown = GameConfig::Get().PVEBattlePreviewShowTitle;
  const BattleSave* battle = FindBattle(id);
  if (!battle || !battle->Prototype) return "";
  // Any other value of the setting shows the usual title.
  return shown == "BattleId"      ? id.ToText()
         : shown == "PrototypeId" ? battle->Prototype->Id
                                  : battle->Prototype->Title;
}

// "3-2": the gate, and the battle before it.
std::string Number(const BattleId& id) {
  auto& tracking = PlayerData::Get().Record<MapTracking>();
  const auto battles = tracking.Battles();
  // The number is the place among the battles of the current list, counted from 1, and not the one
  // inside the id.
  const auto place = std::ranges::find(battles, id, [](const BattleSave* battle) { return battle->Id; });
  return engine::Format("{0}-{1}", tracking.CurrentGate()->Number, place - battles.begin() + 1);
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  std::vector<std::shared_ptr<HeroData>> cards;
  if (const BattleSave* battle = FindBattle(id))
    for (const auto& [unit, level, star] : battle->Enemies)
      cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = unit, .Level = level, .Star = star, .Relics = NoRelics()}));
  return cards;
}

std::vector<int> Stars(const BattleId& id) {
  const BattleSave* battle = FindBattle(id);
  // The goals turn into 1 or 0, in the order victory, unharmed, time limit.
  return battle ? std::vector<int>(battle->Objectives.begin(), battle->Objectives.end()) : std::vector<int>();
}

float Difficulty(const BattleId& id) {
  return FindBattle(id)->SmartDifficulty();
}

void Update(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  auto& tracking = PlayerData::Get().Record<MapTracking>();
  BattleSave* battle = tracking.FindBattle(BattleId::Of(report));
  // Reports of battles that the maps don't know are left alone, and nothing is saved for them.
  if (!battle) return;
  ++battle->TimesPlayed;
  battle->TimesWon += report.iswin();
  // A copy from before the update, as the update changes the goals in place and what is new can't
  // be told afterwards.
  const GateGoals before = battle->Objectives;
  // A loss counts as three zeros, so nothing is reached and the difficulty moves by the first of
  // its deltas.
  const auto stars = report.iswin() ? StarsFor(report) : std::array<int, 3>();
  battle->UpdateBattleObjectives(stars[0], stars[1], stars[2]);
  // Just the first victory in a battle can complete its map, so winning it again doesn't announce
  // the map once more. The goals must be updated by now for this battle to count.
  tracking.HasJustWonMap = !before[0] && tracking.FindMap(MapId::Of(battle->Id))->AllBattlesWon();
  GateGoals reachedNow;
  // With victory from before, and victory and unharmed now, unharmed alone is new.
  for (size_t i = 0; i < before.size(); ++i) reachedNow[i] = battle->Objectives[i] && !before[i];
  if (report.iswin())
    EventManager::QueueEvent(BattleVictoryEvent{reachedNow[0], reachedNow[1], reachedNow[2]});
  if (report.iswin() && battle->Prototype && !battle->Prototype->Rewards.empty())
    tracking.Cards = {battle->Prototype, battle->Objectives, reachedNow};
  // Comes after the goals are updated and before saving, so that the unlocked battle is saved
  // along with the result.
  tracking.UnlockNextBattle();
  tracking.Save();
}

// The player's own squad meets people whom he knows. There is nothing to pay, and only cards to win.
const BattleMode gateMap(GateMapType, {.Rules = {.Row = &FindRow},
                                       .Title = &Title,
                                       .Note = &Number,
                                       .Enemies = &Enemies,
                                       .Conditions = "OldMaps/StarsForCards",
                                       .Stars = &Stars,
                                       .IsPractice = true,
                                       .Difficulty = &Difficulty,
                                       .End = &Update,
                                       .Return = [](const BattleId&) { OpenMaps(); }});

}  // namespace

}  // namespace game
