#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace engine {
class ClipPlayer;
}

namespace game {

class PageMarks;
class ResTopItem;
class StarComponent;
class SwipeToChangePage;
class TabStrip;
struct HeroData;
struct UnitPrototype;

// One page of the details of a card. It shows the card anew whenever its dialog does.
class HeroPage : public engine::Component {
 public:
  virtual void Show(const std::shared_ptr<HeroData>& card) = 0;
};

// All about one card. Only the player's own can be changed.
class KnapsackUnitDetailsDialog final : public AbstractDialog {
 public:
  using Cards = std::vector<std::shared_ptr<HeroData>>;
  // One of a list, through which the player can leaf.
  void OnInit(Cards cards, int index);
  // A single card, of whomever.
  void OnInit(std::shared_ptr<HeroData> card);
  // None before it was filled.
  std::shared_ptr<HeroData> Hero() const { return m_Cards.empty() ? nullptr : m_Cards[m_Index]; }
  // A card that belongs to nobody, from the list of all cards.
  bool IsPreview() const;
  // Whether the reward for the first card of its kind waits to be taken.
  static bool HasGift(const HeroData& card);
  // The diamonds of that reward; the first piece of each kind of gear brings as many.
  static int GiftDiamonds();
  static std::string KindOf(const UnitPrototype& unit);  // "Lowlanders · Epic · Hero"
  // Puts the figure behind the portrait. Towers are too large for it, and get a smaller scale.
  static void ShowFigure(engine::SceneObject* place, const HeroData& card);

  engine::Ref<engine::Localizer> HeroName;
  engine::Ref<engine::ui::Sprite> Portrait, Race, LockIcon;
  engine::Ref<engine::ui::Label> Level, People;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::SceneObject> LockButton, StarButton, Gift, Last, Next;
  engine::Ref<engine::SceneObject> Figure;  // as it goes into battle
  engine::Ref<SwipeToChangePage> Leaf;
  engine::Ref<PageMarks> Marks;
  engine::Ref<engine::ui::Label> GiftCount;
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Pages;  // one for each tab
  engine::Ref<engine::SceneObject> GearMark;
  engine::Ref<ResTopItem> Purse;  // the gold that pays for levels, or the diamonds that a present brings
  // The card: it jumps out of its frame when it has risen by a level.
  engine::Ref<engine::ClipPlayer> Rising;
  engine::Ref<engine::SceneObject> MoreStars;  // for several levels at once
  FIELDS(AbstractDialog, HeroName, Portrait, Race, LockIcon, Level, People, Stars, LockButton, StarButton,
         Gift, Last, Next, GiftCount, Figure, Leaf, Marks, Tabs, Pages, GearMark, Purse, Rising, MoreStars)

  void OnClickTab(int tab);
  void OnNextBtnClick() { Turn(1); }
  void OnLastBtnClick() { Turn(-1); }
  void OnLockBtnClick();
  void OnUpgradeStarBtnClick();
  void OnReceiveDiamondsBtnClick();
  METHODS(AbstractDialog, OnClickTab, OnNextBtnClick, OnLastBtnClick, OnLockBtnClick, OnUpgradeStarBtnClick,
          OnReceiveDiamondsBtnClick)

  void OnStart() override;
  void Refresh() override;

 private:
  void Turn(int step);

  Cards m_Cards;
  int m_Index = 0;
  bool m_IsSomebodys = false;
};

}  // namespace game
