/*
 * Draws the job board and sends what the player decides there. Refresh takes the jobs from
 * PlayerBounty, sorts them and gives each to a cell, which shows the part that fits the job's
 * state. The cells and the board change no job themselves: a click opens a dialog or sends a
 * command, and the screen follows what PlayerBounty holds at the next refresh. The board is
 * fetched here only when it hasn't been loaded yet.
 */
#include "features/jobs/OfferARewardMainDialog.h"

#include "bounty.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Widget.h"
#include "features/jobs/BountyCommands.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "features/jobs/CrewPlace.h"
#include "features/jobs/OfferARewardDelegateHeroDialog.h"
#include "features/jobs/OfferARewardTipsDialog.h"
#include "features/jobs/PlayerBounty.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/UnLockManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/StarComponent.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

using Job = std::shared_ptr<BountyData>;

const PlayerBounty& Board() {
  return PlayerData::Get().Record<PlayerBounty>();
}

// Fits any request that has a taskid and a uuid, here those for the speed-up and the reward. The
// uuid is what PlayerBounty keeps its jobs by; the taskid names the row of the table.
template <class Request>
Request About(const BountyData& job) {
  Request request;
  request.set_taskid(job.Proto->Id);
  request.set_uuid(job.UUid);
  return request;
}

// Cards; 0 for a free place.
std::vector<int64_t> CrewOf(const BountyData& job) {
  // The round brackets matter: with UnitNum 2 they give {0, 0}, two free places, while braces
  // would give {2}, a single card with the number 2.
  return job.HeroId.empty() ? std::vector<int64_t>(job.Proto->UnitNum) : job.HeroId;
}

// A notice: who is wanted, for how long they are away, or that they are back.
class OfferARewardMainDialogTaskCell final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> JobName, Duration;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::ui::Grid> Crew, Rewards;
  engine::Ref<engine::SceneObject> PlaceTemplate;
  engine::Ref<engine::SceneObject> Offered, Underway, Back;  // one of them shows
  engine::Ref<engine::ui::ProgressBar> Candle;
  engine::Ref<engine::SceneObject> Flame;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<CostCell> SpeedUpPrice;
  FIELDS(Component, JobName, Duration, Stars, Crew, Rewards, PlaceTemplate, Offered, Underway, Back, Candle,
         Flame, TimeLeft, SpeedUpPrice)

  void OnInit(const Job& job) {
    m_Job = job;
    JobName->SetTerm(job->Proto->Name);
    Stars->SetData(job->Proto->Star);
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(job->Proto->Rewards), "UI/SmallItemCell");
    // Asked once, because the state depends on the clock: asked for each part, it could change in
    // between and show two of them or none.
    const BountyState state = job->State();
    Offered->SetActive(state == BountyState::Offered);
    Underway->SetActive(state == BountyState::Underway);
    Back->SetActive(state == BountyState::Back);
    Crew->Show(CrewOf(*job), PlaceTemplate, [](CrewPlace& place, int64_t card) { place.SetData(card); });
    constexpr int hour = 3600;
    Duration->SetParameter("Timer", std::to_string(job->Proto->CostTime / hour));
    // The candle, the countdown and the price mean something only while the cards are under way.
    if (state == BountyState::Underway) ShowTimeLeft();
  }

  void OnDelegateBtnClick() { DialogManager::PopDialog<OfferARewardDelegateHeroDialog>()->OnInit(m_Job); }

  void OnSpeedUpBtnClick() {
    // Reckoned anew at the click, since the price falls as time passes.
    const Price price = m_Job->SpeedUpPrice();
    if (price.WhyNotPay(WhenShort::OfferShop).Tell()) return;
    // The answer holds on to the job itself and not to the cell. So the command is about the job
    // that was clicked, even if the cell shows another one by then.
    DialogManager::PopDialog<TipManagerDialog>()->Show(
        MessageBoxShowBtnType::TWO, "UI/OfferAReward/FastComplete",
        {engine::Nobody, [job = m_Job] { BountyTaskSpeedUpCommand.Send(About<TaskSpeedUpRequest>(*job)); }},
        nullptr, {{"A1", engine::ToText(price.Amount, "n0")}});
  }

  void OnReceiveBtnClick() { ReceiveBountyRewardCommand.Send(About<ReceiveBountyRewardRequest>(*m_Job)); }
  METHODS(Component, OnDelegateBtnClick, OnSpeedUpBtnClick, OnReceiveBtnClick)

 private:
  // The candle burns down meanwhile.
  void ShowTimeLeft() {
    // What is left and not what is done, so the bar gets shorter: a quarter of the way leaves
    // 0.75.
    const float left = 1 - m_Job->PartDone();
    Candle->SetValue(left);
    const float length = Candle->Foreground->Width();
    // The flame sits at the end of the bar, counted from the bar's middle. With a length of 200 it
    // stands at 100 when all is left, at -50 when a quarter is left, and at -100 at the end.
    Flame->SetLocalPosition({length * (left - 0.5f), Flame->LocalPosition().y, 0});
    TimeLeft->ShowUntil(m_Job->EndTime);
    SpeedUpPrice->SetData(m_Job->SpeedUpPrice());
  }

  Job m_Job;
};

REGISTER(OfferARewardMainDialogTaskCell)

Refusal WhyNotExchange() {
  // One job that nobody has gone on is enough. An empty board is refused too, as is one where all
  // jobs have a crew.
  auto isOffered = [](const Job& job) { return job->State() == BountyState::Offered; };
  return std::ranges::any_of(Board().BountyDataList(), isOffered) ? "" : "Error/94";
}

}  // namespace

void OfferARewardMainDialog::OnEnable() {
  Refreshed::OnEnable();
  // Level is 0 until the board has been loaded, so 0 stands for not known yet.
  const bool isKnown = Board().Level > 0;
  if (!isKnown && UnLockManager::IsFunctionOpen(FunctionType::BOUNTY)) GetBountyInfoCommand.Send();
}

void OfferARewardMainDialog::Refresh() {
  Level->SetText(engine::ToText(Board().Level));
  ResetTime->ShowUntil(Board().NextResetTime);
  // A list of its own; sorting it leaves the order in PlayerBounty alone.
  std::vector<Job> jobs = Board().BountyDataList();
  // The order of BountyState comes first, then more stars before fewer. A job with one star whose
  // cards are back stands above an offered one with five, and that above an offered one with
  // three.
  std::ranges::stable_sort(jobs, {},
                           [](const Job& job) { return std::pair(job->State(), -job->Proto->Star); });
  Empty->SetActive(jobs.empty());
  // The same refusal stops the click in OnRefreshBtnClick.
  ApplyStyle(*Exchange, WhyNotExchange().ButtonStyle("button-normal"));
  Jobs->Show(jobs, JobTemplate,
             [](OfferARewardMainDialogTaskCell& cell, const Job& job) { cell.OnInit(job); });
}

void OfferARewardMainDialog::OnTipsBtnClick() {
  DialogManager::PopDialog<OfferARewardTipsDialog>();
}

void OfferARewardMainDialog::OnRefreshBtnClick() {
  if (WhyNotExchange().Tell()) return;
  // The tip waits for the answer, so it doesn't speak of new jobs before the server has replied.
  RefreshBountyTaskCommand.Send({engine::Nobody, [](const ::BountyRefreshTaskResponse&) {
                                   TipDialog::Show("UI/Common/BOUNTY/tips1");
                                 }});
}

REGISTER(OfferARewardMainDialog)

}  // namespace game
