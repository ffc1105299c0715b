#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;
struct HeroData;

// A window with cards of one people, or of all: each leads on. Its template begins with Cards/CardList.
class CardListDialog : public AbstractDialog {
 public:
  using Card = std::shared_ptr<HeroData>;

  std::string RulesTerm;
  engine::Ref<TabStrip> Races;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Cards;
  engine::Ref<engine::SceneObject> CardTemplate, Empty;
  FIELDS(AbstractDialog, RulesTerm, Races, View, Cards, CardTemplate, Empty)

  void OnRace(int race);
  void OnRules();
  METHODS(AbstractDialog, OnRace, OnRules)

  bool DoShow() override;
  void Refresh() override;

 protected:
  // Of all peoples, in their order.
  virtual std::vector<Card> AllCards() const = 0;
  virtual void OnChoose(const Card& card) = 0;
};

}  // namespace game
