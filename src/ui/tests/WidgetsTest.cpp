/*
 * Checks a row of small widgets: a scrolling grid, the top bar, resource counters, time texts, red
 * points and volume sliders. Templates are read from inline JSON and placed under a root the
 * fixture makes; a test then changes the model or a control and reads what is shown or saved. The
 * red point conditions live at file level and read two shared variables, so a test changes the
 * variable first and then causes a new check.
 */
#include "data/AssetBundleManager.h"
#include "data/ConfigConstants.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/PrivilegePrototype.h"
#include "settings/SettingUtil.h"
#include "testing/GameTest.h"
#include "ui/AbstractTopHud.h"
#include "ui/DateText.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"
#include "ui/ResTopItem.h"
#include "ui/TipManagerDialog.h"
#include "ui/TooltipWidget.h"
#include "ui/UILoopTitleGrid.h"
#include "ui/VolumeSettings.h"

namespace game {

namespace {

struct Rank {
  std::string Name;
};

class RankItem final : public LoopGridBaseItem<Rank> {
 public:
  void FillItem(const std::vector<Rank>& datas, int index) override {
    Get<engine::ui::Label>()->SetText(datas[index].Name);
  }
};
// The JSON of the grid test names this class by a string, so it has to be registered.
REGISTER(RankItem)

bool hasMail = true;
// The friends in the red point test are 7 and 8, so 0 lights neither of them.
int64_t whoWrites = 0;
// The function reads the variable at each check, so a test can change the outcome without
// registering anything anew.
const RedPointCondition newMail(RedPointFunctionBranch::HasNewUnreadMail, [] { return hasMail; });
const RedPointCondition newMessage(RedPointFunctionBranch::IsHasNewChatMessageByUid,
                                   [](int64_t friendId) { return friendId == whoWrites; });

class WidgetsTest : public GameTest {
 protected:
  engine::SceneObject* Read(const std::string& content) { return FromTemplate(content, Screen); }
  static void Login() {
    ::Init state;
    state.set_uid(1);
    DataManager::Instance()->BuildNativerPlayer(state);
  }
  // The branches are JSON text, brackets and quotes included, and are pasted into the template as
  // they are.
  RedPointNode* ReadRedPoint(const std::string& branches) {
    return Read(R"({ "template": "UI/RedPoint", "RedPointNode": { "Branches": )" + branches + " } }")
        ->Get<RedPointNode>();
  }

  engine::SceneObject* Screen = engine::ui::Root::Create("Test")->Host();
};

TEST_F(WidgetsTest, AGridGoesToAnEntryAndStaysThereWhenTheListChanges) {
  engine::SceneObject* view =
      Read(R"({ "name": "View", "Panel": { "IsClipping": true, "ClipSize": [200, 400] }, "ScrollView": {},
    "children": [ { "name": "Grid", "UILoopTitleGrid": { "CellWidth": 100, "CellHeight": 100, "ItemsInLine": 2, "ItemTemplate": "Rank" } },
                  { "name": "Rank", "active": false, "Label": {}, "RankItem": {} } ] })");
  auto* grid = view->GetInTree<UILoopTitleGrid>();
  // Finds the top left entry in view. The key is the negated height and then x, so the map sorts
  // from top to bottom and from left to right, and its first element is the answer. Cells that lie
  // outside the panel's area are passed over.
  auto firstInView = [&] {
    auto* panel = view->Get<engine::ui::Panel>();
    std::map<std::pair<float, float>, std::string> inView;
    for (engine::SceneObject* cell : grid->Host()->Children())
      if (cell->IsActive() && panel->Area().Contains(engine::Vector2(view->ToLocal(cell->Position()))))
        inView[{-cell->Position().y, cell->Position().x}] = cell->Get<engine::ui::Label>()->Text();
    return inView.begin()->second;
  };

