#include "features/relics/RelicSources.h"

#include "battle/sim/BattleId.h"
#include "data/ItemFromParam.h"

namespace game {

std::vector<BattleId> RelicSources(const std::vector<ItemFromParam>& all, const BattleId& farthest) {
  std::vector<BattleId> inTableOrder;
  for (const ItemFromParam& from : all)
    inTableOrder.push_back({BattleType::Story, from.ChapterId, from.AreaId, from.StageId});
  std::vector<BattleId> stages = inTableOrder;
  std::ranges::stable_sort(stages, {}, &BattleId::Number);
  auto ahead =
      std::ranges::find_if(stages, [&](const BattleId& stage) { return stage.Number() > farthest.Number(); });

  constexpr std::ptrdiff_t shown = 3;
  std::ptrdiff_t reached = ahead - stages.begin(), left = stages.end() - ahead;
  std::vector<BattleId> chosen(stages.begin(), ahead);
  if (left == 0) chosen.erase(chosen.begin(), chosen.end() - std::min(shown, reached));
  if (left >= 2) {
    chosen.erase(chosen.begin(), chosen.end() - std::min(shown - 1, reached));
    chosen.push_back(*ahead);
  }
  if (std::ssize(chosen) >= shown) return chosen;
  inTableOrder.resize(std::min<size_t>(inTableOrder.size(), shown));
  return inTableOrder;
}

}  // namespace game
