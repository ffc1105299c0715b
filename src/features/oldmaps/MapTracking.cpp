/*
 * Holds the player's progress on the maps, answers what is won, open or claimable, and turns it
 * all into JSON and back. A gate lists the ids of its maps and a map owns its battles, so a search
 * goes from the gate through the ids to the battles. Completed objectives and the portal level are
 * counted from the battles at each call; only the claimed flags are stored. A login step replaces
 * the whole record with what FromJson reads, and later changes are kept once Save is called.
 */
#include "features/oldmaps/MapTracking.h"

#include "battle/sim/PvEBattlePrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/io/Json.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/chests/GachaTracking.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/MapPrototype.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "model/KeptOnDevice.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "settings/CheatsData.h"

namespace game {

using engine::Json;

namespace {

// Read and Save must use the same key, or the progress would not be found again.
constexpr char KeptAs[] = "GateMaps";

// This object exists for its constructor, which takes the step to run at login.
const LoginStep read(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.Record<MapTracking>() = MapTracking::FromJson(KeptOnDevice::Read(player, KeptAs));
});

// Keeps the latest entries, oldest first: with size 2, a and b followed by c become b and c. At
// most one entry is dropped per call, and with size 0 it is the new one.
void Remember(std::vector<std::string>& history, const std::string& entry, int size) {
  history.push_back(entry);
  if (std::ssize(history) > size) history.erase(history.begin());
}

}  // namespace

// --- Maps and gates ---

MapSave::MapSave(const MapId& id, int number, const MapPrototype& row)
    : Id(id), Number(number), Prototype(&row) {
  // The size before each addition is the battle's index, so the ids count 0, 1, 2 in the order of
  // the row.
  for (const std::string& battle : row.Battles)
    Battles.emplace_back(Id.Battle(static_cast<int>(Battles.size())), battle);
  // Kept as a place in the row's list and not as a chest id; RewardChest turns it back into a
  // chest.
  if (const ChestPrototype* chest = RewardChestUtils::PickChest(row.RewardChests))
    RewardIndex = static_cast<int>(std::ranges::find(row.RewardChests, chest->Id) - row.RewardChests.begin());
}

bool MapSave::AllBattlesWon() const {
  // True for a map without battles.
  return std::ranges::all_of(Battles,
                             [](const BattleSave& battle) { return battle.Has(GateObjective::Victory); });
}

bool MapSave::RewardClaimable() const {
  // The cheat stands in for the wins only: a chest already claimed stays closed, and a map without
  // one has nothing to claim.
  return (AllBattlesWon() || CheatsData::IsOn(CheatFlag::UnlockAllBattles)) && !RewardClaimed &&
         RewardChest();
}

const ChestPrototype* MapSave::RewardChest() const {
  const std::vector<std::string>& chests = Prototype->RewardChests;
  if (chests.empty()) return nullptr;
  // The row may list fewer chests than when the index was saved. With two chests, a saved 5
  // becomes 1, the last one.
  return Chests.Find(chests[std::clamp<size_t>(RewardIndex, 0, chests.size() - 1)]);
}

GateSave::GateSave(const game::MapId& id, int number, const GatePrototype& row, std::vector<game::MapId> maps)
    : MapId(id), Number(number), Prototype(&row), GateMaps(std::move(maps)) {}

// --- The way ---

MapSave& MapTracking::AddMap(const MapPrototype& row) {
  Remember(GroupPickHistory, row.GroupId, GameConfig::Get().Maps.GroupHistorySize);
  Remember(RacePickHistory, row.Race, GameConfig::Get().Maps.RaceHistorySize);
  // Maps and gates draw on the same IdCounter: after maps 1 to 3 the gate gets 4. MapCounter and
  // GateCounter number each kind by itself.
  return Maps.emplace_back(MapId{0, ++IdCounter}, ++MapCounter, row);
}

GateSave& MapTracking::AddGate(const GatePrototype& row, std::vector<MapId> maps) {
  return Gates.emplace_back(MapId{0, ++IdCounter}, ++GateCounter, row, std::move(maps));
}

void MapTracking::ClearInactiveGate() {
  // Finds the first inactive gate only. Its maps go before it does, because its list tells which
  // ones to erase.
  auto gate = std::ranges::find(Gates, false, &GateSave::IsActive);
  if (gate == Gates.end()) return;
  std::erase_if(Maps, [&](const MapSave& map) { return std::ranges::count(gate->GateMaps, map.Id) > 0; });
  Gates.erase(gate);
}

MapSave* MapTracking::FindMap(const MapId& id) {
  auto map = std::ranges::find(Maps, id, &MapSave::Id);
  return map == Maps.end() ? nullptr : &*map;
}

