#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
enum class TaskType : int;

// What several tasks bring together: those of a day, or those of a chapter, which the next one follows.
class TotalRewardBar final : public engine::Component {
 public:
  // Only main and daily tasks have one.
  void SetData(TaskType type);

  engine::Ref<engine::Localizer> Purpose;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<BaseItemCell> Reward;  // the first of them
  engine::Ref<engine::SceneObject> Claim;
  FIELDS(Component, Purpose, Count, Bar, Reward, Claim)

  void OnReceiveReward();
  METHODS(Component, OnReceiveReward)

 private:
  bool CanReceive() const { return m_Finished >= m_Needed && !m_IsReceived; }

  TaskType m_Type{};
  int m_Finished = 0, m_Needed = 0;
  bool m_IsReceived = false;
  std::vector<int> m_Rewards;
};

}  // namespace game
