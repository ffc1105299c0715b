#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Template.h"
#include "engine/ui/Widgets.h"

namespace game {

// One of several tabs, in its template "UI/Tab".
class CommonTabItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Text;
  FIELDS(Component, Text)

  void SetSelect(bool isSelect);
};

// A row of tabs, of which one is chosen. Its children are the tabs, and each may have a page, which is shown
// with it:
//   { "name": "Tabs", "CommonTabs": { "Pages": ["Board/Members", "Board/Requests"] }, "children": [ … ] }
class CommonTabs final : public engine::Component {
 public:
  std::vector<engine::Ref<engine::SceneObject>> Pages;
  FIELDS(Component, Pages)

  // The player has chosen another one. They count from 0.
  engine::Event<int> OnSelect;
  int Index() const { return m_Index; }
  // Without telling OnSelect: for whoever opens the dialog at a certain tab.
  void SetSelect(int index);

  void OnCreate() override;

 private:
  void OnTab(engine::SceneObject* tab);

  int m_Index = 0;
};

}  // namespace game