  std::vector<Rank> ranks;
  for (int i = 0; i < 100; ++i) ranks.push_back({std::to_string(i)});
  grid->CreateScrollView<RankItem>(ranks);
  EXPECT_EQ(firstInView(), "0");
  grid->MoveToIndex(40);
  EXPECT_EQ(firstInView(), "40");
  // The second one of a line: the next line.
  grid->MoveToIndex(41);
  EXPECT_EQ(firstInView(), "42");
  grid->MoveToIndex(99);
  EXPECT_EQ(firstInView(), "92");

  ranks[92].Name = "Ada";
  // Refreshing keeps the place and only fills the cells anew, while creating the view again goes
  // back to the start.
  grid->RefreshData<RankItem>(ranks);
  EXPECT_EQ(firstInView(), "Ada");
  grid->CreateScrollView<RankItem>(ranks);
  EXPECT_EQ(firstInView(), "0");
}

TEST_F(WidgetsTest, TheCommonBarCountsWhatItsDialogChoosesAndEndsIt) {
  LoadSampleTables();
  Login();
  // The bundle has to be loaded before its templates can be found.
  LoadSampleBundle("extra_corvaletophud");
  EXPECT_TRUE(AssetBundleManager::FindTemplate("extra_corvaletophud", "CommonDialogTopHud"));
  auto* bar =
      engine::Instantiate(AssetBundleManager::FindTemplate("extra_corvaletophud", "CommonTopHud"), Screen)
          ->Get<CommonTopHudNew>();
  bar->SetResItem({6101, 6102});
  EXPECT_EQ(bar->TopItems[1]->ItemID, 6102);
  EXPECT_TRUE(bar->TopItems[1]->Host()->IsActive());
  // Two items fill the first two places, and the third is switched off.
  EXPECT_FALSE(bar->TopItems[2]->Host()->IsActive());

  // With no dialog given to the bar yet, the button must do nothing; after ShowHud it closes that
  // dialog.
  bar->OnBackButton();  // for nobody
  auto dialog = DialogManager::PopDialog<TipManagerDialog>();
  bar->ShowHud(dialog.Get());
  bar->OnBackButton();
  EXPECT_FALSE(dialog);
}

TEST_F(WidgetsTest, ACounterOfEventGoodsSaysWhereTheyAreFrom) {
  LoadSampleTables();
  Login();
  auto* counter = Read(R"({ "template": "UI/ResTopItem" })");
  // Holds a finger on the counter for half a second and returns the tooltip's text, or an empty
  // string if there is none. The text is read before the release, and the frame after it lets the
  // next call begin afresh.
  auto holdOn = [&](int item) {
    counter->Get<ResTopItem>()->SetResType(item);
    Frame();
    Press(OnScreen(counter));
    RunSeconds(0.5f);
    auto* tooltip = engine::World::Find<TextTooltipWidget>();
    std::string text = tooltip ? tooltip->ContentsLabel->Get<engine::ui::Label>()->Text() : "";
    Release();
    Frame();
    return text;
  };
  EXPECT_EQ(holdOn(60008), engine::Language::Text("ItemFrom/60008"));
  EXPECT_EQ(holdOn(6101), "");
}

TEST_F(WidgetsTest, GemsAreCountedInFullAndStaminaWithItsPresentLimit) {
  LoadSampleTables();
  Login();
  auto* gems = Read(R"({ "template": "UI/ResTopItem", "ResTopItem": { "Currency": "Diamond" } })");
  auto* stamina = Read(R"({ "template": "UI/EnergyHudWidget" })");
  auto textOf = [](const engine::SceneObject* counter) {
    return counter->Get<ResTopItem>()->CountLabel->Text();
  };
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::Diamond, 1234567);
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::Physical, 7);
  RunSeconds(1);
  // Gems are written out in full, whereas the gold counter in the reward dialog's test shortens
  // its amount.
  EXPECT_EQ(textOf(gems), "1,234,567");
  EXPECT_EQ(textOf(stamina), "7/120");
  constexpr int moreStamina = 6;
  PlayerData::Get().UpdateLocalPrivilege(moreStamina, std::numeric_limits<int64_t>::max());
  Frame();
  // The limit is 120 plus the first parameter of the privilege. It is taken from the table, so the
  // test holds when the table's number changes.
  EXPECT_EQ(textOf(stamina), engine::Format("7/{0}", 120 + PrivilegeDatas[moreStamina].Parama[0]));
}

