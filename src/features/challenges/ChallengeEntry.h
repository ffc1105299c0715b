#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

// Where a challenge has no other screen before its battles: who comes along, how many battles are left today,
// and the buttons that lead there. From the template "Challenges/Entry".
class ChallengeEntry final : public Refreshed {
 public:
  void SetBattle(const BattleId& battle);

  engine::Ref<engine::ui::Grid> Squad;
  engine::Ref<engine::SceneObject> MemberTemplate;
  engine::Ref<engine::Localizer> MeantFor;
  engine::Ref<engine::ui::Label> BattlesLeft;
  engine::Ref<engine::SceneObject> SweepButton;
  FIELDS(Refreshed, Squad, MemberTemplate, MeantFor, BattlesLeft, SweepButton)

  void OnPlay();
  void OnSquad();
  void OnSweep();
  METHODS(Refreshed, OnPlay, OnSquad, OnSweep)

  void Refresh() override;

 private:
  BattleId m_Battle{BattleType::BattleInvalid};
};

}  // namespace game
