#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;

// The tasks of the player's first week: an umbrella for each day, and a jar in which each reward that was
// taken lifts a box.
class SevenDayDialog final : public AbstractDialog {
 public:
  // Begins at the first day.
  void SetData();
  // Says so when that day has not come yet.
  void ChangeTab(int day);
  int SelectDay() const { return m_SelectDay; }

  engine::Ref<engine::ui::Grid> Tabs, Tasks;
  engine::Ref<engine::SceneObject> TabTemplate, TaskTemplate;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::ui::Widget> Water;     // in the whole jar, cut off where it ends
  engine::Ref<engine::SceneObject> Surface;  // with the box
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::ui::Button> Open;
  engine::Ref<engine::Localizer> OpenText;
  FIELDS(AbstractDialog, Tabs, Tasks, TabTemplate, TaskTemplate, TimeLeft, Water, Surface, Count, Open,
         OpenText)

  void OnReceiveBox();
  void OnClickBox();
  METHODS(AbstractDialog, OnReceiveBox, OnClickBox)

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  void ShowBox();

  int m_SelectDay = 1;
};

}  // namespace game
