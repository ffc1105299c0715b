/*
 * Runs the countdown, the titled loop grid, the ranking list and the reward track for a player
 * with uid 7. Each test puts its objects under the dialog root, hands them data, lets time pass
 * and then reads labels, positions or active flags. Positions can be worked out by hand from the
 * cell size, the title height and the group sizes given in the test.
 */
#include <numeric>

#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "testing/GameTest.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"
#include "ui/RankingRow.h"
#include "ui/RewardTrack.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

class ListsTest : public GameTest {
 protected:
  ListsTest() {
    LoadSampleTables();
    ::Init state;
    // The ranking test gives this uid to one of its entries, which makes that entry the player's
    // own.
    state.set_uid(7);
    DataManager::Instance()->BuildNativerPlayer(state);
  }

  static engine::SceneObject* Make(const std::string& name) {
    return engine::Instantiate(name, DialogManager::Instance()->DialogRoot);
  }
  static RankEntry Entry(int64_t uid, int rank) {
    RankEntry entry;
    entry.Uid = uid;
    entry.Rank = rank;
    entry.Name = "Player " + std::to_string(uid);
    return entry;
  }
};

TEST_F(ListsTest, ACountdownCallsOnceWhenItsTimeHasCome) {
  int calls = 0;
  auto* label = FromTemplate(R"({ "name": "Left", "Label": {}, "Countdown": {} })",
                             DialogManager::Instance()->DialogRoot);
  auto* left = label->Get<Countdown>();
  const int64_t now = TimeUtils::GetServerTimeMS();
  // 61,500 ms leave 61 whole seconds, shown as 01:01. After 60 seconds 1.5 are left and the text
  // is cut down to 00:01; three more seconds pass the end and bring the one call.
  left->ShowUntil(now + 61'500, {Nobody, [&] { ++calls; }});
  EXPECT_EQ(label->Get<engine::ui::Label>()->Text(), "01:01");
  RunSeconds(60);
  EXPECT_EQ(label->Get<engine::ui::Label>()->Text(), "00:01");
  EXPECT_EQ(calls, 0);
  RunSeconds(3);
  EXPECT_EQ(calls, 1);
  // The end is already reached when it is set here, so the count has to stay at 1.
  left->ShowUntil(now, {Nobody, [&] { ++calls; }});
  RunSeconds(1);
  EXPECT_EQ(calls, 1) << "who asks a server that is late would ask it for ever";
}

// Names its object after the number it shows, so that the test can look up a cell by name.
class NumberItem final : public LoopGridBaseItem<int> {
 public:
  void FillItem(const std::vector<int>& datas, int index) override {
    Host()->SetName(std::to_string(datas[index]));
  }
};
REGISTER(NumberItem)

TEST_F(ListsTest, GroupsBeginBelowTheirTitles) {
  auto* view = FromTemplate(
      R"({ "name": "View", "ScrollView": {}, "Panel": { "IsClipping": true, "ClipSize": [200, 300] },
    "children": [
      { "name": "Grid", "UILoopTitleGrid": { "CellWidth": 100, "CellHeight": 100, "ItemsInLine": 2,
          "ItemTemplate": "Cell", "TitleTemplate": "UI/ListTitle" } },
      { "name": "Cell", "active": false, "Widget": {}, "NumberItem": {} } ] })",
      DialogManager::Instance()->DialogRoot);
  auto* grid = view->Find("Grid")->Get<UILoopTitleGrid>();
  std::vector<int> numbers(40);
  std::iota(numbers.begin(), numbers.end(), 0);
  grid->CreateScrollView<NumberItem>(numbers,
                                     {{"Squad/Heroes", 3}, {"Squad/Soldiers", 0}, {"Squad/Towers", 37}});
  // A missing or inactive cell gives (-1, -1), which none of the expected places equals, so a lost
  // cell fails the comparison instead of being read through null.
  auto placeOf = [&](const char* number) -> engine::Vector2 {
    engine::SceneObject* cell = grid->Host()->Find(number);
    return cell && cell->IsActive() ? engine::Vector2(cell->LocalPosition()) : engine::Vector2(-1);
  };
  constexpr float title = 64;
  EXPECT_EQ(placeOf("1"), engine::Vector2(100, -title));
  // Number 2 is the third of its group and begins the second line: one title of 64 and one line of
  // 100 lie above it, so y is -164.
  EXPECT_EQ(placeOf("2"), engine::Vector2(0, -title - 100));
  // The first group's three cells take two lines, the second one half filled. The empty group adds
  // neither title nor line, so two titles and 200 lie above number 3: y is -328.
  EXPECT_EQ(placeOf("3"), engine::Vector2(0, -2 * title - 200)) << "in a new line";
  EXPECT_EQ(view->GetAllInTree<engine::Localizer>().size(), 2u) << "nobody is in the second group";

  auto* scroll = view->Get<engine::ui::ScrollView>();
  scroll->SetProgress({0, 1});
  Frame();
  // Number 39 is entry 36 of the last group, so 18 of that group's lines and the 2 of the first
  // group lie above it: 20 lines and two titles.
  EXPECT_EQ(placeOf("39"), engine::Vector2(0, -2 * title - 2000));
  grid->MoveToIndex(13);
  Frame();
  // Number 13 is entry 10 of its group: 5 lines there and 2 in the first group make the 700.
  EXPECT_EQ(placeOf("13"), engine::Vector2(0, -2 * title - 700));
  grid->RefreshData<NumberItem>({1, 2});
  Frame();
  EXPECT_EQ(placeOf("2"), engine::Vector2(100, 0)) << "a plain list has no titles";
}

