#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "data/SystemPrototype.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/ERewardType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const LoginStep currencies(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  for (const ::Resource& resource : state.resource()) player.SetPlayerDataByKey(resource);
});

const RewardHandler currency(ERewardType::ResourceType, [](PlayerData& player, const ::Reward& reward) {
  if (reward.has_resource()) player.SetPlayerDataByKey(reward.resource());
});

// A price in the tables: {kind, id, amount}. One that is too short costs nothing that can be paid.
struct Price {
  explicit Price(const std::vector<int>& cost) {
    if (cost.size() < 3) {
      LoggerHelper::Error("物品消耗类型不对 ,  资源不足");
      return;
    }
    Type = static_cast<ERewardType>(cost[0]);
    Id = cost[1];
    Amount = cost[2];
  }

  // The term of what is paid with; empty when there is none.
  std::string NameKey() const {
    if (Type == ERewardType::ItemType) return ItemDatas[Id].NameKey;
    if (Type == ERewardType::ResourceType) return ResourceDatas[Id].DesKey;
    return "";
  }

  ERewardType Type = ERewardType::Invalid;
  int Id = 0;
  int64_t Amount = 0;
};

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

ResourceData& PlayerData::Resource(PlayerDataKey key) {
  if (!IsCurrency(key)) throw engine::ArgumentError(engine::NameOf(key) + " is no currency", "key");
  auto& resource = m_Resources[key];
  if (!resource) resource = std::make_shared<ResourceData>(static_cast<int>(key));
  return *resource;
}

int64_t PlayerData::GetAmount(PlayerDataKey key) const {
  const auto* resource = m_Resources.Find(key);
  return resource ? (*resource)->Count : 0;
}

int PlayerData::MaxPhysical() const {
  constexpr int staminaRow = 1, moreStamina = 6;
  return SystemPara(staminaRow) + PrivilegeBonus(moreStamina);
}

// --- What the server tells ---

void PlayerData::SetPlayerDataByKey(const ::Resource& message) {
  auto key = static_cast<PlayerDataKey>(message.configid());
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
    // A point takes its full time from the moment when one came, or when the first one was missing.
    int max = MaxPhysical();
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
    case ERewardType::ResourceType:
      return SetPlayerDataByKey(static_cast<PlayerDataKey>(cost.id()), cost.count());
    case ERewardType::ItemType:
      return UpdateItem(cost.id(), cost.count());
    case ERewardType::HeroBox:
      return UpdateChooseBoxData(cost.id(), cost.count());
    default:
      return;
  }
}

bool PlayerData::CanConsumeResource(const std::vector<int>& cost, Alert alert) {
  Price price(cost);
  if (price.Type == ERewardType::Invalid) return false;
  bool isPayable = price.Type == ERewardType::ItemType || IsCurrency(static_cast<PlayerDataKey>(price.Id));
  if (isPayable && GetConsumeResourceCount(cost) >= price.Amount) return true;
  if (alert == Alert::Tip) {
    const std::string* name = engine::Language::FindText(price.NameKey());
    if (name)
      TipDialog::Refuse("UI/Common/ResNotEnough", {{"Value", *name}});
    else
      TipDialog::Refuse("Error/3");
  }
  return false;
}

int64_t PlayerData::GetConsumeResourceCount(const std::vector<int>& cost) const {
  Price price(cost);
  if (price.Type == ERewardType::ItemType) return GetItemCount(price.Id);
  if (price.Type == ERewardType::ResourceType) return GetAmount(static_cast<PlayerDataKey>(price.Id));
  return 0;
}

std::string PlayerData::GetConsumeResourceNameKey(const std::vector<int>& cost) const {
  const std::string* name = engine::Language::FindText(Price(cost).NameKey());
  return name ? *name : "";
}

}  // namespace game
