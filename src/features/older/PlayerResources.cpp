/*
 * Keeps the gold and gem purses on the device, each split into a paid and a free part. Grants add
 * to one part and then apply the cap, while spending uses up the paid part first. Both queue an
 * event with the resource type. PlayerResourceHandler finds the purse for a type, and its Json
 * form holds the four amounts alone.
 */
#include "features/older/PlayerResources.h"

#include "data/GameConfig.h"
#include "engine/core/Exceptions.h"
#include "foundation/EventManager.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerEvents.h"
#include "ui/TipDialog.h"

namespace game {

using enum ResourceType;

static const KeptRecord<PlayerResourceHandler> kept("Purses");

// The purse is a reference to PaidAmount or FreeAmount, so ValidateCap already sees the new sum.
void ResourceTypeHandler::Grant(int& purse, int amount) {
  purse += amount;
  ValidateCap();
  EventManager::QueueEvent(PlayerResourceUpdatedEvent{Type});
}

void ResourceTypeHandler::ValidateCap() {
  if (MaxCap < 1 || Amount() <= MaxCap) return;
  // Free units are cut first. With a cap of 100, 120 paid and 10 free, the excess is 30: the 10
  // free go, then 20 paid, which leaves 100 paid.
  const int excess = Amount() - MaxCap, free = std::min(excess, FreeAmount);
  FreeAmount -= free;
  PaidAmount -= excess - free;
}

bool ResourceTypeHandler::CanSpend(int amount, bool shouldAlert) const {
  const int missing = amount - Amount();
  if (missing > 0 && shouldAlert) EventManager::QueueEvent(PlayerResourceRequiredEvent{Type, missing});
  return missing <= 0;
}

ResourceTypeHandler::Split ResourceTypeHandler::Spend(int amount) {
  // A negative amount has to be refused, as the subtractions below would turn it into a grant.
  if (amount < 0 || !CanSpend(amount, false))
    throw engine::InvalidOperation("[ResourceTypeHandler] Cannot reduce " + engine::NameOf(Type) +
                                   " below 0");
  // With 30 paid and 50 free, spending 40 takes 30 paid and 10 free.
  const int paid = std::min(PaidAmount, amount);
  PaidAmount -= paid;
  FreeAmount -= amount - paid;
  EventManager::QueueEvent(PlayerResourceUpdatedEvent{Type});
  return {paid, amount - paid};
}

PlayerResourceHandler::PlayerResourceHandler()
    : m_Handlers{{gold, {gold, GameConfig::Get().AlertThresholdGold}},
                 {gem, {gem, GameConfig::Get().AlertThresholdGem}}} {}

ResourceTypeHandler& PlayerResourceHandler::Of(ResourceType type) {
  auto found = m_Handlers.find(type);
  if (found == m_Handlers.end())
    throw engine::InvalidOperation("[PlayerResourceHandler] Handler doesn't contain key: " +
                                   engine::NameOf(type));
  return found->second;
}

int PlayerResourceHandler::GetCurrentResourceAmount(ResourceType type) {
  // Types other than none that lack a purse still throw, through Of.
  return type == none ? 0 : Of(type).Amount();
}

bool PlayerResourceHandler::CanSpend(ResourceType type, int amount, bool alert) {
  // The contains test keeps Of from throwing. For money the amount plays no part.
  if (type != money) return m_Handlers.contains(type) && Of(type).CanSpend(amount, alert);
  const bool isSold = GameConfig::Get().RMTEnabled;
  if (!isSold && alert) TipDialog::Refuse("UI_ERROR_IAP_UNAVAILABLE");
  return isSold;
}

engine::Json PlayerResourceHandler::ToJson() {
  // FromJson reads these same keys, so a renamed key would lose what is already saved.
  return engine::Json::NewObject({{"gop", Of(gold).PaidAmount},
                                  {"gof", Of(gold).FreeAmount},
                                  {"gep", Of(gem).PaidAmount},
                                  {"gef", Of(gem).FreeAmount}});
}

PlayerResourceHandler PlayerResourceHandler::FromJson(const engine::Json& saved) {
  PlayerResourceHandler purses;
  // Set directly, not granted, so loading queues no events.
  purses.Of(gold).PaidAmount = saved.Int("gop");
  purses.Of(gold).FreeAmount = saved.Int("gof");
  purses.Of(gem).PaidAmount = saved.Int("gep");
  purses.Of(gem).FreeAmount = saved.Int("gef");
  return purses;
}

}  // namespace game
