/*
 * Keeps one reward drawn from a pool: the index of the entry, and the type, amount and unit that
 * came of it. PrepareReward picks the entry and ResetLevel works out the rest, while the JSON
 * methods store the outcome so that loading draws nothing anew.
 */
#include "features/oldmaps/RewardPoolInfo.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/RewardPoolPrototype.h"
#include "features/oldmaps/UnitCardUtils.h"

namespace game {

static const UnitPrototype* DrawUnit(const std::string& filters,
                                     const std::vector<const UnitPrototype*>& excludes) {
  const UnitPrototype* unit = UnitCardUtils::PickUnit(StringUtils::ParseKeyValues(filters), excludes);
  const std::string& fallback = GameConfig::Get().RewardPoolUnitFallback;
  // The fallback is drawn without the excludes, and may still find nobody.
  return unit ? unit : UnitCardUtils::PickUnit(StringUtils::ParseKeyValues(fallback));
}

void RewardPoolInfo::PrepareReward(int level) {
  m_ChosenIndex = Pool ? Pool->PickEntry() : 0;
  ResetLevel(level);
}

void RewardPoolInfo::ResetLevel(int level) {
  m_ChosenLevel = level;
  // Emptied first, so that nothing of an earlier draw survives when there is no entry or no unit.
  RewardAmount = 0;
  RewardType.clear();
  RewardArg.clear();
  if (!HasEntry()) return;
  auto entry = static_cast<size_t>(m_ChosenIndex);
  RewardAmount = Pool->CalcFinalAmount(m_ChosenIndex, level);
  RewardType = Pool->RewardTypes[entry];
  if (RewardType != "unit") return;
  // Args may be shorter than RewardTypes; an entry beyond its end has no filter of its own.
  const UnitPrototype* unit = DrawUnit(entry < Pool->Args.size() ? Pool->Args[entry] : "", UnitExcludes);
  if (unit) RewardArg = unit->Id;
}

bool RewardPoolInfo::HasEntry() const {
  // The index may come from a save, and the pool may have fewer entries by now.
  return Pool && m_ChosenIndex >= 0 && m_ChosenIndex < static_cast<int>(Pool->RewardTypes.size());
}

bool RewardPoolInfo::Valid() const {
  // A fresh info already points at entry 0, but its type is empty, so it isn't valid before
  // PrepareReward.
  return HasEntry() && !RewardType.empty() && (RewardType != "unit" || !RewardArg.empty());
}

const UnitPrototype* RewardPoolInfo::GetRewardUnit() const {
  return Valid() && RewardType == "unit" ? Units.Find(RewardArg) : nullptr;
}

engine::Json RewardPoolInfo::ToJson() const {
  // UnitExcludes isn't written, so a ResetLevel after loading draws without it.
  return engine::Json::NewObject({{"poolId", Pool ? Pool->Id : ""},
                                  {"idx", m_ChosenIndex},
                                  {"lvl", m_ChosenLevel},
                                  {"typ", RewardType},
                                  {"arg", RewardArg},
                                  {"amt", RewardAmount}});
}

std::shared_ptr<RewardPoolInfo> RewardPoolInfo::FromJson(const engine::Json& json) {
  const RewardPoolPrototype* pool = RewardPools.Find(json.Text("poolId"));
  if (!pool) return nullptr;
  auto info = std::make_shared<RewardPoolInfo>(pool);
  info->m_ChosenIndex = json.Int("idx");
  info->m_ChosenLevel = json.Int("lvl");
  info->RewardType = json.Text("typ");
  info->RewardArg = json.Text("arg");
  info->RewardAmount = json.Int("amt");
  return info;
}

engine::Json RewardPoolInfo::ToJsonArray(const List& rewards) {
  engine::Json list = engine::Json::NewList();
  // A missing reward still takes a place in the saved list. FromJsonArray skips whatever gives no
  // reward, so places may shift on loading.
  for (const auto& reward : rewards) list.Add(reward ? reward->ToJson() : engine::Json::NewObject());
  return list;
}

RewardPoolInfo::List RewardPoolInfo::FromJsonArray(const engine::Json& json) {
  List rewards;
  for (const engine::Json& saved : json)
    if (auto reward = FromJson(saved)) rewards.push_back(reward);
  return rewards;
}

RewardPoolInfo::List RewardPoolInfo::LoadFromGameData(const std::vector<std::string>& pools) {
  List rewards;
  // An unknown id gives an info without a pool, so the list matches the ids place by place.
  for (const std::string& pool : pools)
    rewards.push_back(std::make_shared<RewardPoolInfo>(RewardPools.Find(pool)));
  return rewards;
}

}  // namespace game
