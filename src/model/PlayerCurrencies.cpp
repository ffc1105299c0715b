/*
 * Keeps the amounts of the player's currencies and applies what he pays. A message from the server
 * brings a count and a refresh time, and both are stored as they come. Where only the count is
 * known, the other setter stores it and, for stamina, decides whether the wait for the next point
 * starts again. Costs tell what is left after paying, so they replace the amount instead of being
 * subtracted from it. Both setters announce the key once the new state is in place.
 */
#include "data/SystemPrototype.h"
#include "features/stamina/PhysicalManager.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "model/ResourceData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"

namespace game {

namespace {

const LoginStep currencies(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  for (const ::Resource& resource : state.resource()) player.SetPlayerDataByKey(resource);
});

const RewardHandler currency(
    ERewardType::ResourceType,
    {.Add =
         [](PlayerData& player, const ::Reward& reward) {
           if (reward.has_resource()) player.SetPlayerDataByKey(reward.resource());
         },
     .Look = [](const RewardData& reward) { return RewardHandler::LookOfResource(reward.RewardId); },
     .Row =
         [](const ::Reward& reward) {
           // A resource inside the reward names its own row; without one, the reward's id does.
           return reward.has_resource() ? reward.resource().configid() : reward.id();
         }});

// The server tells the new level in another way.
const RewardHandler experience(ERewardType::PlayerExp, {.Look = [](const RewardData& reward) {
                                 // This reward is shown by its type: the number of the type serves
                                 // as that of the resource.
                                 return RewardHandler::LookOfResource(static_cast<int>(reward.RewardType));
                               }});

}  // namespace

bool IsCurrency(PlayerDataKey key) {
  switch (key) {
    case PlayerDataKey::RelicExp:
    case PlayerDataKey::Gold:
    case PlayerDataKey::Diamond:
    case PlayerDataKey::Physical:
    case PlayerDataKey::DivineEssence:
    case PlayerDataKey::Prosperity:
    case PlayerDataKey::GuildExp:
    case PlayerDataKey::ArenaTicket:
    case PlayerDataKey::ArenaGold:
    case PlayerDataKey::RogueLikeCoin:
    case PlayerDataKey::GuildBadge:
    case PlayerDataKey::GuildPvpBadgeGold:
    case PlayerDataKey::GuildAirShipFuel:
    case PlayerDataKey::GuildAirShipDingZi:
    case PlayerDataKey::GuildAirShipJinShu:
    case PlayerDataKey::GuildAirShipMuCai:
    case PlayerDataKey::GuildCoin:
      return true;
    default:
      return false;
  }
}

// Makes the record when a currency is first asked for. The map holds pointers, so a reference got
// here stays good when other currencies are added.
ResourceData& PlayerData::Resource(PlayerDataKey key) {
  if (!IsCurrency(key)) throw engine::ArgumentError(engine::NameOf(key) + " is no currency", "key");
  auto& resource = m_Resources[key];
  if (!resource) resource = std::make_shared<ResourceData>(static_cast<int>(key));
  return *resource;
}

int64_t PlayerData::GetAmount(PlayerDataKey key) const {
  // Only looks, so asking for a currency that the player has never had adds no record and answers
  // 0.
  const auto* resource = m_Resources.Find(key);
  return resource ? (*resource)->Count : 0;
}

int PlayerData::MaxPhysical() const {
  return UsualStamina() + PrivilegeBonus(PrivilegeData::MoreStamina);
}

int PlayerData::UsualStamina() {
  constexpr int staminaRow = 1;
  return SystemPara(staminaRow);
}

// --- What the server tells ---

void PlayerData::SetPlayerDataByKey(const ::Resource& message) {
  auto key = static_cast<PlayerDataKey>(message.configid());
  // Leaves before Resource(), which would throw for a key that is no currency.
  if (!IsCurrency(key)) return;
  ResourceData& resource = Resource(key);
  resource.Count = message.count();
  resource.LastRefreshTime = message.lastrefreshtime();
  InvokeOnPlayerDataChanged(key);
}

void PlayerData::SetPlayerDataByKey(PlayerDataKey key, int64_t count) {
  if (!IsCurrency(key)) return;
  ResourceData& resource = Resource(key);
  if (key == PlayerDataKey::Physical) {
    // The time for the next point begins when one has come, or when the stamina is no longer full.
    int max = MaxPhysical();
    // Must run before the count is replaced, as it compares old and new. With a limit of 100,
    // going from 100 to 90 or from 80 to 81 starts the wait anew. Going from 90 to 80 keeps the
    // time already waited, and so does going from 120 to 110, which is still full.
    if (count > resource.Count || (resource.Count >= max && count < max))
      resource.LastRefreshTime = TimeUtils::GetServerTimeMS();
  }
  resource.Count = count;
  InvokeOnPlayerDataChanged(key);
}

// --- Costs ---

void PlayerData::SpendPlayerRes(const ::CostList& costs) {
  for (const ::Cost& cost : costs.cost()) {
    UseCost(cost);
    // The task counts what this payment took, costcount, whereas UseCost stores count, the amount
    // left.
    if (cost.type() == ::ResourceType && cost.id() == static_cast<int>(PlayerDataKey::Diamond))
      OnUpdateTaskCount({ETaskType::PlayerDiamondConsume, static_cast<int>(cost.costcount())});
  }
}

void PlayerData::OnUseCostList(const ::CostList& costs) {
  for (const ::Cost& cost : costs.cost()) UseCost(cost);
}

void PlayerData::OnUseCostListSpecial(const ::CostList& costs) {
  for (const ::Cost& cost : costs.cost())
    if (cost.type() != ::ResourceType || cost.id() != static_cast<int>(PlayerDataKey::Physical))
      UseCost(cost);
}

// Heroes, relics and the like are taken away by their features.
void PlayerData::UseCost(const ::Cost& cost) {
  switch (static_cast<ERewardType>(cost.type())) {
    case ERewardType::ResourceType: {
      const auto key = static_cast<PlayerDataKey>(cost.id());
      if (key == PlayerDataKey::Physical && cost.costcount() > 0) {
        // Before it took these, the server counted the points that had come back by then.
        ResourceData& stamina = Resource(key);
        // If 10 were paid and 30 are left, the server had 40. When 38 are shown here, two points
        // came back unseen, so the refresh time moves on by two intervals. If more than 40 are
        // shown, the difference is negative and the time moves back.
        const int64_t before = cost.count() + cost.costcount();
        stamina.LastRefreshTime += (before - stamina.Count) * PhysicalManager::MillisecondsForOne();
        // Lets the setter below compare with the server's number. From 40 to 30 is no gain, so the
        // corrected time stays, unless 40 was full and the wait starts now.
        stamina.Count = before;
      }
      // Stamina for which nothing was paid skips the correction and is simply set, like the other
      // currencies.
      return SetPlayerDataByKey(key, cost.count());
    }
    case ERewardType::ItemType:
      return UpdateItem(cost.id(), cost.count());
    case ERewardType::HeroBox:
      return UpdateChooseBoxData(cost.id(), cost.count());
    default:
      return;
  }
}

}  // namespace game
