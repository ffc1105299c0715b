#include "battle/sim/SkeletonRootMotion.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/UnitHitFlasher.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/ui/TweenWidget.h"
#include "foundation/TransformExtensions.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"
#include "gallery/StageView.h"

namespace gallery {

using namespace engine::ui;
using engine::SkeletonAnimation;
using game::CompiledVfxFactory;

namespace {

const char* const Portraits[] = {
    "hero-oda",        "hero-gorrum",       "hero-quill",     "hero-yssa",        "hero-nettlewick",
    "hero-ingra",      "unit-gatewarden",   "unit-slinger",   "unit-lamplighter", "unit-reedarcher",
    "unit-snowporter", "unit-heronrider",   "unit-cinderimp", "unit-mudrunner",   "unit-drumbreaker",
    "unit-pepperer",   "tower-lanternkeep", "tower-mossjaw",  "tower-heronspire", "tower-chimneyhill"};

// One figure on a stage. Left alone it plays all its animations, and then the next one comes.
class Figures : public engine::Component {
 public:
  engine::Ref<StageView> View;
  engine::Ref<SceneObject> Choices;  // of its animations

  void ShowFigure(int number) {
    m_Number = number;
    Destroy(m_Figure);
    std::string portrait = Portraits[number];
    m_Figure = View->AddFigure(portrait.substr(portrait.find('-') + 1), 0);
    m_Figure->Add<game::SkeletonRootMotion>();
    m_Figure->Add<game::UnitHitFlasher>();
    game::TransformExtensions::DestroyAllChildren(Choices);
    for (const auto& animation : Model()->Skeleton()->Data().Animations()) {
      int place = Choices->ChildCount();
      AddChoice(Choices, animation.Name, {234 * static_cast<float>(place), 0},
                {this, [this, place] { Play(place); }});
    }
    Play(0);
  }

  void Play(int animation) {
    m_Animation = animation;
    m_Rounds = 0;
    const std::string& name = Model()->Skeleton()->Data().Animations()[animation].Name;
    auto* motion = m_Figure->Get<game::SkeletonRootMotion>();
    name == "Walk_01" ? motion->StartLocomotion() : motion->ClearLocomotion();
    m_Figure->SetLocalPosition({0, m_Figure->LocalPosition().y, 0});
    bool isLasting = name == "Idle_01" || name == "Walk_01";
    m_Figure->Get<SkeletonAnimation>()->Play(0, name, isLasting, {this, [this, isLasting] {
                                                                    constexpr int Rounds = 3;
                                                                    if (!isLasting || ++m_Rounds == Rounds)
                                                                      PlayNext();
                                                                  }});
  }

  void PlayEffect(const std::string& name) {
    if (m_Effect) m_Effect->End();
    m_Effect = CompiledVfxFactory::PlayOn(m_Figure, name);
    m_EffectName = name;
    if (m_HasGuide) AddGuide();
  }
  void SwitchGuide() {
    m_HasGuide = !m_HasGuide;
    if (!m_EffectName.empty()) PlayEffect(m_EffectName);
  }
  // A light that goes with the head.
  void Follow() {
    if (m_Effect) m_Effect->End();
    m_Effect = CompiledVfxFactory::PlayOnBone(m_Figure, "lamplight", "head");
  }

  void Flash() { m_Figure->Get<game::UnitHitFlasher>()->PushColor({1, 1, 1}, 2 / 60.f); }
  void Fade() { TweenAlpha::Begin(m_Figure, 0.3f, Model()->Skeleton()->Tint.A > 0.5f ? 0.25f : 1); }
  void Turn() { Model()->Skeleton()->ScaleX *= -1; }
  // Towers have others when they are hurt.
  void ChangeSkin() {
    const auto& skins = Model()->Skeleton()->Data().Skins();
    auto present = std::find_if(skins.begin(), skins.end(),
                                [this](const auto& skin) { return skin.Name == Model()->Skin(); });
    Model()->SetSkin(++present == skins.end() ? skins.front().Name : present->Name);
  }

