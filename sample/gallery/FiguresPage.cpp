#include "battle/sim/SkeletonRootMotion.h"
#include "battle/view/CompiledVfxFactory.h"
#include "battle/view/UnitHitFlasher.h"
#include "engine/io/Asset.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/scene/BoxCollider.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/ui/Listener.h"
#include "engine/ui/TweenWidget.h"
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
    "unit-pepperer",   "tower-lanternkeep", "tower-mossjaw"};

// One figure on a stage. Left alone it plays all its animations, and then the next one comes.
class Figures : public engine::Component {
 public:
  engine::Ref<StageView> View;
  engine::Ref<SceneObject> Buttons;  // one for each animation

  void ShowFigure(int number) {
    m_Number = number;
    Destroy(m_Figure);
    std::string portrait = Portraits[number];
    m_Figure = View->AddFigure(portrait.substr(portrait.find('-') + 1), 0);
    m_Figure->Add<game::SkeletonRootMotion>();
    m_Figure->Add<game::UnitHitFlasher>();
    for (SceneObject* button : std::vector(Buttons->Children())) DestroyNow(button);
    const auto& animations = Model()->Skeleton()->Data().Animations();
    for (size_t i = 0; i < animations.size(); ++i) {
      Button* button =
          AddButton(Buttons, animations[i].Name, {155 * static_cast<float>(i), 0}, "button-normal", {150, 56});
      button->OnClick += {this, [this, i] { Play(static_cast<int>(i)); }};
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
      if (!isLasting || ++m_Rounds == Rounds) PlayNext();
    }});
  }

  void PlayEffect(const std::string& name) {
    if (m_Effect) m_Effect->End();
    m_Effect = CompiledVfxFactory::PlayOn(m_Figure, name);
  }
  // A light that goes with the head.
  void Follow() {
    if (m_Effect) m_Effect->End();
    m_Effect = CompiledVfxFactory::PlayOnBone(m_Figure, "head", "lamplight");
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
  engine::SkeletonRenderer* Model() { return m_Figure->Get<engine::SkeletonRenderer>(); }
  void PlayNext() {
    if (m_Animation + 1 < Buttons->ChildCount())
      Play(m_Animation + 1);
    else
      ShowFigure((m_Number + 1) % static_cast<int>(std::size(Portraits)));
  }

  engine::Ref<SceneObject> m_Figure;
  engine::Ref<game::CompiledVfx> m_Effect;
  int m_Number = 0, m_Animation = 0, m_Rounds = 0;
};

Sprite* AddChoice(SceneObject* parent, const std::string& image, Vector2 place, Vector2 size,
                  engine::Callback<> onClick) {
  Sprite* sprite = AddSprite(parent, image, place, size);
  sprite->Host()->Add<engine::BoxCollider>();
  Listener::Of(sprite->Host())->OnClick += {engine::Nobody, [onClick](SceneObject*) { onClick(); }};
  return sprite;
}

void AddEffects(SceneObject* page, Figures* figures) {
  constexpr int Rows = 24;
  constexpr Vector2 Size{172, 34};
  int number = 0;
  auto* places = engine::Resources::Find<engine::TextAsset>("CompiledVfx/places");
  for (const auto& [name, place] : engine::Json::Parse(places->Text()).Members()) {
    Vector2 at(514 + Size.x * static_cast<float>(number / Rows),
               430 - Size.y * static_cast<float>(number % Rows));
    Sprite* choice = AddChoice(page, "tab-idle", at, Size,
                               {figures, [figures, name = name] { figures->PlayEffect(name); }});
    choice->SetName(name);
    AddLabel(choice->Host(), name, {0, 0}, "Text26Plain")->SetFontSize(19);
    ++number;
  }
}

}  // namespace

void FillFigures(SceneObject* page) {
  auto* figures = page->Add<Figures>();
  figures->View = StageView::Add(page, {-215, 165}, {1248, 702});
  figures->View->ShowStage("low-crossing");
  figures->Buttons = AddObject(page, "Animations", {-760, -225});

  for (int i = 0; i < static_cast<int>(std::size(Portraits)); ++i)
    AddChoice(page, Portraits[i], {-790 + 68 * static_cast<float>(i), -310}, {64, 64},
              {figures, [figures, i] { figures->ShowFigure(i); }});

  float x = -760;
  auto add = [&](const char* name, engine::Callback<> action) {
    AddButton(page, name, {x, -400}, "button-normal", {150, 56})->OnClick += std::move(action);
    x += 155;
  };
  add("Flash", {figures, [figures] { figures->Flash(); }});
  add("Fade", {figures, [figures] { figures->Fade(); }});
  add("Turn", {figures, [figures] { figures->Turn(); }});
  add("Follow", {figures, [figures] { figures->Follow(); }});
  add("Skin", {figures, [figures] { figures->ChangeSkin(); }});
  for (const char* stage : {"low-crossing", "heron-marsh", "piano-pass"})
    add(stage, {figures, [figures, stage] { figures->View->ShowStage(stage); }});
  AddEffects(page, figures);
  figures->ShowFigure(0);
}

}  // namespace gallery