TEST_F(ListsTest, OnesOwnPlaceIsAlwaysInView) {
  auto* list = Make("UI/RankingList")->Get<RankingList>();
  std::vector<RankEntry> entries;
  for (int place = 1; place <= 50; ++place) entries.push_back(Entry(place + 100, place));
  // Index 29 holds place 30, since places count from 1.
  entries[29].Uid = 7;
  entries.push_back(entries[29]);  // as servers do
  list->Show(entries);
  // 51 entries went in, but the repeated one is dropped, so the last index is 49.
  EXPECT_EQ(list->Grid->HighestIndex, 49);
  EXPECT_TRUE(list->Own->Host()->IsActive());
  EXPECT_EQ(list->Own->Place->Text(), "30");
  list->Grid->MoveToIndex(28);
  Frame();
  EXPECT_FALSE(list->Own->Host()->IsActive()) << "it lies in the list now";
  const auto rows = list->Grid->Host()->GetAllInTree<RankingRow>();
  // Exactly one row is marked as the player's own; a repeated entry would make it two.
  EXPECT_EQ(std::ranges::count_if(rows, [](auto& row) { return row->OwnPaper->IsActive(); }), 1);

  // Without a place he stands below the list, not in it.
  list->Show({Entry(101, 1), Entry(7, -1)});
  Frame();
  EXPECT_TRUE(list->Own->Host()->IsActive());
  EXPECT_EQ(list->Own->Place->Text(), "Not ranked");
  // Only the entry with place 1 is in the grid; the one with -1 feeds the row below it.
  EXPECT_EQ(list->Grid->HighestIndex, 0);

  list->Show({}, 7);
  EXPECT_TRUE(list->Nobody->IsActive());
  EXPECT_FALSE(list->Own->Host()->IsActive());
}

TEST_F(ListsTest, ATrackBeginsWhereSomethingCanBeTaken) {
  std::vector<TrackStep> steps(30);
  for (int i = 0; i < 30; ++i) {
    steps[i].Mark = std::to_string(i);
    steps[i].Prizes = {{{6}, i < 20 ? PrizeState::Claimed : PrizeState::Locked},
                       {{6}, PrizeState::NotBought}};
  }
  // Of all 60 prizes this is the only one that can be claimed, with 19 claimed steps before it and
  // 10 locked ones behind.
  steps[19].Prizes[0].State = PrizeState::Claimable;
  auto* track = Make("UI/RewardTrack")->Get<RewardTrack>();
  bool isClaimed = false;
  track->Show(steps, {Nobody, [&] { isClaimed = true; }});
  Frame();
  std::vector<engine::SceneObject*> offers;
  // Looks only at the cells the grid has at this moment, so the claimable step must be among them
  // without any scrolling by the test.
  for (engine::SceneObject* step : track->Grid->Host()->Children())
    for (engine::SceneObject* prize : step->Find("Prizes")->Children())
      if (prize->Find("State/Claim")->IsActive()) offers.push_back(prize->Find("State/Claim"));
  // Has to stop the test on a mismatch, because offers[0] is read next.
  ASSERT_EQ(offers.size(), 1);
  Click(offers[0]);
  EXPECT_TRUE(isClaimed);
}

}  // namespace

}  // namespace game
