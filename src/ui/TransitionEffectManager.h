#pragma once

#include "ui/GameStateManager.h"

namespace engine {
class Clip;
class ClipPlayer;
}  // namespace engine

namespace game {

// On the template of an effect: a clip that covers the screen, and one that uncovers it.
class StateTransitionAnimation final : public engine::Component {
 public:
  engine::Ref<engine::Clip> StartingClip, EndingClip;
  FIELDS(Component, MAYBE(StartingClip), MAYBE(EndingClip))

  // Answers how many seconds it takes.
  float Play(engine::Clip* clip);
};

// Changes the screen behind an effect:
//   TransitionEffectManager::ChangeState<MainScreenState>();
// Meanwhile nothing can be touched, and no dialog appears. One change follows the other. However the work
// behind the effect ends, the player can go on.
class TransitionEffectManager final : public Singleton<TransitionEffectManager> {
 public:
  // To another game state; dialogs go with the old one. Without an effect of its own it has the default one.
  template <class State>
  static void ChangeState(engine::SceneObject* effect = nullptr, engine::Callback<> ended = nullptr) {
    Instance()->StartTransitionSequence(Switch(&GameStateManager::SwitchToState<State>), effect, 0,
                                        std::move(ended));
  }
  // Changes it once the player has closed all dialogs but the last one: what he has won, his new level.
  template <class State>
  static void DrainExtraDialogsAndTransition(engine::SceneObject* effect = nullptr,
                                             engine::Callback<> ended = nullptr) {
    Instance()->StartRoutine(WaitForDialogs(&ChangeState<State>, effect, std::move(ended)));
  }

  // Any other work. After it the screen stays covered for so many seconds.
  engine::RoutineHandle StartTransitionSequence(engine::Routine work, engine::SceneObject* effect = nullptr,
                                                float delayBeforeEndingAnim = 0,
                                                engine::Callback<> ended = nullptr);

  // Without an effect: nothing can be touched for a moment, then the action runs. Less than 0 seconds is the
  // usual moment.
  void DelayedTransition(engine::Callback<> action, float seconds = -1);

  engine::Ref<engine::SceneObject> DefaultTransitionTemplate, BattleTransitionEffect;
  FIELDS(Singleton, DefaultTransitionTemplate, BattleTransitionEffect)

 private:
  static engine::Routine Switch(void (*switchState)(GameStateTransitionOption));
  using Change = void (*)(engine::SceneObject* effect, engine::Callback<> ended);
  static engine::Routine WaitForDialogs(Change change, engine::Ref<engine::SceneObject> effect,
                                        engine::Callback<> ended);
  static engine::Routine RunLater(engine::Callback<> action, float seconds);
};

}  // namespace game
