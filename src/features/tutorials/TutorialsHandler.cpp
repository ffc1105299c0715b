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

// Whether the tap did nothing, as the card or the feature can't be used yet: then the lesson isn't learnt.
static bool WasRefused(const engine::SceneObject& object) {
  auto* card = object.Find<BottomHudButton>();
  auto* feature = object.Find<UnLockBtnItemComponent>();
  return (card && card->Uses() == 0) || (feature && !FeatureDoor::IsOpen(feature->Type));
}

void BaseTutorialsTrigger::OnStart() {
  engine::ui::Listener::Of(Host())->OnClick += {this, [this](engine::SceneObject*) { OnUsed(); }};
}

void BaseTutorialsTrigger::OnUsed() {
  if (WasRefused(*Host())) return;
  TutorialsManager& manager = *TutorialsManager::Instance();
  for (const TutorialsPasser& passer : TutorialsPassers)
    if (TutorialsManager::Running() && manager.Current() == passer.Id)
      manager.StepEnd();
    else
      TutorialsManager::MarkKnown(passer.Id.sectionId);
}

void BaseTutorialsTrigger::OnEnable() {
  const TutorialId interrupted = std::exchange(m_Interrupted, {});
  for (const TutorialsPasser& passer : TutorialsPassers)
    if (passer.Id == interrupted)
      GameUtils::DelayFrameCall(this, 1, {this, [this, &passer] { Offer(passer); }});
}

void BaseTutorialsTrigger::Offer(const TutorialsPasser& passer) {
  if (TutorialsManager::Running() || !passer.condition->Check(*this) ||
      TutorialsManager::IsKnown(passer.Id.sectionId) ||
      TutorialsManager::WasSkippedToday(passer.Id.sectionId))
    return;
  TutorialsManager::Instance()->StartTutorials(*this, passer);
}

REGISTER(BaseTutorialsTrigger)

}  // namespace game
