#pragma once

#include "engine/ui/Widgets.h"
#include "features/events/PlayerActivities.h"
#include "ui/AbstractDialog.h"
#include "ui/RewardTrack.h"

namespace game {

class BaseItemCell;
class UILoopTitleGrid;

// An event that the hub has a panel for, in the .cpp file of that panel:
//   const EventPanel tree(ActivityTag::ChristmasTreeActivity, {"Tree", "event-tree", &HasReward});
// The panel is an object of the hub's template, and a Refreshed.
class EventPanel {
 public:
  struct Look {
    const char* Name = "";  // of the object
    const char* Picture = "";
    bool (*HasNews)() = nullptr;
  };
  EventPanel(ActivityTag tag, Look look);
  EventPanel(const EventPanel&) = delete;
};

// For panels: the first of some rewards, rows of their table. One that can be claimed is marked.
void ShowPrize(BaseItemCell& cell, const std::vector<int>& rewardIds, PrizeState state);

// The hub of the events: those that are on hang at the left, the chosen one shows its panel.
class SevendayRewardMainDialog final : public AbstractDialog {
 public:
  struct Event {
    ActivityTag Tag = ActivityTag::Null;  // none for presents of the sign activity
    int Id = 0;                           // of SevendayRewardDatas, for presents
    std::string Name;                     // a term
    EventPanel::Look Look{};
    bool operator==(const Event& other) const { return Tag == other.Tag && Id == other.Id; }
  };

  // Begins with the first one, or the first that has news.
  void OnInit();
  void OnLeftCellClick(const Event& event);
  const Event& CurLeftCell() const { return m_Current; }

  engine::Ref<UILoopTitleGrid> Events;
  engine::Ref<engine::SceneObject> Panels;
  FIELDS(AbstractDialog, Events, Panels)

  void Refresh() override;

 private:
  Event m_Current;
};

}  // namespace game
