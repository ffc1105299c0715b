/*
 * Draws the next gate and the maps before it, and puts them into the player's MapTracking, which
 * holds all the state that the steps share. CheckMaps first sets the enemies of the present
 * battles where that is needed, then leaves the rest to GenerateMaps. Enemy levels build on one
 * another along all battles of the present gate, so they can be set only after the gate has been
 * added.
 */
#include "features/oldmaps/MapUtils.h"

#include "data/GameConfig.h"
#include "data/PickByWeight.h"
#include "engine/core/Format.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/MapPrototype.h"
#include "features/oldmaps/MapTracking.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"

namespace game {

namespace {

// The first ones come in a fixed order.
const GatePrototype* PickGatePrototype(const MapTracking& tracking) {
  const std::vector<std::string>& first = GameConfig::Get().PreDeterminedGateList;
  // GateCounter serves as the index: with two ids in the list, counters 0 and 1 take them, and 2
  // goes on to the draw by weight. An id without a row falls through to the draw as well.
  if (tracking.GateCounter < std::ssize(first))
    if (const GatePrototype* gate = Gates.Find(first[tracking.GateCounter])) return gate;
  return PickByWeight(Gates.FindAll([](const GatePrototype&) { return true; }), &GatePrototype::Weight);
}

// If the gate doesn't say which, it is one unlike the last ones, as long as there is any.
const MapPrototype* PickMapPrototype(const MapTracking& tracking, const GatePrototype& gate, size_t place) {
  if (place < gate.Maps.size())
    if (const MapPrototype* map = Maps.Find(gate.Maps[place])) return map;
  auto isEnabled = [](const MapPrototype& map) {
    // Only the map's side is put in lower case, so EnabledRaces has to be written in lower case to
    // match.
    return std::ranges::count(GameConfig::Get().Races.EnabledRaces, engine::ToLower(map.Race)) > 0;
  };
  auto isNew = [&](const MapPrototype& map) {
    return isEnabled(map) && std::ranges::count(tracking.GroupPickHistory, map.GroupId) == 0 &&
           std::ranges::count(tracking.RacePickHistory, map.Race) == 0;
  };
  const MapPrototype* map = PickByWeight(Maps.FindAll(isNew), &MapPrototype::Weight);
  // The histories are dropped here but the enabled races still count, so a small table can repeat
  // itself rather than leave a place empty.
  return map ? map : PickByWeight(Maps.FindAll(isEnabled), &MapPrototype::Weight);
}

// At a part of the way, from 0 to 1.
float LevelDelta(const GatePrototype& gate, float way) {
  const GameConfig& config = GameConfig::Get();
  return config.PvEUseBattleLevelDeltaOverride
             ? config.PvEBattleLevelDeltaOverride
             : std::lerp(gate.BattleLevelDeltaMin, gate.BattleLevelDeltaMax, way);
}

// Along the way to the gate they become stronger.
void AdjustEnemies(MapTracking& tracking, const GatePrototype& gate) {
  const std::vector<BattleSave*> battles = tracking.Battles();
  // At least 1, so that a single battle divides 0 by 1 and gets the minimum. Five battles get 0,
  // 0.25, 0.5, 0.75 and 1.
  const auto last = static_cast<float>(std::max<size_t>(battles.size(), 2) - 1);
  float level = 1;
  for (size_t i = 0; i < battles.size(); ++i) {
    battles[i]->AdjustEnemies(level, LevelDelta(gate, static_cast<float>(i) / last));
    level = battles[i]->BaseLevel;
  }
}

}  // namespace

bool MapUtils::CheckMaps() {
  if (!GameConfig::Get().Maps.Enabled) return false;
  auto& tracking = PlayerData::Get().Record<MapTracking>();
  const GateSave* gate = tracking.CurrentGate();
  // A map may have got other battles since he was here.
  const bool isAnyEmpty = std::ranges::any_of(
      tracking.Battles(), [](const BattleSave* battle) { return battle->Enemies.empty(); });
  // A saved gate may have no row, and then there is no range of levels to work from.
  if ((isAnyEmpty || GameConfig::Get().HackRecalculateEnemiesLevel) && gate && gate->Prototype)
    AdjustEnemies(tracking, *gate->Prototype);
  return GenerateMaps(tracking);
}

bool MapUtils::GenerateMaps(MapTracking& tracking) {
  if (std::ranges::count(tracking.Gates, true, &GateSave::IsActive) > 0 ||
      tracking.MapCounter >= GameConfig::Get().Maps.MaxFree)
    return false;
  const GatePrototype* gate = PickGatePrototype(tracking);
  if (!gate) return false;
  std::vector<MapId> maps;
  for (int i = 0; i < gate->SequenceSize; ++i)
    if (const MapPrototype* map = PickMapPrototype(tracking, *gate, i))
      maps.push_back(tracking.AddMap(*map).Id);
  // No map was added in this case, so the tracking is as it was before the call.
  if (maps.empty()) {
    LoggerHelper::Error("There are no maps for the gate " + gate->Id);
    return false;
  }
  // At most one old gate goes per call. With MaxTracking at 3, a fourth gate is added without
  // clearing, and from four on one goes before the next comes.
  if (std::ssize(tracking.Gates) > GameConfig::Get().Maps.MaxTracking) tracking.ClearInactiveGate();
  tracking.AddGate(*gate, std::move(maps));
  AdjustEnemies(tracking, *gate);
  tracking.UnlockNextBattle();
  return true;
}

}  // namespace game
