/*
 * Builds effects from descriptions in JSON and puts them on the ground or on a figure. The ways to
 * play one all lead to Play with an event: ConfigOf mixes the effect's entry in the places file
 * with the wishes of the event, BuildCompiledVfx makes the objects, and then they are aligned,
 * scaled and given a layer. The shared State caches descriptions and places and counts what is
 * playing, so that too many at once are refused. Each counted effect must come back through
 * VfxReturnedToPool when it ends.
 */
#include "battle/view/CompiledVfxFactory.h"

#include "battle/sim/UnitEnums.h"
#include "battle/view/VfxModel.h"
#include "battle/view/VfxPictures.h"
#include "data/GameConfig.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/draw/Layers.h"
#include "engine/draw/Screen.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/BoxCollider.h"
#include "engine/skeleton/BoneFollower.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/CacheCleaner.h"

namespace game {

using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr const char* Folder = "CompiledVfx/";

// Level 0 is poor, 2 and 3 are beautiful, and all the others, 1 as well as anything above 3, are
// acceptable.
int MostAtOnce(int qualityLevel) {
  const auto& setting = GameConfig::Get().MaximumSpawnedVfx;
  if (qualityLevel == 0) return setting.Poor;
  return qualityLevel == 2 || qualityLevel == 3 ? setting.Beautiful : setting.Acceptable;
}

struct State {
  std::map<std::string, CompiledVfxFactory::Template> Templates;  // by path; none where there is none
  std::map<std::string, CompiledVfxConfig> Places;                // by name
  std::map<std::string, int> SpawnedByName;
  int Spawned = 0, Refused = 0;
  int MostSpawned = MostAtOnce(engine::Screen::QualityLevel());

  State() { CacheCleaner::Subscribe(engine::Bind<&State::Clean>(this)); }
  ~State() { CacheCleaner::Unsubscribe(engine::Bind<&State::Clean>(this)); }
  // Effects still playing keep their description, as they share its ownership. They do report back
  // later to counters that are already at 0, which is why VfxReturnedToPool doesn't go below that.
  void Clean() {
    Templates.clear();
    Places.clear();
    SpawnedByName.clear();
    Spawned = 0;
  }
};
engine::Static<State> state;

CompiledVfxConfig PlaceOf(const std::string& name) {
  auto& places = state->Places;
  // The file is read at the first request and again after a cleaning, when the map is empty.
  if (places.empty())
    if (auto* file = engine::Resources::Find<engine::TextAsset>(std::string(Folder) + "places"))
      for (const auto& [effect, place] : engine::Json::Parse(file->Text()).Members())
        places.emplace(effect, place);
  auto place = places.find(name);
  if (place != places.end()) return place->second;
  // An unknown effect is reported but still played, with the default config.
  engine::Console::Mistake("no place is known for the effect '" + name + "'");
  return {};
}

// Where an effect lies that belongs to nobody: it goes with the battle.
SceneObject* Ground() {
  engine::Battle* battle = engine::Battle::Current();
  return battle ? battle->Host() : nullptr;
}

CompiledVfxFactory::Template DescriptionOf(const std::string& name) {
  auto description = CompiledVfxFactory::LoadVfxTemplate(Folder + name);
  if (!description) engine::Console::Mistake("there is no effect '" + name + "'");
  return description;
}

}  // namespace

// --- Descriptions ---

CompiledVfxFactory::Template CompiledVfxFactory::LoadVfxTemplate(const std::string& path) {
  // The entry is made before the file is looked for, so a path without a file is remembered as
  // none and isn't searched for again until the next cleaning.
  auto [known, isNew] = state->Templates.try_emplace(path);
  if (!isNew) return known->second;
  if (auto* file = engine::Resources::Find<engine::TextAsset>(path)) {
    try {
      known->second = std::make_shared<CompiledVfxTemplate>(file->Name(), engine::Json::Parse(file->Text()));
    } catch (...) {
      // A description that can't be parsed is taken out again; otherwise the next call would take
      // it for a file that doesn't exist and the error would be heard once only.
      state->Templates.erase(known);
      throw;
    }
  }
  return known->second;
}

