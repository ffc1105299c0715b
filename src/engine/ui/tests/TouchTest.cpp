#include "engine/device/Device.h"
#include "engine/draw/Layers.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/testing/ScreenTest.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/WrapContent.h"

namespace engine::ui {

namespace {

class TouchTest : public ScreenTest {
 protected:
  Root* Screen = Root::Create("Screen");
  std::string Log;

  Widget* Make(const std::string& name, Vector2 place = {0, 0}, Vector2 size = {100, 100},
               SceneObject* parent = nullptr) {
    SceneObject* object = SceneObject::Create(name, parent ? parent : Screen->Host());
    object->SetLocalPosition({place, 0});
    auto* widget = object->Add<Widget>();
    widget->SetSize(size.x, size.y);
    object->Add<BoxCollider>();
    Listener::Of(object)->OnClick += {Nobody, [this](SceneObject* clicked) { Log += clicked->Name() + " "; }};
    return widget;
  }
  std::string TakeLog() { return std::exchange(Log, ""); }
};

TEST_F(TouchTest, TheTopmostWidgetThatAcceptsTheTouchGetsIt) {
  Widget* low = Make("low");
  Widget* high = Make("high");
  high->SetDepth(3);
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "high ");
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
  front->Host()->Get<BoxCollider>()->SetEnabled(false);
  low->SetAlpha(0);
  Click(low->Host());
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(TouchTest, AClickIsAReleaseOverTheSameObject) {
  Widget* left = Make("left", {-200, 0});
  Widget* right = Make("right", {200, 0});
  Listener::Of(left->Host())->OnPress +=
      {Nobody, [this](SceneObject*, bool pressed) { Log += pressed ? "+" : "-"; }};
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(right->Host()));
  EXPECT_EQ(TouchRouter::Get().Current()->Pressed, left->Host());
  Release();
  EXPECT_EQ(TakeLog(), "+-");

  // It may wander over the object as long as nothing there can be dragged.
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(left->Host()) + Vector2(20, 0));
  Release();
  EXPECT_EQ(TakeLog(), "+-left ");
  Listener::Of(left->Host())->OnDrag += {Nobody, [this](SceneObject*, Vector2) { Log += "drag "; }};
  Press(OnScreen(left->Host()));
  MoveTo(OnScreen(left->Host()) + Vector2(20, 0));
  Release();
  EXPECT_EQ(TakeLog(), "+drag -");

  // A long press takes the click away.
  Press(OnScreen(right->Host()));
  TouchRouter::Get().Current()->CanClick = false;
  Release();
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(TouchTest, EachFingerHasItsOwnObject) {
  Widget* left = Make("left", {-200, 0});
  Widget* right = Make("right", {200, 0});
  Press(OnScreen(left->Host()), 1);
  Press(OnScreen(right->Host()), 2);
  Release(1);
  Release(2);
  EXPECT_EQ(TakeLog(), "left right ");
}

TEST_F(TouchTest, ThingsAreDroppedOnOthers) {
  Widget* card = Make("card", {-200, 0});
  Widget* slot = Make("slot", {200, 0});
  Listener::Of(card->Host())->OnDrag += [](SceneObject*, Vector2) {};
  auto* listener = Listener::Of(slot->Host());
  listener->OnDragOver += {Nobody, [this](SceneObject*) { Log += "over "; }};
  listener->OnDrop +=
      {Nobody, [this](SceneObject*, SceneObject* dropped) { Log += "drop " + dropped->Name(); }};
  Drag(OnScreen(card->Host()), OnScreen(slot->Host()));
  EXPECT_EQ(TakeLog(), "over drop card");
}

TEST_F(TouchTest, AHandlerMayDestroyItsObject) {
  Widget* widget = Make("gone");
  auto* button = widget->Host()->Add<Button>();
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
    if (Calls.empty())
      Get<Button>()->Click();
    else
      CallAll(this, Calls);
  }
  METHODS(Component, OnClick)
};
REGISTER(Cell)

