/*
 * Answers questions about the server's account of the maps and keeps that account up to date.
 * Apply merges the result of an action into it, and Unfold marks the tiles around a place as seen.
 * From the same state and the tables, CanNpcLoadToMap decides who stands on a page and
 * CanInteraction who still has something to offer. Both start from the npc's event, without which
 * he isn't there.
 */
#include "features/waysdown/RougeLikeState.h"

#include "features/waysdown/RougeConditionPrototype.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "rouge.pb.h"

namespace game {

// Steps along the axes, without diagonals: from (1, 2) to (3, 1) it is 2 + 1 = 3.
int Distance(MapCell one, MapCell other) {
  return std::abs(one.X - other.X) + std::abs(one.Y - other.Y);
}

const ::RougeMap& FindRougeMap(const ::RougeInfoResponse& state, int mapId) {
  auto map = std::ranges::find(state.rougemap(), mapId, &::RougeMap::mapid);
  // An unknown map reads as an empty one, so callers find no events and no shown tiles there and
  // need no check.
  return map == state.rougemap().end() ? ::RougeMap::default_instance() : *map;
}

::RougeMap& RougeMapOf(::RougeInfoResponse& state, int mapId) {
  for (::RougeMap& map : *state.mutable_rougemap())
    if (map.mapid() == mapId) return map;
  ::RougeMap& added = *state.add_rougemap();
  added.set_mapid(mapId);
  return added;
}

// The pointer leads into the state and holds only until the map's events change, as they do in
// Apply.
const ::EventInfo* FindRougeEvent(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc) {
  const auto& events = FindRougeMap(state, npc.MapId).event();
  auto event = std::ranges::find(events, npc.Id, &::EventInfo::npcid);
  return event == events.end() ? nullptr : &*event;
}

// --- Who is there ---

namespace {

bool HasAll(const google::protobuf::RepeatedField<int>& had, const std::vector<int>& wanted) {
  return std::ranges::all_of(wanted, [&](int id) { return std::ranges::count(had, id) > 0; });
}

bool Holds(const RougeConditionPrototype& condition, const ::RougeInfoResponse& state) {
  enum { EventsUnlocked = 1, CellRevealed, Explored, NpcsUnlocked };
  const std::vector<int>& wanted = condition.UnlockPara;
  // Missing parameters count as 0.
  auto number = [&wanted](size_t index) { return index < wanted.size() ? wanted[index] : 0; };
  if (wanted.empty()) return true;
  switch (condition.UnlockType) {
    case EventsUnlocked:
      return HasAll(state.unlockeventidlist(), wanted);
    case CellRevealed:
      // The parameters are map, X and Y: {7, 2, 3} asks whether tile (2, 3) of map 7 has been
      // shown.
      return IsUnfolded(FindRougeMap(state, number(0)), {number(1), number(2)});
    case Explored:
      return FindRougeMap(state, number(0)).explorescore() >= number(1);
    case NpcsUnlocked:
      return HasAll(state.unlocknpcidlist(), wanted);
    default:
      return true;
  }
}

bool IsAlwaysThere(const RougeNpcPrototype& npc) {
  return npc.UnLockId.empty() || std::ranges::count(npc.UnLockId, 0) > 0;
}

// It goes once it is used up. Others stay, and have nothing more to offer.
bool IsUsedUp(const ::EventInfo& event, const RougeNpcPrototype& npc) {
  const RougeDetailPrototype& row = RougeDetailPrototypeDatas[npc.EventId];
  // With AfterLimit 1 and ActLimit 3 the third time uses it up. An ActLimit of 0 sets no limit.
  return row.AfterLimit == 1 && row.ActLimit > 0 && event.count() >= row.ActLimit;
}

}  // namespace

bool CanLoadRougeConditionNpc(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc) {
  // All conditions must hold together; 0 stands for none and is met at once.
  return std::ranges::all_of(
      npc.UnLockId, [&](int id) { return id == 0 || Holds(RougeConditionPrototypeDatas[id], state); });
}

bool CanNpcLoadToMap(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc) {
  const ::EventInfo* event = FindRougeEvent(state, npc);
  if (!event) return false;
  // Npcs without a real condition stay on the page even when used up; the others leave it then.
  return IsAlwaysThere(npc) || (CanLoadRougeConditionNpc(state, npc) && !IsUsedUp(*event, npc));
}

bool CanInteraction(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc) {
  const ::EventInfo* event = FindRougeEvent(state, npc);
  // An empty UnLockId puts an npc on the page but gives him nothing to offer, whereas a list with
  // 0 in it does both. The detail row is checked first because IsUsedUp reads it.
  return event && !npc.UnLockId.empty() && RougeDetailPrototypeDatas.Contains(npc.EventId) &&
         (IsAlwaysThere(npc) || CanLoadRougeConditionNpc(state, npc)) && !IsUsedUp(*event, npc);
}

bool HasTurnedLastPage(const ::RougeInfoResponse& state) {
  // True when the current page has a passage that leads to no other position and whose event is no
  // longer in the state.
  return RougeNpcPrototypeDatas.FindFirst([&](const RougeNpcPrototype& npc) {
    return npc.MapId == state.coordinates().mapid() && npc.NpcType == RougeNpcType::Passage &&
           RougeDetailPrototypeDatas[npc.EventId].ChangePosition.empty() && !FindRougeEvent(state, npc);
  });
}

// --- What the player has seen ---

bool IsUnfolded(const ::RougeMap& map, MapCell cell) {
  return std::ranges::any_of(map.showcoordinates(), [cell](const ::Coordinates& shown) {
    return shown.x() == cell.X && shown.y() == cell.Y;
  });
}

void Unfold(const ::Coordinates& place, ::RougeMap& map) {
  constexpr int sight = 2;
  for (int x = -sight; x <= sight; ++x)
    for (int y = -sight; y <= sight; ++y) {
      const MapCell cell{place.x() + x, place.y() + y};
      // This leaves a diamond of 1 + 4 + 8 = 13 tiles, and those already shown aren't added twice.
      if (std::abs(x) + std::abs(y) > sight || IsUnfolded(map, cell)) continue;
      ::Coordinates& shown = *map.add_showcoordinates();
      shown.set_mapid(map.mapid());
      shown.set_x(cell.X);
      shown.set_y(cell.Y);
    }
}

// --- What happens ---

namespace {

void Update(const ::UpdateEvent& update, ::RougeInfoResponse& state) {
  ::RougeMap& map = RougeMapOf(state, update.mapid());
  // The score is added to, not replaced, so the same result must not be applied twice.
  map.set_explorescore(map.explorescore() + update.addscore());
  auto& events = *map.mutable_event();
  auto remove = [&events](int npc) {
    auto event = std::ranges::find(events, npc, &::EventInfo::npcid);
    if (event != events.end()) events.erase(event);
  };
  for (const ::EventInfo& event : update.event()) {
    // The old entry goes first, so that an npc keeps a single event and FindRougeEvent can't come
    // upon an outdated one.
    remove(event.npcid());
    *events.Add() = event;
  }
  // Deletions come last: an npc who is both updated and deleted in one message ends up gone.
  for (int npc : update.delete_()) remove(npc);
}

}  // namespace

void Apply(const ::RougeActionResponse& result, ::RougeInfoResponse& state) {
  state.set_skip(result.skip());
  state.set_failbuff(result.failbuff());
  for (const ::Coordinates& shown : result.showcoordinates()) {
    ::RougeMap& map = RougeMapOf(state, shown.mapid());
    if (!IsUnfolded(map, {shown.x(), shown.y()})) *map.add_showcoordinates() = shown;
  }
  for (const ::BattleBuffInfo& buff : result.buff()) {  // with how often the player has it now
    auto& held = *state.mutable_buff();
    auto same = std::ranges::find(held, buff.buffid(), &::BattleBuffInfo::buffid);
    // The message carries the new total, so the old entry is replaced and not added up.
    if (same != held.end()) held.erase(same);
    *held.Add() = buff;
  }
  for (const ::UpdateEvent& update : result.updateevent()) Update(update, state);
  // Ids may appear twice after this, which does no harm, as HasAll only asks whether an id is
  // there.
  state.mutable_unlockeventidlist()->MergeFrom(result.unlockeventidlist());
  state.mutable_unlocknpcidlist()->MergeFrom(result.unlocknpcidlist());
}

}  // namespace game