BattleSave* MapTracking::FindBattle(const BattleId& id) {
  // A battle id contains the numbers of its map, so the map is found first and only its battles
  // are searched.
  MapSave* map = FindMap(MapId::Of(id));
  if (!map) return nullptr;
  auto battle = std::ranges::find(map->Battles, id, &BattleSave::Id);
  return battle == map->Battles.end() ? nullptr : &*battle;
}

std::vector<BattleSave*> MapTracking::Battles() {
  // In the order of play: by the gate's list of maps, then by index. The pointers lead into Maps,
  // so don't keep them while maps are added or erased.
  std::vector<BattleSave*> battles;
  if (const GateSave* gate = CurrentGate())
    for (const MapId& id : gate->GateMaps)
      if (MapSave* map = FindMap(id))
        for (BattleSave& battle : map->Battles) battles.push_back(&battle);
  return battles;
}

BattleSave* MapTracking::CurrentBattle() {
  // The first battle not yet won, even if later ones are. Null means that all are won or that
  // there is no gate.
  for (BattleSave* battle : Battles())
    if (!battle->Has(GateObjective::Victory)) return battle;
  return nullptr;
}

void MapTracking::UnlockNextBattle() {
  // Harmless to repeat, as it sets the same flag until that battle is won.
  if (BattleSave* next = CurrentBattle()) next->Unlocked = true;
}

int MapTracking::CompletedCount(GateObjective objective) {
  return static_cast<int>(
      std::ranges::count_if(Battles(), [=](const BattleSave* battle) { return battle->Has(objective); }));
}

bool MapTracking::IsObjectiveDone(GateObjective objective) {
  // Without any battles both sides are 0, and the objective counts as done.
  return CompletedCount(objective) == std::ssize(Battles());
}

bool MapTracking::IsObjectiveClaimable(GateObjective objective) {
  // Needs a current gate; GateRewards::IsAnyLeft checks for one before it asks.
  const GatePrize& prize = CurrentGate()->PrizeFor(objective);
  return prize.Reward && !prize.IsClaimed && IsObjectiveDone(objective);
}

int MapTracking::PortalLevel() {
  using enum GateObjective;
  // Each true adds 1: victory and time limit without unharmed make 2.
  return IsObjectiveDone(Victory) + IsObjectiveDone(Unharmed) + IsObjectiveDone(TimeLimit);
}

// --- Its saved form ---

MapSave::MapSave(const Json& saved) : Prototype(game::Maps.Find(saved.Text("Pid"))) {
  // An id from 100 on changes its shape here, but GateSave reads its list of maps through the same
  // conversion, so the two still match.
  Id = MapId::FromNumber(saved.Int("Id"));
  // If the row is gone, the map stays half read with a null Prototype, by which FromJson knows to
  // drop it.
  if (!Prototype) return;
  *this = MapSave(Id, saved.Int("Nu"), *Prototype);
  // The battles were just made anew from the row. A saved one replaces its counterpart only if
  // both id and prototype agree, so a battle that the row has exchanged starts without progress.
  for (const Json& battle : saved["Bat"]) {
    BattleSave known(battle);
    auto place = std::ranges::find(Battles, known.Id, &BattleSave::Id);
    if (place != Battles.end() && place->Prototype == known.Prototype) *place = std::move(known);
  }
  for (const auto& [slot, choice] : saved["Slots"].Members()) SlotChoices[slot] = choice.AsInt();
  // Must follow the assignment above, which picked a chest anew; this brings back the one the
  // player was promised.
  RewardIndex = saved.Int("Ri");
  RewardClaimed = saved.Int("Rc") != 0;
}

Json MapSave::ToJson() const {
  Json battles = Json::NewList(), slots = Json::NewObject();
  for (const BattleSave& battle : Battles) battles.Add(battle.ToJson());
  for (const auto& [slot, choice] : SlotChoices) slots.Set(slot, choice);
  // Prototype can be dereferenced because FromJson lets no map without a row into the record.
  return Json::NewObject({{"Id", Id.Number()},
                          {"Nu", Number},
                          {"Pid", Prototype->Id},
                          {"Rc", static_cast<int>(RewardClaimed)},
                          {"Bat", battles},
                          {"Ri", RewardIndex},
                          {"Slots", slots}});
}

// By GateObjective: what a prize and its being claimed are called.
constexpr std::pair<const char*, const char*> PrizeNames[] = {{"Vr", "Ovc"}, {"Ur", "Ouc"}, {"Tr", "Otc"}};

