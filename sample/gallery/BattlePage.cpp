/*
 * Fills a gallery page with a fight that two state machines carry on inside a stage view, beside
 * lists of their states and buttons for stage and camera. FillBattle puts it together from the
 * outside in: board, view, battle, fighters, and then the controls that need them. The two actions
 * are what states do: one walks a figure along, the other plays an animation and passes its blows
 * on. A blow travels as an event to the other figure's machine, so neither machine has to know the
 * states of the other.
 */
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/view/CameraManipulator.h"
#include "battle/view/CameraShake.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/FigureSounds.h"
#include "battle/view/UnitHitFlasher.h"
#include "engine/core/Class.h"
#include "engine/draw/Layers.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"
#include "gallery/StageView.h"

namespace gallery {

using namespace engine::ui;
using engine::SkeletonAnimation;

namespace {

// Plays an animation of its own object. Where a blow lands, the other one is told, and sees stars.
class PlayAnimation : public engine::fsm::Action {
 public:
  Text Animation;
  Bool Loop;
  // Sent to the target's machine at each blow that lands, so a looping animation can send it many
  // times.
  Event HitEvent;
  Text Effect;
  // May be empty; then the animation plays and its blows have no effect.
  SceneObjectParameter Target;
  FIELDS(Action, Animation, Loop, HitEvent, Effect, Target)

  void OnEnter() override {
    auto* model = Owner()->Get<SkeletonAnimation>();
    // Listens before the animation starts, so that a mark at its very beginning is not missed.
    model->OnEvent += engine::Bind<&PlayAnimation::OnMark>(this);
    // A loop has no end to wait for, so its state is left only by an event. Otherwise the action
    // finishes when the animation does.
    model->Play(0, Animation, Loop, Loop ? engine::Callback<>() : FinishLater());
  }
  void OnExit() override {
    // Without this the action would go on hearing the marks of animations that later states play
    // on the same model.
    Owner()->Get<SkeletonAnimation>()->OnEvent -= engine::Bind<&PlayAnimation::OnMark>(this);
  }

 private:
  // Other marks of the animation are passed over. A target needs a flasher, sounds and a machine,
  // as none of them is checked for.
  void OnMark(const engine::SkeletonEvent& mark) {
    SceneObject* target = Target.Get();
    if (mark.Name != "AttackContinue" || !target) return;
    // White for two frames of a sixtieth of a second.
    target->Get<game::UnitHitFlasher>()->PushColor({1, 1, 1}, 2 / 60.f);
    game::CompiledVfxFactory::PlayOn(target, Effect);
    Owner()->Get<game::FigureSounds>()->Hit(*target->Get<game::FigureSounds>(), {"hit-stone"});
    target->Get<engine::fsm::Machine>()->Send(HitEvent.Name);
  }
};
REGISTER(PlayAnimation)

// Walks along the road from one place to another.
class March : public engine::fsm::Action {
 public:
  // Places on the x axis of the parent. To has to lie to the right of From, or the march is over
  // at its first update.
  Float From, To;
  FIELDS(Action, From, To)

  void OnEnter() override {
    Owner()->SetLocalPosition({From, Owner()->LocalPosition().y, 0});
    Owner()->Get<SkeletonAnimation>()->Play(0, "Walk_01", true);
    // Nothing here moves the figure: the root motion of the walking animation does, and OnUpdate
    // only watches for the goal.
    Owner()->Get<game::SkeletonRootMotion>()->StartLocomotion();
  }
  void OnUpdate() override {
    if (Owner()->LocalPosition().x >= To) Finish();
  }
  // Otherwise the animation of the next state could carry the figure further.
  void OnExit() override { Owner()->Get<game::SkeletonRootMotion>()->ClearLocomotion(); }
};
REGISTER(March)

// Lists the states of a machine and lights up the present one.
void AddStates(SceneObject* page, engine::fsm::Machine* machine, Vector2 place) {
  AddLabel(page, machine->Name(), place, "Title46");
  // Found by name, so the names of a machine's states have to differ for each to have its own
  // lamp.
  std::map<std::string, Sprite*> lamps;
  for (const auto& state : machine->Program.States) {
    place.y -= 70;
    lamps[state->Name()] = AddSprite(page, "tag", place, {240, 50});
    AddLabel(page, state->Name(), place, "Title26Plain");
  }
  // The map is captured by copy, because the handler is called long after this function has
  // returned. The lamps keep their full brightness until a state is entered for the first time.
  machine->OnStateEntered += {page, [lamps](engine::fsm::State* entered) {
                                for (const auto& [name, lamp] : lamps)
                                  lamp->SetAlpha(name == entered->Name() ? 1 : 0.45f);
                              }};
}

}  // namespace

// Other stages, and what the camera does.
void AddStageChoices(SceneObject* page, StageView* view) {
  float y = -150;
  // The place moves down with each button: -206, -262, -318. The second column starts again from
  // -150, so its buttons stand in the same rows.
  for (const char* stage : {"low-crossing", "heron-marsh", "piano-pass"})
    AddChoice(page, stage, {-820, y -= 56}, {view, [view, stage] { view->ShowStage(stage); }});
  y = -150;
  game::CameraManipulator* camera = StageView::Camera();
  constexpr float Spring = 8;
  AddChoice(page, "To the left", {-570, y -= 56},
            {camera, [camera] { camera->SlideTo(camera->MinX, Spring); }});
  AddChoice(page, "To the right", {-570, y -= 56},
            {camera, [camera] { camera->SlideTo(camera->MaxX, Spring); }});
  AddChoice(page, "Shake", {-570, y -= 56},
            {camera, [camera] { camera->Get<game::CameraShake>()->Shake(0.4f, 0.6f, 0.08f); }});
}

// Oda attacks a tower until it has had enough. Both are run by state machines, whose states light up.
void FillBattle(SceneObject* page) {
  SceneObject* board = AddBoard(page, "A long siege", {250, 0}, {1384, 850});
  StageView* view = StageView::Add(board, {0, 0}, {1280, 720});
  view->ShowStage("heron-marsh");
  auto* battle = engine::Battle::Create(1, view->World());
  SceneObject* fighters = engine::Instantiate("gallery/Battle", battle->Host());
  // The template's whole tree is put on the layer, as the figures consist of more than their
  // topmost object.
  fighters->SetLayerOfTree(engine::Layers::Number("Characters"));
  // Mirrors the tower, so that it faces the other way.
  fighters->Find("Tower")->Get<engine::SkeletonRenderer>()->Skeleton()->ScaleX = -1;
  AddStates(page, fighters->Find("Oda")->Get<engine::fsm::Machine>(), {-820, 300});
  AddStates(page, fighters->Find("Tower")->Get<engine::fsm::Machine>(), {-570, 300});
  AddStageChoices(page, view);
  // Comes last, so that the lists already listen when the battle begins to run.
  battle->IsPlaying = true;
}

}  // namespace gallery
