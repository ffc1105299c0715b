#pragma once

#include <compare>

class Coordinates;
class EventInfo;
class RougeActionResponse;
class RougeInfoResponse;
class RougeMap;

namespace game {

struct RougeNpcPrototype;

// What happens when the player reaches an npc: its row has the number.
struct RougeNpcType {
  enum { Stranger = 1, Fight, Blessing, Box, Passage, Bystander, Sign, Peddler, GuildBoss };
};

// A tile of a rogue-like map.
struct MapCell {
  int X = 0, Y = 0;
  auto operator<=>(const MapCell&) const = default;
};
// How many steps it is, with nothing in the way.
int Distance(MapCell one, MapCell other);

// How far somebody has come on a rogue-like map is a RougeInfoResponse, in the game and on the server. Both
// go by these rules.

// What the server tells of one page, with all that stands there; an empty one when it has told nothing.
const ::RougeMap& FindRougeMap(const ::RougeInfoResponse& state, int mapId);
::RougeMap& RougeMapOf(::RougeInfoResponse& state, int mapId);  // added when it is missing
// None when the server has not put the npc there, or has taken it away.
const ::EventInfo* FindRougeEvent(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc);

// Some come out only once something else has happened.
bool CanLoadRougeConditionNpc(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc);
// Whether it stands on its page now, and whether it still has something to offer.
bool CanNpcLoadToMap(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc);
bool CanInteraction(const ::RougeInfoResponse& state, const RougeNpcPrototype& npc);

// Without that, no new map begins.
bool HasTurnedLastPage(const ::RougeInfoResponse& state);

// The tiles that unfold around somebody who stands there.
void Unfold(const ::Coordinates& place, ::RougeMap& map);
bool IsUnfolded(const ::RougeMap& map, MapCell cell);

// What a step or a battle has changed, except for the place of the player and his lives.
void Apply(const ::RougeActionResponse& result, ::RougeInfoResponse& state);

}  // namespace game
