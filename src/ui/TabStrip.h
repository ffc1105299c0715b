#pragma once

#include <string>
#include <vector>

#include "engine/scene/Template.h"

namespace game {

struct Tab {
  int Id = 0;
  std::string Name;  // a term
  std::string Icon;  // a drawing, for tabs that show one
  RECORD(Id, Name, Icon)
};

// The tabs of a dialog, one of which is chosen. Its object has a Grid, and a template may name the tabs:
//   "Grid": { "CellWidth": 191 },
//   "TabStrip": { "Tabs": [ { "Id": 1, "Name": "Mail/System" }, … ], "Chosen": 1, "Calls": ["OnTab"] }
// A tap calls OnTab(int id). Large tabs look like UI/Tab, those within one like UI/Tag, and those of the
// peoples like UI/RaceTab. A red point in the template of the tabs is asked about their Id.
class TabStrip final : public engine::Component {
 public:
  std::vector<Tab> Tabs;
  engine::Ref<engine::SceneObject> TabTemplate;
  std::vector<engine::MethodCall> Calls;
  FIELDS(Component, Tabs, TabTemplate, Calls, m_Chosen)

  void Show(std::vector<Tab> tabs, int chosen);
  int Chosen() const { return m_Chosen; }
  // As if the player had tapped it; the chosen one does nothing.
  void Choose(int id);

  void OnStart() override;

 private:
  void Refresh();

  int m_Chosen = 0;
};

}  // namespace game
