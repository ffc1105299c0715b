#pragma once

#include <array>

#include "engine/ui/Widgets.h"
#include "model/Refusal.h"
#include "ui/AbstractDialog.h"

namespace game {

class CardPlace;
class HeroIconItem;
struct HeroData;
struct PromotePrototype;

// Promotes a card, with the help of others: what comes of it, what it costs, and what has to be done before.
class PromotionDetailDialog final : public AbstractDialog {
 public:
  using Card = std::shared_ptr<HeroData>;
  void SetData(const PromotePrototype& row);

  engine::Ref<HeroIconItem> Target;
  engine::Ref<engine::ui::Sprite> SkillIcon;
  engine::Ref<engine::Localizer> SkillTitle, SkillText;
  engine::Ref<engine::ui::Grid> Attributes, Tasks, Costs, Owned;
  engine::Ref<engine::SceneObject> AttributeTemplate, TaskTemplate, CostTemplate, OwnedTemplate;
  engine::Ref<CardPlace> Main;
  engine::Ref<engine::SceneObject> Helpers;  // the places
  engine::Ref<engine::ui::Button> Promote;
  FIELDS(AbstractDialog, Target, SkillIcon, SkillTitle, SkillText, Attributes, Tasks, Costs, Owned,
         AttributeTemplate, TaskTemplate, CostTemplate, OwnedTemplate, Main, Helpers, Promote)

  void OnClickPromoteBtn();
  METHODS(AbstractDialog, OnClickPromoteBtn)

  void OnStart() override;
  void DoHide() override;
  void Refresh() override;

  // Who could be promoted.
  std::vector<Card> WhoCanRise() const;
  // Who could help at a place. Some may be busy.
  std::vector<Card> WhoCanHelp(int place) const;
  void ChooseMain(const Card& card);
  void ChooseHelper(int place, const Card& card);

 private:
  static constexpr int Places = 2;
  void AskForMain();
  void AskForHelper(int place);
  void ShowAttributes();
  // The cards, and what depends on them.
  void ShowCards();
  Refusal WhyNotPromote() const;
  int StarOfMain() const;

  const PromotePrototype* m_Row = nullptr;  // none before the first one
  Card m_Main;
  std::array<Card, Places> m_Helpers;
};

}  // namespace game
