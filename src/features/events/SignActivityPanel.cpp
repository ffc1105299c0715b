#include "activity.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/events/ActivityCommands.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/sevendays/SevendayRewardPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "platform/ADManager.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

// The lantern of a day.
class SevendayRewardMainDialogRightInfoRewardCell final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Waiting, Lit, Burning, Missed;  // as it hangs there
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::Localizer> Day, DaysLeft;
  engine::Ref<ToolTipHandler> Tip;
  FIELDS(Component, Waiting, Lit, Burning, Missed, Icon, Count, Day, DaysLeft, Tip)

  void OnInit(int id, int day) {
    const PlayerSignActivity::Activity& info =
        *PlayerData::Get().Record<PlayerSignActivity>().Activities().Find(id);
    const RewardReceiveState state = info.StateOf(day);
    m_Present = {id, day};
    Waiting->SetActive(state == RewardReceiveState::NotFinished);
    Lit->SetActive(state == RewardReceiveState::Receive);
    Burning->SetActive(state == RewardReceiveState::OnReceive);
    Missed->SetActive(state == RewardReceiveState::Not);
    Day->Host()->SetActive(state != RewardReceiveState::Receive);
    Day->SetParameter("var", engine::ToText(day));
    DaysLeft->SetParameter("var", engine::ToText(day - info.LoginDay));
    ShowReward(RewardManager::GetRewardDatas({SevendayRewardDatas[id].Rewards[day - 1]}),
               state != RewardReceiveState::OnReceive);
  }

  void OnClaim() {
    ReceiveSignRequest request;
    request.set_id(m_Present.Id);
    request.set_day(m_Present.Day);
    ReceiveSignActivityRewardCommand.Send(request);
  }
  void OnAd() {
    constexpr int missedPresent = 15;
    ADManager::OnClickAd(missedPresent, m_Present.Parameter());
  }
  METHODS(Component, OnClaim, OnAd)

 private:
  void ShowReward(const std::vector<RewardData>& rewards, bool isThere) {
    isThere = isThere && !rewards.empty();
    Icon->Host()->SetActive(isThere);
    Count->Host()->SetActive(isThere);
    if (!isThere) return;
    const RewardLook look = RewardHandler::LookOf(rewards.front());
    Icon->SetSpriteName(look.Icon.empty() ? look.Portrait : look.Icon);
    Count->SetText(engine::Format("{0:n0}", rewards.front().Count));
    Tip->ToolTipKeyTitle = look.Name;
    Tip->ToolTipKeyText = look.Description;
  }

  MissedPresent m_Present;
};

class SevendayRewardMainDialogRightInfo final : public Refreshed {
 public:
  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::Localizer> Name, Desc;
  engine::Ref<engine::SceneObject> Lanterns;  // one for each day
  FIELDS(Refreshed, Picture, Name, Desc, Lanterns)

  void Refresh() override {
    const int id = Host()->FindInParents<SevendayRewardMainDialog>()->CurLeftCell().Id;
    if (!PlayerData::Get().Record<PlayerSignActivity>().Activities().Contains(id)) return;
    const SevendayRewardPrototype& row = SevendayRewardDatas[id];
    Picture->SetSpriteName(row.Icon);
    Name->SetTerm(row.Name);
    Desc->SetTerm(row.Desc);
    for (int i = 0; i < Lanterns->ChildCount(); ++i) {
      const bool isThere = i < std::ssize(row.Rewards);
      Lanterns->Child(i)->SetActive(isThere);
      if (isThere) Lanterns->Child(i)->Get<SevendayRewardMainDialogRightInfoRewardCell>()->OnInit(id, i + 1);
    }
  }
};

REGISTER(SevendayRewardMainDialogRightInfoRewardCell)
REGISTER(SevendayRewardMainDialogRightInfo)

}  // namespace

}  // namespace game
