/*
 * Runs the wheel screen: it shows the wheels the server has sent, buys turns and refills, and
 * plays the light that runs round the slots. OnDrawBtnClick sends the request and Turn takes the
 * reply, which already names the prize and its slot. OnUpdate then steps the light until
 * OnStopAnimation shows the prize and redraws. While m_IsTurning is set, Refresh returns before it
 * touches the tabs or slots.
 */
#include "features/wheels/TurntableBookMainDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "features/wheels/TurntableBookManager.h"
#include "features/wheels/TurntablePrototype.h"
#include "foundation/TimeUtils.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "turntable.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ResTopItem.h"
#include "ui/RewardDialog.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/UnitPreview.h"

namespace game {

namespace {

TurntableBookManager& Manager() {
  return PlayerData::Get().Record<TurntableBookManager>();
}

const FeatureDoor door("DestinyClock", [] {
  DialogManager::PopDialog<TurntableBookMainDialog>()->OnInit();
  GetTurntableInfoCommand.Fetch();
});

}  // namespace

// A place on the wheel, with its prize.
class TurntableBookMainDialogRewardComponent final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Prize;
  engine::Ref<engine::Localizer> LeftText;
  engine::Ref<engine::SceneObject> SelectEffect;
  FIELDS(Component, Prize, LeftText, SelectEffect)

  void OnInit(const TurntableSlot& slot, float chance) {
    Prize->SetData(slot.Prize);
    Prize->SetReceived(slot.IsUsedUp());
    LeftText->Host()->SetActive(!slot.IsUsedUp());
    // An endless slot has no useful count, since its Left is 0 minus the draws so far, so it gets
    // the term for the chance.
    LeftText->SetTerm(slot.IsEndless ? "Wheel/Chance" : "UI/Turntable/SurplusCount");
    // The chance is a share from 0 to 1, shown as a whole percentage: 0.2 becomes 20.
    LeftText->SetParameter("Chance", std::to_string(engine::RoundToInt(chance * 100)));
    LeftText->SetParameter("Count", std::to_string(slot.Left));
  }
};
REGISTER(TurntableBookMainDialogRewardComponent)

void TurntableBookMainDialog::OnInit() {
  // Forgetting the shown wheel makes ShowWheel load the background and figure again, even if the
  // same wheel is chosen as last time.
  m_ShownWheel = 0;
  m_IsTurning = false;
  const auto& wheels = Manager().TurntableInfoList();
  Wheels->Show({}, wheels.empty() ? 0 : wheels[0].id());
  Refresh();
}

// Looked up anew on each call, because OnSetData replaces the whole list and a pointer kept across
// a reply might no longer fit.
const ::TurntableInfo* TurntableBookMainDialog::CurrentWheel() const {
  return Manager().Find(Wheels->Chosen());
}

// The id isn't needed: Refresh reads the choice from the tab strip through CurrentWheel.
void TurntableBookMainDialog::OnLeftCellClick(int) {
  Refresh();
}

void TurntableBookMainDialog::Refresh() {
  // Comes before the early return, so that the tap area follows m_IsTurning even when the rest
  // stays as it is.
  Skip->SetActive(m_IsTurning);
  const auto& wheels = Manager().TurntableInfoList();
  if (m_IsTurning || wheels.empty()) return;
  std::vector<Tab> tabs;
  for (const ::TurntableInfo& wheel : wheels)
    tabs.push_back({wheel.id(), TurntablePrototypeDatas[wheel.id()].Name});
  // ShowWheel dereferences CurrentWheel without a check, so the choice must be in the list. One
  // that has dropped out of it gives way to the first wheel.
  Wheels->Show(tabs, CurrentWheel() ? Wheels->Chosen() : wheels[0].id());
  ShowWheel();
}

void TurntableBookMainDialog::ShowWheel() {
  const ::TurntableInfo& wheel = *CurrentWheel();
  for (int slot = 1; slot <= TurntableBookManager::SlotCount; ++slot)
    Slots->Child(slot - 1)->Get<TurntableBookMainDialogRewardComponent>()->OnInit(
        TurntableBookManager::SlotOf(wheel, slot), TurntableBookManager::ChanceOf(wheel, slot));
  // No slot has the number 0, so this puts out all the lights.
  Light(0);
  const Price price = TurntableBookManager::TurnPrice(wheel);
  TurnPrice->SetData(price);
  Fish->SetResType(price.Id);
  Speech->SetTerm(price.CanPay() ? "Wheel/Greeting" : "Wheel/NoFish");
  // The look comes from the same refusal that OnDrawBtnClick asks for, so the two agree.
  ApplyStyle(*TurnButton, TurntableBookManager::WhyNotTurn(wheel).ButtonStyle("button-main"));
  RefreshButton->SetActive(TurntableBookManager::CanRefresh(wheel));
  if (TurntableBookManager::CanRefresh(wheel))
    RefreshPrice->SetData(TurntableBookManager::RefreshPrice(wheel));
  const bool isTimed = TimeUtils::IsAhead(wheel.endtime());
  TimeLeft->SetActive(isTimed);
  if (isTimed)
    TimeLeftText->ShowUntil(wheel.endtime(), {engine::Nobody, [] { GetTurntableInfoCommand.Fetch(); }});

  // The exchange stores the new id and returns the old one. Going from wheel 1 to wheel 2 returns
  // 1 and loads the art; the next redraw returns 2 and stops here, which also keeps m_CurIndex
  // where the last turn ended.
  if (std::exchange(m_ShownWheel, wheel.id()) == wheel.id()) return;
  const TurntablePrototype& row = TurntablePrototypeDatas[wheel.id()];
  m_CurIndex = 1;
  Wheel->SetSpriteName(row.BgAnimation);
  auto figure = HeroData::CreateALocalHeroDataByConfigId({.HeroId = row.Animation, .WearSkin = wheel.id()});
  if (figure) AddUnitPreview(Figure, *figure->UnitProto, figure->NowWearSkinName());
}

