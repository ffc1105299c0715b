/*
 * Turns table parameters, number triples, currencies and server messages into one value for
 * display. All constructors end in the one with type, id and count. Kinds from tables pass
 * KindInTable first, while a message's kind is taken as it stands.
 */
#include "model/RewardData.h"

#include "data/RewardParam.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"

namespace game {

// Tables may only promise what has a look of its own; the rest shows nothing.
static ERewardType KindInTable(int kind) {
  auto type = static_cast<ERewardType>(kind);
  return RewardHandler::Of(type).Look ? type : ERewardType::Invalid;
}

// Missing numbers read as 0: a triple {3, 7} has the amount 0.
static int Element(const std::vector<int>& triple, size_t index) {
  return index < triple.size() ? triple[index] : 0;
}

static int RowOf(const ::Reward& reward) {
  const auto& rules = RewardHandler::Of(static_cast<ERewardType>(reward.type()));
  return rules.Row ? rules.Row(reward) : reward.id();
}

RewardData::RewardData(ERewardType type, int id, int64_t count)
    : BaseData(BaseType::RewardInfo, id), RewardType(type), RewardId(id), Count(count) {}

RewardData::RewardData(PlayerDataKey currency, int64_t count)
    : RewardData(ERewardType::ResourceType, static_cast<int>(currency), count) {}

RewardData::RewardData(const RewardParam& param)
    : RewardData(KindInTable(param.RewardType), param.RewardId, param.RewardNum) {}

RewardData::RewardData(const std::vector<int>& triple)
    : RewardData(KindInTable(Element(triple, 0)), Element(triple, 1), Element(triple, 2)) {}

// With a hero in the message the card's id is kept for every kind, but level and stars only for
// TailorUnit; for other kinds they stay 0.
RewardData::RewardData(const ::Reward& reward)
    : RewardData(static_cast<ERewardType>(reward.type()), RowOf(reward), reward.rewardcount()) {
  if (!reward.has_hero()) return;
  HeroUUID = reward.hero().uuid();
  if (RewardType != ERewardType::TailorUnit) return;
  Level = reward.hero().herolevel();
  Star = reward.hero().star();
}

}  // namespace game
