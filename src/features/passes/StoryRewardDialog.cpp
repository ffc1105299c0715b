#include "features/passes/StoryRewardDialog.h"

#include "battleToken.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/campaign/MainStageManager.h"
#include "features/passes/PassCommands.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/StoryPassPrototype.h"
#include "features/shop/Recharge.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/TakeAll.h"
#include "model/UnLockManager.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardTrack.h"

namespace game {

namespace {

const PlayerStoryPass& Pass() {
  return PlayerData::Get().Record<PlayerStoryPass>();
}

const FeatureDoor door("STORYPASS", [] { DialogManager::PopDialog<StoryRewardDialog>()->Init(); },
                       {.IsOnOffer = [] {
                         const StoryPassState state = Pass().MyStoryPassState();
                         return state == StoryPassState::CanBuy || state == StoryPassState::HasRecharge;
                       }});

// On the door: which of the passes it is.
class StoryPassLabel final : public Refreshed {
 public:
  void Refresh() override {
    Get<engine::Localizer>()->SetTerm("UI/Common/Limit/Reward" + engine::ToText(Pass().Stage));
  }
};
REGISTER(StoryPassLabel)

std::vector<TrackStep> Steps() {
  std::vector<TrackStep> steps;
  for (const StoryPassPrototype* row : Pass().Steps()) {
    const auto& stage = row->requiredStage;
    TrackStep& step = steps.emplace_back();
    step.Mark = MainStageManager::StageName(stage);
    step.Condition = engine::Language::Text("UI/StoryPass/PassStoryToUnlock", {{"A1", step.Mark}});
    step.Place = UnLockManager::IsStageUnlock(stage) ? TrackPlace::Behind : TrackPlace::Ahead;
    step.Prizes = {{row->NormalReward, Pass().GetRewardState(*row, false)},
                   {row->HighReward, Pass().GetRewardState(*row, true)}};
  }
  MarkPlace(steps);
  return steps;
}

void ClaimAll() {
  std::vector<int> ids;
  for (const int place : ClaimableOf(Steps())) ids.push_back(Pass().Steps().at(place)->Id);
  TakeAll(ReceiveStoryPassRewardCommand, &ReceiveBattleStoryTokenRewardRequest::set_id, ids);
}

}  // namespace

void StoryRewardDialog::Init() {
  m_Stage = Pass().Stage;
  Track->Show(Steps(), {this, &ClaimAll});
}

void StoryRewardDialog::Refresh() {
  if (m_Stage != Pass().Stage) Init();
  const std::string stage = engine::ToText(m_Stage);
  Title->SetTerm("Mail/MailTitle/StagePass" + stage);
  FirstClass->SetTerm("UI/LevelPass/ActivateStoryPass" + stage);
  for (int i = 0; i < Labels->ChildCount(); ++i)
    Labels->Child(i)->SetActive(i < PlayerData::Get().CurMaxChapterID);
  Track->Refresh(Steps());

  const bool isBought = Pass().IsRecharge;
  Buy->SetEnabled(Pass().MyStoryPassState() == StoryPassState::CanBuy);
  BuyText->Get<engine::Localizer>()->SetTerm(isBought ? "UI/Shop/AlreadyBought" : "");
  if (!isBought) BuyText->SetText(PriceOfRecharge(PlayerStoryPass::Product));
  // The end of the sale is only told when it is less than 100 days away.
  constexpr int64_t soon = int64_t{100} * 24 * 60 * 60 * 1000;
  Sale->SetActive(!isBought && TimeUtils::GetLeftTimeFromServer(Pass().EndTime) < soon);
  TimeLeft->ShowUntil(Pass().EndTime, engine::Bind<&StoryRewardDialog::RefreshSoon>(this));
}

void StoryRewardDialog::OnBuy() {
  StartRecharge(PlayerStoryPass::Product);
}

REGISTER(StoryRewardDialog)

}  // namespace game
