/*
 * Shows the training benches and lets the player send a squad to one. All state lives in the
 * TrainTracking record; the widgets hold only a pointer to their slot and pass each action on to
 * the record. Refresh brings the timers up to date and fills a cell for each bench shown, and a
 * cell's button unlocks, claims or opens SquadChooserDialog, according to the slot. The dialog
 * previews what a squad would do there and then asks the record to start.
 */
#include "features/oldmaps/SquadTrainingView.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/album/UnitCards.h"
#include "features/oldmaps/MapChooserView.h"
#include "features/oldmaps/TrainTracking.h"
#include "features/oldmaps/TrainingSlotPrototype.h"
#include "features/squad/BattleSquad.h"
#include "foundation/TimeUtils.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

TrainTracking& Tracking() {
  return PlayerData::Get().Record<TrainTracking>();
}

// The record is fetched inside the lambdas, when they are called, and not while this static object
// is built.
const FeatureDoor door("TRAINING", [] { TransitionEffectManager::ChangeState<SquadTrainingState>(); },
                       {.HasNews = [] { return Tracking().HasNews(); }});

// Each with as many cards as he has brought.
void ShowUnits(engine::ui::Grid& grid, const std::vector<std::string>& units, const engine::SceneObject* card,
               int cardCount = 0) {
  // The count is captured by value, so the lambda doesn't depend on this call's parameters.
  grid.Show(units, card, [=](BaseItemCell& cell, const std::string& unit) {
    ShowUnitCards(cell, Units[unit], cardCount);
  });
}

}  // namespace

void SquadTrainingView::Activate(AbstractGameState*) {
  Tracking().OnVisited();
}

void SquadTrainingView::Refresh() {
  // Comes first, so that the cells are filled from states that are up to date.
  Tracking().CheckTrainingTimers();
  std::vector<TrainSlotData*> shown;
  // Taken by reference because the cells keep the address and act on the slot itself. The loop
  // ends after the first locked one: of open, open, locked, locked, three are shown.
  for (TrainSlotData& slot : Tracking().Slots) {
    shown.push_back(&slot);
    if (slot.IsLocked()) break;
  }
  SlotGrid->Show(shown, SlotTemplate,
                 [](SquadTrainingSlotWidget& cell, TrainSlotData* slot) { cell.Init(*slot); });
}

// --- A bench ---

void SquadTrainingSlotWidget::Init(TrainSlotData& data) {
  m_Data = &data;
  const bool isLocked = data.IsLocked(), isTraining = data.State == TrainingState::Training;
  const auto [title, button] = [&]() -> std::pair<const char*, const char*> {
    // The lock is asked before the state, and OnButton asks in the same order, so that the button
    // does what its text says.
    if (isLocked) return {"UI_TRAINING_SLOT_TITLE_LOCKED", "UI_TRAINING_SLOT_BUTTON_UNLOCK"};
    switch (data.State) {
      case TrainingState::Available:
        return {"UI_TRAINING_SLOT_TITLE_AVAILABLE", "UI_TRAINING_SLOT_BUTTON_ASSIGN"};
      case TrainingState::Training:
        return {"UI_TRAINING_SLOT_TITLE_TRAINING", ""};
      case TrainingState::Complete:
        return {"UI_TRAINING_SLOT_TITLE_COMPLETE", "BUTTONS/Common/Claim"};
    }
    return {};
  }();
  Title->SetTerm(title);
  ButtonText->SetTerm(button);
  // A locked bench shows either this button or the level it needs, depending on CanUnlock.
  Button->SetActive(!isTraining && (!isLocked || data.CanUnlock()));
  Level->Host()->SetActive(isLocked && !data.CanUnlock());
  Level->SetParameter("Value", std::to_string(data.Prototype->LevelUnlock));
  TimerLabel->Host()->SetActive(isTraining);
  if (isTraining) TimerLabel->ShowUntil(data.TrainEnd);
  SkipButton->SetActive(isTraining && Tracking().FirstSkip);
  // An available bench shows nobody, even if units are still listed in its data. The card count is
  // passed on only when the training is complete.
  ShowUnits(*SlotsGrid,
            data.State == TrainingState::Available ? std::vector<std::string>() : data.TrainingUnits,
            UnitCardTemplate, data.State == TrainingState::Complete ? data.Prototype->CardCount : 0);
}

void SquadTrainingSlotWidget::OnButton() {
  if (m_Data->IsLocked()) {
    Tracking().Unlock(*m_Data);
  } else if (m_Data->State == TrainingState::Complete) {
    Tracking().FinishTraining(*m_Data);
    engine::PlaySound("reward.lands");
    TipDialog::Show("UI_TOAST_TRAINING_REWARDS");
  } else {
    // A bench in training would end up here as well; Init keeps its button hidden during that
    // time.
    DialogManager::PopDialog<SquadChooserDialog>()->OnInit(*m_Data);
  }
}

void SquadTrainingSlotWidget::OnSkip() {
  Tracking().SkipTraining(*m_Data);
}

// --- Who goes there ---

void SquadChooserDialog::OnInit(TrainSlotData& slot) {
  m_Data = &slot;
  Squads->Show(BattleSquad::MainTabs(), 1);
  // Depends on the bench alone, so it is set once, while OnSquad changes only the term around it.
  RewardLabel->SetParameter("Value", std::to_string(slot.Prototype->CardCount));
  OnSquad(1);
}

void SquadChooserDialog::OnSquad(int number) {
  const FormationData& squad = *PlayerData::Get().Formation().At(number);
  // Only those who can train at this bench, which may be fewer than the members of the squad.
  const std::vector<std::string> units = Tracking().FindTrainable(squad, *m_Data);
  ShowUnits(*SlotsGrid, units, UnitCardTemplate);
  const size_t members = squad.AllMembers().size();
  TimeRequiredLabel->SetText(units.empty()
                                 ? engine::Language::Text("UI_DIALOG_UNIT_COST_NA")
                                 : DurationText(int64_t{1000} * TrainTracking::TrainTime(*m_Data, units)));
  RewardLabel->SetTerm(units.empty() ? "UI_DIALOG_UNIT_COST_NA" : "OldMaps/CardsEach");
  // With four members, four trainable ones hide the line, while three or none show it. An empty
  // squad has to be asked for by itself, since 0 is not less than 0.
  DisclaimerLabel->Host()->SetActive(units.size() < members || members == 0);
  // No members also means no units, so this case has to be tested first, or an empty squad would
  // be told that all are training.
  DisclaimerLabel->SetTerm(members == 0    ? "OldMaps/NobodyInSquad"
                           : units.empty() ? "OldMaps/AllTrain"
                                           : "UI_DIALOG_SQUADCHOOSER_DISCLAIMER");
  engine::ApplyStyle(*ChooseButton, units.empty() ? "button-not-yet" : "button-main");
}

void SquadChooserDialog::ChooseSquad() {
  Tracking().StartTraining(*m_Data, *PlayerData::Get().Formation().At(Squads->Chosen()));
  // The state tells whether the training has begun. If it hasn't, the dialog stays open for
  // another choice.
  if (m_Data->State == TrainingState::Training) CloseDialog();
}

void SquadTrainingTopHud::OnBackButton() {
  TransitionEffectManager::ChangeState<MapChooserState>();
}

REGISTER(SquadTrainingState)
REGISTER(SquadTrainingView)
REGISTER(SquadTrainingSlotWidget)
REGISTER(SquadChooserDialog)
REGISTER(SquadTrainingTopHud)

}  // namespace game
