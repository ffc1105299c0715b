/*
 * Decides when a step of a lesson begins and when it is done. News comes from game events, widgets
 * or scripts and goes through ToggleStepCondition to the listed steps. Test turns a waiting step
 * into an available one, starts its script, and lets Finish take it off the list once its
 * completion criteria are met. Finish sends news of its own, and so one step sets off the next.
 * All of this shares m_Steps, which may change while scripts start.
 */
#include "features/older/onboarding/OnboardManager.h"

#include "battle/screen/PausedDialog.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/driver/BattleEvents.h"
#include "data/GameConfig.h"
#include "features/older/onboarding/AvailableForOnboarding.h"
#include "features/older/onboarding/OnboardTracking.h"
#include "foundation/EventManager.h"
#include "foundation/Managers.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "ui/PushPopScriptRunner.h"
#include "ui/ScreenNews.h"

namespace game {

using enum OBConditionType;

namespace {

OnboardTracking& Tracking() {
  return PlayerData::Get().Record<OnboardTracking>();
}

}  // namespace

// --- Steps ---

void OnboardStep::Reset() {
  Available = Complete = false;
  if (OnAvailable) OnAvailable->Cancel();
  // Takes back the completed mark alone; the mark of having begun, which OnboardTracking keeps
  // apart, stays.
  Tracking().MarkStepIncomplete(Id);
  for (auto* criteria : {&AvailableCriteria, &CompleteCriteria})
    for (OBCondition& condition : *criteria) condition.Reset();
}

void OnboardManager::RegisterSteps(const Steps& group) {
  if (!GameConfig::Get().OnboardingEnabled) return;
  // An empty group counts as settled. If one step is done and another has neither ended nor begun,
  // the whole group starts over, the finished step included.
  const bool isSettled = std::ranges::all_of(group, [](const auto& step) {
    return Tracking().IsStepComplete(step->Id) || OnboardTracking::IsStepInProgress(step->Id);
  });
  if (isSettled) return;
  ResetSteps(group);
  for (const auto& step : group) {
    // Has to be there before Test, or the step could begin under a dialog.
    if (!step->CanShowDuringDialog) step->AvailableCriteria.emplace_back(NoDialogShowing);
    Instance()->Test(step, {Any});
  }
}

void OnboardManager::ResetSteps(const Steps& steps) {
  for (const auto& step : steps) {
    step->Reset();
    // Finish takes a step off the list, so a finished one is put back here, at the end; one still
    // listed keeps its place.
    if (std::ranges::count(Instance()->m_Steps, step) == 0) Instance()->m_Steps.push_back(step);
  }
}

void OnboardManager::CompleteSteps(const Steps& steps) {
  for (const auto& step : steps) {
    if (step->OnAvailable) step->OnAvailable->Cancel();
    step->Available = step->Complete = true;
    Instance()->Finish(*step);
  }
}

// The last registered one first. Scripts that begin meanwhile may change the list.
void OnboardManager::ToggleStepCondition(const OBStepConditionMetEvent& news) {
  const Steps present = Instance()->m_Steps;
  for (auto step = present.rbegin(); step != present.rend(); ++step)
    if (std::ranges::count(Instance()->m_Steps, *step) > 0) Instance()->Test(*step, news);
}

void OnboardManager::Report(const std::string& id) {
  ToggleStepCondition({WidgetInteraction, id});
}

void OnboardManager::Test(const engine::Pin<OnboardStep>& step, const OBStepConditionMetEvent& news) {
  // Read before Available is set, as the lines below must know whether this very news began the
  // step. One already available skips CanBegin and is tested for completion alone.
  const bool begins = !step->Available;
  if (begins && !CanBegin(*step, news)) return;
  step->Available = true;
  // Stops at the first criterion that isn't met, so those after it don't see this news. Without
  // criteria the step is complete at once.
  step->Complete = std::ranges::all_of(step->CompleteCriteria, [&](OBCondition& condition) {
    condition.Check(news);
    return condition.Met();
  });
  if (begins) OnboardTracking::MarkStepInProgress(step->Id);
  // A step that is complete as it begins runs its script only if that can't be skipped.
  if (begins && step->OnAvailable && !(step->Complete && step->OnAvailable->IsSkippable()))
    step->Run = StartRoutine(Run(step));
  if (step->Complete) Finish(*step);
}

bool OnboardManager::CanBegin(OnboardStep& step, const OBStepConditionMetEvent& news) const {
  // After a Reset the step waits again, though its old script may not have ended yet; it mustn't
  // run twice at a time.
  if (step.Run.IsRunning() || IsTagTaken(step)) return false;
  return std::ranges::all_of(step.AvailableCriteria, [&](OBCondition& condition) {
    condition.CheckOrAsk(news);
    return condition.Met();
  });
}

// A script that has ended keeps nobody waiting, whether or not its step is complete.
bool OnboardManager::IsTagTaken(const OnboardStep& step) const {
  // Looks at listed steps alone, so one that Finish has removed no longer holds the tag.
  return !step.Tag.empty() && std::ranges::any_of(m_Steps, [&](const auto& other) {
    return other->Tag == step.Tag && other->Run.IsRunning();
  });
}

void OnboardManager::Finish(OnboardStep& step) {
  // Whoever calls must hold a Pin of his own, since the step is still read after it has left the
  // list.
  std::erase_if(m_Steps, [&](const auto& other) { return other.Get() == &step; });
  Tracking().MarkStepComplete(step.Id);
  EventManager::QueueEvent(OBStepConditionMetEvent{OBStepComplete, step.Id});
}

engine::Routine OnboardManager::Run(engine::Pin<OnboardStep> step) {
  // Lets HandBack and ShouldBreak find the step. It is a bare pointer; the Pin that this routine
  // takes by value keeps the step alive while it runs.
  step->OnAvailable->Step = step.Get();
  co_await PushPopScriptRunner::Execute(step->OnAvailable);
}

engine::RoutineHandle OnboardManager::Start(engine::Pin<OnboardScript> script) {
  return Instance()->StartRoutine(PushPopScriptRunner::Execute(std::move(script)));
}

// --- What happens ---

void OnboardManager::OnCreate() {
  Singleton::OnCreate();
  EventManager::AddListener<&OnboardManager::OnConditionMet>(this);
  EventManager::AddListener<&OnboardManager::OnWidgetAvailable>(this);
  EventManager::AddListener<&OnboardManager::OnWidgetRemoved>(this);
  EventManager::AddListener<GameStartedEvent, &OnboardManager::OnGameStarted>(this);
  EventManager::AddListener<&OnboardManager::OnGameEnded>(this);
  EventManager::AddListener<&OnboardManager::OnGameQuit>(this);
  EventManager::AddListener<PlayerLevelUpEvent, &OnboardManager::OnLevelUp>(this);
  OnScreenNews() += {this, [](ScreenNews news) {
                       if (news == ScreenNews::NoDialog) ToggleStepCondition({NoDialogShowing});
                     }};
}

void OnboardManager::OnConditionMet(const OBStepConditionMetEvent& event) {
  ToggleStepCondition(event);
}

void OnboardManager::OnWidgetAvailable(const WidgetAvailableEvent& event) {
  ToggleStepCondition({WidgetAvailable, event.UniqueId});
}

void OnboardManager::OnWidgetRemoved(const WidgetRemovedEvent& event) {
  ToggleStepCondition({WidgetRemoved, event.UniqueId});
}

void OnboardManager::OnGameStarted() {
  ToggleStepCondition({InBattle});
}

void OnboardManager::OnGameEnded(const GameEndedEvent& event) {
  ToggleStepCondition({event.PlayerWon ? WonBattle : LostBattle, event.Battle->Id});
}

void OnboardManager::OnGameQuit(const GameQuitEvent& event) {
  ToggleStepCondition({QuitBattle, event.Battle->Id});
}

void OnboardManager::OnLevelUp() {
  ToggleStepCondition({PlayerLevelAtLeast});
}

MANAGER(OnboardManager)

}  // namespace game
