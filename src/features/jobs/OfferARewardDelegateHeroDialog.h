#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/jobs/JobCrew.h"
#include "model/Refusal.h"
#include "ui/AbstractDialog.h"

namespace game {

class StarComponent;
class TabStrip;
struct BountyData;

// Who goes on a job.
class OfferARewardDelegateHeroDialog final : public AbstractDialog {
 public:
  using Card = std::shared_ptr<HeroData>;
  void OnInit(const std::shared_ptr<BountyData>& job);

  engine::Ref<engine::Localizer> JobName, Duration;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::ui::Grid> Conditions, Places, Rewards;
  engine::Ref<engine::SceneObject> ConditionTemplate, PlaceTemplate;
  engine::Ref<TabStrip> Races;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Cards;
  engine::Ref<engine::SceneObject> CardTemplate, Empty;
  engine::Ref<engine::ui::Button> ChooseForMe, Send;
  FIELDS(AbstractDialog, JobName, Duration, Stars, Conditions, Places, Rewards, ConditionTemplate,
         PlaceTemplate, Races, View, Cards, CardTemplate, Empty, ChooseForMe, Send)

  void OnRace(int race);
  void OnDelegateBtnClick();
  void OnOneKeyDelegateBtnClick();
  METHODS(AbstractDialog, OnRace, OnDelegateBtnClick, OnOneKeyDelegateBtnClick)

  void Refresh() override;

  // The card takes the first free place, or leaves the one that it has.
  void OnClickUnit(const Card& card);

 private:
  void ShowJob();
  void ShowCards();
  Refusal WhyNotSend() const;

  std::shared_ptr<BountyData> m_Job;
  JobCrew::Cards m_Crew;  // by place; none where it is free
};

}  // namespace game
