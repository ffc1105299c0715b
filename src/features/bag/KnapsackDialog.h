#pragma once

#include "engine/core/EnumTable.h"
#include "engine/ui/Widgets.h"
#include "features/heroes/HeroList.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;
class UILoopTitleGrid;

// The tabs of the bag: the player's cards, all cards there are, splinters, things, and gear.
ENUM(KnapsackButtonType, Knapsack, Illustrated, Fragment, Item, Equip);

// The player's bag.
class KnapsackDialog final : public AbstractDialog {
 public:
  // Opens a tab.
  void SetData(KnapsackButtonType tab);

  // What the present tab lists, when it is one of cards.
  HeroCards Cards() const;

  engine::Ref<TabStrip> Tabs, Races, ShowTypes, SortTypes;
  engine::Ref<engine::Localizer> TypeLabel;  // what is listed
  engine::Ref<engine::ui::Label> CountLabel;
  engine::Ref<engine::SceneObject> CardBar, Empty;
  engine::Ref<engine::SceneObject> Grown;  // says that the tab of all cards shows them grown
  engine::Ref<engine::ui::ScrollView> CardView, ThingView;
  engine::Ref<UILoopTitleGrid> CardGrid;
  engine::Ref<engine::ui::Grid> Things;
  engine::Ref<engine::SceneObject> FragmentTemplate, ThingTemplate, EquipTemplate;
  FIELDS(AbstractDialog, Tabs, Races, ShowTypes, SortTypes, TypeLabel, CountLabel, CardBar, Empty, Grown,
         CardView, ThingView, CardGrid, Things, FragmentTemplate, ThingTemplate, EquipTemplate)

  // Some tabs open in the course of the story.
  void OnTab(int id);
  // Another race, kind of card or order.
  void OnChange(int id);
  void OnAddCurRaceBtnClick();
  METHODS(AbstractDialog, OnTab, OnChange, OnAddCurRaceBtnClick)

  bool DoShow() override;
  void DoHide() override { MarkThingsSeen(); }
  void Refresh() override;

 private:
  // From the top of the list.
  void ShowAnew();
  void MarkThingsSeen();
  void ShowCards(bool isNewList);
  // The three return how many there are.
  size_t OnUpdateFragment();
  size_t OnUpdateItem();
  size_t OnUpdateEquip();

  const char* TitleTerm() const;

  KnapsackButtonType m_Tab = KnapsackButtonType::Knapsack;
  bool m_IsNewList = true;  // not yet shown
  HeroCards m_Shown;        // in their order
};

}  // namespace game
