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

void FillEasings(SceneObject* frame) {
  float y = 290;
  for (Easing easing : engine::ValuesOf<Easing>()) {
    AddLeftLabel(frame, engine::NameOf(easing), {-390, y}, 28, colors::Quiet);
    AddSprite(frame, "Field", {110, y}, {560, 20});
    Sprite* ball = AddSprite(frame, "Knob", {-150, y}, {64, 64});
    auto* tween = engine::TweenPosition::Begin(ball->Host(), 1.6f, {370, y, 0});
    tween->Easing = easing;
    tween->Wrap = WrapMode::PingPong;
    y -= 84;
  }
  Sprite* color = AddSprite(frame, "Tab", {-280, -300}, {150, 130}, colors::Red);
  TweenColor::Begin(color->Host(), 1.2f, colors::Blue)->Wrap = WrapMode::PingPong;
  Sprite* size = AddSprite(frame, "Tab", {-90, -300}, {60, 130}, colors::Gold);
  TweenWidth::Begin(size->Host(), 0.9f, 170)->Wrap = WrapMode::PingPong;
  Sprite* turned = AddSprite(frame, "Star", {110, -300}, {130, 130});
  engine::TweenRotation::Begin(turned->Host(), 4, {0, 0, 360})->Wrap = WrapMode::Loop;
  Sprite* faded = AddSprite(frame, "Gem", {290, -300}, {130, 130});
  TweenAlpha::Begin(faded->Host(), 0.8f, 0.1f)->Wrap = WrapMode::PingPong;
}

// A spring that goes where the finger is.
void FillSpring(SceneObject* frame) {
  Sprite* field = AddSprite(frame, "Field", {0, -30}, {700, 320});
  field->SetName("Spring field");
  field->Host()->Add<engine::BoxCollider>();
  AddLabel(field->Host(), "Touch anywhere", {0, -120}, 26, colors::Quiet);
  Sprite* hero = AddSprite(field->Host(), "Hero1", {0, 0}, {110, 110});
  Listener::Of(field->Host())->OnPress +=
      {hero, [=](SceneObject*, bool isPressed) {
         if (!isPressed) return;
         Vector2 at = TouchRouter::Get().PlaceIn(field) - 0.5f;
         engine::SpringPosition::Begin(hero->Host(), {at.x * 700, at.y * 320, 0}, 8);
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

void FillClip(SceneObject* frame) {
  SceneObject* stage = AddObject(frame, "Stage", {0, 20});
  AddSprite(stage, "Glow", {0, 0}, {460, 300}, {1, 0.8f, 0.3f, 0})->SetName("Glow");
  AddSprite(stage, "Gold", {0, 0}, {150, 150})->SetName("Chest");
  auto* player = stage->Add<engine::ClipPlayer>();
  player->IgnoreTimeScale = true;
  player->AddClip(opening->Clip);
  AddButton(frame, "Play", {0, -130}, {240, 90}, colors::Green)->OnClick +=
      {player, [=] { player->Play("Open"); }};
}

}  // namespace

void FillMotion(SceneObject* page) {
  FillEasings(AddFrame(page, "Tweens", {-420, 0}, {860, 900}));
  FillSpring(AddFrame(page, "Spring", {445, 235}, {800, 430}));
  FillClip(AddFrame(page, "Clip", {445, -225}, {800, 450}));
}

}  // namespace gallery
