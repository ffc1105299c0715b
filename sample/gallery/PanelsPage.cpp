#include "engine/core/Format.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Layout.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

constexpr struct {
  const char* Title;
  const char* Items[6];
} Shelves[] = {
    {"Useful",
     {"item-ferry-token", "item-key", "item-candles", "item-earmuffs", "item-gold-watch", "item-oats"}},
    {"Warm", {"item-stew", "gear-scarf", "item-slippers", "item-tiny-lantern", "item-smoker", "item-purse"}},
    {"Old",
     {"relic-anchor", "relic-old-cheese", "relic-tooth", "relic-teacup", "relic-snow-globe",
      "relic-metronome"}},
    {"For wearing",
     {"gear-umbrella", "gear-spectacles", "gear-doorbell", "gear-window-box", "gear-button", "gear-whistle"}},
    {"Bright",
     {"item-star-splinter", "item-glass-pear", "item-bluebell", "item-poppy", "item-medal", "item-laurel"}},
};

// A list that runs sideways inside one that runs down.
void AddShelf(SceneObject* shelves, int number) {
  const auto& content = Shelves[number % std::size(Shelves)];
  SceneObject* shelf = AddObject(shelves, "Shelf");
  AddSprite(shelf, "row", {0, 0}, {1600, 290});
  AddLeftLabel(shelf, content.Title, {-770, 108}, "Title36");
  ScrollView* view =
      AddView(shelf, engine::Format("Shelf {0}", number), {0, -26}, {1560, 210}, ScrollMovement::Horizontal);
  auto* items = AddObject(view->Host(), "Items", {-660, 0})->Add<Grid>();
  items->CellWidth = 200;
  const char* const frames[] = {"frame-item-common", "frame-item-rare", "frame-item-epic"};
  for (int i = 0; i < 14; ++i) {
    SceneObject* item = AddSprite(items->Host(), frames[i * 7 % 3], {0, 12}, {150, 150})->Host();
    item->Add<engine::BoxCollider>();
    AddSprite(item, content.Items[(i + number) % 6], {0, 0}, {110, 110});
    SceneObject* price = AddSprite(item, "plaque", {0, -78}, {130, 44})->Host();
    AddSprite(price, i % 3 ? "icon-gold" : "icon-gems", {-42, 0}, {40, 40});
    AddLeftLabel(price, engine::Format("{0:n0}", i % 3 ? 450 * (i + 1) : 10 * (i + 2)), {-18, 0}, "Number");
  }
  items->Reposition();
}

}  // namespace

void FillPanels(SceneObject* page) {
  SceneObject* slate = AddBoard(page, "Lists inside a list", {0, 20}, {1800, 820}, "frame-slate");
  ScrollView* view = AddView(slate, "Shelves", {0, 0}, {1660, 660}, ScrollMovement::Vertical);
  auto* shelves = AddObject(view->Host(), "Shelves", {0, 180})->Add<Grid>();
  shelves->CellHeight = 306;
  shelves->ItemsInLine = 1;
  for (int i = 0; i < 8; ++i) AddShelf(shelves->Host(), i);
  shelves->Reposition();
  view->ReturnToStart();
}

}  // namespace gallery
