/*
 * Lets the player put together a crew for one job and sends it off. OnInit takes the job and
 * empties the crew, so it has to run before there is anything to show or click. From then on
 * m_Crew is the state behind the screen: clicks on cards and the automatic choice change it and
 * ask for a refresh, which draws conditions, places and cards from it. The same refusals style the
 * two buttons and stop their clicks, so the look of a button agrees with what it does.
 */
#include "features/jobs/OfferARewardDelegateHeroDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "bounty.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/jobs/BountyCommands.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "features/jobs/CrewPlace.h"
#include "features/jobs/PlayerBounty.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

using Card = OfferARewardDelegateHeroDialog::Card;

// A card is away as long as a job on the board lists it, so also when the time is over but the
// reward hasn't been taken.
bool IsAway(const Card& card) {
  return HeroOccupation::IsBusy(HeroOccupyType::OfferReward, PlayerData::Get(), card->Uuid);
}

std::string IconOf(const BountyRequireParam& wanted) {
  switch (wanted.Type) {
    case BountyRequireParam::Star:
      return "star-lit";
    case BountyRequireParam::People:
      return UIUtils::GetRaceIconBayRce(static_cast<Race>(wanted.Param));
    default:
      return wanted.UnitType() == UnitType::Tower  ? "icon-tower"
             : wanted.UnitType() == UnitType::Hero ? "icon-heroes"
                                                   : "icon-squad";
  }
}

// Serves both a click on a condition and the reason why a crew can't be sent yet.
Refusal WhoIsWanted(const BountyRequireParam& wanted) {
  auto tell = [](const char* term, const std::string& value) { return Refusal(term, {{"Value", value}}); };
  switch (wanted.Type) {
    case BountyRequireParam::Star:
      return tell("Error/89", std::to_string(wanted.Param));
    case BountyRequireParam::People:
      return tell("Error/90",
                  engine::Language::Text(UIUtils::GetTermByRace(static_cast<Race>(wanted.Param))));
    default:
      return tell("Error/91", engine::Language::Text(UIUtils::GetUnitTypeKey(wanted.UnitType())));
  }
}

// Something that the job asks for.
class OfferARewardDelegateHeroDialogConditionCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Stars, Count;
  engine::Ref<engine::SceneObject> Met, Check;
  FIELDS(Component, Icon, Stars, Count, Met, Check)

  void OnInit(const BountyRequireParam& wanted, const JobCrew::Cards& crew) {
    // Keeps the address and no copy, so the demand must stay where it is as long as the cell can
    // be clicked.
    m_Wanted = &wanted;
    const int count = JobCrew::Count(crew, wanted);
    const bool isMet = count >= wanted.Num;
    Icon->SetSpriteName(IconOf(wanted));
    Stars->SetText(wanted.Type == BountyRequireParam::Star ? engine::ToText(wanted.Param) : "");
    Count->SetText(engine::Format("{0} / {1}", count, wanted.Num));
    Count->SetColor(*engine::Style::FindColor(isMet ? "Gain" : "WaxRed"));
    Met->SetActive(isMet);
    Check->SetActive(isMet);
  }

  void OnClick() { WhoIsWanted(*m_Wanted).Tell(); }
  METHODS(Component, OnClick)

 private:
  const BountyRequireParam* m_Wanted = nullptr;
};

// A card that could go. Those that are away can't.
class OfferARewardDelegateHeroDialogUnitNode final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Icon;
  engine::Ref<engine::SceneObject> Chosen, Away;
  FIELDS(Component, Icon, Chosen, Away)

  void OnInit(const Card& card, bool isChosen) {
    m_Card = card;
    Icon->SetData(*card);
    Icon->SetGrey(IsAway(card));
    Away->SetActive(IsAway(card));
    Chosen->SetActive(isChosen);
  }

  void OnClick() {
    // The list shows cards that are away too, so the click has to be stopped here; OnClickUnit
    // doesn't ask.
    if (!IsAway(m_Card)) Host()->FindInParents<OfferARewardDelegateHeroDialog>()->OnClickUnit(m_Card);
  }
  METHODS(Component, OnClick)

 private:
  Card m_Card;
};

// A better board can choose the crew by itself.
Refusal WhyNotChoose() {
  constexpr int neededLevel = 2;
  // Level 1 gets a refusal that names level 2; from level 2 on the refusal is empty and the click
  // goes through.
  if (PlayerData::Get().Record<PlayerBounty>().Level >= neededLevel) return {};
  return {"Error/88", {{"Value", engine::ToText(neededLevel)}}};
}

REGISTER(OfferARewardDelegateHeroDialogConditionCell)
REGISTER(OfferARewardDelegateHeroDialogUnitNode)

}  // namespace

void OfferARewardDelegateHeroDialog::OnInit(const std::shared_ptr<BountyData>& job) {
  m_Job = job;
  // One null for each place, which also clears what was chosen for an earlier job. With UnitNum 2
  // the crew begins as {null, null}.
  m_Crew.assign(job->Proto->UnitNum, nullptr);
  // The tab has to be set before OnRace, because ShowCards asks the strip for the people and not
  // the argument.
  Races->Show(Races->Tabs, static_cast<int>(Race::human));
  OnRace(0);
}

