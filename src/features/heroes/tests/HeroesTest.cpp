/*
 * Tests what a player can do with his cards: train, lock, sort, call and dress them. Most tests
 * prepare the state kept on the server, log in, and then work the dialogs by taps or by their
 * handlers. Answers take time, so a test plays on until the client shows the result, and often
 * compares it with the server's own state. The last test is of another kind: it needs no player
 * and goes through the table of skins row by row.
 */
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/factory/UnitFactory.h"
#include "engine/core/Format.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "features/bag/KnapsackDialog.h"
#include "features/heroes/AttributeLine.h"
#include "features/heroes/FragmentSynthesisDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/Promotion.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/UnitSkinPrototype.h"
#include "settings/SettingUtil.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/BaseItemCell.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/SwipeToChangePage.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

// Uuids of cards that the player has from the start. The server's list counts from 0, so the card
// with uuid 3 is hero(2) there.
constexpr int64_t KEEP = 1, ODA = 2, WARDEN = 3;
constexpr int GOLD = 2, TORN_MAP = 3002;

class HeroesTest : public ServerTest {
 protected:
  HeroesTest() {
    LoadSampleTables();
    SignIn();
  }
  // Writes to the server's state, where gold is the first resource. It comes before the login, so
  // that the client starts with this amount.
  void OwnGold(int count) { PlayerOnServer->Kept<Init>().mutable_resource(0)->set_count(count); }
  void OpenBag(KnapsackButtonType tab = KnapsackButtonType::Knapsack) {
    Login();
    FeatureDoor::Enter("Heroes");  // the button of the main screen
    Bag = DialogManager::FindDialog<KnapsackDialog>();
    Bag->Tabs->Choose(static_cast<int>(tab));
    Play(1);
  }
  static std::shared_ptr<HeroData> Card(int64_t uuid) { return PlayerData::Get().GetPlayerHero(uuid); }
  static int64_t Gold() { return PlayerData::Get().GetAmount(PlayerDataKey::Gold); }

  engine::Ref<KnapsackDialog> Bag;
};

TEST_F(HeroesTest, EachOfThreeQuickTapsTrainsASoldierOnce) {
  OwnGold(675);
  OpenBag();
  Click(Bag->CardGrid->Host()->Child(2));
  engine::Ref<KnapsackUnitDetailsDialog> details = DialogManager::FindDialog<KnapsackUnitDetailsDialog>();
  ASSERT_TRUE(details);
  EXPECT_EQ(details->Hero(), Card(WARDEN));
  Play(1);
  const auto* levelUp = details->Pages->Find("Attributes/Training/LevelUpButton");
  // The three taps fall into one frame, before the server can answer. Each has to count, and none
  // twice.
  for (int tap = 0; tap < 3; ++tap) Click(levelUp);
  ASSERT_TRUE(PlayUntil([] { return Card(WARDEN)->Level == 4; }));
  // Some more time after the goal is reached, in case one step too many is still on its way.
  Play(2);
  EXPECT_EQ(Card(WARDEN)->Level, 4);
  // 675 less 20 + 25 + 30 for the levels 2, 3 and 4.
  EXPECT_EQ(Gold(), 600);

  // He is still trained when the game and its server start again.
  server::Player later(Server.AllPlayers(), PlayerOnServer->Aid(), PlayerOnServer->Save());
  // Read from a player that was built out of the save, not from the one that did the training.
  EXPECT_EQ(later.Kept<Init>().hero(2).herolevel(), 4);
  EXPECT_EQ(later.Kept<Init>().resource(0).count(), 600);

  // Of ten at once he can pay seven. They cost what the button says, and a task counts each of them.
  Click(details->Pages->Find("Attributes/Training/TenCheck"));
  for (int tab : {1, 0}) details->OnClickTab(tab);  // the tick stays meanwhile
  // Has to be read before the training, because the next levels have another price.
  const std::string price = levelUp->Find("PriceTag/Price")->Get<engine::ui::Label>()->Text();
  Click(levelUp);
  Play(1);
  ASSERT_EQ(Card(WARDEN)->Level, 4) << "that takes more than half of his gold: he is asked";
  // Agrees to the question. Nothing was sent before that, which is why the level was still 4 just
  // now.
  Click(DialogManager::FindDialog<TipManagerDialog>()->m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return Card(WARDEN)->Level == 11; }));
  EXPECT_EQ(price, std::to_string(600 - Gold()));
  constexpr int training = 12;
  EXPECT_EQ(Promotion::ProgressOf(training), 3 + 7);

  details->CloseDialog();
  Click(Bag->CardGrid->Host()->Child(2));
  Play(1);
  // The dialog object is the same as before it was closed, so a tick left over from last time
  // would show here.
  EXPECT_FALSE(details->Pages->Find("Attributes/Training/TenCheck")->Get<engine::ui::Toggle>()->Value());
}