 private:
  // A ring around the place of the effect, as wide as two units of its size; it lies where the effect does.
  void AddGuide() const {
    SceneObject* guide = SceneObject::Create("Guide", m_Effect->Host());
    const auto effect = CompiledVfxFactory::LoadVfxTemplate("CompiledVfx/" + m_EffectName);
    const bool isOnGround = effect->Category == game::VfxCategory::GroundedEffect;
    for (const char* part : isOnGround ? std::vector{"ring-back", "ring-front"} : std::vector{"ring"}) {
      auto* ring = SceneObject::Create(part, guide)->Add<engine::SpriteRenderer>();
      ring->Atlas = engine::Resources::Find<engine::Atlas>("art/battle/effects");
      ring->SpriteName = part;
      ring->SortingOrder = 20000;
    }
    guide->SetLayerOfTree(m_Effect->Host()->Layer());
  }
  engine::SkeletonRenderer* Model() { return m_Figure->Get<engine::SkeletonRenderer>(); }
  void PlayNext() {
    if (m_Animation + 1 < Choices->ChildCount())
      Play(m_Animation + 1);
    else
      ShowFigure((m_Number + 1) % static_cast<int>(std::size(Portraits)));
  }

  engine::Ref<SceneObject> m_Figure;
  engine::Ref<game::CompiledVfx> m_Effect;
  std::string m_EffectName;
  bool m_HasGuide = true;
  int m_Number = 0, m_Animation = 0, m_Rounds = 0;
};

void AddEffects(SceneObject* page, Figures* figures) {
  constexpr int Rows = 17;
  constexpr Vector2 Cell{234, 39.5};
  int number = 0;
  auto add = [&](const std::string& name, engine::Callback<> action) {
    Vector2 cell(number / Rows, -(number % Rows));
    AddChoice(page, name, Vector2(352, 488) + cell * Cell, std::move(action));
    ++number;
  };
  auto* places = engine::Resources::Find<engine::TextAsset>("CompiledVfx/places");
  for (const auto& [name, place] : engine::Json::Parse(places->Text()).Members())
    add(name, {figures, [figures, name = name] { figures->PlayEffect(name); }});
  add("Guide", engine::Bind<&Figures::SwitchGuide>(figures));
}

}  // namespace

void FillFigures(SceneObject* page) {
  auto* figures = page->Add<Figures>();
  figures->View = StageView::Add(page, {-350, 173}, {1160, 652});
  figures->View->ShowStage("low-crossing");
  AddEffects(page, figures);

  constexpr float Left = -819;
  for (int i = 0; i < static_cast<int>(std::size(Portraits)); ++i)
    AddPicture(page, Portraits[i], {Left - 48 + 102 * static_cast<float>(i), -218}, {96, 96},
               {figures, [figures, i] { figures->ShowFigure(i); }});
  figures->Choices = AddObject(page, "Animations", {Left - 12, -300});
  figures->Choices->SetLocalScale({0.88f, 0.88f, 1});  // a hero has nine

  float x = Left;
  auto add = [&](const char* name, engine::Callback<> action) {
    AddChoice(page, name, {x, -350}, std::move(action));
    x += 234;
  };
  add("Flash", engine::Bind<&Figures::Flash>(figures));
  add("Fade", engine::Bind<&Figures::Fade>(figures));
  add("Turn", engine::Bind<&Figures::Turn>(figures));
  add("Follow", engine::Bind<&Figures::Follow>(figures));
  add("Skin", engine::Bind<&Figures::ChangeSkin>(figures));
  for (const char* stage : {"low-crossing", "heron-marsh", "piano-pass"})
    add(stage, {figures, [figures, stage] { figures->View->ShowStage(stage); }});
  figures->ShowFigure(0);
}

}  // namespace gallery
