#include "engine/core/Format.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Layout.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

// A list that runs sideways inside one that runs down.
void AddShelf(SceneObject* shelves, int number) {
  const char* const titles[] = {"New heroes", "Offers of the day", "Your collection", "Season rewards",
                                "Guild shop"};
  const Color tints[] = {colors::Blue, colors::Gold, colors::Green, colors::Violet, colors::Red};
  SceneObject* shelf = AddObject(shelves, "Shelf");
  AddSprite(shelf, "Card", {0, 0}, {1600, 300});
  AddLeftLabel(shelf, titles[number % 5], {-770, 115}, 34, colors::Title)->SetBold(true);
  ScrollView* view =
      AddView(shelf, engine::Format("Shelf {0}", number), {0, -30}, {1560, 220}, ScrollMovement::Horizontal);
  auto* items = AddObject(view->Host(), "Items", {-660, 0})->Add<Grid>();
  items->CellWidth = 230;
  for (int i = 0; i < 14; ++i) {
    Sprite* item =
        AddSprite(items->Host(), "Tab", {0, 0}, {214, 200}, tints[number % 5] * Color(0.4f, 0.4f, 0.45f));
    item->Host()->Add<engine::BoxCollider>();
    AddSprite(item->Host(), "Hero" + std::to_string((i + number) % 6), {0, 22}, {130, 130});
    AddSprite(item->Host(), i % 3 ? "Gold" : "Gem", {-48, -68}, {40, 40});
    AddLeftLabel(item->Host(), engine::Format("{0:n0}", i % 3 ? 450 * (i + 1) : 10 * (i + 2)), {-20, -68},
                 28);
  }
  items->Reposition();
}

}  // namespace

void FillPanels(SceneObject* page) {
  SceneObject* frame = AddFrame(page, "Lists inside a list", {0, 0}, {1680, 900});
  ScrollView* view = AddView(frame, "Shelves", {0, -35}, {1640, 780}, ScrollMovement::Vertical);
  auto* shelves = AddObject(view->Host(), "Shelves", {0, 220})->Add<Grid>();
  shelves->CellHeight = 320;
  shelves->ItemsInLine = 1;
  for (int i = 0; i < 8; ++i) AddShelf(shelves->Host(), i);
  shelves->Reposition();
  view->ReturnToStart();
}

}  // namespace gallery
