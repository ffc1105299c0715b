#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/ui/Toggle.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

enum Column { AtRest, Hovered, Pressed, Off, Chosen };

float X(Column column) {
  return static_cast<float>(column - Pressed) * 145;
}

// The same button at rest, under the mouse, under a finger and switched off.
void AddButtons(SceneObject* paper, const std::string& style, float y, Vector2 size, const char* text = "") {
  auto add = [&](Column column) { return AddButton(paper, text, {X(column), y}, style, size); };
  add(AtRest);
  Button* hovered = add(Hovered);
  hovered->Get<Sprite>()->SetStandIn(hovered->HoverSprite);
  hovered->Host()->SetLocalScale(engine::Vector3(hovered->HoverScale));
  Button* pressed = add(Pressed);
  pressed->Get<Sprite>()->SetStandIn(pressed->PressedSprite);
  pressed->Text->Host()->SetLocalPosition(pressed->Text->Host()->LocalPosition() -
                                          engine::Vector3(0, pressed->PressedDepth, 0));
  add(Off)->SetEnabled(false);
}

void AddToggle(SceneObject* paper, const char* name, float y) {
  for (Column column : {AtRest, Chosen}) {
    SceneObject* toggle = engine::Instantiate(name, paper);
    toggle->SetLocalPosition({X(column), y, 0});
    toggle->Get<Toggle>()->SetValue(column == Chosen);
  }
}

void FillButtons(SceneObject* paper) {
  for (auto [column, name] : {std::pair{AtRest, "At rest"},
                              {Hovered, "Hovered"},
                              {Pressed, "Pressed"},
                              {Off, "Off"},
                              {Chosen, "Chosen"}})
    AddLabel(paper, name, {X(column), 290}, "Bold26Plain");
  AddButtons(paper, "button-main", 226, {136, 76}, "Go");
  AddButtons(paper, "button-normal", 144, {136, 76}, "Go");
  AddButtons(paper, "button-danger", 62, {136, 76}, "Go");
  AddButtons(paper, "button-small", -18, {72, 74});
  AddSprite(paper, "button-small-chosen", {X(Chosen), -18}, {72, 74});
  AddButtons(paper, "button-close", -96, {66, 68});
  AddSprite(paper, "tab-idle", {X(AtRest), -170}, {136, 62});
  AddSprite(paper, "tab-active", {X(Chosen), -170}, {136, 62});
  AddToggle(paper, "UI/Toggle", -240);
  AddToggle(paper, "UI/Check", -308);
}

}  // namespace

// What no screen shows at once. The things are in a template of their own.
void FillStates(SceneObject* page) {
  FillButtons(AddBoard(page, "Buttons", {-470, 20}, {880, 820}));
  engine::Instantiate("gallery/Things", AddBoard(page, "Things", {460, 20}, {940, 820}, "frame-slate"));
}

}  // namespace gallery
