#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/PlayVfxEvent.h"
#include "engine/core/Class.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/EventManager.h"

// For templates of what is thrown, placed or shown in a battle: how it is seen and heard.
namespace game {
namespace {

// An effect, each time that its object appears: CompiledVfx/NAME.json.
class SpawnCompiledVFX final : public engine::Component {
 public:
  std::string CompiledVfxFile;
  bool Attach = true;  // it moves along with its object, if its kind does
  engine::Vector2 Scale{1};
  float OverideLifespan = -1;  // seconds; below 0 its own
  FIELDS(Component, CompiledVfxFile, Attach, Scale, OverideLifespan)

  void OnEnable() override {
    constexpr int beforeItsObject = 10000;
    PlayVfxEvent effect{.Vfx = CompiledVfxFile,
                        .Seconds = OverideLifespan,
                        .Carrier = Host(),
                        .Align = VfxAlignment::Root,
                        .Scale = Scale,
                        .SortOrder = beforeItsObject};
    if (!Attach) effect.StaysWithCarrier = false;
    EventManager::QueueEvent(effect);
  }
};
REGISTER(SpawnCompiledVFX)

class PlaySfxOnCreate final : public engine::Component {
 public:
  std::string Sound;              // the style names it
  float Decibels = 0, Delay = 0;  // more or less than recorded; seconds
  bool ScaledTime = true;         // the delay is in game time, or else in real time
  FIELDS(Component, Sound, Decibels, Delay, ScaledTime)

  void OnStart() override {
    EventManager::QueueEvent(BattleSoundEvent{Sound, Host(), Decibels, Delay, !ScaledTime});
  }
};
REGISTER(PlaySfxOnCreate)

// Another template below its object, in another colour and at another pace.
class AttachSubVfx final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> VfxTemplate;
  engine::Color VfxTint;
  float SkeletonAnimScale = 1;
  FIELDS(Component, VfxTemplate, VfxTint, SkeletonAnimScale)

  void OnStart() override {
    engine::SceneObject* copy = engine::Instantiate(VfxTemplate.Get(), Host());
    copy->SetLayerOfTree(Host()->Layer());
    for (auto* renderer : copy->GetAllInTree<engine::Renderer>())
      if (engine::Color* tint = renderer->Tint()) *tint = VfxTint;
    for (auto* player : copy->GetAllInTree<engine::SkeletonAnimation>())
      player->TimeScale = SkeletonAnimScale;
  }
};
REGISTER(AttachSubVfx)

// The figure on its object in another colour.
class SkeletonTinter final : public engine::Component {
 public:
  float R = 1, G = 1, B = 1, A = 1;
  FIELDS(Component, R, G, B, A)

  void OnStart() override {
    if (auto* figure = Find<engine::SkeletonRenderer>())
      if (engine::Color* tint = figure->Tint()) *tint = {R, G, B, A};
  }
};
REGISTER(SkeletonTinter)

}  // namespace
}  // namespace game
