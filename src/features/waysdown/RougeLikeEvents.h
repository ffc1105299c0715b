#pragma once

namespace game {

struct MapPiece;

// Somebody or something on the map `id` is reached: a fight begins, a box opens, a blessing is offered.
void TriggerEvent(int id, const MapPiece& npc);

// The blessings that the player has yet to choose: those of npcs on his page, and one after a defeat.
void OfferPendingBuffs(int id);

}  // namespace game
