#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class TabStrip;
struct RelicSuitData;

// The relics of all peoples, one suit at a time: what they do, how to mend and to polish them, and where
// their pieces are.
class RelicDialog final : public AbstractDialog {
 public:
  engine::Ref<TabStrip> Suits;
  engine::Ref<engine::SceneObject> Marks;  // one for each suit: something can be mended
  engine::Ref<TabStrip> Works;             // as RelicItem::Work
  engine::Ref<engine::ui::Grid> Relics;
  engine::Ref<engine::SceneObject> RelicTemplate;
  engine::Ref<engine::Localizer> SuitName, SuitLevel, SuitForce, SuitHealth;
  engine::Ref<engine::ui::Label> TotalStars;
  engine::Ref<TabStrip> Pages;  // what stars do, and where to look
  engine::Ref<engine::Localizer> PageText;
  engine::Ref<engine::ui::Grid> Abilities, Sources;
  engine::Ref<engine::SceneObject> AbilityTemplate, SourceTemplate;
  engine::Ref<engine::SceneObject> ResetButton;
  engine::Ref<CostCell> ResetPrice;
  engine::Ref<engine::SceneObject> DustCounter, FlyingStar, FlyingDust;
  FIELDS(AbstractDialog, Suits, Marks, Works, Relics, RelicTemplate, SuitName, SuitLevel, SuitForce,
         SuitHealth, TotalStars, Pages, PageText, Abilities, Sources, AbilityTemplate, SourceTemplate,
         ResetButton, ResetPrice, DustCounter, FlyingStar, FlyingDust)

  void OnChangeSuit(int suit);
  void OnLeftClicked() { Leaf(-1); }
  void OnRightClicked() { Leaf(1); }
  void OnWork(int work);
  void OnPage(int page);
  void OnClickResetBtn();
  METHODS(AbstractDialog, OnChangeSuit, OnLeftClicked, OnRightClicked, OnWork, OnPage, OnClickResetBtn)

  bool DoShow() override;
  void Refresh() override;

  // From a relic that was mended to the count of stars.
  void FlyStarEffect(const engine::ui::Sprite* relic);
  // From the player's dust to a relic that was polished.
  void FlyDustEffect(const engine::ui::Sprite* relic);

 private:
  void Leaf(int step);
  void ShowSuit(const RelicSuitData& suit);
  void ShowPages(const RelicSuitData& suit);
  void Reset();
  engine::Routine Fly(engine::Ref<engine::SceneObject> thing, engine::Vector3 from, engine::Vector3 to);
};

}  // namespace game
