#pragma once

#include <string>

#include "engine/core/EnumTable.h"

namespace game {

enum class ResourceType : int;
struct UnitPrototype;

// Why the older features change the player's goods.
ENUM(ReasonType, undefined, pve_start, pvp_start, pve_win, pve_lost, pvp_win, pvp_lost, pvp_skip, purchase,
     level_up, daily_quest, quest_skip, quest_reward, friend_gift_sent, fb_linked, fb_liked, merchant,
     daily_result, merchant_refresh, merchant_slot_purchase, unit_level_up, unit_evolve, pve_revive,
     pvp_revive, invite_sent, invite_accepted, video, soulstone_conversion, time, squad_slot_purchase,
     refill_energy, skip_training, training_slot_purchase, training, fatigue, server_transaction,
     level_up_chest, pve_chest, pve_gate_victory, pve_gate_time, pve_gate_unharmed, pvp_chest, social_chest,
     store_chest, pve_pickup, pvp_pickup, friend_gift_claim, quest_slot_refund, merchant_slot_refund,
     customer_service, gem_tower, gem_tower_generation, double_reward, offer, event_win);

// A change of the player's state that the older features make on this device.
class AbstractPlayerChange {
 public:
  virtual ~AbstractPlayerChange() = default;
  virtual bool CanExecute() const { return true; }
  virtual void Execute() = 0;
};

struct PlayerResourceUpdatedEvent {
  ResourceType Type;
};
struct PlayerResourceRequiredEvent {
  ResourceType Type;
  int Amount;  // that is missing
};
struct PlayerLevelUpEvent {};
// The player has got a card.
struct PlayerGainedUnitCardsEvent {
  const UnitPrototype* Unit;
};

}  // namespace game