// A healer is no fighter, and a third star improves what a hero could do before. Whatever happens to the
// player, the skill that he looks at stays.
TEST_F(HeroesTest, APageShowsWhatTheCardDoesAndKeepsItsPlace) {
  // This test sets Physical on the client alone, further down, so there it no longer agrees with
  // the server.
  MayDiffer.insert({"Physical"});
  // One more row for the table, which keeps its others: the hero at three stars, with a skill
  // description of his own.
  Units.Read(R"({"td_unit_data": [{"id": "oda_03", "baseUnit": "oda_01", "rarity": 3, "race": "human",
                 "attackDescription": ["Ability/Toll/Description"]}]})",
             AnyTable::Absent::Stay);
  PlayerOnServer->Kept<Init>().mutable_hero(1)->set_star(4);
  constexpr int64_t healer = 9;
  Hero& lamplighter = *PlayerOnServer->Kept<Init>().add_hero();
  // All fields are taken over from another card first. Uuid and configid must follow, or the copy
  // would overwrite them.
  lamplighter = PlayerOnServer->Kept<Init>().hero(2);
  lamplighter.set_uuid(healer);
  lamplighter.set_configid("lamplighter_01");
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  // The order of the list counts: the healer is on show, and a swipe to the left leads to ODA.
  details->OnInit({Card(healer), Card(ODA)}, 0);
  Play(1);
  EXPECT_EQ(details->Pages->Find("Attributes/Force/LineName")->Get<engine::ui::Label>()->Text(), "Healing");

  // 30 to the left is too short a way to turn the page, so letting go sends it back.
  details->Leaf->OnDrag({-30, 5});
  details->Leaf->OnPress(false);
  EXPECT_EQ(details->Hero(), Card(healer)) << "the finger only slipped";

  // Another swipe takes the page on its way back.
  const engine::SceneObject* page = details->Leaf->ControlledObject;
  // No time has passed since the finger was lifted, so the page has not returned yet.
  const float onItsWay = page->LocalPosition().x;
  details->Leaf->OnPress(true);
  // Under the finger the page must stand still. If it went on gliding back, the position would
  // differ after this time.
  Play(1);
  EXPECT_EQ(page->LocalPosition().x, onItsWay);
  details->Leaf->OnDrag({-200, 5});
  EXPECT_LT(page->LocalPosition().x, onItsWay);
  details->Leaf->OnPress(false);
  EXPECT_EQ(details->Hero(), Card(ODA));
  details->Tabs->Choose(1);
  const engine::SceneObject* skills = details->Pages->Find("Skills/Skills");
  Play(1);
  // The star at which the skill was improved, not the four that the card has.
  EXPECT_EQ(skills->Child(0)->Find("Star/StarCount")->Get<engine::ui::Label>()->Text(), "3");
  Click(skills->Child(1));
  // Any change of the player's values will do here; the test is whether a refresh forgets the
  // chosen skill.
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::Physical, 7);
  Play(1);
  EXPECT_TRUE(skills->Child(1)->Find("Chosen")->IsActive());
}