CompiledVfxFactory::Template CompiledVfxFactory::GetDeathTemplate(Race race) {
  return LoadVfxTemplate(std::string(Folder) + "OnDeath_" + engine::NameOf(race));
}

// --- Short ways ---

CompiledVfx* CompiledVfxFactory::Play(const std::string& name, Vector2 place) {
  return Play(PlayVfxEvent{.Vfx = name, .Place = place});
}

CompiledVfx* CompiledVfxFactory::PlayOn(SceneObject* figure, const std::string& name) {
  return Play(PlayVfxEvent{.Vfx = name, .Carrier = figure});
}

CompiledVfx* CompiledVfxFactory::PlayOnBone(SceneObject* figure, const std::string& name,
                                            const std::string& bone) {
  return Play(PlayVfxEvent{.Vfx = name, .Carrier = figure, .Bone = bone, .FollowsBone = true});
}

namespace {

CompiledVfxConfig ConfigOf(const PlayVfxEvent& event) {
  // This is a copy, so the changes below hold for one playing and leave the table as it is.
  CompiledVfxConfig config = PlaceOf(event.Vfx);
  config.AttachToUnit = event.StaysWithCarrier.value_or(config.AttachToUnit);
  // An event with its own scale mode drops the scale of the table, as that was meant for the other
  // mode. With 0.5 in the table and 2 in the event, the result is 1 as usual, but 2 under a mode
  // of its own.
  if (event.ScaleMode != VfxScaleMode::AsUsual) {
    config.ScaleMode = event.ScaleMode;
    config.Scale = Vector2(1);
  }
  config.Scale *= event.Scale;
  config.Offset += event.Offset;
  if (event.Align != VfxAlignment::AsUsual) config.Align = event.Align;
  // A named bone overrules any alignment set before, even the event's own.
  if (!event.Bone.empty()) {
    config.Align = VfxAlignment::NamedBone;
    config.BoneAlignName = event.Bone;
    config.AlignBoneRotation = event.TurnsWithBone;
    config.FollowBoneOverTime = event.FollowsBone;
  }
  // An event can put an effect on top, but it can't take down one that the table has there.
  config.AlwaysOnTop |= event.IsOnTop;
  config.BaseSortOrder = event.SortOrder.value_or(config.BaseSortOrder);
  config.LifespanOverride = event.Seconds;
  return config;
}

CompiledVfx* PlayAt(Vector2 place, const std::string& name, CompiledVfxConfig config) {
  config.AlwaysOnTop = true;
  CompiledVfx* effect = CompiledVfxFactory::BuildCompiledVfx(DescriptionOf(name), config, Ground());
  // With nobody to measure, the effect goes straight to the place, and a scale counts only where
  // it is given outright and not by the size of a body.
  effect->Host()->SetPosition(Vector3(place, 0));
  if (config.ScaleMode == VfxScaleMode::UseProvidedXYScales)
    effect->Host()->SetLocalScale(Vector3(config.Scale, 1));
  effect->Host()->SetLayerOfTree(engine::Layers::Number("Characters"));
  return effect;
}

CompiledVfx* PlayOnFigure(SceneObject* figure, const std::string& name, CompiledVfxConfig config) {
  auto* model = figure->FindInTree<engine::SkeletonRenderer>();
  // The object may be a part below the model, so the parents are searched too.
  if (!model) model = figure->FindInParents<engine::SkeletonRenderer>();
  if (model) {
    // A model that looks the other way turns its effect along with it. Its sorting order becomes
    // the base, so the elements lie right behind and right in front of the figure.
    config.FlipHorizontal = model->Skeleton() && model->Skeleton()->ScaleX < 0;
    config.BaseSortOrder = model->SortingOrder;
  }
  CompiledVfx* effect = CompiledVfxFactory::BuildCompiledVfx(DescriptionOf(name), config, figure);
  CompiledVfxFactory::AlignWithSceneObject(effect, config, figure);
  // This comes after aligning, because the shift of a figure that stands aside is added to the
  // place found there. Only an attached effect goes on following it.
  if (model) effect->StandWith(model, config.AttachToUnit);
  effect->Host()->SetLayerOfTree(figure->Layer());
  return effect;
}

}  // namespace

