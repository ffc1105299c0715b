/*
 * Shows the sign-in days of the current round as a list of weeks with one lantern a day, and sends
 * the claim when a lit one is tapped. Design rows give the days and the PlayerSignIn record gives
 * their state, so the dialog keeps no copy of either. ShowContent builds the list and scrolls it,
 * and has to come first; Refresh then fills the same list anew.
 */
#include "features/signin/SignInDialog.h"

#include "activity.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/bag/RoomInBag.h"
#include "features/signin/PlayerSignIn.h"
#include "features/signin/SignInCommands.h"
#include "features/signin/SignInPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "platform/ADManager.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

const PlayerSignIn& SignIn() {
  return PlayerData::Get().Record<PlayerSignIn>();
}

const FeatureDoor door("SIGN", [] { DialogManager::PopDialog<SignInDialog>()->ShowContent(); },
                       {.IsOnOffer = [] {
                         // A round without rows offers nothing, and neither does a player with no
                         // login day counted.
                         return SignIn().LoginDays > 0 &&
                                !FindSignInPrototypeListFromRound(SignIn().Round).empty();
                       }});

// The lantern of a day.
class SignInItem final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Waiting, Lit, Burning;  // as it hangs there
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::Localizer> Day, DaysLeft;
  engine::Ref<ToolTipHandler> Tip;
  engine::Ref<ToolTipHandler> AD;  // takes two
  FIELDS(Component, Waiting, Lit, Burning, Icon, Count, Day, DaysLeft, Tip, AD)

  void SetData(const SignInPrototype& day) {
    m_Day = &day;
    const PrizeState state = SignIn().StateOf(day);
    Waiting->SetActive(state == PrizeState::Locked);
    Lit->SetActive(state == PrizeState::Claimable);
    Burning->SetActive(state == PrizeState::Claimed);
    Day->Host()->SetActive(state != PrizeState::Claimable);
    Day->SetParameter("var", engine::ToText(day.ShowDay));
    // The days still to wait: with LoginDays at 3, the lantern with Id 5 shows 2.
    DaysLeft->SetParameter("var", engine::ToText(day.Id - SignIn().LoginDays));
    AD->Host()->SetActive(day.AdDouble != 0);
    AD->ToolTipKeyTitle = day.AdDescKey;
    ShowReward(state != PrizeState::Claimed);
  }

  void OnClaim() {
    HasRoomInBag(
        RewardManager::GetRewardDatas(m_Day->RewardIds));  // if not, he is told, and gets it all the same
    ReceiveSevenDayRewardRequest request;
    request.set_day(m_Day->Id);
    ReceiveSignInRewardCommand.Send(request);
  }
  void OnDouble() { ADManager::OnClickAd(m_Day->AdDouble, engine::ToText(m_Day->Id)); }
  METHODS(Component, OnClaim, OnDouble)

 private:
  void ShowReward(bool isThere) {
    const auto rewards = RewardManager::GetRewardDatas(m_Day->RewardIds);
    // A day without rewards is treated like one already claimed. This check also keeps
    // rewards.front() below from reading an empty list.
    isThere = isThere && !rewards.empty();
    Icon->Host()->SetActive(isThere);
    Count->Host()->SetActive(isThere);
    if (!isThere) return;
    const RewardLook look = RewardHandler::LookOf(rewards.front());
    // Some rewards have no icon of their own and show their portrait instead.
    Icon->SetSpriteName(look.Icon.empty() ? look.Portrait : look.Icon);
    Count->SetText(engine::Format("{0:n0}", rewards.front().Count));
    Tip->ToolTipKeyTitle = look.Name;
    Tip->ToolTipKeyText = look.Description;
  }

  const SignInPrototype* m_Day = nullptr;
};

using Week = std::vector<const SignInPrototype*>;

class SignInWeek final : public LoopGridBaseItem<Week> {
 public:
  engine::Ref<engine::SceneObject> Lanterns;  // one for each day
  FIELDS(Component, Lanterns)

  void FillItem(const std::vector<Week>& weeks, int index) override {
    const Week& week = weeks[index];
    // The lanterns are fixed children and the last week may be shorter, so those without a day are
    // hidden. SetData is called only where week[i] exists.
    for (int i = 0; i < Lanterns->ChildCount(); ++i) {
      const bool isThere = i < std::ssize(week);
      Lanterns->Child(i)->SetActive(isThere);
      if (isThere) Lanterns->Child(i)->Get<SignInItem>()->SetData(*week[i]);
    }
  }
};

REGISTER(SignInItem)
REGISTER(SignInWeek)

constexpr int DaysOfWeek = 7;

// Cuts the round into sevens in the order of its rows: 30 days give four full weeks and one of 2.
// A week is opened only when a day is there to go into it, so none is empty.
std::vector<Week> WeeksOfRound() {
  std::vector<Week> weeks;
  int count = 0;
  for (const SignInPrototype* day : FindSignInPrototypeListFromRound(SignIn().Round)) {
    if (count++ % DaysOfWeek == 0) weeks.emplace_back();
    weeks.back().push_back(day);
  }
  return weeks;
}

}  // namespace

void SignInDialog::ShowContent() {
  const auto weeks = WeeksOfRound();
  auto canBeLit = [](const Week& week) {
    return std::ranges::any_of(
        week, [](const SignInPrototype* day) { return SignIn().StateOf(*day) == PrizeState::Claimable; });
  };
  // Searches from the end for the last week with something to claim. If that is the third of four,
  // rend - last is 3 and the index 2. If there is none, last equals rend, the index would be -1,
  // and max makes it 0.
  const auto last = std::find_if(weeks.rbegin(), weeks.rend(), canBeLit);
  Weeks->CreateScrollView<SignInWeek>(weeks);
  Weeks->MoveToIndex(static_cast<int>(std::max<ptrdiff_t>(weeks.rend() - last - 1, 0)));
}

void SignInDialog::Refresh() {
  // Does not scroll, so the player stays where he was after a claim.
  Weeks->RefreshData<SignInWeek>(WeeksOfRound());
  Speech->SetTerm(SignIn().HasSignInRewardCanGet() ? "Tutorials/SignIn2" : "SignIn/Greeting");
}

REGISTER(SignInDialog)

}  // namespace game