TEST_F(WidgetsTest, WhenSomethingHappenedIsToldByTheServersClock) {
  constexpr int64_t now = 1'700'000'000'000, hour = 3'600'000;
  TimeUtils::SetServerTimeMS(now);
  // In a POSIX zone the sign is reversed: -9 means nine hours ahead of UTC. Local time is then
  // 07:13 on 15 November, so a text made from local time would differ from the expected one.
  setenv("TZ", "XXX-9", 1);  // where the next day has begun
  EXPECT_EQ(TimeText(now), "22:13");
  // Less than 24 hours ago, but on another calendar day, so the date is added.
  EXPECT_EQ(TimeText(now - 23 * hour), "13 Nov 2023, 23:13");
  EXPECT_EQ(DateAndTimeText(now), "14 Nov 2023, 22:13");
  // The environment belongs to the whole process and would reach the tests that follow.
  unsetenv("TZ");
}

TEST_F(WidgetsTest, ARedPointShowsWhileAnyOfItsConditionsHolds) {
  // hasMail is still true here, so only the missing login can make this false. The check therefore
  // has to come before Login.
  EXPECT_FALSE(RedPointSystem::Holds(RedPointFunctionBranch::HasNewUnreadMail)) << "nobody is logged in";
  Login();
  hasMail = false;
  RedPointNode* mail = ReadRedPoint(R"(["HasNewUnreadMail", "HasTenKey"])");
  RedPointNode* ada = ReadRedPoint(R"(["IsHasNewChatMessageByUid"])");
  RedPointNode* bob = ReadRedPoint(R"(["IsHasNewChatMessageByUid"])");
  // Both nodes have the same branch; the instance id is what the condition receives as friendId
  // and what tells them apart.
  ada->SetInstanceId(7);
  bob->SetInstanceId(8);
  Frame();
  EXPECT_FALSE(mail->IsShow());

  // A change of the model is enough, or a mark of what was looked at.
  hasMail = true;
  // Setting the variable tells nobody, so this event is what causes the new check. The key has
  // nothing to do with mail.
  PlayerData::Get().InvokeOnPlayerDataChanged(PlayerDataKey::Item);
  Frame();
  EXPECT_TRUE(mail->IsShow());
  EXPECT_EQ(mail->Get<engine::ui::Sprite>()->Alpha(), 1);
  whoWrites = 8;
  // The mark stored here does not concern friend 8; storing it is enough to have the conditions
  // checked again.
  SettingUtil::SetNewLevelUp("7", 1);
  Frame();
  EXPECT_TRUE(bob->IsShow());
  EXPECT_FALSE(ada->IsShow());

  // What changes while its screen is closed is seen when it opens again.
  mail->Host()->SetActive(false);
  hasMail = false;
  mail->Host()->SetActive(true);
  // No event was sent after hasMail changed, so the new state can only come from the node being
  // switched on again.
  Frame();
  EXPECT_FALSE(mail->IsShow());
  EXPECT_EQ(mail->Get<engine::ui::Sprite>()->Alpha(), 0);
}

TEST_F(WidgetsTest, TheVolumeIsKeptForTheNextStart) {
  auto* volumes = Read(R"({ "template": "UI/VolumeSettings" })")->Get<VolumeSettings>();
  volumes->MusicVolumeSlider->SetValue(0.25f);
  volumes->SfxVolumeSlider->SetValue(0.75f);
  // The value is saved as soon as the slider moves. Comparing exactly is fine because 0.25 and
  // 0.75 have exact binary forms.
  EXPECT_EQ(engine::Preferences::Float(ConfigConstants::PlayerSettingsMusicVolume), 0.25f);
  EXPECT_EQ(engine::Preferences::Float(ConfigConstants::PlayerSettingsSoundVolume), 0.75f);
}

}  // namespace

}  // namespace game
