#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class Countdown;
struct SevenDayWeek;

// A week of tasks: an umbrella for each day, and the tasks of the chosen one. It begins at the first day each
// time that it appears.
class SevenDayPanel final : public Refreshed {
 public:
  // Says so when that day has not come yet.
  void ChangeTab(int day);
  int SelectDay() const { return m_SelectDay; }

  bool IsEvent = false;  // not the player's first week
  engine::Ref<engine::ui::Grid> Tabs, Tasks;
  engine::Ref<engine::SceneObject> TabTemplate, TaskTemplate;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(Refreshed, IsEvent, Tabs, Tasks, TabTemplate, TaskTemplate, TimeLeft)

  const SevenDayWeek& Week() const;

  void OnEnable() override;
  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  int m_SelectDay = 1;
};

}  // namespace game
