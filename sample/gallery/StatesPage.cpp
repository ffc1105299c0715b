#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

constexpr float Left = -560, BetweenColumns = 320;

// The same button at rest, under the mouse, under a finger and switched off.
void AddButtons(SceneObject* page, const std::string& style, float y, Vector2 size) {
  auto add = [&](int column, const char* text) {
    return AddButton(page, size.x > 100 ? text : "", {Left + BetweenColumns * column, y}, style, size);
  };
  add(0, "At rest");
  Button* hovered = add(1, "Hovered");
  hovered->Get<Sprite>()->SetStandIn(hovered->HoverSprite);
  hovered->Host()->SetLocalScale(engine::Vector3(hovered->HoverScale));
  Button* pressed = add(2, "Pressed");
  pressed->Get<Sprite>()->SetStandIn(pressed->PressedSprite);
  pressed->Text->Host()->SetLocalPosition(pressed->Text->Host()->LocalPosition() -
                                          engine::Vector3(0, pressed->PressedDepth, 0));
  add(3, "Off")->SetEnabled(false);
}

void AddToggles(SceneObject* page, const char* name, float x) {
  for (bool isOn : {false, true}) {
    SceneObject* toggle = engine::Instantiate(name, page);
    toggle->SetLocalPosition({x, isOn ? -250 : -330, 0});
    toggle->Get<Toggle>()->SetValue(isOn);
  }
}

}  // namespace

void FillStates(SceneObject* page) {
  AddButtons(page, "button-main", 440, {300, 108});
  AddButtons(page, "button-normal", 310, {280, 96});
  AddButtons(page, "button-danger", 190, {280, 96});
  AddButtons(page, "button-small", 70, {88, 90});
  AddButtons(page, "button-close", -50, {84, 86});

  AddToggles(page, "UI/Toggle", Left);
  AddToggles(page, "UI/Check", Left + 180);
  float x = Left + 420;
  for (const char* image : {"tab-idle", "tab-active"}) {
    AddSprite(page, image, {x, -250}, {196, 74});
    x += 200;
  }
  x = Left + 370;
  for (const char* image : {"frame-item-common", "frame-item-rare", "frame-item-epic", "frame-item-mascot",
                            "frame-item-chosen", "frame-item-empty"}) {
    AddSprite(page, image, {x, -370}, {120, 120});
    x += 136;
  }
}

}  // namespace gallery