TEST_F(HeroesTest, APageCountsWhatHelpsInBattle) {
  constexpr int whistle = 10;
  Init& state = PlayerOnServer->Kept<Init>();
  Hero& lamplighter = *state.mutable_hero(2);
  lamplighter.set_configid("lamplighter_01");
  // The card names its gear by configid, so the equipment added below must have the same one.
  lamplighter.set_equipconfigid(whistle);
  EquipInfo& gear = *state.add_equip();
  gear.set_configid(whistle);
  gear.set_level(30);
  // Two relics of one suit, in different places of it.
  for (int place : {1, 2}) {
    RelicInfo& relic = *state.add_relic();
    relic.set_suitid(1);
    relic.set_sequence(place);
    relic.set_quality(2);
    relic.set_level(10);
  }
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit({Card(WARDEN)}, 0);
  Play(1);
  EXPECT_EQ(details->Pages->Find("Attributes/Force/Extra")->Get<engine::ui::Label>()->Text(), "+2");
  // Collected by the words on the screen, so the checks don't depend on the order of the lines. A
  // line that is missing reads as an empty text and fails its check.
  std::map<std::string, std::string> values;
  for (const AttributeLine* line : details->Pages->Find("Attributes/Values")->GetAllInTree<AttributeLine>())
    values[line->AttributeName->Get<engine::ui::Label>()->Text()] = line->Value->Text();
  EXPECT_EQ(values["Hit speed"], "1.67 s");
  EXPECT_EQ(values["Per second"], "26");
  EXPECT_EQ(values["Costs"], "39");
  // Asked with contains, because the brackets would add the entry themselves.
  EXPECT_FALSE(values.contains("Aims at")) << "he strikes nobody";
}

TEST_F(HeroesTest, ALevelBringsWhatWasPromised) {
  OwnGold(10000);
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit({Card(WARDEN)}, 0);
  // Takes the first label at or below the place, so it works for a place that only holds the
  // label.
  auto text = [&](const char* place) {
    return details->Pages->Find(place)->FindInTree<engine::ui::Label>()->Text();
  };
  // Starts at level 1 and trains eleven times. In each round the promise is read first, and then
  // compared with what the level really brought; rounding that differs between the two would show
  // at some level. Level 12 is still below the limit of 15.
  for (int level = 2; level <= 12; ++level) {
    Play(1);
    // Kept as plain numbers, because the card itself changes with the training.
    const int life = Card(WARDEN)->HP(), force = Card(WARDEN)->Attack();
    const std::string promised = text("Attributes/Training/NextLevel");
    Click(details->Pages->Find("Attributes/Training/LevelUpButton"));
    ASSERT_TRUE(PlayUntil([&] { return Card(WARDEN)->Level == level; }));
    EXPECT_EQ(promised, engine::Format("Next: Health +{0} · Force +{1}", Card(WARDEN)->HP() - life,
                                       Card(WARDEN)->Attack() - force));
  }
}

TEST_F(HeroesTest, LevelsAreLimitedByThePlayerAndHisGold) {
  // The levels and stars below are set on the client's cards, and the server doesn't hear of them.
  MayDiffer.insert({"card"});
  // Three levels cost 75. That leaves 34, too little for the fourth, hence Affordable(10) is 3.
  OwnGold(20 + 25 + 30 + 34);
  Login();
  LevelUp warden(*Card(WARDEN));
  EXPECT_EQ(warden.Cap(), 15);
  EXPECT_EQ(warden.Steps(false), 1);
  EXPECT_EQ(warden.Steps(true), 10);
  EXPECT_EQ(warden.Price(3), 75);
  EXPECT_EQ(warden.Affordable(10), 3);
  EXPECT_EQ(LevelUp(*Card(ODA)).Price(1), 35);

  Card(WARDEN)->Level = 12;
  // 15 - 12 = 3, although ten are wanted.
  EXPECT_EQ(LevelUp(*Card(WARDEN)).Steps(true), 3);
  Card(WARDEN)->Level = 15;
  EXPECT_TRUE(LevelUp(*Card(WARDEN)).IsAtCap());
  // The limit is 15 because of the player's own level, so the tip has to name the level that he
  // needs next.
  LevelUp::WhyNotRise(*Card(WARDEN)).Tell();
  EXPECT_THAT(engine::World::Find<TipDialog>()->Text(), testing::HasSubstr("level 16")) << "of the player";
  // Somebody of his people with eleven stars counts more than the lowest limit.
  Card(ODA)->Star = 11;
  EXPECT_EQ(LevelUp(*Card(WARDEN)).Cap(), PlayerData::Get().PlayerLevel());
}

TEST_F(HeroesTest, TheLockKeepsWhatWasAskedFor) {
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit(Card(ODA));
  details->OnLockBtnClick();
  // Sent while the first request is still open. Both ask for the lock, so the card ends up locked;
  // two requests to switch over would leave it open.
  details->OnLockBtnClick();
  Play(2);
  EXPECT_TRUE(Card(ODA)->IsLock);
  EXPECT_TRUE(PlayerOnServer->Kept<Init>().hero(1).lock());
  // By now the client knows of the lock, so this tap asks for the opposite.
  details->OnLockBtnClick();
  Play(2);
  EXPECT_FALSE(Card(ODA)->IsLock);
}

