#include "features/goodmorning/SignInDialog.h"

#include "activity.pb.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "features/bag/RoomInBag.h"
#include "features/goodmorning/LanternItem.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "features/goodmorning/SignInCommands.h"
#include "features/goodmorning/SignInPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "platform/AdTipsDialog.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

const PlayerSignIn& SignIn() {
  return PlayerData::Get().Record<PlayerSignIn>();
}

// For so many days, if the table says how many.
bool IsForNewcomers(int loginDays) {
  constexpr int row = 40;
  return !SystemDatas.Contains(row) || loginDays <= SystemPara(row);
}

const FeatureDoor door("SIGN", [] { DialogManager::PopDialog<SignInDialog>()->ShowContent(); },
                       {.IsOnOffer = [] {
                         return SignIn().LoginDays > 0 && IsForNewcomers(SignIn().LoginDays) &&
                                !FindSignInPrototypeListFromRound(SignIn().Round).empty();
                       }});

class SignInItem final : public LanternItem {
 public:
  engine::Ref<ToolTipHandler> AD;  // takes two
  FIELDS(LanternItem, AD)

  void SetData(const SignInPrototype& day) {
    m_Day = &day;
    Show(SignIn().StateOf(day), day.ShowDay, day.Id - SignIn().LoginDays, day.RewardIds);
    AD->Host()->SetActive(day.AdDouble != 0);
    AD->ToolTipKeyTitle = day.AdDescKey;
  }

  void OnClaim() { Host()->FindInParents<SignInDialog>()->TakeFrom(*m_Day); }
  void OnDouble() { AdTipsDialog::Ask(m_Day->AdDouble, engine::ToText(m_Day->Id)); }
  METHODS(LanternItem, OnClaim, OnDouble)

 private:
  const SignInPrototype* m_Day = nullptr;
};

using Week = std::vector<const SignInPrototype*>;

class SignInWeek final : public LoopGridBaseItem<Week> {
 public:
  engine::Ref<engine::SceneObject> Lanterns;  // one for each day
  FIELDS(Component, Lanterns)

  void FillItem(const std::vector<Week>& weeks, int index) override {
    const Week& week = weeks[index];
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
  const auto last = std::find_if(weeks.rbegin(), weeks.rend(), canBeLit);
  Weeks->CreateScrollView<SignInWeek>(weeks);
  Weeks->MoveToIndex(static_cast<int>(std::max<ptrdiff_t>(weeks.rend() - last - 1, 0)));
}

void SignInDialog::TakeFrom(const SignInPrototype& lit) {
  std::vector<int> days, rewards;
  for (const SignInPrototype* day : FindSignInPrototypeListFromRound(SignIn().Round)) {
    const bool isMeant = day == &lit || day->AdDouble == 0;  // those that may bring two come one by one
    if (!isMeant || SignIn().StateOf(*day) != PrizeState::Claimable) continue;
    days.push_back(day->Id);
    rewards.insert(rewards.end(), day->RewardIds.begin(), day->RewardIds.end());
  }
  WhyNoRoomInBag(RewardManager::GetRewardDatas(rewards))
      .Tell();  // if not, he is told, and gets it all the same
  TakeAll(ReceiveSignInRewardCommand, &ReceiveSevenDayRewardRequest::set_day, days);
}

void SignInDialog::Refresh() {
  Weeks->RefreshData<SignInWeek>(WeeksOfRound());
  Speech->SetTerm(SignIn().HasSignInRewardCanGet() ? "Tutorials/SignIn2" : "SignIn/Greeting");
}

REGISTER(SignInDialog)

}  // namespace game