TEST_F(TouchTest, AClickOnACellBesideAButtonComesToAnEnd) {
  auto* dialog = Make("dialog", {0, 0}, {400, 400})->Host()->Add<Cell>();
  dialog->Host()->Add<Button>();
  for (std::vector<MethodCall> calls : {std::vector<MethodCall>{}, {{nullptr, "OnClick"}}}) {
    auto* cell = Make("cell", {0, 0}, {100, 100}, dialog->Host())->Host()->Add<Cell>();
    cell->Calls = calls;
    auto* button = cell->Host()->Add<Button>();
    button->Calls = {{nullptr, "OnClick"}};
    dialog->Clicks = 0;
    Click(cell->Host());
    EXPECT_GT(cell->Clicks, 0);
    EXPECT_GT(dialog->Clicks, 0) << "the call goes on to whoever is above";
    DestroyNow(cell->Host());
  }
}

TEST_F(TouchTest, ASwitchedOffButtonDoesNotClick) {
  auto* button = Make("button")->Host()->Add<Button>();
  int clicks = 0;
  button->OnClick += {Nobody, [&] { ++clicks; }};
  Click(button->Host());
  SendMessage(button->Host(), "OnClick");  // as the back key does
  EXPECT_EQ(clicks, 2);
  button->SetEnabled(false);
  Click(button->Host());
  EXPECT_EQ(clicks, 2);
  EXPECT_EQ(button->Get<Widget>()->Color(), button->DisabledColor);
  button->SetEnabled(true);
  EXPECT_EQ(button->Get<Widget>()->Color(), Color());
}

TEST_F(TouchTest, SlidersAndTogglesTakeTouches) {
  Widget* track = Make("slider", {0, 0}, {400, 40});
  auto* slider = track->Host()->Add<Slider>();
  slider->Foreground = track;
  float told = -1;
  slider->OnChange = {Nobody, [&](float value) { told = value; }};
  Vector2 middle = OnScreen(track->Host());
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
  TakeLog();
  EXPECT_EQ(TextInput::Focused(), field);
  Type(" añ國");
  PressKey(Key::Left);
  PressKey(Key::Backspace);
  Type("bcd");
  EXPECT_EQ(field->Value(), " abc國");  // white space stays, and there is no room for more
  PressKey(Key::Return);
  EXPECT_EQ(TakeLog(), "lost submit ");
  EXPECT_EQ(TextInput::Focused(), nullptr);
  field->SetValue("", TextInput::Notice::Keep);
  EXPECT_EQ(field->Label->Text(), "Name");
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
  press('V');  // in place of itself: there is room for it
  press('V');
  EXPECT_EQ(field->Value(), "國d國dañ國d");
  press('A');
  Type("x");
  EXPECT_EQ(field->Value(), "x");
}

// The back key leaves the field; only the next one closes the dialog around it.
TEST_F(TouchTest, AKeyThatAFieldUsesReachesNobodyElse) {
  class Dialog : public Component {
   public:
    int Closed = 0;
    void OnUpdate() override { Closed += Input::WentDown(Key::Escape) && !TextInput::Focused(); }
  };
  auto* before = Screen->Host()->Add<Dialog>();
  auto* field = Make("field", {0, 0}, {300, 60})->Host()->Add<TextInput>();
  field->Label = SceneObject::Create("Text", field->Host())->Add<Label>();
  auto* after = Screen->Host()->Add<Dialog>();
  Click(field->Host());
  PressKey(Key::Escape);
  EXPECT_EQ(TextInput::Focused(), nullptr);
  EXPECT_EQ(before->Closed + after->Closed, 0);
  PressKey(Key::Escape);
  EXPECT_EQ(before->Closed + after->Closed, 2);
}

class ScrollTest : public TouchTest {
 protected:
  ScrollTest() {
    ViewPanel->SetClipping(true);
    ViewPanel->SetClipRegion({0, 0}, {300, 400});
    Cells->CellHeight = 100;
    Cells->ItemsInLine = 1;
    Cells->Host()->SetLocalPosition({0, 150, 0});
    for (int i = 0; i < 20; ++i) Make("cell" + std::to_string(i), {0, 0}, {300, 100}, Cells->Host());
    Cells->Reposition();
  }
  float Y() const { return View->Host()->LocalPosition().y; }