void TurntableBookMainDialog::OnDrawBtnClick() {
  const ::TurntableInfo* wheel = CurrentWheel();
  // A wheel with nothing left, or too little to pay with, ends it here before a request goes out.
  if (!wheel || TurntableBookManager::WhyNotTurn(*wheel).Tell()) return;
  TurntableStartRequest request;
  request.set_id(wheel->id());
  TurntableInfoDrawStarCommand.Send(request, engine::Bind<&TurntableBookMainDialog::Turn>(this));
}

// Only starts the show, as the server has settled the result. m_Prize keeps the rewards until
// OnStopAnimation needs them, seconds later.
void TurntableBookMainDialog::Turn(const ::TurntableStartResponse& reply) {
  m_IsTurning = true;
  m_Prize = reply.rewardlist();
  m_TargetIndex = reply.index();
  m_Circle = 0;
  m_EffectTimer = 0.5f;
  Skip->SetActive(true);
  // The light could never meet a target outside 1 to 10 and would run without end, so the prize is
  // shown at once. m_IsTurning must be set by then, or OnStopAnimation would do nothing.
  const bool isOnWheel = m_TargetIndex >= 1 && m_TargetIndex <= TurntableBookManager::SlotCount;
  if (!isOnWheel) OnStopAnimation();
}

void TurntableBookMainDialog::OnUpdate() {
  if (!m_IsTurning) return;
  m_EffectTimer -= engine::Clock::FrameTime();
  if (m_EffectTimer > 0) return;
  // Set afresh instead of added to, so a long frame still makes one step and the light skips no
  // slot.
  m_EffectTimer = SecondsForAStep;
  OnStarShowNextEffect();
}

// It stops when it comes to the prize for the third time.
void TurntableBookMainDialog::OnStarShowNextEffect() {
  // Goes from 1 to 10 and round again: 4 % 10 + 1 is 5, and 10 % 10 + 1 is 1.
  m_CurIndex = m_CurIndex % TurntableBookManager::SlotCount + 1;
  Light(m_CurIndex);
  engine::PlaySound("tab.open");
  // From slot 1 to target 4 it takes 3 steps to the first meeting and 20 more to the third. With
  // 0.5 s before the first step and 0.3 s before each of the other 22, that is about 7.1 s.
  if (m_CurIndex == m_TargetIndex && ++m_Circle == 3) OnStopAnimation();
}

void TurntableBookMainDialog::Light(int slot) {
  for (int i = 1; i <= TurntableBookManager::SlotCount; ++i)
    Slots->Child(i - 1)->Get<TurntableBookMainDialogRewardComponent>()->SelectEffect->SetActive(i == slot);
}

void TurntableBookMainDialog::OnStopAnimation() {
  // Only the first call in a turn gets through, so a tap and the arrival of the light can't both
  // open a reward dialog.
  if (!std::exchange(m_IsTurning, false)) return;
  // After a skip the light is still elsewhere; the next turn has to set out from the slot that was
  // won.
  m_CurIndex = m_TargetIndex;
  DialogManager::PopDialog<RewardDialog>()->SetData(RewardManager::GetRewardData(*m_Prize));
  Refresh();
}

void TurntableBookMainDialog::OnBackPressed() {
  if (m_IsTurning)
    OnStopAnimation();
  else
    CloseDialog();
}

void TurntableBookMainDialog::OnRefreshBtnClick() {
  const ::TurntableInfo* wheel = CurrentWheel();
  if (!wheel) return;
  const Price price = TurntableBookManager::RefreshPrice(*wheel);
  if (price.WhyNotPay(WhenShort::OfferShop).Tell()) return;
  // Takes the id by value: the list may be replaced while the player still thinks about the
  // question, and the wheel pointer with it.
  auto refresh = [id = wheel->id()] {
    TurntableRefreshRequest request;
    request.set_id(id);
    TurntableInfoRefreshCommand.Send(request, {engine::Nobody, [](const ::TurntableRefreshResponse&) {
                                                 TipDialog::Show("UI/Common/BOUNTY/tips1");
                                               }});
  };
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/Turntable/RefreshTable",
                                                     {engine::Nobody, refresh}, nullptr,
                                                     {{"Value", engine::ToText(price.Amount, "n0")}});
}

REGISTER(TurntableBookMainDialog)

}  // namespace game
