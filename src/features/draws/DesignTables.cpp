#include "data/DesignTable.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardPrototype.h"

namespace game {

DESIGN_TABLE(CardRewardDatas, "td_card_reward_data", Id, Refuse)
DESIGN_TABLE(DrawCardDatas, "td_drawcard_data", Id, Refuse)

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

}  // namespace game