  Panel* ViewPanel = SceneObject::Create("View", Screen->Host())->Add<Panel>();
  ScrollView* View = ViewPanel->Host()->Add<ScrollView>();
  Grid* Cells = SceneObject::Create("Cells", View->Host())->Add<Grid>();
};

TEST_F(ScrollTest, ADragScrollsAndDoesNotClick) {
  Vector2 middle = OnScreen(View->Host());
  Drag(middle, middle + Vector2(0, 100), 20);
  EXPECT_GT(Y(), 50);
  EXPECT_FLOAT_EQ(ViewPanel->ClipOffset().y, -Y());
  EXPECT_EQ(TakeLog(), "");
  Frames(200);
  Click(Vector2(middle));
  EXPECT_NE(TakeLog(), "");
  // What the clip region hides can't be touched.
  Click(Vector2(middle) + Vector2(0, 250 / Screen->PixelSizeAdjustment()));
  EXPECT_EQ(TakeLog(), "");
}

TEST_F(ScrollTest, ItComesBackInsideItsLimits) {
  int stopped = 0;
  View->OnStoppedMoving += {Nobody, [&] { ++stopped; }};
  Vector2 middle = OnScreen(View->Host());
  Drag(middle, middle - Vector2(0, 150));
  EXPECT_LT(Y(), -20);
  Frames(200);
  EXPECT_NEAR(Y(), 0, 0.1f);
  EXPECT_EQ(stopped, 1);
  View->MoveBy({0, 5000});
  View->RestrictWithinBounds();
  EXPECT_NEAR(Y(), 1600, 0.1f);
  View->ReturnToStart();
  EXPECT_NEAR(Y(), 0, 0.1f);
}

TEST_F(ScrollTest, ATapOnTheWayBackDoesNotStrandTheContent) {
  Vector2 middle = OnScreen(View->Host());
  Drag(middle, middle - Vector2(0, 150));
  Frames(2);
  Press(middle);
  float held = Y();
  Frames(10);
  EXPECT_EQ(Y(), held);
  EXPECT_LT(held, -5);
  Release();
  Frames(200);
  EXPECT_NEAR(Y(), 0, 0.1f);
}

TEST_F(ScrollTest, SpringsBringAChildIntoView) {
  bool arrived = false;
  View->SpringToShow(Cells->Host()->Child(10));
  Frames(200);
  EXPECT_NEAR(Y(), 700, 0.5f);  // as far as is needed
  View->SpringTo({0, 300, 0}, 8, {Nobody, [&] { arrived = true; }});
  Frame();
  EXPECT_LT(Y(), 700);
  View->StopSpring();
  float stopped = Y();
  Frames(30);
  EXPECT_EQ(Y(), stopped);
  EXPECT_FALSE(arrived);
}

TEST_F(ScrollTest, ABarMovesTheViewAndBack) {
  Widget* track = Make("bar", {200, 0}, {20, 400});
  auto* bar = track->Host()->Add<ScrollBar>();
  bar->Thumb = track;
  View->AttachBars(nullptr, bar);
  EXPECT_EQ(bar->Value(), 0);
  bar->SetValue(1);
  EXPECT_NEAR(Y(), 1600, 0.1f);
  View->SetProgress({0, 0.5f});
  EXPECT_NEAR(bar->Value(), 0.5f, 0.001f);
  Click(OnScreen(track->Host()) + Vector2(0, 195 / Screen->PixelSizeAdjustment()));
  EXPECT_NEAR(bar->Value(), 0, 0.001f);
}

TEST_F(ScrollTest, TheWheelMovesTheListThatRunsDown) {
  // A strip inside the list that runs sideways.
  auto* strip = SceneObject::Create("Strip", Cells->Host()->Child(1))->Add<Panel>();
  strip->SetClipping(true);
  strip->SetClipRegion({0, 0}, {300, 100});
  strip->SetDepth(1);
  auto* inner = strip->Host()->Add<ScrollView>();
  inner->Movement = ScrollMovement::Horizontal;
  Widget* item = Make("item", {0, 0}, {900, 100}, strip->Host());
  Input::MoveMouse(OnScreen(item->Host()));
  Input::TurnWheel(-1);
  Frames(60);
  EXPECT_GT(Y(), 50);
  EXPECT_EQ(inner->Host()->LocalPosition().x, 0);
}

