#include "data/DesignTable.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/TurntableLevelPrototype.h"
#include "features/draws/TurntablePrototype.h"
#include "features/draws/TurntableRewardPrototype.h"

namespace game {

DESIGN_TABLE(CardRewardDatas, "td_card_reward_data", Id, Refuse)
DESIGN_TABLE(DrawCardDatas, "td_drawcard_data", Id, Refuse)
DESIGN_TABLE(TurntableLevelPrototypeDatas, "td_turntable_level_data", Id, Refuse)
DESIGN_TABLE(TurntablePrototypeDatas, "td_turntable_data", Id, Refuse)
DESIGN_TABLE(TurntableRewardPrototypeDatas, "td_turntable_reward_data", Id, Refuse)

CardRewardPrototype GetCardRewardProtoByLevel(int level) {
  if (const CardRewardPrototype* row = CardRewardDatas.Find(level)) return *row;
  if (level <= 0 || CardRewardDatas.IsEmpty()) return {};
  const CardRewardPrototype& last = CardRewardDatas.At(CardRewardDatas.Size() - 1);
  // A cycle has as many rows as its last one says, and begins after the end of the one before.
  const CardRewardPrototype& endBefore = CardRewardDatas[last.Id - last.Sort];
  const int rows = std::max(last.Sort, 1), cycles = (level - endBefore.Id) / rows,
            place = (level - last.Id) % rows;
  CardRewardPrototype again = CardRewardDatas[endBefore.Id + place];
  again.Count += cycles * (last.Count - endBefore.Count);
  return again;
}

const std::vector<TurntableRewardListParam>& TurntableRewardPrototype::CandidatesOf(int slot) const {
  using Row = TurntableRewardPrototype;
  constexpr std::vector<TurntableRewardListParam> Row::*Lists[] = {
      &Row::RewardListC1, &Row::RewardListC2, &Row::RewardListC3, &Row::RewardListC4, &Row::RewardListC5,
      &Row::RewardListC6, &Row::RewardListC7, &Row::RewardListC8, &Row::RewardListC9, &Row::RewardListC10};
  return this->*Lists[slot - 1];
}

const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level) {
  return TurntableLevelPrototypeDatas.FindFirst(
      [&](const TurntableLevelPrototype& row) { return row.TowerId == type && row.Level == level; });
}

}  // namespace game
