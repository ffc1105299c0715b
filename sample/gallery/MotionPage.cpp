#include "engine/core/Static.h"
#include "engine/scene/BoxCollider.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/tween/SpringPosition.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Listener.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/TweenWidget.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;
using engine::Easing;
using engine::WrapMode;

namespace {

void FillEasings(SceneObject* paper) {
  float y = 290;
  for (Easing easing : engine::ValuesOf<Easing>()) {
    AddLeftLabel(paper, engine::NameOf(easing), {-380, y}, "Bold26Plain");
    AddSprite(paper, "bar-track", {110, y}, {560, 26});
    Sprite* ball = AddSprite(paper, "slider-knob", {-150, y}, {52, 52});
    auto* tween = engine::TweenPosition::Begin(ball->Host(), 1.6f, {370, y, 0});
    tween->Easing = easing;
    tween->Wrap = WrapMode::PingPong;
    y -= 56;
  }
  Sprite* color = AddSprite(paper, "tag", {-280, -270}, {150, 60});
  TweenColor::Begin(color->Host(), 1.2f, {1, 0.6f, 0.4f})->Wrap = WrapMode::PingPong;
  Sprite* size = AddSprite(paper, "plaque", {-90, -270}, {70, 60});
  TweenWidth::Begin(size->Host(), 0.9f, 170)->Wrap = WrapMode::PingPong;
  Sprite* turned = AddSprite(paper, "star-lit", {110, -270}, {110, 110});
  engine::TweenRotation::Begin(turned->Host(), 4, {0, 0, 360})->Wrap = WrapMode::Loop;
  Sprite* faded = AddSprite(paper, "icon-gems", {290, -270}, {110, 110});
  TweenAlpha::Begin(faded->Host(), 0.8f, 0.1f)->Wrap = WrapMode::PingPong;
}

// A spring that goes where the finger is.
void FillSpring(SceneObject* slate) {
  auto* field = AddObject(slate, "Spring field")->Add<Widget>();
  field->SetSize(640, 250);
  field->Host()->Add<engine::BoxCollider>();
  AddLabel(field->Host(), "Touch anywhere", {0, -100}, "Bold26");
  SceneObject* bee = AddSprite(field->Host(), "ability-swarm", {0, 0}, {110, 110})->Host();
  Listener::Of(field->Host())->OnPress +=
      {bee, [=](SceneObject*, bool isPressed) {
         if (!isPressed) return;
         Vector2 at = TouchRouter::Get().PlaceIn(field) - 0.5f;
         engine::SpringPosition::Begin(bee, {at.x * 640, at.y * 250, 0}, 8);
       }};
}

engine::Clip* MakeOpening() {
  auto* clip = new engine::Clip;
  clip->SetName("Open");
  clip->Length = 1.2f;
  clip->Wrap = WrapMode::Once;
  clip->Tracks = {
      {"Chest", "Position.y", engine::Curve({{0, 0}, {0.3f, -16}, {0.6f, 60}, {1, 0}, {1.2f, 0}})},
      {"Chest", "Scale.x", engine::Curve({{0, 1}, {0.3f, 1.2f}, {0.6f, 0.9f}, {1, 1}, {1.2f, 1}})},
      {"Glow", "Sprite.Color.a", engine::Curve({{0, 0}, {0.4f, 0}, {0.7f, 0.9f}, {1.2f, 0}})},
      {"Glow", "Rotation.z", engine::Curve({{0, 0}, {1.2f, 120}})},
  };
  return clip;
}

struct Opening {
  engine::Clip* Clip = MakeOpening();
  ~Opening() { DestroyNow(Clip); }
};
engine::Static<Opening> opening;

void FillClip(SceneObject* slate) {
  SceneObject* stage = AddObject(slate, "Stage", {-120, 0});
  AddSprite(stage, "glow", {0, 0}, {460, 460})->SetName("Glow");
  stage->Find("Glow")->Get<Sprite>()->SetAlpha(0);
  AddSprite(stage, "item-purse", {0, 0}, {150, 150})->SetName("Chest");
  auto* player = stage->Add<engine::ClipPlayer>();
  player->IgnoreTimeScale = true;
  player->AddClip(opening->Clip);
  AddButton(slate, "Play", {190, 0}, "button-main", {220, 96})->OnClick +=
      {player, [=] { player->Play("Open"); }};
}

}  // namespace

void FillMotion(SceneObject* page) {
  FillEasings(AddBoard(page, "Tweens", {-450, 20}, {940, 820}));
  FillSpring(AddBoard(page, "Spring", {490, 220}, {800, 420}, "frame-slate"));
  FillClip(AddBoard(page, "Clip", {490, -210}, {800, 400}, "frame-slate"));
}

}  // namespace gallery
