#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class Countdown;
class TabStrip;
struct TrainSlotData;

// Where squads train while the player is elsewhere, for cards of everybody who was there.
class SquadTrainingState final : public AbstractGameState {
 public:
  SquadTrainingState()
      : AbstractGameState("train_squad", "UI/Screen/SquadTrainingView", "UI/TopHud/SquadTrainingTopHud") {}
};

// All benches that are open, and the next one.
class SquadTrainingView final : public AbstractUIView {
 public:
  engine::Ref<engine::ui::Grid> SlotGrid;
  engine::Ref<engine::SceneObject> SlotTemplate;
  FIELDS(AbstractUIView, SlotGrid, SlotTemplate)

  void Activate(AbstractGameState*) override;
  void Cleanup(AbstractGameState*) override {}
  void Refresh() override;
  bool IsTimed() const override { return true; }
};

class SquadTrainingSlotWidget final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Title, Level, ButtonText;
  engine::Ref<engine::ui::Grid> SlotsGrid;
  engine::Ref<engine::SceneObject> UnitCardTemplate;
  engine::Ref<Countdown> TimerLabel;
  engine::Ref<engine::SceneObject> Button, SkipButton;
  FIELDS(Component, Title, Level, ButtonText, SlotsGrid, UnitCardTemplate, TimerLabel, Button, SkipButton)

  void Init(TrainSlotData& data);

  // Unlocks the bench, sends somebody there, or takes what they bring.
  void OnButton();
  void OnSkip();
  METHODS(Component, OnButton, OnSkip)

 private:
  TrainSlotData* m_Data = nullptr;
};

// Which squad goes to a bench.
class SquadChooserDialog final : public AbstractDialog {
 public:
  void OnInit(TrainSlotData& slot);

  engine::Ref<TabStrip> Squads;
  engine::Ref<engine::ui::Grid> SlotsGrid;
  engine::Ref<engine::SceneObject> UnitCardTemplate;
  engine::Ref<engine::ui::Label> TimeRequiredLabel;
  engine::Ref<engine::Localizer> RewardLabel;
  engine::Ref<engine::Localizer> DisclaimerLabel;  // why not all of them can train
  engine::Ref<engine::ui::Button> ChooseButton;
  FIELDS(AbstractDialog, Squads, SlotsGrid, UnitCardTemplate, TimeRequiredLabel, RewardLabel, DisclaimerLabel,
         ChooseButton)

  void OnSquad(int number);
  void ChooseSquad();
  METHODS(AbstractDialog, OnSquad, ChooseSquad)

 private:
  TrainSlotData* m_Data = nullptr;
};

class SquadTrainingTopHud final : public AbstractTopHud {
 public:
  void ShowHud(IHudParent*) override {}
  void OnBackButton() override;
};

}  // namespace game