TEST_F(HeroesTest, TheSquadComesFirstThenTheChosenOrder) {
  auto& state = PlayerOnServer->Kept<Init>();
  Hero& strong = *state.add_hero();
  strong = state.hero(2);
  strong.set_uuid(9);
  // At level 15 this would be a candidate for the first place. It stays last, because the squad
  // goes before any order.
  strong.set_herolevel(15);
  state.mutable_hero(1)->set_herolevel(3);
  OpenBag();
  auto order = [this] {
    std::vector<int64_t> cards;
    for (const auto& card : Bag->Cards()) cards.push_back(card->Uuid);
    return cards;
  };
  EXPECT_EQ(order(), (std::vector<int64_t>{ODA, KEEP, WARDEN, 4, 9}));
  Bag->SortTypes->Choose(static_cast<int>(KnapsackSortType::Cost));
  // KEEP moves behind the cheaper cards of the squad, while 9 stays behind them all.
  EXPECT_EQ(order(), (std::vector<int64_t>{ODA, WARDEN, 4, KEEP, 9}));
  Bag->ShowTypes->Choose(static_cast<int>(KnapsackShowType::Unit));
  EXPECT_EQ(order(), (std::vector<int64_t>{WARDEN, 4, 9}));
  Bag->Races->Choose(2);
  EXPECT_TRUE(order().empty());
  // The cards are filtered at once; the sign for an empty list follows with the next frame.
  Frame();
  EXPECT_TRUE(Bag->Empty->IsActive());
}

TEST_F(HeroesTest, TheHeroesButtonPromisesNoNewsThatNoCardShows) {
  constexpr int64_t reserve = 9;
  auto& state = PlayerOnServer->Kept<Init>();
  Hero& added = *state.add_hero();
  added = state.hero(2);
  // A card outside the squad, although it is otherwise a copy of one inside.
  added.set_uuid(reserve);
  OpenBag();
  auto hasNews = [] { return RedPointSystem::Holds(RedPointFunctionBranch::HasNewLevelUp); };
  SettingUtil::SetNewLevelUp(std::to_string(reserve), 0);  // was in a squad when the player's level rose
  // The note for this card is stored, but the button must not light up for it. The same kind of
  // note for ODA, who is in the squad, does light it.
  EXPECT_FALSE(hasNews());
  SettingUtil::SetNewLevelUp(std::to_string(ODA), 0);
  EXPECT_TRUE(hasNews());
}

TEST_F(HeroesTest, SplintersCallAHero) {
  Item& maps = *PlayerOnServer->Kept<Init>().add_item();
  maps.set_uuid(TORN_MAP);
  maps.set_configid(TORN_MAP);
  maps.set_count(45);
  OpenBag(KnapsackButtonType::Fragment);
  EXPECT_EQ(Bag->Things->Host()->GetInTree<BaseItemCell>()->Tip->ToolTipKeyText,
            "Collect 20 of these, and Quill Tamsin comes to you. Spare ones help with stars.");
  Click(Bag->Things->Host()->Child(0));
  engine::Ref<FragmentSynthesisDialog> call = DialogManager::FindDialog<FragmentSynthesisDialog>();
  ASSERT_TRUE(call);
  call->Picker->OnMax();
  // 45 / 20 gives two heroes, and five pieces are left over.
  EXPECT_EQ(call->Picker->Count(), 2);
  call->OnSynthesisBtnClick();
  EXPECT_TRUE(PlayUntil([] { return PlayerData::Get().GetPlayerHerosByConfigID("quill_01").size() == 2; }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(TORN_MAP), 5);
}

TEST_F(HeroesTest, WhoeverIsNewBringsDiamondsOnce) {
  OpenBag(KnapsackButtonType::Illustrated);
  auto hasGift = [](const auto& card) { return KnapsackUnitDetailsDialog::HasGift(*card); };
  const HeroCards all = Bag->Cards();
  // Counted before the tap, because afterwards no card has a gift any more.
  const auto kinds = std::ranges::count_if(all, hasGift);
  // The grid shows the cards in the order of Cards(), so the position in the list is also the
  // number of the child.
  Click(Bag->CardGrid->Host()->Child(static_cast<int>(std::ranges::find_if(all, hasGift) - all.begin())));
  Play(2);
  engine::Ref<KnapsackUnitDetailsDialog> details = DialogManager::FindDialog<KnapsackUnitDetailsDialog>();
  ASSERT_TRUE(details && details->Gift->IsActive());
  // The button promises the sum for all new kinds, not just for the card on show.
  EXPECT_EQ(details->GiftCount->Text(),
            "+" + std::to_string(kinds * KnapsackUnitDetailsDialog::GiftDiamonds()));
  Click(details->Gift);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  Play(1);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond),
            300 + kinds * KnapsackUnitDetailsDialog::GiftDiamonds())
      << "one tap takes those of all";
  ASSERT_TRUE(details) << "the card stays open";
  EXPECT_FALSE(details->Gift->IsActive());
  EXPECT_EQ(std::ranges::count_if(Bag->Cards(), hasGift), 0);
  // The server has noted each kind, so that none of them can bring its gift again.
  EXPECT_EQ(PlayerOnServer->Kept<Init>().receiveheroid_size(), kinds);
}

