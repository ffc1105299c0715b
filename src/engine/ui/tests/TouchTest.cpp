/*
 * Plays touches, mouse moves and keys against widgets on a screen and checks who hears of them.
 * The tests lay widgets over one another or side by side, send presses, moves and releases at
 * pixel positions, and compare the log that the listeners have written. As the log is compared as
 * a whole, the order of the notices and the absence of others count too, and TakeLog empties it
 * for the next step. Offsets meant in units are divided by PixelSizeAdjustment to become pixels.
 */
#include "engine/ui/tests/TouchTest.h"
#include "engine/device/Device.h"
#include "engine/draw/Layers.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

namespace {

// The widgets lie at the same place, so a click at the position of low meets them all, and only
// the log tells who took it.
TEST_F(TouchTest, TheTopmostWidgetThatAcceptsTheTouchGetsIt) {
  Widget* low = Make("low");
  Widget* high = Make("high");
  high->SetDepth(3);
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "high ");
  // A hit check that says no doesn't swallow the touch; it falls through to the next widget below.
  high->HitChecks += [](Vector3) { return false; };
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "low ");
  high->HitChecks.Clear();
  high->SetVisible(false);
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "low ");

  Widget* front = Make("front");
  front->Host()->SetLayer(Layers::Number("Popup"));
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "front ");
  // Now nobody is left: high is invisible, front has no working collider, and low is fully
  // transparent.
  front->Host()->Get<BoxCollider>()->SetEnabled(false);
  low->SetAlpha(0);
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(TouchTest, AModelInADialogCoversTheButtonsBehindTheDialog) {
  auto* behind = SceneObject::Create("Behind", Screen->Host())->Add<Panel>();
  behind->SetDepth(1);
  // The depth 50 counts only inside its own panel; the panel's depth 1 against the dialog's 2
  // decides first.
  Make("button", {0, 0}, {100, 100}, behind->Host())->SetDepth(50);
  auto* dialog = SceneObject::Create("Dialog", Screen->Host())->Add<Panel>();
  dialog->SetDepth(2);
  SceneObject* model = SceneObject::Create("model", dialog->Host());
  // The model has no Widget, so its place among the touched things has to come from the dialog's
  // panel. It isn't built by Make either and needs its own listener for the log.
  model->Add<SpriteRenderer>();
  model->Add<BoxCollider>()->SetSize({200, 200, 1});
  Listener::Of(model)->OnClick += {Nobody, [this](SceneObject* clicked) { Log += clicked->Name() + " "; }};
  Click(model);
  EXPECT_EQ(TakeLog(), "model ");
}

TEST_F(TouchTest, AClickIsAReleaseOverTheSameObject) {
  Widget* left = Make("left", {-200, 0});
  Widget* right = Make("right", {200, 0});
  Listener::Of(left->Host())->OnPress +=
      {Nobody, [this](SceneObject*, bool pressed) { Log += pressed ? "+" : "-"; }};
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(right->Host()));
  // The finger is over right by now, but the touch still belongs to the object on which it began.
  EXPECT_EQ(TouchRouter::Get().Current()->Pressed, left->Host());
  Release();
  // The release is told to left, where the press was, and neither of the two gets a click.
  EXPECT_EQ(TakeLog(), "+-");

  // It may wander over the object as long as nothing there can be dragged.
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(left->Host()) + Vector2(20, 0));
  Release();
  EXPECT_EQ(TakeLog(), "+-left ");
  // From here on someone listens to OnDrag, so the same 20 pixels that still gave a click above
  // become a drag and cost the click.
  Listener::Of(left->Host())->OnDrag += {Nobody, [this](SceneObject*, Vector2) { Log += "drag "; }};
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(left->Host()) + Vector2(20, 0));
  Release();
  EXPECT_EQ(TakeLog(), "+drag -");

  // A long press takes the click away.
  Press(OnScreen(right->Host()));
  // CanClick is cleared between press and release, in place of waiting for a long press. Nobody
  // listens to OnPress on right, so the log stays empty.
  TouchRouter::Get().Current()->CanClick = false;
  Release();
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(TouchTest, EachFingerHasItsOwnObject) {
  Widget* left = Make("left", {-200, 0});
  Widget* right = Make("right", {200, 0});
  // Both fingers are down at the same time before the first one lifts; with one shared pressed
  // object the second press would take the click from left.
  Press(OnScreen(left->Host()), 1);
  Press(OnScreen(right->Host()), 2);
  Release(1);
  Release(2);
  EXPECT_EQ(TakeLog(), "left right ");
}