void OfferARewardDelegateHeroDialog::OnRace(int) {
  Refresh();
  // Another people means another list, so it is shown from its start.
  View->ReturnToStart();
}

void OfferARewardDelegateHeroDialog::Refresh() {
  // Before OnInit there is no job to read.
  if (!m_Job) return;
  ShowJob();
  ShowCards();
}

void OfferARewardDelegateHeroDialog::ShowJob() {
  constexpr int hour = 3600;
  const BountyTaskPrototype& row = *m_Job->Proto;
  JobName->SetTerm(row.Name);
  Stars->SetData(row.Star);
  // Whole hours, the rest cut off: 28800 s give 8, and 5400 s would give 1.
  Duration->SetParameter("Timer", std::to_string(row.CostTime / hour));
  Conditions->Show(row.RequireList, ConditionTemplate,
                   [this](OfferARewardDelegateHeroDialogConditionCell& cell,
                          const BountyRequireParam& wanted) { cell.OnInit(wanted, m_Crew); });
  Places->Show(m_Crew, PlaceTemplate, [this](CrewPlace& place, const Card& card) {
    // A click on a taken place hands its card to OnClickUnit, which finds it in the crew and frees
    // the place. For a free place CrewPlace gets 0, hides the card and sets no click.
    place.SetData(card ? card->Uuid : 0, {this, [this, card] { OnClickUnit(card); }});
  });
  BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(row.Rewards), "UI/SmallItemCell");
  ApplyStyle(*ChooseForMe, WhyNotChoose().ButtonStyle("button-normal"));
  ApplyStyle(*Send, WhyNotSend().ButtonStyle("button-main"));
}

void OfferARewardDelegateHeroDialog::ShowCards() {
  const auto race = static_cast<Race>(Races->Chosen());
  JobCrew::Cards cards = PlayerData::Get().HeroDic().Values();
  // Works on a list of its own, so the player's cards stay as they are.
  std::erase_if(cards, [race](const Card& card) {
    return card->UnitProto->Race != race || card->Star > HeroData::MaxStar();
  });
  // More stars come first, and Sort decides between equals: the keys (-3, 9), (-2, 1), (-2, 4)
  // stand in this order. Cards equal in both keep the order that they had.
  std::ranges::stable_sort(cards, {},
                           [](const Card& card) { return std::pair(-card->Star, card->UnitProto->Sort); });
  Empty->SetActive(cards.empty());
  Cards->Show(cards, CardTemplate, [this](OfferARewardDelegateHeroDialogUnitNode& cell, const Card& card) {
    cell.OnInit(card, std::ranges::count(m_Crew, card) > 0);
  });
}

void OfferARewardDelegateHeroDialog::OnClickUnit(const Card& card) {
  // Places don't move up when one gets free. From {A, null} a click on B gives {A, B}, then one on
  // A gives {null, B}, and then one on C gives {C, B}.
  auto place = std::ranges::find(m_Crew, card);
  const bool isChosen = place != m_Crew.end();
  if (!isChosen) place = std::ranges::find(m_Crew, nullptr);
  // The crew is full, and a further card changes nothing.
  if (place == m_Crew.end()) return;
  *place = isChosen ? nullptr : card;
  RefreshSoon();
}

void OfferARewardDelegateHeroDialog::OnOneKeyDelegateBtnClick() {
  if (WhyNotChoose().Tell()) return;
  JobCrew::Cards idle = PlayerData::Get().HeroDic().Values();
  // Choose doesn't ask who is away, so those cards have to go first.
  std::erase_if(idle, &IsAway);
  JobCrew::Cards crew = JobCrew::Choose(std::move(idle), *m_Job->Proto);
  // The crew chosen by hand stays when no crew can be found.
  if (crew.empty()) return TipDialog::Refuse("Error/86");
  // Replaces the cards chosen by hand as well. Choose fills all UnitNum places, so the crew keeps
  // its size.
  m_Crew = std::move(crew);
  RefreshSoon();
}

Refusal OfferARewardDelegateHeroDialog::WhyNotSend() const {
  // Free places count towards no demand. The first unmet one in the order of the list gives the
  // words.
  const BountyRequireParam* missing = JobCrew::FindMissing(m_Crew, *m_Job->Proto);
  return missing ? WhoIsWanted(*missing) : Refusal();
}

void OfferARewardDelegateHeroDialog::OnDelegateBtnClick() {
  if (WhyNotSend().Tell()) return;
  AcceptBountyTaskRequest request;
  request.set_taskid(m_Job->Proto->Id);
  request.set_uuid(m_Job->UUid);
  for (const Card& card : m_Crew)
    if (card) request.add_heroid(card->Uuid);
  // Closes with the answer and not with the click, so the crew stays in sight until the server has
  // replied.
  AcceptBountyTaskCommand.Send(request, {this, [this](const AcceptBountyTaskResponse&) { CloseDialog(); }});
}

REGISTER(OfferARewardDelegateHeroDialog)

}  // namespace game
