#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace engine {
class ClipPlayer;
}

namespace game {

class HeroPage;
class PageMarks;
class StarComponent;
class SwipeToChangePage;
class UnitInventoryItem;

// All about a card of the album, and the way to its next star.
class UnitDetailsDialog final : public AbstractDialog {
 public:
  using Card = std::shared_ptr<UnitInventoryItem>;
  // One of a list, through which the player can leaf.
  void Init(const Card& unitItemToShow, std::vector<Card> quickSwitchList);

  engine::Ref<engine::Localizer> NameLabel;
  engine::Ref<engine::ui::Sprite> Portrait, RaceIcon;
  engine::Ref<engine::ui::Label> Level, People;
  engine::Ref<StarComponent> Stars;
  engine::Ref<HeroPage> Attributes;
  engine::Ref<engine::Localizer> Explain;  // instead of them, before it is unlocked
  engine::Ref<engine::ui::Label> CardCount;
  engine::Ref<engine::ui::ProgressBar> CardCountBar;
  engine::Ref<engine::ui::Button> EvolveButton;
  engine::Ref<engine::Localizer> EvolveText;
  engine::Ref<engine::ClipPlayer> Rising;
  engine::Ref<engine::SceneObject> MoreStars;
  engine::Ref<engine::SceneObject> Last, Next;
  engine::Ref<engine::SceneObject> Figure;  // as it goes into battle
  engine::Ref<SwipeToChangePage> Leaf;
  engine::Ref<PageMarks> Marks;
  FIELDS(AbstractDialog, NameLabel, Portrait, RaceIcon, Level, People, Stars, Attributes, Explain, CardCount,
         CardCountBar, EvolveButton, EvolveText, Rising, MoreStars, Last, Next, Figure, Leaf, Marks)

  void OnEvolvePressed();
  void OnNextBtnClick() { Turn(1); }
  void OnLastBtnClick() { Turn(-1); }
  METHODS(AbstractDialog, OnEvolvePressed, OnNextBtnClick, OnLastBtnClick)

  void OnStart() override;
  void Refresh() override;

  // What it will be able to do with more stars, until it stops.
  void StartRarityPreview(int rarity);
  void StopRarityPreview();

 private:
  void Turn(int step);
  engine::Routine CountCards(Card card);

  std::vector<Card> m_Cards;
  int m_Index = 0;
  Card m_Preview;
  engine::RoutineHandle m_Counting;
};

}  // namespace game
