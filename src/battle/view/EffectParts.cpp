#include "battle/sim/driver/BattleEvents.h"
#include "engine/core/Class.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/EventManager.h"

// For templates of what is thrown, placed or shown in a battle: how it is seen and heard.
namespace game {
namespace {

// An effect, each time that its object appears: CompiledVfx/NAME.json.
class SpawnCompiledVFX final : public engine::Component {
 public:
  std::string CompiledVfxFile;
  float OverideLifespan = -1;  // seconds; below 0 its own
  FIELDS(Component, CompiledVfxFile, OverideLifespan)

  void OnEnable() override {
    EventManager::QueueEvent(
        PlayVfxEvent{.Vfx = CompiledVfxFile, .Seconds = OverideLifespan, .Carrier = Host()});
  }
};
REGISTER(SpawnCompiledVFX)

class PlaySfxOnCreate final : public engine::Component {
 public:
  std::string Sound;              // the style names it
  float Decibels = 0, Delay = 0;  // more or less than recorded; seconds
  FIELDS(Component, Sound, Decibels, Delay)

  void OnStart() override { EventManager::QueueEvent(BattleSoundEvent{Sound, Host(), Decibels, Delay}); }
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

}  // namespace
}  // namespace game
