/*
 * Answers questions about one row of the promotion table, and keeps only a reference to it, so the
 * row must outlive the object. Nothing is stored, so each answer follows the player's present
 * tasks.
 */
#include "features/heroes/Promotion.h"

#include "battle/sim/UnitPrototype.h"
#include "features/heroes/PromotePrototype.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskPrototype.h"
#include "model/PlayerData.h"
#include "model/Price.h"

namespace game {

const UnitPrototype& Promotion::Target() const {
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(m_Row.Id);
  return unit ? *unit : Units[""];
}

bool Promotion::CanRise(int unit, int star) const {
  return star >= m_Row.RequireMinStars && std::ranges::count(m_Row.CostId, unit) > 0;
}

bool Promotion::CanHelp(int unit, int star, int starOfRising) const {
  return star == starOfRising && std::ranges::count(m_Row.CostAttachId, unit) > 0;
}

int Promotion::HelpersNeeded() const {
  return m_Row.CostId.size() >= 3 ? 2 : 1;
}

std::vector<Price> Promotion::Prices(int star) const {
  // Without an entry for these stars the plain price holds. An item with Num 20 costs 60 when the
  // entry says 3.
  int times = 1;
  for (const PromoteMultipleParam& multiple : m_Row.CostItemMultiple)
    if (multiple.Stars == star) times = multiple.Multiple;
  std::vector<Price> prices;
  for (const PromoteCostItemParam& item : m_Row.CostItem)
    prices.emplace_back(ERewardType::ItemType, item.Id, item.Num * times);
  return prices;
}

int Promotion::ProgressOf(int taskId) {
  auto task = PlayerData::Get().Record<PlayerTasks>().PromoteTasks.Find(taskId);
  // A task without a record counts as not begun.
  return task ? task->TaskValue : 0;
}

bool Promotion::IsPromoteTaskComplete() const {
  // A row without tasks is complete from the start.
  return std::ranges::all_of(m_Row.TaskList,
                             [](int task) { return ProgressOf(task) >= TaskDatas[task].Progress; });
}

}  // namespace game
