#include "features/playtime/OnLineRewardDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/playtime/OnLineRewardCommand.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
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

  void OnClaimReward() {
    if (Online().IsReceived(m_Prototype->Id)) return;
    if (!IsDue()) return TipDialog::Refuse("Error/92");
    TakeOnlineReward(m_Prototype->Id, *Reward);
  }
  METHODS(Component, OnClaimReward)

  void SetData(const OnLineRewardPrototype& row) {
    m_Prototype = &row;
    auto rewards = RewardManager::GetRewardDatas(row.Reward);
    if (!rewards.empty()) Reward->SetData(rewards.front());
    Reward->SetClickCB({this, [this](BaseItemCell*) { OnClaimReward(); }});
    Number->SetParameter("A1", engine::ToText(row.Id));

    constexpr int secondsOfMinute = 60;
    const bool isReceived = Online().IsReceived(row.Id);
    Reward->SetReceived(isReceived);
    const bool isWaiting = !isReceived && IsDue();
    CanReceiveEffect->SetActive(isWaiting);
    Time->Host()->SetActive(!isWaiting);
    Time->SetParameter("A1", engine::ToText(row.OnlineTime / secondsOfMinute));
    Time->SetTerm(isReceived ? "OnReceived" : "MainScreen/Online/After");
  }

 private:
  bool IsDue() const { return Online().Seconds() >= m_Prototype->OnlineTime; }

  const OnLineRewardPrototype* m_Prototype = nullptr;
};

REGISTER(OnLineRewardItem)

}  // namespace

void OnLineRewardDialog::Refresh() {
  Rewards->Show(OnLineRewardDatas, RewardTemplate,
                [](OnLineRewardItem& item, const OnLineRewardPrototype& row) { item.SetData(row); });
  const int seconds = Online().Seconds();
  const OnLineRewardPrototype* next = OnLineRewardDatas.FindFirst(
      [&](const OnLineRewardPrototype& row) { return row.OnlineTime >= seconds; });
  TotalTimeLb->SetText(DurationText(int64_t{seconds} * 1000));
  RemainTimeLb->ShowUntil(next ? Online().DueAt(*next) : 0);
}

REGISTER(OnLineRewardDialog)

}  // namespace game
