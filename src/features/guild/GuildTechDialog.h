#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class CostCell;
class TabStrip;
enum class TechGift;
enum class TechTree;

// The pantry: what the guild can cook stands in jars, each tied to what it needs. Gifts for the chosen one
// make it better.
class GuildTechDialog final : public GuildWindow {
 public:
  void SetData(TechTree tree);
  int CurSelectTechID() const { return m_Selected; }
  void SetCurSelectTech(int id);

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::Localizer> Total, Upkeep;
  engine::Ref<engine::SceneObject> Cold;  // when there is no firewood
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Layout> Shelves, Jars;
  engine::Ref<engine::SceneObject> ShelfTemplate, JarTemplate;

  // --- The chosen one ---
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Level, Experience;
  engine::Ref<engine::Localizer> TechName, Description, Greeting;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> Unlocked, Locked;
  engine::Ref<engine::ui::Layout> Needs;  // what the guild must know first
  engine::Ref<engine::SceneObject> NeedTemplate;
  engine::Ref<engine::SceneObject> Gifts;  // while it can get better
  engine::Ref<engine::ui::Button> Gold, Diamonds;
  engine::Ref<CostCell> GoldPrice, DiamondPrice;
  engine::Ref<engine::Localizer> GoldToday, DiamondsToday;
  FIELDS(GuildWindow, Tabs, Total, Upkeep, Cold, View, Shelves, Jars, ShelfTemplate, JarTemplate, Icon, Level,
         Experience, TechName, Description, Greeting, Bar, Unlocked, Locked, Needs, NeedTemplate, Gifts, Gold,
         Diamonds, GoldPrice, DiamondPrice, GoldToday, DiamondsToday)

  void OnTab(int tree);
  void OnGiveGold();
  void OnGiveDiamonds();
  METHODS(GuildWindow, OnTab, OnGiveGold, OnGiveDiamonds)

  std::string HudTemplateName() const override { return "GuildTechTopHud"; }
  void ShowGuild(const ::GuildHallInfo& guild) override;

 private:
  void ShowTree();
  void ShowSelected();
  void ShowGifts();
  void Give(TechGift gift);

  int m_Selected = 1;
  bool m_IsNewTree = true;  // seen from the beginning
};

}  // namespace game
