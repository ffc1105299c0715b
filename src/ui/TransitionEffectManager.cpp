/*
 * Runs work while an effect covers the screen. StartTransitionSequence wraps the work in a
 * TransitionSequence and gives it to PushPopScriptRunner; its OnExecute covers the screen, awaits
 * the work and the delay, uncovers the screen and calls back. Cover owns the effect and the block
 * on touches for that time, and RunSequence lets dialogs appear again at the end. ChangeState uses
 * Switch as its work, and WaitForDialogs puts off such a change. DelayedTransition does without
 * effect and sequence.
 */
#include "ui/TransitionEffectManager.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/tween/ClipPlayer.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"
#include "ui/PushPopScriptRunner.h"

namespace game {

using engine::SceneObject;

namespace {

// Whatever happens to the work, the screen is uncovered again.
class Cover {
 public:
  explicit Cover(const SceneObject* effect)
      : m_Effect(engine::Instantiate(effect, TransitionEffectManager::Instance()->Host())) {
    DialogManager::PauseDialogShowing();
  }
  // Dialogs are not resumed here: that is left to RunSequence, which outlasts this object.
  ~Cover() {
    if (m_Effect) Destroy(m_Effect.Get());
  }
  Cover(const Cover&) = delete;

  // Takes a pointer to the member, as the clip has to be read from the new instance of the effect,
  // which exists only in here.
  engine::Yield Play(engine::Ref<engine::Clip> StateTransitionAnimation::*clip) {
    auto* animation = m_Effect->GetInTree<StateTransitionAnimation>();
    return engine::RealSeconds(animation->Play(animation->*clip));
  }

 private:
  InputBlock m_Block;
  engine::Ref<SceneObject> m_Effect;
};

class TransitionSequence final : public AbstractOBTaskScript {
 public:
  TransitionSequence(engine::Routine work, SceneObject* effect, float delay, engine::Callback<> ended)
      : m_Work(std::move(work)), m_Effect(effect), m_Delay(delay), m_Ended(std::move(ended)) {}

  bool IsInterruptable() const override { return false; }
  engine::Routine OnExecute() override {
    // A local of the routine, so its destructor also runs when the work throws.
    Cover cover(m_Effect);
    co_await cover.Play(&StateTransitionAnimation::StartingClip);
    co_await m_Work;
    co_await engine::RealSeconds(m_Delay);
    co_await cover.Play(&StateTransitionAnimation::EndingClip);
    // The cover still lives here, so touches stay blocked until the callback has returned.
    if (m_Ended) engine::Guarded([this] { m_Ended(); });
  }

 private:
  const engine::Routine m_Work;
  const engine::Ref<SceneObject> m_Effect;
  const float m_Delay;
  const engine::Callback<> m_Ended;
};

// Dialogs come back when the glass pane has been given back: one of them may halt the game, which the pane's
// former owner would let go on.
engine::Routine RunSequence(engine::Pin<TransitionSequence> sequence) {
  // Resumes in a destructor, so that an exception from the sequence can't leave the dialogs
  // paused.
  struct Dialogs {
    ~Dialogs() { DialogManager::ResumeDialogShowing(); }
  } comeBack;
  co_await PushPopScriptRunner::Execute(std::move(sequence));
}

}  // namespace

float StateTransitionAnimation::Play(engine::Clip* clip) {
  auto* player = Find<engine::ClipPlayer>();
  // Without a clip or a player it takes 0 seconds, and the sequence goes on without that part of
  // the effect.
  if (!clip || !player) return 0;
  player->AddClip(clip);
  player->Play(clip->Name());
  player->Sample();
  // A clip of 1.2 seconds at speed 2 takes 0.6.
  return clip->Length / clip->Speed;
}

engine::RoutineHandle TransitionEffectManager::StartTransitionSequence(engine::Routine work,
                                                                       SceneObject* effect,
                                                                       float delayBeforeEndingAnim,
                                                                       engine::Callback<> ended) {
  if (!effect) effect = DefaultTransitionTemplate;
  return StartRoutine(RunSequence(
      engine::Make<TransitionSequence>(std::move(work), effect, delayBeforeEndingAnim, std::move(ended))));
}

// Ends when the game state has finished its transition, which keeps the screen covered until then.
engine::Routine TransitionEffectManager::Switch(void (*switchState)(GameStateTransitionOption)) {
  switchState({});
  DialogManager::CloseAll();
  while (GameStateManager::Transitioning()) co_await engine::NextFrame();
}

engine::Routine TransitionEffectManager::WaitForDialogs(Change change, engine::Ref<SceneObject> effect,
                                                        engine::Callback<> ended) {
  while (DialogManager::DialogsWaiting() > 0) co_await engine::NextFrame();
  change(effect, std::move(ended));
}

void TransitionEffectManager::DelayedTransition(engine::Callback<> action, float seconds) {
  if (!action) return;
  // 0 is a delay of its own and not replaced; only negative values take the configured one.
  StartRoutine(RunLater(std::move(action), seconds < 0 ? GameConfig::Get().DefaultTransitionDelay : seconds));
}

engine::Routine TransitionEffectManager::RunLater(engine::Callback<> action, float seconds) {
  {
    // The inner scope lifts the block before the action runs.
    InputBlock block;
    co_await engine::RealSeconds(seconds);
  }
  action();
}

REGISTER(StateTransitionAnimation)
REGISTER(TransitionEffectManager)

}  // namespace game
