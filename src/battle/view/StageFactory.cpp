#include "battle/view/StageFactory.h"

#include "battle/sim/Stage.h"
#include "battle/view/DriftTransform.h"
#include "battle/view/ParallaxLayer.h"
#include "engine/core/Console.h"
#include "engine/draw/Layers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

using engine::SceneObject;
using engine::Vector3;

namespace {

constexpr const char* SortingLayer = "ParallaxLayers";

void Place(SceneObject* object, const AbstractStageElement& element) {
  object->SetLocalPosition(Vector3(element.Offset, 0));
  object->SetLocalScale({element.Scale, element.Scale.x});
  object->SetLocalEuler({0, 0, element.Rotation});
  if (!element.Drift) return;
  auto* drift = object->Add<DriftTransform>();
  drift->DriftSpeed = element.DriftSpeed;
  drift->DriftRange = element.DriftRange;
  drift->DriftStart = element.DriftStart;
  drift->DriftWrapMode = element.DriftWrap;
}

void BuildSprite(const LayerSprite& sprite, engine::Color layerTint, int order, SceneObject* layer) {
  auto* atlas = engine::Resources::Find<engine::Atlas>(sprite.SpriteAtlas);
  engine::Sprite* image = atlas ? atlas->Find(sprite.SpriteName) : nullptr;
  if (!image)
    engine::Console::Error("the stage has no image '" + sprite.SpriteAtlas + "/" + sprite.SpriteName + "'");
  SceneObject* object = SceneObject::Create(sprite.SpriteName, layer);
  Place(object, sprite);
  auto* renderer = object->Add<engine::SpriteRenderer>();
  renderer->Sprite = image;
  renderer->Color = layerTint * sprite.Tint;
  renderer->SortingLayer = SortingLayer;
  renderer->SortingOrder = order;
}

void BuildAnimation(const LayerAnimation& animation, engine::Color layerTint, int order, SceneObject* layer) {
  std::string path =
      "BGAnimations/" + animation.AnimTemplateName.substr(0, animation.AnimTemplateName.rfind('.'));
  auto* original = engine::Resources::Find<SceneObject>(path);
  if (!original) return engine::Console::Error("the stage has no animation '" + path + "'");
  SceneObject* object = engine::Instantiate(original, layer);
  Place(object, animation);
  for (auto* renderer : object->GetAllInTree<engine::SkeletonRenderer>()) {
    renderer->Skeleton()->Tint = layerTint * animation.Tint;
    renderer->SortingLayer = SortingLayer;
    renderer->SortingOrder = order;
  }
}

void BuildLayers(const std::vector<StageLayer>& layers, const char* sceneLayer, SceneObject* root) {
  int order = 0;
  for (const StageLayer& layer : layers) {
    if (!layer.Enabled) continue;
    // It may drift inside what follows the camera.
    SceneObject* holder = SceneObject::Create("parallax - " + layer.Name, root);
    holder->Add<ParallaxLayer>()->MoveScaleX = layer.ParallaxSpeed;
    SceneObject* object = SceneObject::Create(layer.Name, holder);
    Place(object, layer);
    for (const LayerSprite& sprite : layer.Sprites)
      if (sprite.Enabled) BuildSprite(sprite, layer.LayerTint, order++, object);
    for (const LayerAnimation& animation : layer.Animations)
      if (animation.Enabled) BuildAnimation(animation, layer.LayerTint, order++, object);
    holder->SetLayerOfTree(engine::Layers::Number(sceneLayer));
  }
}

}  // namespace

SceneObject* StageFactory::BuildStage(const Stage& stage, SceneObject* parent) {
  SceneObject* root = SceneObject::Create(stage.Name, parent);
  BuildLayers(stage.BGLayers, "ParallaxBG", root);
  BuildLayers(stage.FGLayers, "ParallaxFG", root);
  return root;
}

}  // namespace game
