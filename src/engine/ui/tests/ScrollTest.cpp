/*
 * Tests scroll views and what works with them: springs, bars, the wheel, centring, and strips that
 * use their children again. The fixture builds a view with a grid of twenty cells, and tests that
 * need other content destroy cells or the grid first. Input is played in and frames are run, then
 * positions are compared with what the sizes give. Cells that are clicked show up in the log, so
 * an empty log means that no click got through.
 */
#include "engine/scene/Template.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/WrapContent.h"
#include "engine/ui/tests/TouchTest.h"

namespace engine::ui {

namespace {

// The view is 400 high and the cells are 20 * 100 = 2000, so 1600 is the furthest the content can
// scroll. Several tests rest on this number. The members are built in the order in which they are
// declared, and each hangs on the one before.
class ScrollTest : public TouchTest {
 protected:
  ScrollTest() {
    ViewPanel->SetClipping(true);
    ViewPanel->SetClipRegion({0, 0}, {300, 400});
    Cells->CellHeight = 100;
    Cells->ItemsInLine = 1;
    // The grid's position is the middle of its first cell. At 150 the upper edge of that cell is
    // at 200, just at the top of a view that reaches from -200 to 200.
    Cells->Host()->SetLocalPosition({0, 150, 0});
    for (int i = 0; i < 20; ++i) Make("cell" + std::to_string(i), {0, 0}, {300, 100}, Cells->Host());
    Cells->Reposition();
  }
  // Grows as the content moves up, that is, as the list is scrolled towards its end.
  float Y() const { return View->Host()->LocalPosition().y; }

  Panel* ViewPanel = SceneObject::Create("View", Screen->Host())->Add<Panel>();
  ScrollView* View = ViewPanel->Host()->Add<ScrollView>();
  Grid* Cells = SceneObject::Create("Cells", View->Host())->Add<Grid>();
};

TEST_F(ScrollTest, ADragScrollsAndDoesNotClick) {
  Vector2 middle = OnScreen(View->Host());
  Drag(middle, middle + Vector2(0, 100), 20);
  EXPECT_GT(Y(), 50);
  // The clip region moves against the object, so the window stays in place while the content
  // passes behind it.
  EXPECT_FLOAT_EQ(ViewPanel->ClipOffset().y, -Y());
  EXPECT_EQ(TakeLog(), "");
  // Lets the movement run out, so that the next press is a plain click and doesn't catch a moving
  // list.
  Frames(200);
  Click(Vector2(middle));
  EXPECT_NE(TakeLog(), "");
  // What the clip region hides can't be touched.
  Click(Vector2(middle) + Vector2(0, 250 / Screen->PixelSizeAdjustment()));
  EXPECT_EQ(TakeLog(), "");
}

// Dragging down at the beginning pulls the content past its limit. It must spring back to 0 and
// tell of the stop once. At the other end a move of 5000 is cut to 2000 - 400 = 1600.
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
  // Also while its window is hidden.
  View->MoveBy({0, 500});
  View->Host()->SetActive(false);
  View->ReturnToStart();
  EXPECT_NEAR(Y(), 0, 0.1f);
}

TEST_F(ScrollTest, AListBeginsAtTheTopAndStaysWhereItWasScrolledTo) {
  SceneObject* original = Cells->Host()->Child(0);
  for (SceneObject* cell : std::vector(Cells->Host()->Children()))
    if (cell != original) DestroyNow(cell);
  original->SetActive(false);
  // Gives the upper edge of the first row, measured outside the scrolled object: 50 is half a
  // cell, and Y() adds the scrolling. Child 1 is the first row because the hidden original stays
  // as child 0.
  auto show = [&](int count) {
    Cells->Show(std::vector<int>(count), original, [](SceneObject&, int) {});
    return View->Host()->ToLocal(Cells->Host()->Child(1)->Position()).y + 50 + Y();
  };
  const float top = View->ViewArea().Top() + Y();
  EXPECT_NEAR(show(2), top, 0.1f);
  EXPECT_NEAR(show(20), top, 0.1f);
  View->MoveBy({0, 700});
  EXPECT_NEAR(show(20), top + 700, 0.1f);
  // A single row is shorter than the view, so the old position can't be kept and the list goes
  // back to the top.
  EXPECT_NEAR(show(1), top, 0.1f);
}

// Holding a finger on content that is springing back must stop it, and lifting the finger must let
// it go on. That held is below -5 shows that the press came while it was still on its way.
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
  // Cell 10 ends 1100 below the top, so 1100 - 400 = 700 just brings its lower edge into view.
  EXPECT_NEAR(Y(), 700, 0.5f);  // as far as is needed
  View->SpringTo({0, 300, 0}, 8, {Nobody, [&] { arrived = true; }});
  Frame();
  EXPECT_LT(Y(), 700);
  // A spring that is stopped must leave the content where it is and must not report an arrival.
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
  // 195 above the middle of a track 400 high is almost its upper end, which stands for 0. The
  // division turns the interface's units into pixels.
  Click(OnScreen(track->Host()) + Vector2(0, 195 / Screen->PixelSizeAdjustment()));
  EXPECT_NEAR(bar->Value(), 0, 0.001f);
}