TEST_F(ScrollTest, AnEndlessStripUsesItsChildrenAgain) {
  Destroy(Cells);
  while (Cells->Host()->ChildCount() > 6) DestroyNow(Cells->Host()->Child(6));
  auto* strip = Cells->Host()->Add<WrapContent>();
  strip->ItemSize = 100;
  strip->HighestIndex = 50;
  std::map<SceneObject*, int> shown;
  strip->OnItem += {Nobody, [&](SceneObject* child, int index) { shown[child] = index; }};
  Frame();
  for (int i = 0; i < 30; ++i) View->MoveBy({0, 100});
  Frame();
  std::set<int> indices;
  for (auto& [child, index] : shown) {
    indices.insert(index);
    EXPECT_NEAR(child->LocalPosition().y, -100.f * index, 0.1f);
  }
  EXPECT_EQ(indices.size(), 6u);
  EXPECT_TRUE(indices.contains(30));
  EXPECT_TRUE(indices.contains(33));
  for (int i = 0; i < 40; ++i) View->MoveBy({0, -100});
  for (auto& [child, index] : shown) EXPECT_LT(index, 6);
}

TEST_F(ScrollTest, AStripShowsAListOfAnyLength) {
  while (Cells->Host()->ChildCount() > 1) DestroyNow(Cells->Host()->Child(1));
  SceneObject* item = Instantiate(Cells->Host()->Child(0));
  DestroyNow(Cells->Host()->Child(0));
  Destroy(Cells);
  auto* strip = Cells->Host()->Add<WrapContent>();
  strip->ItemTemplate = item;
  std::map<SceneObject*, int> shown;
  strip->OnItem += {Nobody, [&](SceneObject* child, int index) { shown[child] = index; }};
  auto visible = [&] {
    std::set<int> indices;
    for (auto& [child, index] : shown)
      if (child->IsActive()) indices.insert(index);
    return indices;
  };
  strip->ShowItems(200);
  Frame();
  size_t children = shown.size();
  EXPECT_TRUE(visible().contains(0));
  for (int i = 0; i < 300; ++i) View->MoveBy({0, 80});
  View->RestrictWithinBounds();
  EXPECT_TRUE(visible().contains(199));

  // The items have changed: what is in view is written again, where it stands.
  std::set<int> last = visible();
  float y = Y();
  shown.clear();
  strip->ShowItems(200);
  EXPECT_EQ(visible(), last);
  EXPECT_EQ(Y(), y);

  strip->ShowItems(1);
  EXPECT_EQ(visible(), std::set{0});
  EXPECT_TRUE(View->ViewArea().Contains(View->ContentBox().Center()));
  strip->ShowItems(0);
  EXPECT_EQ(visible(), std::set<int>{});
  strip->ShowItems(3);
  EXPECT_EQ(visible(), (std::set{0, 1, 2}));
  EXPECT_EQ(shown.size(), children);
}

TEST_F(ScrollTest, AStripFollowsTheFingerAllTheWay) {
  SceneObject* strip = Cells->Host();
  while (strip->ChildCount() > 6) DestroyNow(strip->Child(6));
  Destroy(Cells);
  strip->Add<WrapContent>()->ShowItems(200);
  View->Momentum = 0;
  Frame();
  Vector2 start = OnScreen(strip->Child(2));
  Drag(start, start + Vector2(0, 500), 20);
  EXPECT_GT(Y(), 450 * Screen->PixelSizeAdjustment());
}

TEST_F(ScrollTest, ContentThatFitsStaysUnlessAllowed) {
  while (Cells->Host()->ChildCount() > 2) DestroyNow(Cells->Host()->Child(2));
  Vector2 top = OnScreen(Cells->Host()->Child(0));
  Drag(top, top - Vector2(0, 60));
  EXPECT_EQ(Y(), 0);
  EXPECT_EQ(TakeLog(), "");  // released over another object
  View->DragsOnlyIfLarger = false;
  Drag(top, top - Vector2(0, 60));
  EXPECT_LT(Y(), 0);
}

}  // namespace

}  // namespace engine::ui
