#pragma once

#include "battle/view/CompiledVfx.h"
#include "battle/view/CompiledVfxTemplate.h"
#include "engine/core/Math.h"

namespace game {

enum class Race;

// Puts effects into the scene. CompiledVfx/NAME.json says what is seen, CompiledVfx/places.json where it
// sits.
//   CompiledVfxFactory::Play("hit-heavy", {3, 1});
//   CompiledVfx* fire = CompiledVfxFactory::PlayOn(unit, "burning");
//   fire->End();  // a state lasts until then
//   CompiledVfxFactory::PlayOnBone(unit, "lamplight", "head");
// One that is refused, because there are too many already, shows nothing and goes in the next frame.
class CompiledVfxFactory {
 public:
  using Template = std::shared_ptr<const CompiledVfxTemplate>;

  static CompiledVfx* Play(const std::string& name, engine::Vector2 place);
  // At the place of its kind on a figure: over the head, at the feet. It looks the way that the figure looks.
  static CompiledVfx* PlayOn(engine::SceneObject* figure, const std::string& name);
  static CompiledVfx* PlayOnBone(engine::SceneObject* figure, const std::string& name,
                                 const std::string& bone);
  static CompiledVfx* Play(const PlayVfxEvent& event);

  // None when there is no such description; a faulty one throws.
  static Template LoadVfxTemplate(const std::string& path);
  static Template GetDeathTemplate(Race race);

  // Without a description, a refused one.
  static CompiledVfx* BuildCompiledVfx(const Template& description, const CompiledVfxConfig& config,
                                       engine::SceneObject* parent);
  // Puts it on a target, whose body is its BoxCollider2D.
  static void AlignWithSceneObject(CompiledVfx* effect, const CompiledVfxConfig& config,
                                   engine::SceneObject* target);

  // How many there may be at once, by the quality of the graphics.
  static void SetMaxSpawnedVfxByQualityLevel(int level);
  static int RefusedCount();  // since the program began

 private:
  friend class CompiledVfx;
  static void VfxReturnedToPool(const CompiledVfxTemplate& description);
};

}  // namespace game
