/*
 * Turns a stage's description into a tree of scene objects under one root: background layers,
 * foreground layers, ambient sounds, and then the cheats, which change the finished tree. A layer
 * is a chain of an object with ParallaxLayer, for some names one that grows with the view, and a
 * host that takes the layer's own placement and holds its sprites and animations. Small components
 * stay behind in the tree to show delayed elements and to stretch the growing layers.
 */
#include "battle/view/StageFactory.h"

#include "battle/sim/Stage.h"
#include "battle/view/AmbientSfxEmitter.h"
#include "battle/view/ParallaxLayer.h"
#include "data/AssetBundleManager.h"
#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Layers.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Resources.h"
#include "engine/scene/Template.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/ScreenUtils.h"
#include "settings/CheatsData.h"

namespace game {

using engine::Atlas;
using engine::Resources;
using engine::SceneObject;

namespace {

constexpr const char* SortingLayer = "ParallaxLayers";

// What is built for a layer has its tint and its scene layer, and lies in an order of its own.
struct Layer {
  // Only borrowed from the list that BuildStageLayers walks, so a Layer must not be kept beyond
  // the call it is passed to.
  const StageLayer& Description;
  SceneObject* Host;
  int Order;
};

// Switches its object on when the time has come.
class InflateStageElement : public engine::Component {
 public:
  engine::Ref<SceneObject> Element;
  float ConstructTimer = 0;

  void OnUpdate() override {
    ConstructTimer -= engine::Clock::FrameTime();
    // At exactly 0 it still waits a frame. After that only this component is destroyed, not its
    // host, which carries the rest of the layer.
    if (ConstructTimer >= 0) return;
    if (Element) Element->SetActive(true);
    Destroy(this);
  }
};

// A taller screen sees more sky: it grows from its foot until it fills the view.
class GrowingLayer : public engine::Component {
 public:
  float Foot = 0;

  void OnCreate() override {
    // A new screen size forgets the scale reached so far, so the next OnLateUpdate may also settle
    // on a smaller one.
    engine::Screen::OnResized() += {this, [this] { m_Scale = 0; }};
  }
  void OnLateUpdate() override {
    const engine::Camera* camera = ScreenUtils::ParallaxCamera();
    if (!camera) return;
    constexpr float top = Stage::ScreenHeight / 2;  // of the drawings, which are a little too narrow as well
    constexpr float least = 1.07f;
    const float viewTop = camera->Host()->Position().y + camera->OrthographicSize;
    // How far the view's top lies above the foot, against how far the drawing's top does. With the
    // foot at the bottom edge and the view's top a tenth of ScreenHeight above the drawing's, that
    // is 1.1; anything under least is raised to it.
    const float scale = std::max((viewTop - Foot) / (top - Foot), least);
    if (scale <= m_Scale) return;  // the view shrinks while it shakes
    m_Scale = scale;
    Host()->SetLocalScale({scale, scale, 1});
    // Scaling moves the foot to Foot * scale, and this shift brings it back: for a foot at -1.2
    // and a scale of 1.5 it is 0.6, and -1.8 + 0.6 is -1.2 again.
    Host()->SetLocalPosition({0, Foot * (1 - scale), 0});
  }

