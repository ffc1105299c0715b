#include "engine/audio/PlaySound.h"
#include "engine/io/Resources.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Toggle.h"
#include "foundation/AudioManager.h"
#include "foundation/VideoManager.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;
using game::AudioManager;

namespace {

void AddRow(SceneObject* parent, const std::string& text, Vector2 place, Vector2 size,
            engine::Callback<> onClick) {
  Sprite* row = AddSprite(parent, "row", place, size);
  row->SetName(text);
  row->Host()->Add<engine::BoxCollider>();
  Label* label = AddLabel(row->Host(), text, {0, 2}, "Title26");
  label->SetOverflow(engine::TextOverflow::ShrinkToFit);
  label->SetSize(size.x - 24, size.y);
  Listener::Of(row->Host())->OnClick += {engine::Nobody, [onClick](SceneObject*) { onClick(); }};
}

// Loops are the pieces that accompany a screen or a battle.
void FillMusic(SceneObject* paper) {
  constexpr Vector2 Size{300, 62};
  float y = 290;
  auto add = [&](const std::string& name, bool loops) {
    AddRow(paper, name, {0, y}, Size, {engine::Nobody, [=] {
                                         auto* clip =
                                             engine::Resources::Find<engine::AudioClip>("Music/" + name);
                                         AudioManager::Instance()->PlayMusic(clip, loops);
                                       }});
    y -= 68;
  };
  for (const char* name : {"main", "battle", "battle-marsh", "battle-pass"}) add(name, true);
  for (const char* name : {"title", "victory", "defeat", "draw"}) add(name, false);

  SceneObject* drums = engine::Instantiate("UI/Toggle", paper);
  drums->SetLocalPosition({80, y - 10, 0});
  drums->Get<Toggle>()->OnChange +=
      {engine::Nobody, [](bool areHeard) { AudioManager::Instance()->SetDrums(areHeard); }};
  AddLabel(paper, "Drums", {-70, y - 10}, "Bold30Plain");
}

void FillEffects(SceneObject* slate) {
  ScrollView* view = AddView(slate, "Effect list", {0, 0}, {1230, 560}, ScrollMovement::Vertical);
  auto* effects = AddObject(view->Host(), "Effects", {-500, 240})->Add<Grid>();
  effects->CellWidth = 200;
  effects->CellHeight = 68;
  effects->ItemsInLine = 6;
  std::set<std::string> names;
  for (auto* well : engine::Resources::FindAll<SceneObject>("AudioWells")) names.insert(well->Name());
  for (const std::string& name : names)
    AddRow(effects->Host(), name, {0, 0}, {190, 60}, {engine::Nobody, [name] { engine::PlaySound(name); }});
  effects->Reposition();
  view->ReturnToStart();
}

void ShowFilm() {
  auto* movies = game::VideoManager::Instance().Get();
  movies->PlayVideo("Chapter1", {});
  movies->ShowSkipButton(true);
}

}  // namespace

// All music and effects, and the film before the first battle.
void FillSound(SceneObject* page) {
  FillMusic(AddBoard(page, "Music", {-690, 20}, {440, 820}));
  FillEffects(AddBoard(page, "Effects", {250, 80}, {1380, 700}, "frame-slate"));
  AddButton(page, "Film", {250, -345}, "button-main")->OnClick += &ShowFilm;
}

}  // namespace gallery