TEST_F(HeroesTest, ASkinIsFoundAndWorn) {
  MayDiffer.insert(Everything);
  // Two skins, but one bonus: the Skin2 lists begin with the second skin. Their first entry, 0.05,
  // is therefore the +5% of skin 502.
  UnitSkinDatas.Read(R"({"td_unit_skin_data": [{"id": "oda_01", "skinIdList": [501, 502],
                         "Skin2AttrTypeList": [6], "Skin2AttrPercentList": [0.05]}]})",
                     AnyTable::Absent::Stay);
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit({Card(ODA)}, 0);
  Play(1);
  constexpr int skins = 3;
  Click(details->Tabs->Host()->Child(skins));
  Play(1);
  engine::SceneObject* second = details->Pages->Child(skins)->Find("Skins")->Child(1);
  EXPECT_EQ(second->Find("Bonus")->Get<engine::ui::Label>()->Text(), "Lucky blow +5%");
  Click(second);  // not found yet
  Play(1);
  // Skins are worn by their place in the list, counted from 1. The tap on one that he lacks leaves
  // him in the first.
  EXPECT_EQ(PlayerOnServer->Kept<Init>().hero(1).wearskin(), 1);

  HeroReductionResponse found;
  PlayerOnServer->Give({SKIN, 502, 1}, found);
  // The same skin a second time: the server must keep it once, though the reply now holds both
  // gifts.
  PlayerOnServer->Give({SKIN, 502, 1}, found);
  EXPECT_EQ(PlayerOnServer->Kept<Init>().heroskininfo(0).skinid_size(), 1);
  // The gift didn't come through a request, so its reply is handed to the client here.
  RewardManager::HandleRewardList(found.rewardlist());
  EXPECT_TRUE(PlayerData::Get().IsPlayerHasSkin(502));
  Play(5);  // the tip goes
  // Looked up again instead of using the pointer from before, as the page may have been filled
  // anew since.
  Click(details->Pages->Child(skins)->Find("Skins")->Child(1));
  ASSERT_TRUE(PlayUntil([] { return Card(ODA)->WearSkin == 2; }));
}

TEST_F(ContentTest, Skins) {
  for (const UnitSkinPrototype& row : UnitSkinDatas) {
    // Checked first and with ASSERT, because the loops below rely on the two lists going together.
    ASSERT_EQ(row.SkinResNameList.size(), row.SkinIdList.size()) << row.Id;
    // Skin numbers begin at 1, so the last one equals the length of the list.
    for (int skin = 1; skin <= std::ssize(row.SkinIdList); ++skin) {
      EXPECT_TRUE(engine::Language::FindText(row.Skin(skin).Name)) << row.Id << ", skin " << skin;
      EXPECT_TRUE(engine::Atlas::WithDrawing(row.Skin(skin).Icon)) << row.Id << ", skin " << skin;
    }
    for (const std::string& look : row.SkinResNameList) {
      engine::SceneObject* figure = UnitFactory::CreateModel(Units[row.Id], look);
      // The figure must really wear the look that was asked for, which shows that its skeleton
      // knows the name.
      EXPECT_EQ(figure->Get<engine::SkeletonRenderer>()->Skin(), look) << row.Id;
    }
  }
}

}  // namespace
}  // namespace game
