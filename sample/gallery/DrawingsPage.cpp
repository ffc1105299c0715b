#include "engine/core/Text.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

// The names of all drawings, by folder. A large one has an atlas of its own.
std::map<std::string, std::vector<std::string>> DrawingsByFolder() {
  std::map<std::string, std::vector<std::string>> folders;
  auto* list = engine::Resources::Find<engine::TextAsset>("art/drawings");
  for (const std::string& line : engine::Split(list ? list->Text() : "", "\n")) {
    size_t space = line.find(' ');
    if (space == line.npos) continue;
    std::string name = line.substr(0, space), folder = line.substr(space + std::strlen(" art/"));
    if (folder.ends_with("/" + name)) folder.resize(folder.size() - name.size() - 1);
    folders[folder].push_back(name);
  }
  return folders;
}

void AddDrawing(SceneObject* drawings, const std::string& name) {
  SceneObject* cell = AddObject(drawings, name);
  Sprite* picture = AddSprite(cell, name, {0, 16});
  constexpr float Largest = 150;
  float scale = std::min(1.f, Largest / std::max({picture->Width(), picture->Height(), 1.f}));
  picture->Host()->SetLocalScale({scale, scale, 1});
  Label* label = AddLabel(cell, name, {0, -88}, "Bold26");
  label->SetFontSize(18);
}

void ShowDrawings(SceneObject* drawings, const std::vector<std::string>& names) {
  for (SceneObject* former : std::vector(drawings->Children())) DestroyNow(former);
  for (const std::string& name : names) AddDrawing(drawings, name);
  drawings->Get<Grid>()->Reposition();
  drawings->FindInParents<ScrollView>()->ReturnToStart();
}

}  // namespace

// All that the build has drawn, one folder at a time.
void FillDrawings(SceneObject* page) {
  SceneObject* paper = AddBoard(page, "Folders", {-680, 20}, {460, 820});
  ScrollView* folderView = AddView(paper, "Folder list", {0, 0}, {330, 620}, ScrollMovement::Vertical);
  auto* folders = AddObject(folderView->Host(), "Folders", {0, 270})->Add<Grid>();
  folders->CellHeight = 80;
  folders->ItemsInLine = 1;

  SceneObject* slate = AddBoard(page, "Drawings", {250, 20}, {1340, 820}, "frame-slate");
  ScrollView* view = AddView(slate, "Drawing list", {0, 0}, {1200, 660}, ScrollMovement::Vertical);
  auto* drawings = AddObject(view->Host(), "Drawings", {-500, 230})->Add<Grid>();
  drawings->CellWidth = 200;
  drawings->CellHeight = 210;
  drawings->ItemsInLine = 6;

  for (const auto& [name, names] : DrawingsByFolder()) {
    Sprite* row = AddSprite(folders->Host(), "row", {0, 0}, {310, 70});
    row->SetName("Folder " + name);
    row->Host()->Add<engine::BoxCollider>();
    AddLabel(row->Host(), name.substr(name.rfind('/') + 1), {0, 2}, "Title26");
    Listener::Of(row->Host())->OnClick +=
        {drawings, [=, names = names](SceneObject*) { ShowDrawings(drawings->Host(), names); }};
    if (name == "icons") ShowDrawings(drawings->Host(), names);
  }
  folders->Reposition();
  folderView->ReturnToStart();
}

}  // namespace gallery
