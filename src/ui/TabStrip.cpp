/*
 * Draws a row of tabs and keeps the id of the chosen one. A tap goes from TabCell::OnClick to
 * TabStrip::Choose, which notes the id, draws the tabs again and then makes the calls. Show sets
 * tabs and choice without making any.
 */
#include "ui/TabStrip.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widgets.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

class TabCell final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Idle, Chosen;
  engine::Ref<engine::ui::Sprite> Icon;
  FIELDS(Component, Idle, Chosen, MAYBE(Icon))

  void SetData(const Tab& tab, bool isChosen) {
    m_Id = tab.Id;
    Idle->SetActive(!isChosen);
    Chosen->SetActive(isChosen);
    // Either look may hold a name, and one of the two has just been switched off, so inactive
    // objects are searched too.
    for (auto* name : Host()->GetAllInTree<engine::Localizer>(engine::Include::Inactive))
      name->SetTerm(tab.Name);
    if (Icon) Icon->SetSpriteName(tab.Icon);
    for (auto* point : Host()->GetAllInTree<RedPointNode>()) point->SetInstanceId(tab.Id);
  }

  void OnClick() {
    engine::PlaySound("tab.open");
    Host()->FindInParents<TabStrip>()->Choose(m_Id);
  }
  METHODS(Component, OnClick)

 private:
  int m_Id = 0;
};

REGISTER(TabCell)

}  // namespace

void TabStrip::Show(std::vector<Tab> tabs, int chosen) {
  Tabs = std::move(tabs);
  m_Chosen = chosen;
  Refresh();
}

void TabStrip::Choose(int id) {
  if (id == m_Chosen) return;
  m_Chosen = id;
  Refresh();
  // Comes last, so that whoever is called finds Chosen() and the cells up to date.
  CallAll(this, Calls, id);
}

void TabStrip::OnStart() {
  // Draws the tabs that the template itself names, without a call to Show.
  Refresh();
}

void TabStrip::Refresh() {
  Get<engine::ui::Grid>()->Show(
      Tabs, TabTemplate, [this](TabCell& cell, const Tab& tab) { cell.SetData(tab, tab.Id == m_Chosen); });
}

REGISTER(TabStrip)

}  // namespace game
