/*
 * Lets the player pay for a turn of the wheel and shows the prize once the wheel stands still. A
 * tap checks the price, sends the start command, and the reply goes to Turn, which starts Control
 * and leaves OnDrawFinished as the callback. Until that callback, m_IsTurning holds Refresh back,
 * so a prize already marked as won in the player's record isn't given away by its cell. Which
 * wheel is shown and what was won are read from that record on each refresh.
 */
#include "activity_list.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/TweenWidget.h"
#include "features/events/ActivityCommands.h"
#include "features/events/ChristmasRouletteActivityRewardPreviewDialog.h"
#include "features/events/RoulettePrototype.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/events/TurntableDrawUIControl.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ResTopItem.h"
#include "ui/RewardDialog.h"

namespace game {

namespace {

const EventPanel panel(ActivityTag::ChristmasRouletteActivity, {"Wheel", "event-mill-wheel"});

const ::ChristmasRoulette& Wheel() {
  return PlayerData::Get()
      .Record<PlayerActivities>()
      .Of(ActivityTag::ChristmasRouletteActivity)
      .christmasroulette();
}

// The event's wheel, on which each prize is won once. After the best one comes the next wheel.
class CelebrationTurntableInfo final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Slots;
  engine::Ref<TurntableDrawUIControl> Control;
  engine::Ref<CostCell> Cost;
  engine::Ref<ResTopItem> Fish;           // what one pays with
  engine::Ref<engine::SceneObject> Skip;  // takes the taps while the wheel turns
  FIELDS(Refreshed, Slots, Control, Cost, Fish, Skip)

  void OnDrawCardBtnClick() {
    // Tell returns true if there was a reason not to pay, so nothing is sent to the server in that
    // case.
    if (Price(RoulettePrototypeDatas[Wheel().id()].Cost).WhyNotPay().Tell()) return;
    ChristmasRouletteStartCommand.Send(engine::Bind<&CelebrationTurntableInfo::Turn>(this));
  }
  void OnInfoBtnClick() {
    DialogManager::PopDialog<ChristmasRouletteActivityRewardPreviewDialog>()->OnInit();
  }
  void OnStopAnimation() { Control->OnFinishedStop(); }
  METHODS(Refreshed, OnDrawCardBtnClick, OnInfoBtnClick, OnStopAnimation)

  void Refresh() override {
    Skip->SetActive(m_IsTurning);
    const RoulettePrototype* row = RoulettePrototypeDatas.Find(Wheel().id());
    // The line above comes before this return because Skip has to follow m_IsTurning even while
    // the rest stands still.
    if (m_IsTurning || !row) return;
    const Price price = row->Cost;
    Cost->SetData(price);
    Fish->SetResType(price.Id);
    for (int i = 0; i < Slots->ChildCount(); ++i) {
      // Slots without a prize are hidden: with 8 slots and 6 prizes, those at 6 and 7 go.
      const bool isThere = i < std::ssize(row->RewardList);
      Slots->Child(i)->SetActive(isThere);
      if (isThere) ShowPrize(*Slots->Child(i)->Get<BaseItemCell>(), *row, i);
    }
    constexpr float seconds = 0.5f;
    // Fades the slots in only when the wheel differs from the one shown last, not on each refresh.
    if (std::exchange(m_ShownWheel, row->Id) != row->Id)
      engine::ui::TweenAlpha::Begin(Slots, seconds, 1)->From = 0;
  }

  // Who leaves while it turns is shown his prize, too.
  void OnDisable() override {
    if (DataManager::NativePlayerData()) OnStopAnimation();
  }

  // The prizes hang upright.
  void OnUpdate() override {
    for (int i = 0; i < Slots->ChildCount(); ++i) Slots->Child(i)->SetRotation(engine::NoRotation);
  }

 private:
  // The record holds slots counted from 0, as in RewardList.
  static bool IsWon(int slot) { return std::ranges::count(Wheel().receiveindex(), slot) > 0; }

  static void ShowPrize(BaseItemCell& cell, const RoulettePrototype& row, int slot) {
    const RouletteRewardParam& prize = row.RewardList[slot];
    cell.SetData(RewardData({prize.RewardType, prize.RewardId, prize.RewardNum}));
    cell.SetReceived(IsWon(slot));
    // Won prizes drop out of the sum, so the chances of the others rise. With weights 10, 30 and
    // 60 and the last one won, 40 are left, and the first two show 25 and 75. The sum is 0 once
    // all are won, hence the lower bound of 1 in the division.
    float weights = 0;  // of those that are left
    for (int i = 0; i < std::ssize(row.RewardList); ++i)
      if (!IsWon(i)) weights += static_cast<float>(row.RewardList[i].RewardWeight);
    auto& chance = *cell.Host()->Find("Chance")->Get<engine::Localizer>();
    chance.Host()->SetActive(!IsWon(slot));
    chance.SetParameter("Chance",
                        std::to_string(engine::RoundToInt(100 * static_cast<float>(prize.RewardWeight) /
                                                          std::max(weights, 1.f))));
  }

  void Turn(const ::ChristmasRouletteStartResponse& reply) {
    m_IsTurning = true;
    // Kept until the wheel stops, as the reward dialog is filled only then.
    m_Prize = reply.rewardlist();
    Skip->SetActive(true);
    Control->OnSetIndex(reply.index(), engine::Bind<&CelebrationTurntableInfo::OnDrawFinished>(this));
  }

  void OnDrawFinished() {
    // Has to be cleared before the refresh, which would otherwise leave the prizes as they were
    // and Skip active.
    m_IsTurning = false;
    DialogManager::PopDialog<RewardDialog>()->SetData(RewardManager::GetRewardData(*m_Prize));
    RefreshSoon();
  }

  int m_ShownWheel = 0;
  bool m_IsTurning = false;
  Kept<::RewardList> m_Prize;
};
REGISTER(CelebrationTurntableInfo)

}  // namespace

}  // namespace game