GateSave::GateSave(const Json& saved)
    : MapId(game::MapId::FromNumber(saved.Int("Id"))),
      Number(saved.Int("Nu")),
      Prototype(game::Gates.Find(saved.Text("Pid"))) {
  // Through their number, as those of the maps are read.
  for (const Json& map : saved["Mids"])
    GateMaps.push_back(game::MapId::FromNumber(game::MapId{map.Int("c"), map.Int("a")}.Number()));
  for (size_t i = 0; i < Prizes.size(); ++i) {
    const auto [reward, claimed] = PrizeNames[i];
    Prizes[i] = {RewardPoolInfo::FromJson(saved[reward]), saved.Int(claimed) != 0};
    // A prize without a unit is dropped, and GateRewards::Prepare draws another. The claimed flag
    // stays, so a prize already taken can't be claimed twice.
    if (Prizes[i].Reward && !Prizes[i].Reward->GetRewardUnit()) Prizes[i].Reward = nullptr;
  }
}

Json GateSave::ToJson() const {
  Json maps = Json::NewList();
  for (const game::MapId& map : GateMaps)
    maps.Add(Json::NewObject({{"c", map.ChapterId}, {"a", map.AreaId}}));
  Json gate =
      Json::NewObject({{"Id", MapId.Number()}, {"Pid", Prototype->Id}, {"Nu", Number}, {"Mids", maps}});
  for (size_t i = 0; i < Prizes.size(); ++i) {
    const auto [reward, claimed] = PrizeNames[i];
    gate.Set(reward, Prizes[i].Reward ? Prizes[i].Reward->ToJson() : Json::NewObject());
    gate.Set(claimed, static_cast<int>(Prizes[i].IsClaimed));
  }
  return gate;
}

// A counter that can't be read begins anew. A map whose row is gone goes, and so does a gate without maps.
MapTracking MapTracking::FromJson(const Json& saved) {
  MapTracking tracking;
  // Counters are kept as text. A negative one, say -3, is raised to 0 as well.
  auto read = [&](const char* name) { return std::max(engine::ParseNumber<int>(saved.Text(name), 0), 0); };
  tracking.MapCounter = read("Mc");
  tracking.GateCounter = read("Gc");
  tracking.IdCounter = read("Ic");
  const Json owed = saved["Owed"];
  tracking.Cards = {PvEBattles.Find(owed.Text("Id")), GoalsFrom(owed.Int("Re")), GoalsFrom(owed.Int("Now"))};
  // Goals without their battle are cleared, since MapChooserView::Activate dereferences the battle
  // as soon as a goal is newly reached.
  if (!tracking.Cards.Battle) tracking.Cards = {};
  tracking.GroupPickHistory = saved.Texts("Gph");
  tracking.RacePickHistory = saved.Texts("Rph");
  const auto maps = saved.ListOf<MapSave>("Maps");
  for (const Json& entry : saved["Gates"]) {
    GateSave gate(entry);
    // The test also does the moving: each id that is kept copies its map into the record. A map
    // that no gate lists is therefore not carried over.
    std::erase_if(gate.GateMaps, [&](const MapId& id) {
      auto map = std::ranges::find(maps, id, &MapSave::Id);
      if (map == maps.end() || !map->Prototype) return true;
      tracking.Maps.push_back(*map);
      return false;
    });
    if (gate.Prototype && !gate.GateMaps.empty()) tracking.Gates.push_back(std::move(gate));
  }
  // Comes last because it needs both gates and maps. It opens the first battle not won, even if
  // its saved state was dropped above.
  tracking.UnlockNextBattle();
  return tracking;
}

Json MapTracking::ToJson() const {
  Json maps = Json::NewList(), gates = Json::NewList();
  for (const MapSave& map : Maps) maps.Add(map.ToJson());
  for (const GateSave& gate : Gates) gates.Add(gate.ToJson());
  // LastEntry and HasJustWonMap are not written, so they begin anew after a restart.
  return Json::NewObject({{"Mc", std::to_string(MapCounter)},
                          {"Gc", std::to_string(GateCounter)},
                          {"Ic", std::to_string(IdCounter)},
                          {"Owed", Json::NewObject({{"Id", Cards.Battle ? Cards.Battle->Id : ""},
                                                    {"Re", BitsOf(Cards.Reached)},
                                                    {"Now", BitsOf(Cards.ReachedNow)}})},
                          {"Gph", GroupPickHistory},
                          {"Rph", RacePickHistory},
                          {"Maps", maps},
                          {"Gates", gates}});
}

void MapTracking::Save() const {
  // Writes the whole record each time, so several changes can share one call.
  KeptOnDevice::Write(KeptAs, ToJson());
}

}  // namespace game
