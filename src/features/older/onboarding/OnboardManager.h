#pragma once

#include "features/older/onboarding/OnboardStep.h"
#include "foundation/Singleton.h"

namespace game {

struct GameEndedEvent;
struct GameQuitEvent;
struct WidgetAvailableEvent;
struct WidgetRemovedEvent;

// Leads the player through lessons by script, a step at a time. OnboardingScripts has the steps; none is
// registered, as the TutorialsManager teaches the same.
class OnboardManager final : public Singleton<OnboardManager> {
 public:
  using Steps = std::vector<engine::Pin<OnboardStep>>;

  // A group begins anew, unless each of its steps is done or has begun.
  static void RegisterSteps(const Steps& group);
  static void ResetSteps(const Steps& steps);
  // Whatever their conditions say; their scripts end.
  static void CompleteSteps(const Steps& steps);
  static void ClearSteps() { Instance()->m_Steps.clear(); }

  // Something has happened for which steps may wait.
  static void ToggleStepCondition(const OBStepConditionMetEvent& news);
  // The player has used a widget, or has done what a script asked for.
  static void Report(const std::string& id);

  // A script without a step; who waits for it goes on when it has ended.
  static engine::RoutineHandle Start(engine::Pin<OnboardScript> script);

  void OnCreate() override;

 private:
  void Test(const engine::Pin<OnboardStep>& step, const OBStepConditionMetEvent& news);
  bool CanBegin(OnboardStep& step, const OBStepConditionMetEvent& news) const;
  bool IsTagTaken(const OnboardStep& step) const;
  void Finish(OnboardStep& step);
  static engine::Routine Run(engine::Pin<OnboardStep> step);

  void OnConditionMet(const OBStepConditionMetEvent& event);
  void OnWidgetAvailable(const WidgetAvailableEvent& event);
  void OnWidgetRemoved(const WidgetRemovedEvent& event);
  void OnGameStarted();
  void OnGameEnded(const GameEndedEvent& event);
  void OnGameQuit(const GameQuitEvent& event);
  void OnLevelUp();

  Steps m_Steps;
};

}  // namespace game
