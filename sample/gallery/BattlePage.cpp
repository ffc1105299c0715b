#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;
using engine::SkeletonAnimation;

namespace {

// Plays an animation of its own object, and sends an event at each of the animation's marks.
class PlayAnimation : public engine::fsm::Action {
 public:
  Text Animation;
  Bool Loop;
  Text Mark;
  Event MarkEvent;
  SceneObjectParameter MarkTarget;
  FIELDS(Action, Animation, Loop, Mark, MarkEvent, MarkTarget)

  void OnEnter() override {
    auto* model = Owner()->Get<SkeletonAnimation>();
    model->OnEvent += engine::Bind<&PlayAnimation::OnMark>(this);
    model->Play(0, Animation, Loop, engine::Bind<&PlayAnimation::OnEnd>(this));
  }
  void OnExit() override {
    Owner()->Get<SkeletonAnimation>()->OnEvent -= engine::Bind<&PlayAnimation::OnMark>(this);
  }

 private:
  void OnMark(const engine::SkeletonEvent& mark) {
    if (mark.Name == Mark.Get() && MarkTarget.Get())
      MarkTarget.Get()->Get<engine::fsm::Machine>()->Send(MarkEvent.Name);
  }
  void OnEnd() {
    if (!Loop) Finish();
  }
};
REGISTER(PlayAnimation)

// Walks along the ground from one place to another.
class March : public engine::fsm::Action {
 public:
  Float From, To, Speed = 1;
  FIELDS(Action, From, To, Speed)

  void OnEnter() override {
    Owner()->SetLocalPosition({From, 0, 0});
    Owner()->Get<SkeletonAnimation>()->Play(0, "Walk_01", true);
  }
  void OnUpdate() override {
    engine::Vector3 place = Owner()->LocalPosition();
    place.x = std::min(place.x + Speed * engine::Clock::FrameTime(), To.Get());
    Owner()->SetLocalPosition(place);
    if (place.x == To) Finish();
  }
};
REGISTER(March)

constexpr Color Dark{0.25f, 0.32f, 0.52f, 0.7f}, Lit{0.85f, 0.5f, 0.1f};

// Lists the states of a machine and lights up the present one.
void AddStates(SceneObject* page, engine::fsm::Machine* machine, Vector2 place) {
  AddLabel(page, machine->Name(), place, 34, colors::Title)->SetBold(true);
  std::map<std::string, Sprite*> lamps;
  for (const auto& state : machine->Program.States) {
    place.y -= 66;
    Sprite* lamp = AddSprite(page, "Tab", place, {260, 58}, Dark);
    AddLabel(lamp->Host(), state->Name(), {0, 0}, 28);
    lamps[state->Name()] = lamp;
  }
  machine->OnStateEntered += {machine, [lamps](engine::fsm::State* entered) {
                                for (const auto& [name, lamp] : lamps)
                                  lamp->SetColor(name == entered->Name() ? Lit : Dark);
                              }};
}

}  // namespace

// A soldier attacks a tower until it has had enough. Both are run by state machines, whose states light up.
void FillBattle(SceneObject* page) {
  AddSprite(page, "Tab", {0, -360}, {1660, 200}, {0.33f, 0.5f, 0.3f});
  SceneObject* stage = AddObject(page, "Stage", {0, -265});
  stage->SetLocalScale(engine::Vector3(150));
  SceneObject* battle = engine::Instantiate("gallery/Battle", stage);
  AddStates(page, battle->Find("Soldier")->Get<engine::fsm::Machine>(), {-620, 400});
  AddStates(page, battle->Find("Tower")->Get<engine::fsm::Machine>(), {-320, 400});
}

}  // namespace gallery
