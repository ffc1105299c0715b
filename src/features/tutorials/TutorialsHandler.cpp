/*
 * Reads and writes the ids of steps, guards the questions to conditions, and lets triggers offer
 * their sections to TutorialsManager. A trigger also notices when the thing it stands on is used,
 * which ends the running step or marks the section known. A section that was interrupted is
 * offered again one frame after its trigger is enabled.
 */
#include "features/tutorials/TutorialsHandler.h"

#include "battle/screen/BottomHudButton.h"
#include "engine/core/Class.h"
#include "engine/ui/Listener.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/GameUtils.h"
#include "foundation/LoggerHelper.h"
#include "ui/FeatureDoor.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

void ReadField(TutorialId& id, const engine::Json& value, engine::FieldReader& reader) {
  std::vector<int> numbers;
  engine::ReadField(numbers, value, reader);
  // After a report the id keeps its old value.
  if (numbers.size() != 2) return reader.Report("a step is its section and its own number: [10, 101]");
  id = {numbers[0], numbers[1]};
}

engine::Json WriteField(const TutorialId& id) {
  return std::vector{id.sectionId, id.stepId};
}

bool BaseTutorialsCondition::Check(const BaseTutorialsHandler& handler) const {
  try {
    return Holds(handler);
  } catch (const std::exception& failure) {
    LoggerHelper::Error(std::string("Check Tutorial Condition with Exception:") + failure.what());
    return false;
  }
}

// --- Triggers ---

void BaseTutorialsTrigger::OnStart() {
  // Entered tells of every feature, so the button compares the name with its own. Other objects
  // simply listen for clicks.
  if (auto* button = Host()->Find<UnLockBtnItemComponent>())
    FeatureDoor::Entered() += {this, [this, button](const std::string& feature) {
                                 if (feature == button->Type) OnUsed();
                               }};
  else
    engine::ui::Listener::Of(Host())->OnClick += {this, [this](engine::SceneObject*) { OnUsed(); }};
}

void BaseTutorialsTrigger::OnUsed() {
  // A tap on a card that can't be used yet does nothing: then the lesson isn't learnt.
  auto* card = Host()->Find<BottomHudButton>();
  if (card && card->Uses() == 0) return;
  TutorialsManager& manager = *TutorialsManager::Instance();
  // StepEnd marks the section known itself. In any other case the use alone is enough, and the
  // section won't begin later.
  for (const TutorialsPasser& passer : TutorialsPassers)
    if (TutorialsManager::Running() && manager.Current() == passer.Id)
      manager.StepEnd();
    else
      TutorialsManager::MarkKnown(passer.Id.sectionId);
}

void BaseTutorialsTrigger::OnEnable() {
  // The note is cleared as it is read, so one interruption leads to one new offer.
  const TutorialId interrupted = std::exchange(m_Interrupted, {});
  for (const TutorialsPasser& passer : TutorialsPassers)
    if (passer.Id == interrupted)
      GameUtils::DelayFrameCall(this, 1, {this, [this, &passer] { Offer(passer); }});
}

void BaseTutorialsTrigger::Offer(const TutorialsPasser& passer) {
  // A running section refuses every offer, so of several candidates only the first that fits
  // begins.
  if (TutorialsManager::Running() || !passer.condition->Check(*this) ||
      TutorialsManager::IsKnown(passer.Id.sectionId))
    return;
  TutorialsManager::Instance()->StartTutorials(*this, passer);
}

REGISTER(BaseTutorialsTrigger)

}  // namespace game