TEST_F(TouchTest, ThingsAreDroppedOnOthers) {
  Widget* card = Make("card", {-200, 0});
  Widget* slot = Make("slot", {200, 0});
  // The handler does nothing, but without a listener for OnDrag the card couldn't be dragged and
  // the slot would hear nothing.
  Listener::Of(card->Host())->OnDrag += [](SceneObject*, Vector2) {};
  auto* listener = Listener::Of(slot->Host());
  listener->OnDragOver += {Nobody, [this](SceneObject*) { Log += "over "; }};
  listener->OnDrop +=
      {Nobody, [this](SceneObject*, SceneObject* dropped) { Log += "drop " + dropped->Name(); }};
  Drag(OnScreen(card->Host()), OnScreen(slot->Host()));
  // The whole log is compared: one notice on the way in, one drop, and no click for either widget.
  EXPECT_EQ(TakeLog(), "over drop card");
}

TEST_F(TouchTest, AHandlerMayDestroyItsObject) {
  Widget* widget = Make("gone");
  auto* button = widget->Host()->Add<Button>();
  // The button is destroyed in the middle of its own click. The frames that follow give later
  // steps the chance to stumble over the dead object.
  button->OnClick += {Nobody, [&] { DestroyNow(widget->Host()); }};
  Click(widget->Host());
  Frames(3);
  EXPECT_EQ(World::FindObject("gone"), nullptr);
}

// Hands its click on: to the button beside it, or to those above as content has it.
class Cell : public Component {
 public:
  int Clicks = 0;
  std::vector<MethodCall> Calls;
  void OnClick() {
    ++Clicks;
    // Without Calls the click goes to the button on the same object, whose own call may name
    // OnClick and so come straight back here.
    if (Calls.empty())
      Get<Button>()->Click();
    else
      CallAll(this, Calls);
  }
  METHODS(Component, OnClick)
};
REGISTER(Cell)

TEST_F(TouchTest, AClickOnACellBesideAButtonComesToAnEnd) {
  // The dialog's cell has no Calls and its button has none either, so the chain ends here once it
  // has come this far.
  auto* dialog = Make("dialog", {0, 0}, {400, 400})->Host()->Add<Cell>();
  dialog->Host()->Add<Button>();
  // The first round runs in a circle between cell and button, the second sends the click upwards
  // from the cell itself. Both have to end and to reach the dialog.
  for (std::vector<MethodCall> calls : {std::vector<MethodCall>{}, {{nullptr, "OnClick"}}}) {
    auto* cell = Make("cell", {0, 0}, {100, 100}, dialog->Host())->Host()->Add<Cell>();
    cell->Calls = calls;
    auto* button = cell->Host()->Add<Button>();
    // A null target names no object, so the method is looked for by its name, from the button's
    // object upwards.
    button->Calls = {{nullptr, "OnClick"}};
    dialog->Clicks = 0;
    Click(cell->Host());
    // Only more than zero is asked for, as the way through button and cell may pass a counter more
    // than once.
    EXPECT_GT(cell->Clicks, 0);
    EXPECT_GT(dialog->Clicks, 0) << "the call goes on to whoever is above";
    // Otherwise this cell would still lie at the same place in the second round.
    DestroyNow(cell->Host());
  }
}