TEST_F(ScrollTest, TheWheelMovesTheListThatRunsDownAndWithShiftTheOther) {
  // A strip inside the list that runs sideways, with an area behind its items that takes drags for it.
  auto* strip = SceneObject::Create("Strip", Cells->Host()->Child(1))->Add<Panel>();
  strip->SetClipping(true);
  strip->SetClipRegion({0, 0}, {300, 100});
  strip->SetDepth(1);
  auto* inner = strip->Host()->Add<ScrollView>();
  inner->Movement = ScrollMovement::Horizontal;
  Widget* item = Make("item", {0, 0}, {900, 100}, strip->Host());
  item->Host()->Add<DragArea>()->Target = inner;
  Input::MoveMouse(OnScreen(item->Host()));
  Input::SetKey({Key::Shift}, true);
  Input::TurnWheel(-1);
  // Long enough for the strip to come to rest, since its x is compared exactly after the second
  // turn.
  Frames(100);
  float x = inner->Host()->LocalPosition().x;
  EXPECT_LT(x, -50);
  EXPECT_EQ(Y(), 0);
  Input::SetKey({Key::Shift}, false);
  Input::TurnWheel(-1);
  Frames(100);
  EXPECT_GT(Y(), 50);
  EXPECT_EQ(inner->Host()->LocalPosition().x, x);
}

// One notch must bring the next card to the middle, and each card is told once. Comparing the
// whole log would also show a card that was told twice or passed on the way.
TEST_F(ScrollTest, CardsComeToRestInTheMiddle) {
  Cells->CellHeight = 700;  // wider apart than a notch of the wheel would move them
  Cells->Reposition();
  auto* center = View->Host()->Add<CenterOnChild>();
  center->OnCentered += {Nobody, [this](SceneObject* card) { Log += card->Name() + " "; }};
  Frames(60);
  EXPECT_EQ(TakeLog(), "cell0 ");
  Input::MoveMouse(OnScreen(Screen->Host()));
  Input::TurnWheel(-1);
  Frames(100);
  EXPECT_EQ(TakeLog(), "cell1 ");
  Vector2 middle = View->ViewArea().Center();
  EXPECT_NEAR(View->Host()->ToLocal(center->Centered()->Position()).y, middle.y, 1);

  // A dialog that opens again tells it again.
  View->Host()->SetActive(false);
  Frame();
  View->Host()->SetActive(true);
  Frames(3);
  EXPECT_EQ(TakeLog(), "cell1 ");
}

// As lists do that make their rows only once: the row that leaves at the top comes in again at the bottom.
TEST_F(ScrollTest, AFlingGoesOnWhileRowsAreMoved) {
  // The eight rows by themselves would end at 800 - 400 = 400. Going on more than 500 after the
  // finger has lifted is possible only if moving rows within OnClipMoved neither stops the fling
  // nor leaves the old limits in force.
  SceneObject* rows = Cells->Host();
  while (rows->ChildCount() > 8) DestroyNow(rows->Child(8));
  Destroy(Cells);
  ViewPanel->OnClipMoved += {Nobody, [&](Panel*) {
                               for (SceneObject* row : rows->Children())
                                 while (row->LocalPosition().y + Y() > 300)
                                   row->SetLocalPosition(row->LocalPosition() - Vector3(0, 800, 0));
                             }};
  Vector2 middle = OnScreen(View->Host());
  Drag(middle, middle + Vector2(0, 150), 3);
  float lifted = Y();
  Frames(200);
  EXPECT_GT(Y(), lifted + 500);
}

TEST_F(ScrollTest, AnEndlessStripUsesItsChildrenAgain) {
  Destroy(Cells);
  while (Cells->Host()->ChildCount() > 6) DestroyNow(Cells->Host()->Child(6));
  auto* strip = Cells->Host()->Add<WrapContent>();
  strip->CellHeight = 100;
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
  // This goes 1000 past the beginning. The range ends at 0, so the six children must stay at 0 to
  // 5. No frame runs before the check: the wrapping must follow each move at once.
  for (int i = 0; i < 40; ++i) View->MoveBy({0, -100});
  for (auto& [child, index] : shown) EXPECT_LT(index, 6);
}

