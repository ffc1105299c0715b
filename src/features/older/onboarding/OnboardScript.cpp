/*
 * Gives teaching scripts their common tools: they lift widgets or battle objects onto the glass
 * pane, point at them and wait for a tap. The WaitForTap that Lift returns is shared with the tap
 * callback, so a script can await it and then read IsTapped to tell a tap from a target that has
 * vanished.
 */
#include "features/older/onboarding/OnboardScript.h"

#include "engine/scene/Template.h"
#include "features/older/onboarding/OnboardManager.h"
#include "ui/AlignWithTarget.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

using engine::SceneObject;

bool WaitForTap::KeepWaiting() {
  // With nothing lifted the wait ends at once, and IsTapped stays false.
  return !IsTapped &&
         std::ranges::any_of(Lifted, [](const auto& object) { return object && object->IsActive(); });
}

GlassPaneManager& OnboardScript::Pane() {
  return *GlassPaneManager::Instance();
}

void OnboardScript::Report(const std::string& id) {
  OnboardManager::Report(id);
}

void OnboardScript::HandBack() {
  // A script that runs without a step has nothing to give back.
  if (Step) OnboardManager::ResetSteps({Step});
}

bool OnboardScript::ShouldBreak() const {
  return AbstractOBTaskScript::ShouldBreak() ||
         (Step && !Step->CanShowDuringDialog && DialogManager::IsDialogShowing());
}

void OnboardScript::PointAt(SceneObject* widget) {
  constexpr float upperEdge = 300;
  // A widget at y 350 gets the hand below it, unturned; one at exactly 300 still gets it above,
  // turned by 180.
  const bool isHigh = Pane().Host()->ToLocal(widget->Position()).y > upperEdge;
  Pane().HighlightUI(widget, isHigh ? 0 : 180, {0, isHigh ? -1 : 1, 0});
}

engine::Pin<WaitForTap> OnboardScript::Lift(SceneObject* widget) {
  return Lift(std::vector{widget});
}

engine::Pin<WaitForTap> OnboardScript::Lift(const std::vector<SceneObject*>& widgets) {
  auto tap = engine::Make<WaitForTap>();
  for (SceneObject* widget : widgets) {
    if (!Pane().HoistClickableUI(widget, {engine::Nobody, [tap](SceneObject*) { tap->IsTapped = true; }}))
      continue;
    // Lifted is still empty for the first widget that the pane accepts: if the first of three is
    // refused, the hand points at the second.
    if (tap->Lifted.empty()) PointAt(widget);
    tap->Lifted.emplace_back(widget);
  }
  return tap;
}

engine::Pin<WaitForTap> OnboardScript::LiftFromBattle(SceneObject* object) {
  auto tap = engine::Make<WaitForTap>();
  if (!HoistUnit(object, UnitActs::Yes, {engine::Nobody, [tap](SceneObject*) { tap->IsTapped = true; }}))
    return tap;
  Pane().HighlightWorldObject(object, 180, {0, 1, 0});
  tap->Lifted.emplace_back(object);
  return tap;
}

SceneObject* OnboardScript::Show(const char* original, SceneObject* target) {
  SceneObject* drawing = engine::Instantiate(original, Pane().HighlightRoot);
  if (target) drawing->Add<AlignWithTargetUI>()->Target = target;
  Pane().AddGarbage(drawing);
  return drawing;
}

}  // namespace game
