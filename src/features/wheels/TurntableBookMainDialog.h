#pragma once

#include "engine/ui/Widgets.h"
#include "protocol/Kept.h"
#include "ui/AbstractDialog.h"

class RewardList;
class TurntableInfo;
class TurntableStartResponse;

namespace game {

class CostCell;
class Countdown;
class ResTopItem;
class TabStrip;
class TurntableBookMainDialogRewardComponent;

// The mill wheels: for a fish one of them turns, and the heron decides what the player gets.
class TurntableBookMainDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<TabStrip> Wheels;
  engine::Ref<engine::ui::Sprite> Wheel;
  engine::Ref<engine::SceneObject> Slots;
  engine::Ref<engine::SceneObject> Figure;
  engine::Ref<engine::SceneObject> TimeLeft;
  engine::Ref<Countdown> TimeLeftText;
  engine::Ref<ResTopItem> Fish;  // what one pays with
  engine::Ref<engine::ui::Button> TurnButton;
  engine::Ref<CostCell> TurnPrice;
  engine::Ref<engine::SceneObject> RefreshButton;
  engine::Ref<CostCell> RefreshPrice;
  engine::Ref<engine::Localizer> Speech;
  // Takes the taps while the wheel turns.
  engine::Ref<engine::SceneObject> Skip;
  float SecondsForAStep = 0.3f;  // of the light, from one prize to the next
  FIELDS(AbstractDialog, Wheels, Wheel, Slots, Figure, TimeLeft, TimeLeftText, Fish, TurnButton, TurnPrice,
         RefreshButton, RefreshPrice, Speech, Skip, SecondsForAStep)

  void OnLeftCellClick(int wheelId);
  void OnDrawBtnClick();
  void OnRefreshBtnClick();
  void OnStopAnimation();
  METHODS(AbstractDialog, OnLeftCellClick, OnDrawBtnClick, OnRefreshBtnClick, OnStopAnimation)

  void OnBackPressed() override;
  void Refresh() override;
  void OnUpdate() override;

 private:
  const ::TurntableInfo* CurrentWheel() const;
  void ShowWheel();
  void Turn(const ::TurntableStartResponse& reply);
  void OnStarShowNextEffect();
  void Light(int slot);

  int m_ShownWheel = 0;
  int m_CurIndex = 1;  // the slot that is lit, from 1 to 10

  // While it turns.
  bool m_IsTurning = false;
  int m_TargetIndex = 0;
  int m_Circle = 0;  // how often it has come to the target
  float m_EffectTimer = 0;
  Kept<::RewardList> m_Prize;
};

}  // namespace game