TEST_F(ScrollTest, AStripShowsAListOfAnyLength) {
  while (Cells->Host()->ChildCount() > 1) DestroyNow(Cells->Host()->Child(1));
  SceneObject* item = Instantiate(Cells->Host()->Child(0));
  DestroyNow(Cells->Host()->Child(0));
  Destroy(Cells);
  auto* strip = Cells->Host()->Add<WrapContent>();
  strip->CellHeight = 100;
  strip->ItemTemplate = item;
  std::map<SceneObject*, int> shown;
  strip->OnItem += {Nobody, [&](SceneObject* child, int index) { shown[child] = index; }};
  // A child that is hidden is not told a new index, so its entry in shown is out of date. Only
  // active children count.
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
  // 300 * 80 = 24000 is more than the 19600 that 200 items allow, so the view has to be brought
  // back to the last one.
  for (int i = 0; i < 300; ++i) View->MoveBy({0, 80});
  View->RestrictWithinBounds();
  EXPECT_TRUE(visible().contains(199));

  // The items have changed: what is in view is written again, where it stands.
  std::set<int> last = visible();
  float y = Y();
  // Emptied so that the next call must report each visible child again, even though its index is
  // the same.
  shown.clear();
  strip->ShowItems(200);
  EXPECT_EQ(visible(), last);
  EXPECT_EQ(Y(), y);

  strip->ShowItems(1);
  EXPECT_EQ(visible(), std::set{0});
  EXPECT_TRUE(View->ViewArea().Contains(View->ContentBox().Center()));
  strip->ShowItems(0);
  EXPECT_EQ(visible(), std::set<int>{});
  Frame();
  strip->ShowItems(200);
  EXPECT_EQ(View->Progress().y, 0);
  strip->ShowItems(3);
  EXPECT_EQ(visible(), (std::set{0, 1, 2}));
  // The same children have served all the lengths; none was added.
  EXPECT_EQ(shown.size(), children);
}

TEST_F(ScrollTest, AListWithSeveralItemsInLineKnowsItsLength) {
  SceneObject* item = Instantiate(Cells->Host()->Child(0));
  for (SceneObject* cell : std::vector(Cells->Host()->Children())) DestroyNow(cell);
  Destroy(Cells);
  auto* list = Cells->Host()->Add<WrapContent>();
  list->CellWidth = list->CellHeight = 100;
  list->ItemsInLine = 3;
  list->ItemTemplate = item;
  std::map<int, SceneObject*> shown;
  int filled = 0;
  list->OnItem += {Nobody, [&](SceneObject* child, int index) {
                     // A child stands for one item at a time, so its former entry goes before the
                     // new one is made. Thus shown holds the present state.
                     std::erase_if(shown, [&](auto& entry) { return entry.second == child; });
                     shown[index] = child;
                     ++filled;
                   }};
  list->ShowItems(2000, WrapContent::Place::Beginning);
  EXPECT_EQ(shown.size(), 15u);  // five lines, of which four fill the view
  EXPECT_EQ(filled, 15);
  // 2000 items in threes make 667 lines of 100.
  EXPECT_FLOAT_EQ(View->ContentBox().Height, 66700);
  EXPECT_EQ(View->Progress().y, 0);
  EXPECT_EQ(shown[4]->LocalPosition(), Vector3(100, -100, 0));

  // How far the middle of an item's cell lies below the top of the view: 50 when its line is the
  // first in view.
  auto topOf = [&](int index) {
    return View->ViewArea().Top() - View->Host()->ToLocal(shown[index]->Position()).y;
  };
  list->MoveToLine(300);
  EXPECT_EQ(shown.size(), 15u);
  EXPECT_NEAR(topOf(900), 50, 0.1f);
  list->MoveToLine(5000);
  EXPECT_TRUE(shown.contains(1999));
  EXPECT_FLOAT_EQ(View->Progress().y, 1);

  // Fewer items: the view comes back to where there are some, and each is filled once.
  filled = 0;
  shown.clear();
  list->ShowItems(20);
  EXPECT_TRUE(shown.contains(19));
  EXPECT_EQ(filled, 14);
  list->ShowItems(20, WrapContent::Place::Beginning);
  EXPECT_EQ(View->Progress().y, 0);
  EXPECT_NEAR(topOf(0), 50, 0.1f);
}

TEST_F(ScrollTest, AStripFollowsTheFingerAllTheWay) {
  SceneObject* strip = Cells->Host();
  while (strip->ChildCount() > 6) DestroyNow(strip->Child(6));
  Destroy(Cells);
  auto* list = strip->Add<WrapContent>();
  list->CellHeight = 100;
  // There is no template, so the list makes do with the six children it has.
  list->ShowItems(200);
  // Without momentum, what is measured is the drag alone. It must carry the content at least 450
  // of its 500 pixels, though rows are moved to the other end on the way.
  View->Momentum = 0;
  Frame();
  Vector2 start = OnScreen(strip->Child(2));
  Drag(start, start + Vector2(0, 500), 20);
  EXPECT_GT(Y(), 450 * Screen->PixelSizeAdjustment());
}

// Two cells are 200 high in a view of 400. Such content stays put by default and follows the
// finger once DragsOnlyIfLarger is off.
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
