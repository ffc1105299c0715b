#include "engine/core/Format.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

void FillButtons(SceneObject* frame) {
  Label* count = AddLabel(frame, "Not clicked yet", {0, -385}, 30, colors::Quiet);
  int clicks = 0;
  struct {
    const char* Text;
    Color Tint;
  } buttons[] = {
      {"Fight", colors::Gold}, {"Heroes", colors::Blue}, {"Claim", colors::Green}, {"Leave", colors::Red}};
  float y = 270;
  for (const auto& button : buttons) {
    AddButton(frame, button.Text, {0, y}, {400, 116}, button.Tint)->OnClick +=
        {count, [=]() mutable { count->SetText(engine::Format("{0}: {1}", button.Text, ++clicks)); }};
    y -= 130;
  }
  Button* off = AddButton(frame, "Locked", {0, y}, {400, 116}, colors::Violet);
  off->SetEnabled(false);
}

void AddToggle(SceneObject* frame, const std::string& text, float y, bool value) {
  AddLeftLabel(frame, text, {-230, y}, 34);
  Sprite* box = AddSprite(frame, "Field", {205, y}, {70, 70});
  box->SetName(text);
  box->Host()->Add<engine::BoxCollider>();
  auto* toggle = box->Host()->Add<Toggle>();
  toggle->Mark = AddSprite(box->Host(), "Check", {0, 0});
  toggle->Mark->SetAlpha(0);
  toggle->SetValue(value);
}

void FillChoices(SceneObject* frame) {
  AddToggle(frame, "Music", 270, true);
  AddToggle(frame, "Sound", 180, true);
  AddToggle(frame, "Messages", 90, false);

  AddLeftLabel(frame, "Name", {-230, 0}, 28, colors::Quiet);
  Sprite* field = AddSprite(frame, "Field", {0, -60}, {470, 76});
  field->SetName("Name field");
  field->Host()->Add<engine::BoxCollider>();
  auto* input = field->Host()->Add<TextInput>();
  input->Label = AddLeftLabel(field->Host(), "", {-210, 0}, 34);
  input->Placeholder = "Type your name";
  input->CharacterLimit = 24;
  input->OnCreate();

  AddLeftLabel(frame, "Language", {-230, -140}, 28, colors::Quiet);
  Sprite* box = AddSprite(frame, "Field", {0, -200}, {470, 76});
  box->SetName("Language list");
  box->Host()->Add<engine::BoxCollider>();
  AddSprite(box->Host(), "Arrow", {200, 0});
  auto* list = box->Host()->Add<PopupList>();
  list->Label = AddLabel(box->Host(), "", {0, 0}, 34);
  list->Items = {"English", "Русский", "日本語"};
  list->BackgroundSprite = "Panel";
  list->HighlightSprite = "Card";
  list->SetValue("English");
}

ProgressBar* AddBar(SceneObject* frame, const std::string& text, float y, Color color, float value) {
  AddLeftLabel(frame, text, {-230, y + 46}, 28, colors::Quiet);
  Sprite* back = AddSprite(frame, "BarBack", {0, y}, {470, 44});
  auto* bar = back->Host()->Add<ProgressBar>();
  bar->Background = back;
  bar->Foreground = AddSprite(back->Host(), "Bar", {0, 0}, {470, 44}, color);
  bar->SetValue(value);
  return bar;
}

void FillBars(SceneObject* frame) {
  ProgressBar* health = AddBar(frame, "Health", 240, colors::Green, 0.8f);
  AddBar(frame, "Energy", 120, colors::Blue, 0.35f);
  AddBar(frame, "Experience", 0, colors::Gold, 0.04f);

  Label* text = AddLeftLabel(frame, "", {-230, -84}, 28, colors::Quiet);
  Sprite* back = AddSprite(frame, "BarBack", {0, -140}, {470, 44});
  back->SetName("Slider");
  back->Host()->Add<engine::BoxCollider>()->Size = {500, 80, 0};
  auto* slider = back->Host()->Add<Slider>();
  slider->Foreground = AddSprite(back->Host(), "Bar", {0, 0}, {470, 44}, colors::Violet);
  slider->Thumb = AddSprite(back->Host(), "Knob", {0, 0}, {76, 76})->Host();
  slider->OnChange = {text, [=](float value) {
                        text->SetText(engine::Format("Volume {0:0} %", value * 100));
                        health->SetValue(value);
                      }};
  slider->SetValue(0.65f);

  for (int i = 0; i < 5; ++i)
    AddSprite(frame, "Star", {-160.f + 80 * i, -270}, {76, 76}, i < 3 ? Color() : Color(0.3f, 0.34f, 0.45f));
  AddLabel(frame, "3 of 5 stars", {0, -340}, 28, colors::Quiet);
}

}  // namespace

void FillControls(SceneObject* page) {
  FillButtons(AddFrame(page, "Buttons", {-575, 0}, {540, 900}));
  FillChoices(AddFrame(page, "Choices", {0, 0}, {560, 900}));
  FillBars(AddFrame(page, "Bars", {575, 0}, {540, 900}));
}

}  // namespace gallery
