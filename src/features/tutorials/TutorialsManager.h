#pragma once

#include <set>

#include "engine/core/Event.h"
#include "features/tutorials/TutorialsHandler.h"
#include "foundation/Singleton.h"

namespace game {

class AbstractDialog;
class TutorialsDialogWnd;
class TutorialsWnd;
enum class ECollisionType : int;
enum class EMaskType : int;

// Tells the player a few words when he needs them. A section has steps that follow one another; what happens
// in them stands on the screens: see BaseTutorialsHandler. One section runs at a time, and each is told once
// to a player. He can always go on: what has lost its object, its moment or his interest ends.
class TutorialsManager final : public Singleton<TutorialsManager> {
 public:
  static bool Running();
  // The last one, when none runs.
  TutorialId Current() const { return m_Current; }
  // Another number for each step that was begun.
  int StepCount() const { return m_StepCount; }
  engine::Event<> OnStepStart;
  // Else no section runs, or its step waits for something to speak of.
  static bool IsSpeaking() { return Running() && !Instance()->m_Actions.empty(); }

  void StartTutorials(BaseTutorialsTrigger& trigger, const TutorialsPasser& first);
  // The player has done what the step asks for.
  void StepEnd();
  void CloseTutorials();
  // He has tapped beside it, and doesn't want to hear of it again.
  void Skip();

  // He has heard of it, or found out himself.
  static bool IsKnown(int section);
  static void MarkKnown(int section);
  static void MarkAllKnown();

  // The handler does what it has to do in the present step, until that ends: once, whatever happens.
  void ExecuteAction(BaseTutorialsHandler& handler, const TutorialsPasser& passer);
  // The step has something to say in so many seconds.
  void WaitFor(float seconds);

  // Middle and size of the hole, as fractions of the screen.
  void ShowMask(EMaskType type, engine::Vector2 location, engine::Vector2 size, ECollisionType collision);
  void HideMask();
  // The speaker is a drawing, or "".
  void ShowDialog(engine::Vector2 location, const std::string& term, const std::string& speaker = "");
  void HideDialog();

  void OnCreate() override;
  void OnUpdate() override;

 private:
  using Timing = ETutorialsTriggerTiming;
  void HandleGameLoaded();
  // Looks for a section that can begin.
  void BroadcastCheckTutorialsTrigger(Timing timing);
  void CatchUpSoon();  // the lessons that could begin while another ran
  void StartStep(TutorialId step);
  void UndoStep();
  void EndSection();
  void EnsureWindows();

  TutorialId m_Current;
  int m_StepCount = 0;
  bool m_IsRunning = false;
  std::set<Timing> m_Missed;  // while one ran, or the lantern came first
  bool m_WillCatchUp = false;
  engine::Ref<BaseTutorialsTrigger> m_Trigger;  // that began the section
  struct Action {
    engine::Ref<BaseTutorialsHandler> Handler;
    std::vector<engine::Ref<BaseTutorialsTask>> Tasks;
  };
  std::vector<Action> m_Actions;
  engine::Ref<AbstractDialog> m_Window;  // in which they are; none is the screen
  double m_SpeaksSince = 0, m_WaitsUntil = 0, m_LooksAgainAt = 0;
  double m_QuietUntil = 0;  // on the main screen: one section, then the player's own taps
  engine::Ref<TutorialsWnd> m_Mask;
  engine::Ref<TutorialsDialogWnd> m_Dialog;
};

}  // namespace game
