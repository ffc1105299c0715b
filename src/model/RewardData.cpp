#include "model/RewardData.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "data/RewardParam.h"
#include "features/relics/RelicPrototype.h"
#include "model/HeroData.h"
#include "model/RelicData.h"
#include "reward.pb.h"

namespace game {

namespace {

// Tables may only promise what has a cell of its own; the rest shows nothing.
ERewardType KindInTable(int kind) {
  return kind >= 1 && kind <= 16 ? static_cast<ERewardType>(kind) : ERewardType::Invalid;
}

int Element(const std::vector<int>& triple, size_t index) {
  return index < triple.size() ? triple[index] : 0;
}

// The row that a reward stands for, where the message's own number is another one.
int RowOf(const ::Reward& reward) {
  switch (static_cast<ERewardType>(reward.type())) {
    case ERewardType::ResourceType:
      return reward.has_resource() ? reward.resource().configid() : reward.id();
    case ERewardType::ItemType:
      return reward.has_item() ? reward.item().configid() : reward.id();
    case ERewardType::HeroType:
      return reward.has_hero() ? 0 : reward.id();
    case ERewardType::HeroBox:
      return reward.has_choosebox() ? reward.choosebox().configid() : reward.id();
    case ERewardType::AvatarFrame:
      return reward.has_avatarframe() ? reward.avatarframe().id() : reward.id();
    case ERewardType::Relic: {
      constexpr int lastOrdinaryQuality = 10;
      auto* row = RelicDatas.Find(reward.id());
      bool isOrdinary = !row || row->Quality <= lastOrdinaryQuality;
      return reward.has_relic() && isOrdinary ? RelicData::GetRelicIDByInfo(reward.relic()) : reward.id();
    }
    default:
      return reward.id();
  }
}

}  // namespace

RewardData::RewardData(ERewardType type, int id, int64_t count)
    : BaseData(BaseType::RewardInfo, id), RewardType(type), RewardId(id), Count(count) {
  if (type == ERewardType::ResourceType) {
    const ResourcePrototype* row = &ResourceDatas[id];
    Icon = row->Icon;
    NameKey = row->DesKey;
  } else if (type == ERewardType::ItemType) {
    const ItemPrototype* row = &ItemDatas[id];
    Icon = row->Icon;
    NameKey = row->NameKey;
  }
}

RewardData::RewardData(const RewardParam& param)
    : RewardData(KindInTable(param.RewardType), param.RewardId, param.RewardNum) {
  if (RewardType != ERewardType::HeroType) return;
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(RewardId);
  if (!unit) return;
  Icon = HeroData::CreateALocalHeroDataByConfigId({.HeroId = unit->BaseUnitId()})->HeroIcon();
  NameKey = unit->LocKey;
}

RewardData::RewardData(const std::vector<int>& triple)
    : RewardData(KindInTable(Element(triple, 0)), Element(triple, 1), Element(triple, 2)) {}

RewardData::RewardData(const ::Reward& reward)
    : RewardData(static_cast<ERewardType>(reward.type()), RowOf(reward), reward.rewardcount()) {
  if (!reward.has_hero()) return;
  HeroUUID = reward.hero().uuid();
  if (RewardType != ERewardType::TailorUnit) return;
  Level = reward.hero().herolevel();
  Star = reward.hero().star();
}

}  // namespace game
