#pragma once

#include <array>

#include "engine/ui/Widgets.h"
#include "features/heroes/StarUp.h"
#include "ui/AbstractDialog.h"

class HeroSyntheticResponse;
class RewardList;

namespace game {

class HeroIconItem;
class StarComponent;
class TabStrip;
class UILoopTitleGrid;
enum class Race : int;

// Gives a card another star: the player chooses it, and then those who help.
class UpgradeStarDialog final : public AbstractDialog {
 public:
  using Card = std::shared_ptr<HeroData>;
  // With a card that is to rise.
  void OnInit(const Card& card);
  // With the cards of a people, to choose one. At first these are the humans.
  void OnInit(Race race);

  engine::Ref<TabStrip> Races;
  engine::Ref<UILoopTitleGrid> Cards;
  engine::Ref<engine::SceneObject> Empty;   // there is no card that could rise
  engine::Ref<engine::SceneObject> Choose;  // nobody is chosen yet; or else
  engine::Ref<engine::SceneObject> Chosen;
  engine::Ref<HeroIconItem> Raised;
  engine::Ref<engine::SceneObject> Figure;  // of the same, as he stands on the road
  engine::Ref<StarComponent> NewStars;
  engine::Ref<engine::SceneObject> Helpers;  // the places
  engine::Ref<engine::SceneObject> Success;  // while the new star is celebrated
  FIELDS(AbstractDialog, Races, Cards, Empty, Choose, Chosen, Raised, Figure, NewStars, Helpers, Success)

  void OnRace(int race);
  void OnUpgradeStar();
  void OnOneKeyUpgrade();
  void OnRules();
  METHODS(AbstractDialog, OnRace, OnUpgradeStar, OnOneKeyUpgrade, OnRules)

  void OnStart() override;
  bool DoShow() override;
  void DoHide() override;

  // A tap on a card: it is chosen, or sent back.
  void OnClickUnit(const Card& card);
  bool IsChosen(const Card& card) const;
  // Whether a tap on it would do something.
  bool IsLit(const Card& card) const;

 private:
  // Of the people on show, who can rise; and who has just risen, though that was his last star for now.
  std::vector<Card> ListedCards() const;
  void ShowPlaces();
  // Where it could help, or -1.
  int FreePlaceFor(const Card& card) const;
  void OnDone(const ::HeroSyntheticResponse& reply);
  engine::Routine Celebrate(Card risen, ::RewardList goldBack);

  Card m_Raised;  // none at first
  std::array<Card, StarUp::Places> m_Helpers;
  Card m_JustRisen;  // since the dialog was opened
};

}  // namespace game