CompiledVfx* CompiledVfxFactory::Play(const PlayVfxEvent& event) {
  CompiledVfxConfig config = ConfigOf(event);
  CompiledVfx* effect =
      event.Carrier ? PlayOnFigure(event.Carrier, event.Vfx, config) : PlayAt(event.Place, event.Vfx, config);
  // Done last, as it undoes the turn of a flipped model and that of a bone.
  if (event.IsUpright) effect->Host()->SetRotation(engine::NoRotation);
  return effect;
}

// --- Building ---

// Images between two models are drawn at once.
static void AddElements(const CompiledVfx* effect, const VfxElements& elements, int order) {
  // Sprites in a row share one VfxPictures with the order of its first; a model ends the row.
  // Sprite, sprite, model, sprite from 7 on give pictures at 7, the model at 9 and new pictures at
  // 10.
  VfxPictures* pictures = nullptr;
  for (const auto& element : elements) {
    if (!element->Enabled) {
      // It only keeps its place in the order.
    } else if (const auto* sprite = dynamic_cast<const VfxSprite*>(element.get())) {
      if (!pictures) {
        pictures = SceneObject::Create(element->Name, effect->Host())->Add<VfxPictures>();
        pictures->SortingOrder = order;
        pictures->Show(effect);
      }
      pictures->Add(*sprite);
    } else if (const auto* animation = dynamic_cast<const VfxAnimation*>(element.get())) {
      SceneObject::Create(element->Name, effect->Host())->Add<VfxModel>()->Show(effect, *animation, order);
      pictures = nullptr;
    }
    ++order;
  }
}

CompiledVfx* CompiledVfxFactory::BuildCompiledVfx(const Template& description,
                                                  const CompiledVfxConfig& config, SceneObject* parent) {
  SceneObject* root = SceneObject::Create(description ? description->Name : "none", parent);
  auto* effect = root->Add<CompiledVfx>();
  if (config.FlipHorizontal) root->SetLocalEuler({0, 180, 0});
  // Without a description, or when refused below, the caller still gets an object that it can
  // place and scale like any other. It has no elements and a lifespan of 0, so it vanishes by
  // itself.
  if (!description) return effect;
  int& spawned = state->SpawnedByName[description->Name];
  // An important effect may exceed the limit for all effects together, but not the one for its own
  // name.
  if (spawned >= description->MaximumSpawned ||
      (state->Spawned >= state->MostSpawned && !description->Important)) {
    ++state->Refused;
    return effect;
  }
  ++spawned;
  ++state->Spawned;

  effect->m_Template = description;
  effect->m_Lifespan = config.LifespanOverride > 0 ? config.LifespanOverride : description->Lifespan;
  constexpr int onTop = 10000;
  // With a base order of 10 and three elements behind, those get 7, 8 and 9, the figure keeps 10,
  // and the front begins at 11. On top, the front begins at 10000 while the back stays where it
  // was.
  int behind = config.BaseSortOrder - static_cast<int>(description->BGElements.size());
  AddElements(effect, description->BGElements, behind);
  AddElements(effect, description->FGElements, config.AlwaysOnTop ? onTop : config.BaseSortOrder + 1);
  return effect;
}

void CompiledVfxFactory::SetMaxSpawnedVfxByQualityLevel(int level) {
  state->MostSpawned = MostAtOnce(level);
}

int CompiledVfxFactory::RefusedCount() {
  return state->Refused;
}

void CompiledVfxFactory::VfxReturnedToPool(const CompiledVfxTemplate& description) {
  int& spawned = state->SpawnedByName[description.Name];
  // Both counters stop at 0, since a cleaning may have reset them while this effect was playing.
  spawned = std::max(0, spawned - 1);
  state->Spawned = std::max(0, state->Spawned - 1);
}

// --- Placing ---

