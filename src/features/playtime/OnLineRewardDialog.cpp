#include "features/playtime/OnLineRewardDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/playtime/OnLineRewardCommand.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const PlayerOnLineReward& Online() {
  return PlayerData::Get().Record<PlayerOnLineReward>();
}

class OnLineRewardItem final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<engine::Localizer> Time, Number;
  engine::Ref<engine::SceneObject> CanReceiveEffect;
  FIELDS(Component, Reward, Time, Number, CanReceiveEffect)

  void SetData(const OnLineRewardPrototype& row) {
    m_Prototype = &row;
    auto rewards = RewardManager::GetRewardDatas(row.Reward);
    if (!rewards.empty()) Reward->SetData(rewards.front());
    Reward->SetClickCB({this, [this](BaseItemCell*) { OnClaimReward(); }});
    Number->SetParameter("A1", engine::ToText(row.Id));
    UpDateBtnState();
  }

  void UpDateBtnState() {
    constexpr int secondsOfMinute = 60;
    const bool isReceived = Online().IsReceived(m_Prototype->Id);
    Reward->SetReceived(isReceived);
    CanReceiveEffect->SetActive(!isReceived && IsDue());
    Time->SetParameter("A1", engine::ToText(m_Prototype->OnlineTime / secondsOfMinute));
    Time->SetTerm(isReceived ? "OnReceived" : IsDue() ? "BUTTONS/Common/Claim" : "MainScreen/Online/After");
  }

 private:
  bool IsDue() const { return Online().Seconds() >= m_Prototype->OnlineTime; }
  void OnClaimReward() {
    if (Online().IsReceived(m_Prototype->Id)) return;
    if (!IsDue()) return TipDialog::Show("Error/92");
    TakeOnlineReward(m_Prototype->Id, *Reward);
  }

  const OnLineRewardPrototype* m_Prototype = nullptr;
};

REGISTER(OnLineRewardItem)

}  // namespace

void OnLineRewardDialog::SetData() {
  Rewards->Show(OnLineRewardDatas, RewardTemplate,
                [](OnLineRewardItem& item, const OnLineRewardPrototype& row) { item.SetData(row); });
  m_Seconds = -1;
}

void OnLineRewardDialog::OnUpdate() {
  const int seconds = Online().Seconds();
  if (std::exchange(m_Seconds, seconds) == seconds) return;
  for (auto* item : Rewards->Host()->GetAllInTree<OnLineRewardItem>()) item->UpDateBtnState();
  const OnLineRewardPrototype* next = OnLineRewardDatas.FindFirst(
      [&](const OnLineRewardPrototype& row) { return row.OnlineTime >= seconds; });
  TotalTimeLb->SetText(TimeUtils::FormatTime(seconds));
  RemainTimeLb->ShowUntil(next ? Online().DueAt(*next) : 0);
}

REGISTER(OnLineRewardDialog)

}  // namespace game