TEST_F(TouchTest, ATapThatJustMissesAButtonCounts) {
  Widget* dialog = Make("dialog", {0, 0}, {600, 600});
  // Without its listener the dialog is mere background: it lies under the tap but doesn't want it,
  // so a button nearby may have it.
  Listener::Of(dialog->Host())->Clear();
  Make("button")->Host()->Add<Button>();
  // The button reaches to 50. A tap at 60 misses it by 10 units and still counts, one at 90 misses
  // it by 40 and doesn't. The marks only give positions, so their colliders are switched off.
  Widget* near = Make("near", {60, 0}, {1, 1});
  Widget* far = Make("far", {90, 0}, {1, 1});
  for (Widget* mark : {near, far}) mark->Host()->Get<BoxCollider>()->SetEnabled(false);

  Click(near->Host());
  EXPECT_EQ(TakeLog(), "button ");
  Click(far->Host());
  EXPECT_EQ(TakeLog(), "");

  // Who takes taps himself keeps them, and nothing reaches a button through what covers it.
  Make("neighbour", {60, 0}, {18, 100});
  Click(near->Host());
  EXPECT_EQ(TakeLog(), "neighbour ");
  Widget* cover = Make("cover", {0, 0}, {600, 600});
  cover->SetDepth(5);
  // The cover listens to nothing, just like the dialog, but it lies above the button and so keeps
  // the tap from it.
  Listener::Of(cover->Host())->Clear();
  Click(near->Host());
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(TouchTest, ASwitchedOffButtonDoesNotClick) {
  auto* button = Make("button")->Host()->Add<Button>();
  button->OnClick += {Nobody, [&] {
                        Log += "clicked ";
                        button->SetEnabled(false);  // so that nobody buys twice
                      }};
  Click(button->Host());
  // The button's own OnClick comes before the listener's, and switching the button off in between
  // doesn't take the rest of this click away.
  EXPECT_EQ(TakeLog(), "clicked button ");
  Click(button->Host());
  SendMessage(button->Host(), "OnClick");  // as the back key does
  EXPECT_EQ(TakeLog(), "");
  button->SetEnabled(true);
  SendMessage(button->Host(), "OnClick");
  EXPECT_EQ(TakeLog(), "clicked button ");
}

// Gives the tests a white button of 300 by 80 units that logs its clicks. The members are set up
// before the constructor's body runs, Face before Under, and must stay in that order because Under
// is added to the object of Face.
class ButtonTest : public TouchTest {
 protected:
  ButtonTest() {
    Face->SetTexture(Texture::White());
    Face->SetSize(300, 80);
    Face->Host()->Add<BoxCollider>();
    Under->OnClick += {Nobody, [this] { Log += "clicked "; }};
  }
  // Ten frames let the change of colour come to rest; then the colour is read from the built
  // geometry, so it is the one really drawn.
  Color32 Shown() {
    Frames(10);
    return Face->Drawn().Geometry.Vertices[0].Color;
  }
  Image* Face = SceneObject::Create("button", Screen->Host())->Add<Image>();
  Button* Under = Face->Host()->Add<Button>();
};

TEST_F(ButtonTest, ItShrinksButStaysUnderTheFinger) {
  // Half of the width is 150, so 147 is just inside. Once the picture shrinks below 0.98 of its
  // size, its edge has drawn back from the finger, and the release must still click.
  Vector2 edge = OnScreen(Face->Host()) + Vector2(147, 0) / Screen->PixelSizeAdjustment();
  Press(edge);
  Frames(10);
  EXPECT_NEAR(Face->Host()->LocalScale().x, Under->PressedScale, 0.001f);
  Release();
  EXPECT_EQ(TakeLog(), "clicked ");
}

TEST_F(ButtonTest, DraggedOffItIsNotPressedAnyMore) {
  Vector2 middle = OnScreen(Face->Host());
  Press(middle);
  Color32 pressed = Shown();
  EXPECT_EQ(pressed, Under->PressedColor.ToBytes());
  // The button reaches only 40 units above its middle, so 300 pixels are well outside. The finger
  // stays down, and coming back restores both the pressed colour and the click.
  MoveTo(middle + Vector2(0, 300));
  EXPECT_EQ(Shown(), Color32());
  MoveTo(middle);
  EXPECT_EQ(Shown(), pressed);
  Release();
  EXPECT_EQ(Shown(), Color32());
  EXPECT_EQ(TakeLog(), "clicked ");
}

TEST_F(ButtonTest, ItLeavesWhatOthersChange) {
  Press(OnScreen(Face->Host()));
  Frames(10);
  // While the button is held, other code sets a colour and a scale. The release must not put back
  // what the button remembers from before the press.
  Face->SetColor({1, 0, 0, 0.5f});
  TweenScale::Begin(Face->Host(), 0.2f, {2, 2, 1});
  Frames(30);
  Release();
  EXPECT_EQ(Shown(), (Color32{255, 0, 0, 128}));
  EXPECT_TRUE(Approximately(Face->Host()->LocalScale(), {2, 2, 1}));
  // The same for switching off and on: green, set in between, has to survive.
  Under->SetEnabled(false);
  Face->SetColor({0, 1, 0});
  Under->SetEnabled(true);
  EXPECT_EQ(Shown(), (Color32{0, 255, 0, 255}));
}

// As a tutorial does it: all is covered, and an empty copy of one button's touch area lies above the cover.
TEST_F(ButtonTest, OnlyWhatIsLiftedAboveTheCoverTakesTouches) {
  Widget* cover = Make("cover", {0, 0}, {2000, 2000});
  cover->SetDepth(7);
  cover->Host()->SetLayer(Layers::Number("GlassPane"));
  Listener::Of(Face->Host())->OnPress +=
      {Nobody, [this](SceneObject*, bool isPressed) { Log += isPressed ? "+" : "-"; }};
  Listener::Of(Face->Host())->OnClick += {Nobody, [this](SceneObject*) { Log += "heard "; }};
  Vector2 edge = OnScreen(Face->Host()) + Vector2(140, 30) / Screen->PixelSizeAdjustment();
  // The cover is on a higher layer than the button, so it takes the click although the button lies
  // right under the finger.
  Click(edge);
  EXPECT_EQ(TakeLog(), "cover ");

  SceneObject* copy = SceneObject::Create("copy", Screen->Host());
  copy->SetLayer(Layers::Number("GlassPane"));
  copy->Add<BoxCollider>()->SetSize(Face->Get<BoxCollider>()->Size());
  // The copy has only a collider. Its Forwarder hands press, release and click on to the real
  // button, so the log reads as if that one had been touched.
  copy->Add<Forwarder>()->Target = Face->Host();
  Click(edge);
  EXPECT_EQ(TakeLog(), "+-clicked heard ");
}

TEST_F(TouchTest, SlidersAndTogglesTakeTouches) {
  Widget* track = Make("slider", {0, 0}, {400, 40});
  auto* slider = track->Host()->Add<Slider>();
  slider->Foreground = track;
  float told = -1;
  slider->OnChange = {Nobody, [&](float value) { told = value; }};
  Vector2 middle = OnScreen(track->Host());
  // The track reaches from -200 to 200; 100 units right of the middle are 300 of 400, or 0.75.
  Drag(middle, middle + Vector2(100 / Screen->PixelSizeAdjustment(), 0));
  EXPECT_NEAR(told, 0.75f, 0.01f);

  auto* toggle = Make("toggle", {0, 200})->Host()->Add<Toggle>();
  std::vector<bool> values;
  toggle->OnChange += {Nobody, [&](bool value) { values.push_back(value); }};
  Click(toggle->Host());
  Click(toggle->Host());
  EXPECT_EQ(values, (std::vector{true, false}));
}

TEST_F(TouchTest, AFieldTakesWhatIsTyped) {
  auto* field = Make("field", {0, 0}, {300, 60})->Host()->Add<TextInput>();
  field->Label = SceneObject::Create("Text", field->Host())->Add<Label>();
  field->Placeholder = "Name";
  field->CharacterLimit = 5;
  field->OnFocusLost += {Nobody, [this] { Log += "lost "; }};
  field->OnSubmit += {Nobody, [this] { Log += "submit "; }};
  Type("x");
  EXPECT_EQ(field->Value(), "");
  Click(field->Host());
  // Drops the entry of the click itself, which Make's listener has logged, so that only the
  // notices of the field remain.
  TakeLog();
  EXPECT_EQ(TextInput::Focused(), field);
  // Left steps over the last character and Backspace removes the ñ, each as a whole character and
  // not as a byte. That leaves three; b and c fill the five places, and d finds none.
  Type(" añ國");
  PressKey(Key::Left);
  PressKey(Key::Backspace);
  Type("bcd");
  EXPECT_EQ(field->Value(), " abc國");  // white space stays, and there is no room for more
  PressKey(Key::Return);
  EXPECT_EQ(TakeLog(), "lost submit ");
  EXPECT_EQ(TextInput::Focused(), nullptr);
  // An empty value shows the placeholder in the label, while Value itself stays empty.
  field->SetValue("", TextInput::Notice::Keep);
  EXPECT_EQ(field->Label->Text(), "Name");
}

TEST_F(TouchTest, ANewNameReplacesTheOldOne) {
  auto* field = Make("field", {0, 0}, {300, 60})->Host()->Add<TextInput>();
  field->Label = SceneObject::Create("Text", field->Host())->Add<Label>();
  field->StartsAnew = true;
  field->SetValue("Greenhorn");
  Click(field->Host());
  // After the first tap the typed text replaces the whole old name instead of being added to it.
  Type("Mara");
  EXPECT_EQ(field->Value(), "Mara");
  Click(field->Host());  // the second tap corrects a letter
  PressKey(Key::End);
  Type("h");
  EXPECT_EQ(field->Value(), "Marah");
}

TEST_F(TouchTest, AFieldCopiesAndPastes) {
  Device::RecordForTest();
  auto* field = Make("field", {0, 0}, {300, 60})->Host()->Add<TextInput>();
  field->Label = SceneObject::Create("Text", field->Host())->Add<Label>();
  field->CharacterLimit = 8;
  auto press = [this](char letter) { PressKey({.Key = Key(letter), .WithControl = true}); };
  Click(field->Host());
  Type("añ國d");
  press('C');  // nothing is selected
  EXPECT_EQ(Device::Clipboard(), "");
  // Two steps to the left with shift select the last two characters, which the cut then moves to
  // the clipboard.
  PressKey({.Key = Key::Left, .WithShift = true});
  PressKey({.Key = Key::Left, .WithShift = true});
  press('X');
  EXPECT_EQ(Device::Clipboard(), "國d");
  EXPECT_EQ(field->Value(), "añ");
  PressKey(Key::Home);
  press('V');
  press('V');
  EXPECT_EQ(field->Value(), "國d國dañ");
  press('A');
  press('C');
  // The field holds six of eight characters. Pasting six over the selected six still fits, as the
  // selection makes room first; the next paste has two places left and adds only the first two
  // characters.
  press('V');  // in place of itself: there is room for it
  press('V');
  EXPECT_EQ(field->Value(), "國d國dañ國d");
  press('A');
  // The line break in the middle becomes one space, though it has two characters, and the one at
  // the end is dropped.
  Device::CopyToClipboard("a\r\nb\n");
  press('V');
  EXPECT_EQ(field->Value(), "a b");
}

// The back key leaves the field or closes the list; only the next one closes the dialog around it.
TEST_F(TouchTest, AKeyThatIsUsedReachesNobodyElse) {
  // Stands for any other code that asks for the key in its update: it counts the frames in which
  // Escape still counts as pressed down.
  class Dialog : public Component {
   public:
    int Closed = 0;
    void OnUpdate() override { Closed += Input::WentDown(Key::Escape); }
  };
  auto* dialog = Screen->Host()->Add<Dialog>();
  auto* field = Make("field", {0, 200}, {300, 60})->Host()->Add<TextInput>();
  field->Label = SceneObject::Create("Text", field->Host())->Add<Label>();
  Click(field->Host());
  PressKey(Key::Escape);
  EXPECT_EQ(TextInput::Focused(), nullptr);
  auto* list = Make("list", {0, 0}, {300, 60})->Host()->Add<PopupList>();
  list->Items = {"a", "b"};
  Click(list->Host());
  // A press on an item that is released elsewhere neither chooses it nor closes the list, so the
  // list is still there to use the next Escape.
  Press(OnScreen(list->Host()->Child(0)->Child(1)));  // one of its items, but lets go beside it
  MoveTo({5, 5});
  Release();
  EXPECT_TRUE(list->IsOpen());
  PressKey(Key::Escape);
  EXPECT_FALSE(list->IsOpen());
  EXPECT_EQ(dialog->Closed, 0);
  PressKey(Key::Escape);
  EXPECT_EQ(dialog->Closed, 1);

  Click(list->Host());
  list->Host()->SetActive(false);  // who is hidden uses none
  PressKey(Key::Escape);
  EXPECT_EQ(dialog->Closed, 2);
  // After this call not even the dialog sees the key, so its count stays at 2.
  TouchRouter::Get().IgnoreInput();
  PressKey(Key::Escape);
  EXPECT_EQ(dialog->Closed, 2);
}

TEST_F(TouchTest, AListOpensWhereThereIsRoomAndMarksWhatIsPointedAt) {
  // The name is set although no such picture exists. The sprites keep the name all the same, and
  // that is what marked() looks for.
  ExpectError("the picture 'Mark'");
  // At 0 there is room below the box and the list opens downwards; at -500 it has to open upwards.
  // The check of the third item's height covers both cases.
  for (float y : {0.f, -500.f}) {
    SceneObject* box = SceneObject::Create("list", Screen->Host());
    box->SetLocalPosition({0, y, 0});
    auto* background = box->Add<Sprite>();
    background->SetSize(300, 60);
    auto* list = box->Add<PopupList>();
    list->Items = {"a", "b/c", "d"};
    list->HighlightSprite = "Mark";
    list->SetValue("b/c");
    list->Open();
    SceneObject* items = box->Child(0);
    auto marked = [&] {
      std::string names;
      for (SceneObject* item : items->Children())
        if (item->Get<Sprite>()->SpriteName() == "Mark") names += item->Name();
      return names;
    };
    EXPECT_EQ(marked(), "b/c");
    // The mouse only moves, without a press: pointing alone moves the mark from the chosen item to
    // this one.
    Input::MoveMouse(OnScreen(items->Child(2)));
    Frames(2);
    EXPECT_EQ(marked(), "d");
    EXPECT_EQ(items->Child(2)->Position().y > box->Position().y, y < 0);
    Click(items->Child(2));
    EXPECT_EQ(list->Value(), "d");
  }
}

}  // namespace

}  // namespace engine::ui