 private:
  float m_Scale = 0;
};

std::optional<float> FootOfGrowing(const std::string& layer) {
  constexpr float horizon = -1.2f;
  if (layer == "sky") return horizon;
  if (layer == "dusk") return -Stage::ScreenHeight / 2;
  return {};
}

// The timer sits on the parent because an object that is switched off gets no updates to switch
// itself on. One parent may carry several timers, each with its own element.
void ShowLater(const AbstractStageElement& element, SceneObject* object) {
  if (!element.DelayConstruction || element.DelayConstructionTime <= 0) return;
  object->SetActive(false);
  auto* later = object->Parent()->Add<InflateStageElement>();
  later->Element = object;
  later->ConstructTimer = element.DelayConstructionTime;
}

// Descriptions name templates as files: "lantern.object".
std::string WithoutEnding(const std::string& file) {
  return file.substr(0, file.rfind('.'));
}

// Atlases that come with an update lie in a bundle of their own, without their folders.
Atlas* FindAtlas(const std::string& path) {
  if (auto* atlas = Resources::Find<Atlas>(path)) return atlas;
  engine::Bundle* bundle = AssetBundleManager::GetAssetBundle("extra_stageatlas");
  // Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is the name;
  // "stages/road" becomes "road".
  return bundle ? bundle->Find<Atlas>(path.substr(path.rfind('/') + 1)) : nullptr;
}

engine::Sprite* FindImage(const LayerSprite& sprite) {
  engine::Sprite* image;
  if (sprite.SpriteAtlas.empty()) {
    image = Resources::Find<engine::Sprite>("BGSprites/" + sprite.SpriteName);
  } else {
    Atlas* atlas = FindAtlas(sprite.SpriteAtlas);
    image = atlas ? atlas->Find(sprite.SpriteName) : nullptr;
  }
  if (!image)
    engine::Console::Mistake("a stage needs the missing image '" + sprite.SpriteAtlas + "/" +
                             sprite.SpriteName + "'");
  return image;
}

void BuildLayerSprite(const LayerSprite& sprite, const Layer& layer) {
  engine::Sprite* image = FindImage(sprite);
  float step = (image ? image->Area().Width : 0) + sprite.TileMarginX;
  SceneObject* tiles = SceneObject::Create(sprite.SpriteName, layer.Host);
  int count = sprite.Tiled ? sprite.TileCountX : 1;
  for (int i = 0; i < count; ++i) {
    bool isRight = i % 2 == 1;
    // Tiles go outward from the middle, right before left: for a step of 9 the first five lie at
    // 0, 9, -9, 18 and -18. An even count has one more on the right.
    float way = step * static_cast<float>(isRight ? (i + 1) / 2 : -i / 2);
    SceneObject* object = SceneObject::Create(sprite.SpriteName + "_" + std::to_string(i), tiles);
    sprite.Place(object);
    // Place has to come first, because the shift is added to the position that it leaves.
    object->SetLocalPosition(object->LocalPosition() + engine::Vector3(way, 0, 0));
    auto* renderer = object->Add<engine::SpriteRenderer>();
    renderer->Sprite = image;
    renderer->Color = layer.Description.LayerTint * sprite.Tint;
    renderer->FlipX = isRight && sprite.MirrorWrapX;
    renderer->SortingLayer = SortingLayer;
    renderer->SortingOrder = layer.Order;
  }
  ShowLater(sprite, tiles);
}

void BuildLayerAnimation(const LayerAnimation& animation, const Layer& layer) {
  std::string path = "BGAnimations/" + WithoutEnding(animation.AnimTemplateName);
  auto* original = Resources::Find<SceneObject>(path);
  if (!original) return engine::Console::Mistake("a stage needs the missing template '" + path + "'");
  SceneObject* object = engine::Instantiate(original, layer.Host);
  animation.Place(object);
  auto* player = object->FindInTree<engine::SkeletonAnimation>();
  if (player && animation.OverideAnimationParams) {
    player->Loop = animation.Looping;
    player->TimeScale = animation.AnimScale;
    player->SetAnimationName(player->AnimationName());
  }
  for (auto* renderer : object->GetAllInTree<engine::Renderer>()) {
    if (engine::Color* tint = renderer->Tint()) *tint = layer.Description.LayerTint * animation.Tint;
    renderer->SortingLayer = SortingLayer;
    renderer->SortingOrder = layer.Order;
  }
  ShowLater(animation, object);
}

bool IsShown(const AbstractStageElement& element) {
  // Asked once, while building: a later change of quality leaves a built stage as it is.
  return element.Enabled && element.PassesQualityTest(engine::Screen::QualityLevel());
}

void BuildStageLayers(const std::vector<StageLayer>& layers, const char* sceneLayer, SceneObject* root) {
  // Runs on over all layers of the list, so a later layer's numbers are higher: two sprites and an
  // animation take 0, 1 and 2, and the next layer starts at 3. Hidden elements use up no number.
  int order = 0;
  for (const StageLayer& layer : layers) {
    if (!layer.Enabled) continue;
    // It may drift inside what follows the camera.
    SceneObject* follower = SceneObject::Create("parallax - " + layer.Name, root);
    follower->Add<ParallaxLayer>()->MoveScaleX = layer.ParallaxSpeed;
    SceneObject* parent = follower;
    if (auto foot = FootOfGrowing(layer.Name)) {
      // This object overwrites its own scale and position whenever it grows, so the layer's
      // placement needs a separate host below it.
      parent = SceneObject::Create("growing", follower);
      parent->Add<GrowingLayer>()->Foot = *foot;
    }
    SceneObject* host = SceneObject::Create(layer.Name, parent);
    layer.Place(host);
    for (const LayerSprite& sprite : layer.Sprites)
      if (IsShown(sprite)) BuildLayerSprite(sprite, {layer, host, order++});
    for (const LayerAnimation& animation : layer.Animations)
      if (IsShown(animation)) BuildLayerAnimation(animation, {layer, host, order++});
    follower->SetLayerOfTree(engine::Layers::Number(sceneLayer));
  }
}

void BuildAmbientSfx(const StageAmbientSfx& sound, SceneObject* root) {
  SceneObject* object = SceneObject::Create(sound.WellName, root);
  sound.Place(object);
  auto* emitter = object->Add<AmbientSfxEmitter>();
  emitter->Sound = WithoutEnding(sound.WellName);
  emitter->MinTimeBetweenPlay = sound.MinTimeBetweenPlay;
  emitter->MaxTimeBetweenPlay = sound.MaxTimeBetweenPlay;
}

// Shows whose size was set by hand.
void ForceUniformScale(SceneObject* object) {
  object->SetLocalScale(engine::Vector3(1));
  for (SceneObject* child : object->Children()) ForceUniformScale(child);
}

}  // namespace

SceneObject* StageFactory::BuildStage(const Stage& stage, SceneObject* parent) {
  SceneObject* root = SceneObject::Create(stage.Name, parent);
  BuildStageLayers(stage.BGLayers, "ParallaxBG", root);
  BuildStageLayers(stage.FGLayers, "ParallaxFG", root);
  for (const StageAmbientSfx& sound : stage.AmbientSfx) BuildAmbientSfx(sound, root);
  // Comes after building, because it overrides the speeds that BuildLayerAnimation may have set.
  if (CheatsData::IsOn(CheatFlag::DisableStageAnimation))
    for (auto* animation : root->GetAllInTree<engine::SkeletonAnimation>()) animation->TimeScale = 0;
  // A growing layer is set to 1 here too, but its m_Scale is still 0, so its first OnLateUpdate
  // with a camera scales it again.
  if (CheatsData::IsOn(CheatFlag::ForceStageElementsUseUniformScale)) ForceUniformScale(root);
  return root;
}

}  // namespace game
