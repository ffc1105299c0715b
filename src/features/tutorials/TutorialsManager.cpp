/*
 * Leads one section at a time from its trigger to its last step. News from the screens, a loaded
 * battle and regular looks during a fight reach BroadcastCheckTutorialsTrigger, which sorts the
 * candidates and offers them in turn. StartTutorials begins the first step, ExecuteAction runs the
 * tasks of the handlers that take part, and StepEnd goes on. Whether a section is finished,
 * skipped or closed, the tasks of its step are reversed before EndSection. Timings that came at a
 * bad moment wait in m_Missed until CatchUpSoon tries them again.
 */
#include "features/tutorials/TutorialsManager.h"

#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/scene/Template.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "features/tutorials/TutorialPrototype.h"
#include "features/tutorials/TutorialsWnd.h"
#include "foundation/EventManager.h"
#include "foundation/GameUtils.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/RedPointSystem.h"
#include "ui/ScreenNews.h"

namespace game {

namespace {

// A step that waits for something ends its section when that doesn't come.
constexpr float Patience = 20;

// News that begins no lesson becomes INVALID, which the broadcast drops.
ETutorialsTriggerTiming TimingOf(ScreenNews news) {
  using enum ETutorialsTriggerTiming;
  switch (news) {
    case ScreenNews::StateLeft:
      return SwitchState;
    case ScreenNews::TopHudShown:
      return HudEnable;
    case ScreenNews::DialogClosed:
      return DialogClose;
    case ScreenNews::FeaturesOpened:
      return HudFunctionUnlcok;
    case ScreenNews::GameEntered:
      return Login;
    default:
      return INVALID;
  }
}

// What is told there waits for no battle and no window.
bool IsOfMainScreen(ETutorialsTriggerTiming timing) {
  using enum ETutorialsTriggerTiming;
  return timing == Login || timing == HudEnable || timing == HudFunctionUnlcok;
}

// Who comes back on another day first takes his lantern, if he knows of it, or else fights. Until then the
// main screen teaches nothing.
bool DoesLanternComeFirst(ETutorialsTriggerTiming timing) {
  constexpr int lessonOfLanterns = 7;
  // The player's data is tested for presence before Get reads it. With LoginDays at 1, or a last
  // battle to come back from, nothing is held up.
  return IsOfMainScreen(timing) && DataManager::NativePlayerData() && !StageManager::Instance()->LastBattle &&
         PlayerData::Get().Record<PlayerSignIn>().LoginDays > 1 &&
         TutorialsManager::IsKnown(lessonOfLanterns) &&
         RedPointSystem::Holds(RedPointFunctionBranch::HasSignInRewardCanGet);
}

// Who comes out of a battle is often led on to the window where he began it: what the main screen then says
// would only flash up.
bool IsWindowComing() {
  return DialogManager::DialogsWaiting() > 0 || LoadingManager::Instance()->IsLoading();
}

}  // namespace

void TutorialsManager::OnCreate() {
  Singleton::OnCreate();
  OnScreenNews() += {this, [this](ScreenNews news) {
                       if (news == ScreenNews::StateLeft) {
                         // Closing comes first, or the broadcast below would find a section
                         // running and only note the timing. The quiet time is cleared after it,
                         // because EndSection may just have set it.
                         CloseTutorials();
                         m_QuietUntil = 0;
                       }
                       BroadcastCheckTutorialsTrigger(TimingOf(news));
                       // An earlier catch-up may have found a window open and left m_Missed as it
                       // was; the closing gives it another try.
                       if (news == ScreenNews::DialogClosed && !m_IsRunning) CatchUpSoon();
                     }};
  EventManager::AddListener<GameLoadedEvent, &TutorialsManager::HandleGameLoaded>(this, EventManager::HIGH);
}

void TutorialsManager::HandleGameLoaded() {
  BroadcastCheckTutorialsTrigger(Timing::EnterBattle);
}

// --- Sections ---

bool TutorialsManager::Running() {
  const TutorialsManager* manager = Instance();
  // Can be asked before the manager exists; the answer is then no.
  return manager && manager->m_IsRunning;
}

bool TutorialsManager::IsKnown(int section) {
  return SettingUtil::GetPlayerInt(EPlayerSettingKey::KnownTutorial, section) != 0;
}

void TutorialsManager::MarkKnown(int section) {
  if (!IsKnown(section)) SettingUtil::SetPlayerInt(EPlayerSettingKey::KnownTutorial, 1, section);
}

void TutorialsManager::MarkAllKnown() {
  for (const TutorialPrototype& section : TutorialDatas) MarkKnown(section.Id);
}

void TutorialsManager::BroadcastCheckTutorialsTrigger(Timing timing) {
  struct Candidate {
    engine::Ref<BaseTutorialsTrigger> Trigger;
    // Points into the trigger's own list, so it is good only as long as the trigger lives. That is
    // why Trigger is tested before each offer.
    const TutorialsPasser* Passer;
    // What helps in the next battle comes first.
    auto Order() const { return std::pair(!TutorialDatas[Passer->Id.sectionId].HelpsInBattle, Passer->Id); }
  };
  if (timing == Timing::INVALID) return;
  // The set keeps a timing once, however often it comes meanwhile.
  if (m_IsRunning || DoesLanternComeFirst(timing)) {
    m_Missed.insert(timing);
    return;
  }
  const bool isOfMainScreen = IsOfMainScreen(timing);
  // A timing that falls into the quiet time is let go, not kept in m_Missed.
  if (isOfMainScreen && engine::Clock::RealTime() < m_QuietUntil) return;
  if (isOfMainScreen && IsWindowComing()) {
    m_Missed.insert(timing);
    return CatchUpSoon();
  }
  std::vector<Candidate> candidates;
  // Login asks every trigger. The timings of the main screen stand in for one another, and the
  // rest must match exactly.
  for (auto* trigger : engine::World::FindAll<BaseTutorialsTrigger>())
    if (timing == Timing::Login || trigger->Timing == timing ||
        (isOfMainScreen && IsOfMainScreen(trigger->Timing)))
      for (const TutorialsPasser& passer : trigger->TutorialsPassers)
        candidates.push_back({trigger, &passer});
  // False sorts before true, so sections that help in battle lead, then the lower id: if 12 helps
  // and 5 and 9 don't, the order is 12, 5, 9.
  std::ranges::stable_sort(candidates, {}, &Candidate::Order);
  for (const Candidate& candidate : candidates)
    if (candidate.Trigger) candidate.Trigger->Offer(*candidate.Passer);
}

void TutorialsManager::StartTutorials(BaseTutorialsTrigger& trigger, const TutorialsPasser& first) {
  const auto [section, step] = first.Id;
  const std::vector<int>& steps = TutorialDatas[section].StepList;
  // A section can begin only at the front of its list: with steps 101 and 102, an offer of 102 is
  // logged and nothing starts. The -1 in the message stands for an empty list.
  if (steps.empty() || steps.front() != step)
    return LoggerHelper::Error(
        engine::Format("Section {0} Start with Error Step Id {1} correct Step Id is {2}", section, step,
                       steps.empty() ? -1 : steps.front()));
  // Must be set before StartStep, since ExecuteAction refuses to work for listeners of OnStepStart
  // while nothing runs.
  m_IsRunning = true;
  m_Trigger = &trigger;
  StartStep(first.Id);
  // A listener may already have ended the step or moved on; the trigger's tasks would then come
  // too late.
  if (m_IsRunning && m_Current == first.Id) ExecuteAction(trigger, first);
}

void TutorialsManager::StartStep(TutorialId step) {
  m_Current = step;
  // Rises even when the same step begins again, which m_Current wouldn't show. The loops over
  // tasks rely on it to notice a change.
  ++m_StepCount;
  WaitFor(0);
  OnStepStart();
}

void TutorialsManager::StepEnd() {
  if (!m_IsRunning) return;
  UndoStep();
  // The first finished step makes the whole section known, so closing it later doesn't bring it
  // back.
  MarkKnown(m_Current.sectionId);
  const std::vector<int>& steps = TutorialDatas[m_Current.sectionId].StepList;
  // With steps 101, 102 and 103, 102 leads to 103, and 103 ends the section. An id that isn't in
  // the list ends it too.
  auto next = std::ranges::find(steps, m_Current.stepId);
  if (next == steps.end() || ++next == steps.end())
    EndSection();
  else
    StartStep({m_Current.sectionId, *next});
}

void TutorialsManager::CloseTutorials() {
  if (!m_IsRunning) return;
  constexpr float readingTime = 3;  // who has had it, has heard it
  // Must be asked before UndoStep, which empties m_Actions. Shown for 4 seconds, the section
  // counts as heard; after 2 seconds, or while still waiting to speak, it goes back to its
  // trigger.
  if (!m_Actions.empty() && engine::Clock::RealTime() - m_SpeaksSince > readingTime)
    MarkKnown(m_Current.sectionId);
  else if (m_Trigger)
    m_Trigger->OfferAgain(m_Current);
  UndoStep();
  EndSection();
}

void TutorialsManager::Skip() {
  // Known at once, however short the time it was shown.
  MarkKnown(m_Current.sectionId);
  UndoStep();
  EndSection();
}

void TutorialsManager::EndSection() {
  constexpr double timeForHisOwnTaps = 60;
  m_IsRunning = false;
  // Only a section begun by a trigger of the main screen that still exists brings the quiet
  // minute.
  if (m_Trigger && IsOfMainScreen(m_Trigger->Timing))
    m_QuietUntil = engine::Clock::RealTime() + timeForHisOwnTaps;
  CatchUpSoon();
}

// What stands on the main screen can't be seen below a window, so it waits until the last one has closed.
void TutorialsManager::CatchUpSoon() {
  constexpr float pause = 1;  // one word after the other
  // The order matters: with nothing missed, the flag isn't set, as no call would follow to clear
  // it. Further calls while one is pending do nothing.
  if (m_Missed.empty() || std::exchange(m_WillCatchUp, true)) return;
  GameUtils::DelayCall(this, pause, {this, [this] {
                                       // Cleared first, so that a broadcast below can plan another
                                       // round.
                                       m_WillCatchUp = false;
                                       if (DialogManager::CurrentDialog()) return;
                                       // Works on a set taken out of m_Missed, because the
                                       // broadcasts may put timings back: once one lesson starts,
                                       // the remaining timings are noted again.
                                       for (Timing timing : std::exchange(m_Missed, {}))
                                         BroadcastCheckTutorialsTrigger(timing);
                                     }});
}

// --- Steps ---

void TutorialsManager::ExecuteAction(BaseTutorialsHandler& handler, const TutorialsPasser& passer) {
  if (!m_IsRunning ||
      std::ranges::count(m_Actions, &handler, [](const Action& action) { return action.Handler.Get(); }) > 0)
    return;
  // The first handler of a step sets the clock for CloseTutorials and the window that OnUpdate
  // compares with. Later ones join it.
  if (m_Actions.empty()) {
    m_SpeaksSince = engine::Clock::RealTime();
    m_Window = DialogManager::CurrentDialog();
  }
  // Entered before its tasks run, so that UndoStep finds them even if one of them ends the step.
  m_Actions.push_back({&handler, passer.tasks});
  const int step = m_StepCount;
  // Runs over a copy, since a task may end the step and what follows may touch the original list.
  // The tasks left over are then not executed.
  for (const auto& task : std::vector(passer.tasks))
    if (m_IsRunning && step == m_StepCount) task->Execute(handler);
}

void TutorialsManager::WaitFor(float seconds) {
  // Patience is added on top: WaitFor(5) at second 100 lets the step wait until 125.
  m_WaitsUntil = engine::Clock::RealTime() + seconds + Patience;
}

void TutorialsManager::UndoStep() {
  // Emptied before the first Reverse, so a call back into the manager can't undo the same tasks
  // twice. Tasks that weren't reached are reversed as well, so Reverse must bear that, and also a
  // handler that is gone.
  for (const Action& action : std::exchange(m_Actions, {}))
    for (const auto& task : action.Tasks) task->Reverse(action.Handler);
}

void TutorialsManager::OnUpdate() {
  const double now = engine::Clock::RealTime();
  if (!m_IsRunning) {
    constexpr float interval = 0.5f;
    const BattleInstance* battle = StageManager::FindBattle();
    // Without a section there is work only during a running battle, at most once every half
    // second, as each look searches the whole scene for triggers.
    if (!battle || !battle->IsRunning || now < m_LooksAgainAt) return;
    m_LooksAgainAt = now + interval;
    return BroadcastCheckTutorialsTrigger(Timing::DuringBattle);
  }
  // Nothing comes, or another window lies over what it speaks of.
  if (m_Actions.empty() ? now > m_WaitsUntil : m_Window != DialogManager::CurrentDialog())
    return CloseTutorials();
  const int step = m_StepCount;
  // A copy again, because an Update may end the step and empty m_Actions.
  for (const Action& action : std::vector(m_Actions)) {
    if (!action.Handler || !action.Handler->IsOn()) return CloseTutorials();
    for (const auto& task : action.Tasks) {
      task->Update(*action.Handler);
      // What remains in the copy belongs to a step that is over and already undone.
      if (!m_IsRunning || step != m_StepCount) return;
    }
  }
}

// --- Windows ---

void TutorialsManager::EnsureWindows() {
  // Mask and dialog come from one template, made when either is first shown, so the mask alone
  // tells whether both were created.
  if (m_Mask) return;
  engine::SceneObject* screen =
      engine::Instantiate("Tutorials/Screen", LoadingManager::Instance()->ScreenRoot);
  // Inactive objects are included, so the windows are found even if the template has them switched
  // off.
  m_Mask = screen->GetInTree<TutorialsWnd>(engine::Include::Inactive);
  m_Dialog = screen->GetInTree<TutorialsDialogWnd>(engine::Include::Inactive);
}

void TutorialsManager::ShowMask(EMaskType type, engine::Vector2 location, engine::Vector2 size,
                                ECollisionType collision) {
  EnsureWindows();
  m_Mask->Host()->SetActive(true);
  m_Mask->SetMaskStyle(type, location, size);
  m_Mask->SetCollision(collision);
}

void TutorialsManager::HideMask() {
  // Hiding doesn't create the windows; before the first showing there is nothing to do.
  if (m_Mask) m_Mask->Host()->SetActive(false);
}

void TutorialsManager::ShowDialog(engine::Vector2 location, const std::string& term,
                                  const std::string& speaker) {
  EnsureWindows();
  m_Dialog->Host()->SetActive(true);
  m_Dialog->Show(location, term, speaker);
}

void TutorialsManager::HideDialog() {
  if (m_Dialog) m_Dialog->Host()->SetActive(false);
}

MANAGER(TutorialsManager)

}  // namespace game
