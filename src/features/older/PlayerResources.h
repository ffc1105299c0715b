#pragma once

#include <map>

#include "data/ResourceType.h"
#include "engine/io/Json.h"

namespace game {

// What the player has of one of the older resources: what he has paid for goes first.
class ResourceTypeHandler {
 public:
  ResourceTypeHandler(ResourceType type, int alertThreshold) : Type(type), AlertThreshold(alertThreshold) {}

  ResourceType Type;
  int AlertThreshold;
  int PaidAmount = 0, FreeAmount = 0;
  int MaxCap = 0;  // of both together; 0 is none
  int Amount() const { return PaidAmount + FreeAmount; }

  void GrantFree(int amount) { Grant(FreeAmount, amount); }
  void GrantPaid(int amount) { Grant(PaidAmount, amount); }
  // An alert tells whoever listens how much is missing.
  bool CanSpend(int amount, bool shouldAlert) const;
  struct Split {
    int Paid, Free;
  };
  // Throws when there is not so much.
  Split Spend(int amount);

 private:
  void Grant(int& purse, int amount);
  void ValidateCap();
};

// Gold and gems as the older game kept them on the device: PlayerData::Get().Record<PlayerResourceHandler>().
// Today the server has them, see PlayerData::Resource.
class PlayerResourceHandler {
 public:
  PlayerResourceHandler();

  // Throws for what has no purse.
  ResourceTypeHandler& Of(ResourceType type);
  int GetCurrentResourceAmount(ResourceType type);
  // Money can be spent where the game sells anything for it.
  bool CanSpend(ResourceType type, int amount, bool alert);

  engine::Json ToJson();
  static PlayerResourceHandler FromJson(const engine::Json& saved);

 private:
  std::map<ResourceType, ResourceTypeHandler> m_Handlers;
};

}  // namespace game