namespace {

void AlignWithBone(SceneObject* effect, const CompiledVfxConfig& config, SceneObject* target) {
  auto* model = target->FindInTree<engine::SkeletonRenderer>(engine::Include::Inactive);
  engine::Skeleton* skeleton = model ? model->Skeleton() : nullptr;
  int bone = skeleton ? skeleton->FindBone(config.BoneAlignName) : -1;
  // Without the model or the bone the effect stays where it was built.
  if (bone < 0) return;
  Vector3 place = model->Host()->ToWorld(Vector3(skeleton->BonePosition(bone), 0));
  effect->SetPosition({place.x, place.y, 0});
  // A flipped effect keeps its half turn about the y axis, which setting the angles would
  // otherwise wipe out.
  if (config.AlignBoneRotation)
    effect->SetLocalEuler({0, config.FlipHorizontal ? 180 : 0, skeleton->BoneRotation(bone)});
  // Otherwise the effect keeps the bone's place of this moment, even if the bone moves on.
  if (!config.FollowBoneOverTime) return;
  auto* follower = effect->GetOrAdd<engine::BoneFollower>();
  follower->Renderer = model;
  follower->Bone = config.BoneAlignName;
  follower->FollowsRotation = config.AlignBoneRotation;
}

void Align(SceneObject* effect, const CompiledVfxConfig& config, SceneObject* target) {
  if (config.Align == VfxAlignment::NamedBone) return AlignWithBone(effect, config, target);
  auto* body = target->FindInTree<engine::BoxCollider2D>(engine::Include::Inactive);
  // With no body to measure, or when the root is wanted, the effect isn't moved here.
  if (!body || config.Align == VfxAlignment::Root) return;
  constexpr float OverBar = 0.25f, GroundHeight = -1.8f, SkyHeight = 1.2f;
  float scale = std::abs(body->Host()->LocalScale().x);
  Vector2 way = body->Offset * scale;
  // A flipped effect is turned half round, so its own x axis points the other way, and the shift
  // must change its sign to go the same way as before.
  if (config.FlipHorizontal) way.x = -way.x;
  // From the middle of the body half its height leads to the top. With a scale of 1, an offset of
  // 0.5 and a height of 2 that is 0.5 + 1 + 0.25 = 1.75.
  if (config.Align == VfxAlignment::AboveHealthBar) way.y += scale * body->Size.y * 0.5f + OverBar;
  // A body on an object of its own below the target adds the height at which that stands.
  if (config.Align == VfxAlignment::AboveHealthBar && body->Host() != target)
    way.y += body->Host()->LocalPosition().y;
  effect->MoveAlongOwnAxes(Vector3(way, 0));
  Vector3 place = effect->LocalPosition();
  // Ground and sky keep the x just found but take a fixed height, measured from the parent,
  // however tall the body is.
  if (config.Align == VfxAlignment::Ground) effect->SetLocalPosition({place.x, GroundHeight, place.z});
  if (config.Align == VfxAlignment::Sky) effect->SetLocalPosition({place.x, SkyHeight, place.z});
}

// By the size of the body.
void Scale(SceneObject* effect, const CompiledVfxConfig& config, SceneObject* target) {
  if (config.ScaleMode == VfxScaleMode::UseProvidedXYScales)
    return effect->SetLocalScale(Vector3(config.Scale, 1));
  auto* body = target->FindInTree<engine::BoxCollider2D>(engine::Include::Inactive);
  // Without a body the scale stays untouched, and the one in the config has no effect either.
  if (!body) return;
  Vector2 size = body->Size * glm::abs(Vector2(body->Host()->LocalScale()));
  // A body of 2 by 3 gives 3 by 3 when its height is matched and 2 by 2 when its width is; in
  // other modes it stays 2 by 3. The config's scale is multiplied in afterwards.
  if (config.ScaleMode == VfxScaleMode::MatchUnitHeight) size.x = size.y;
  if (config.ScaleMode == VfxScaleMode::MatchUnitWidth) size.y = size.x;
  effect->SetLocalScale(Vector3(size * config.Scale, 1));
}

}  // namespace

void CompiledVfxFactory::AlignWithSceneObject(CompiledVfx* effect, const CompiledVfxConfig& config,
                                              SceneObject* target) {
  if (!effect || !target) return;
  SceneObject* root = effect->Host();
  // An effect that doesn't stay with its unit is given to the battle before it is placed, because
  // the fixed heights in Align are local to the parent.
  if (!config.AttachToUnit) root->SetParent(Ground());
  Align(root, config, target);
  Scale(root, config, target);
  // The offset comes last, so it runs along the axes as a bone may have turned them.
  root->MoveAlongOwnAxes(Vector3(config.Offset, 0));
}

}  // namespace game
