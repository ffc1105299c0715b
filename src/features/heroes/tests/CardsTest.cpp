/*
 * Plays the bag and the card pages as a player would, against a server that the test holds itself.
 * The fixture loads the sample tables and signs in. A test then changes the state kept on the
 * server, logs in, taps or calls the dialogs, and lets time pass until the answer has arrived. The
 * order matters, because the client starts with what the server has at login. Several tests look
 * at both sides, so that a change made on the screen alone doesn't pass.
 */
#include "battle/sim/UnitPrototype.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "features/bag/BuyKnapsackCountDialog.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/bag/ItemSelectDialog.h"
#include "features/bag/ItemUseDialog.h"
#include "features/bag/KnapsackDialog.h"
#include "features/heroes/FragmentSynthesisDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/upgrades/Promotion.h"
#include "features/upgrades/ReductionDialog.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "testing/ServerTest.h"
#include "ui/BaseItemCell.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "ui/TabStrip.h"
#include "ui/ToolTipHandler.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

// These are the uuids of cards, not their places in the server's list, which count from 0: ODA is
// hero(1) and WARDEN is hero(2). The player starts with a fourth card, uuid 4, so added cards take
// 9 and above.
constexpr int64_t KEEP = 1, ODA = 2, WARDEN = 3;
constexpr int GOLD = 2, OATS = 2015, LETTER = 2012, TORN_MAP = 3002;

class CardsTest : public ServerTest {
 protected:
  CardsTest() {
    LoadSampleTables();
    SignIn();
  }
  // The item's id serves as its uuid too, so a second call for the same item would give two
  // entries with one uuid. Tests call this before they log in.
  void Own(int item, int count) {
    Item& added = *PlayerOnServer->Kept<Init>().add_item();
    added.set_uuid(item);
    added.set_configid(item);
    added.set_count(count);
  }
  // Gold is the first resource in the server's list; diamonds are the second.
  void OwnGold(int count) { PlayerOnServer->Kept<Init>().mutable_resource(0)->set_count(count); }
  void OpenBag(KnapsackButtonType tab = KnapsackButtonType::Knapsack) {
    Login();
    FeatureDoor::Enter("Heroes");  // the button of the main screen
    Bag = DialogManager::FindDialog<KnapsackDialog>();
    Bag->Tabs->Choose(static_cast<int>(tab));
    // The tests tap cells of the chosen tab right after this, so the time it needs to fill passes
    // here.
    Play(1);
  }
  static std::shared_ptr<HeroData> Card(int64_t uuid) { return PlayerData::Get().GetPlayerHero(uuid); }
  static int64_t Gold() { return PlayerData::Get().GetAmount(PlayerDataKey::Gold); }
  bool HasWon() {
    return PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }, 10);
  }

  engine::Ref<KnapsackDialog> Bag;
};

TEST_F(CardsTest, EachOfThreeQuickTapsTrainsASoldierOnce) {
  OwnGold(675);
  OpenBag();
  Click(Bag->CardGrid->Host()->Child(2));
  engine::Ref<KnapsackUnitDetailsDialog> details = DialogManager::FindDialog<KnapsackUnitDetailsDialog>();
  ASSERT_TRUE(details);
  EXPECT_EQ(details->Hero(), Card(WARDEN));
  Play(1);
  const auto* levelUp = details->Pages->Find("Attributes/Training/LevelUpButton");
  // No frame passes between the taps, so the second and third come before the first is answered.
  // Neither may be lost or counted twice.
  for (int tap = 0; tap < 3; ++tap) Click(levelUp);
  ASSERT_TRUE(PlayUntil([] { return Card(WARDEN)->Level == 4; }));
  // PlayUntil stops as soon as level 4 is reached. The extra time would let a surplus step show
  // itself.
  Play(2);
  EXPECT_EQ(Card(WARDEN)->Level, 4);
  // The first three levels cost 20, 25 and 30, and 675 - 75 = 600.
  EXPECT_EQ(Gold(), 600);

  // He is still trained when the game and its server start again.
  server::Player later(Server.AllPlayers(), PlayerOnServer->Aid(), PlayerOnServer->Save());
  // This second server player is built from the saved state, so the values here show that the
  // training was really stored.
  EXPECT_EQ(later.Kept<Init>().hero(2).herolevel(), 4);
  EXPECT_EQ(later.Kept<Init>().resource(0).count(), 600);

  // Of ten at once he can pay seven. They cost what the button says, and a task counts each of them.
  Click(details->Pages->Find("Attributes/Training/TenCheck"));
  // Read before the tap, since the label belongs to the levels that are for sale at that moment.
  const std::string price = levelUp->Find("PriceTag/Price")->Get<engine::ui::Label>()->Text();
  Click(levelUp);
  ASSERT_TRUE(PlayUntil([] { return Card(WARDEN)->Level == 11; }));
  EXPECT_EQ(price, std::to_string(600 - Gold()));
  constexpr int training = 12;
  EXPECT_EQ(Promotion::ProgressOf(training), 3 + 7);

  details->CloseDialog();
  Click(Bag->CardGrid->Host()->Child(2));
  Play(1);
  // The same dialog object is shown again, so the tick has to be cleared when it opens.
  EXPECT_FALSE(details->Pages->Find("Attributes/Training/TenCheck")->Get<engine::ui::Toggle>()->Value());
}

// A healer is no fighter, and a third star improves what a hero could do before. Whatever happens to the
// player, the skill that he looks at stays.
TEST_F(CardsTest, APageShowsWhatTheCardDoesAndKeepsItsPlace) {
  // Adds a form of the hero for three stars and leaves the other rows of the table in place. Its
  // description is what the third star improves.
  Units.Read(R"({"td_unit_data": [{"id": "oda_03", "baseUnit": "oda_01", "rarity": 3, "race": "human",
                 "attackDescription": ["Ability/Toll/Description"]}]})",
             AnyTable::Absent::Stay);
  PlayerOnServer->Kept<Init>().mutable_hero(1)->set_star(4);
  constexpr int64_t healer = 9;
  // The reference stays good although the list grows, because protobuf doesn't move the messages
  // of a repeated field. The copy brings the uuid of the other card along, so uuid and configid
  // are set after it.
  Hero& lamplighter = *PlayerOnServer->Kept<Init>().add_hero();
  lamplighter = PlayerOnServer->Kept<Init>().hero(2);
  lamplighter.set_uuid(healer);
  lamplighter.set_configid("lamplighter_01");
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit({Card(healer), Card(ODA)}, 0);
  Play(1);
  EXPECT_EQ(details->Pages->Find("Attributes/Force/LineName")->Get<engine::ui::Label>()->Text(), "Healing");

  details->OnNextBtnClick();
  details->Tabs->Choose(1);
  const engine::SceneObject* skills = details->Pages->Find("Skills/Skills");
  Play(1);
  // The card has four stars, but the skill names the star that improved it.
  EXPECT_EQ(skills->Child(0)->Find("Star/StarCount")->Get<engine::ui::Label>()->Text(), "3");
  Click(skills->Child(1));
  // A change that has nothing to do with skills: the page may refresh, but the second skill must
  // stay chosen.
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::Physical, 7);
  Play(1);
  EXPECT_TRUE(skills->Child(1)->Find("Chosen")->IsActive());
}

TEST_F(CardsTest, LevelsAreLimitedByThePlayerAndHisGold) {
  // Enough for three levels at 20 + 25 + 30 = 75. The remaining 34 don't pay for a fourth.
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
  // Ten are asked for, but from level 12 to the limit of 15 there are just three.
  EXPECT_EQ(LevelUp(*Card(WARDEN)).Steps(true), 3);
  Card(WARDEN)->Level = 15;
  EXPECT_TRUE(LevelUp(*Card(WARDEN)).IsAtCap());
  // Somebody of his people with eleven stars counts more than the lowest limit.
  Card(ODA)->Star = 11;
  EXPECT_EQ(LevelUp(*Card(WARDEN)).Cap(), PlayerData::Get().PlayerLevel());
}

TEST_F(CardsTest, TheLockKeepsWhatWasAskedFor) {
  Login();
  auto details = DialogManager::PopDialog<KnapsackUnitDetailsDialog>();
  details->OnInit(Card(ODA));
  details->OnLockBtnClick();
  // The second tap comes before the first is answered, when the card still looks unlocked, so it
  // asks for the lock again. If a request meant "the other way round", the two would cancel out.
  details->OnLockBtnClick();
  Play(2);
  EXPECT_TRUE(Card(ODA)->IsLock);
  EXPECT_TRUE(PlayerOnServer->Kept<Init>().hero(1).lock());
  details->OnLockBtnClick();
  Play(2);
  EXPECT_FALSE(Card(ODA)->IsLock);
}

TEST_F(CardsTest, TheSquadComesFirstThenTheChosenOrder) {
  auto& state = PlayerOnServer->Kept<Init>();
  Hero& strong = *state.add_hero();
  strong = state.hero(2);
  strong.set_uuid(9);
  // The highest level of all, and yet this card comes last in both orders below, since it is in no
  // squad.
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
  EXPECT_EQ(order(), (std::vector<int64_t>{ODA, WARDEN, 4, KEEP, 9}));
  Bag->ShowTypes->Choose(static_cast<int>(KnapsackShowType::Unit));
  // ODA and KEEP drop out because they are not units; the others keep their order by cost.
  EXPECT_EQ(order(), (std::vector<int64_t>{WARDEN, 4, 9}));
  Bag->Races->Choose(2);
  EXPECT_TRUE(order().empty());
  // The list of cards is right at once, but the sign for an empty bag needs a frame.
  Frame();
  EXPECT_TRUE(Bag->Empty->IsActive());
}

TEST_F(CardsTest, SplintersCallAHero) {
  Own(TORN_MAP, 45);
  OpenBag(KnapsackButtonType::Fragment);
  EXPECT_EQ(Bag->Things->Host()->GetInTree<BaseItemCell>()->Tip->ToolTipKeyText,
            "Collect 20 of these, and Quill Tamsin comes to you.");
  Click(Bag->Things->Host()->Child(0));
  engine::Ref<FragmentSynthesisDialog> call = DialogManager::FindDialog<FragmentSynthesisDialog>();
  ASSERT_TRUE(call);
  call->Picker->OnMax();
  // A hero takes 20 pieces: 45 are enough for two, and 45 - 40 = 5 stay.
  EXPECT_EQ(call->Picker->Count(), 2);
  call->OnSynthesisBtnClick();
  EXPECT_TRUE(PlayUntil([] { return PlayerData::Get().GetPlayerHerosByConfigID("quill_01").size() == 2; }));
  EXPECT_EQ(PlayerData::Get().GetItemCount(TORN_MAP), 5);
}

TEST_F(CardsTest, SomeThingsAreUsedElsewhere) {
  constexpr int watch = 2002, key = 4001;
  Own(watch, 1);
  Own(key, 2);
  OpenBag(KnapsackButtonType::Item);
  Click(Bag->Things->Host()->Child(0));
  engine::Ref<ItemUseDialog> use = DialogManager::FindDialog<ItemUseDialog>();
  ASSERT_TRUE(use);
  Play(1);
  Click(use->Host()->Find("Board/Use"));
  Play(1);
  EXPECT_TRUE(DialogManager::FindDialog<ReductionDialog>());
  DialogManager::CurrentDialog()->OnBackPressed();
  Play(1);
  // Going back leads to the bag and not to the question that opened the other dialog.
  EXPECT_EQ(DialogManager::CurrentDialog(), Bag);

  Click(Bag->Things->Host()->Child(1));
  EXPECT_EQ(DialogManager::CurrentDialog(), use);
  use->OnUse();
  EXPECT_FALSE(use->IsShowing());
}

TEST_F(CardsTest, AFullBagCanBeExtended) {
  auto& state = PlayerOnServer->Kept<Init>();
  // Copies of one card fill the bag up to 60. Each needs its own uuid, as cards are looked up by
  // it.
  for (int64_t uuid = 10; state.hero_size() < 60; ++uuid) (*state.add_hero() = state.hero(2)).set_uuid(uuid);
  // Just enough for one hero, so that the full bag is the one thing in the way.
  Own(TORN_MAP, 20);
  Login();
  auto call = DialogManager::PopDialog<FragmentSynthesisDialog>();
  call->OnInit(TORN_MAP);
  call->OnSynthesisBtnClick();
  engine::Ref<BuyKnapsackCountDialog> room = DialogManager::FindDialog<BuyKnapsackCountDialog>();
  ASSERT_TRUE(room);
  // Two extensions instead of one: they lead from 60 places to 80 and cost 20 diamonds each. The
  // next one is dearer, as the question at the end shows.
  room->Picker->OnPlus();
  room->OnSure();
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().MaxBagCount() == 80; }));
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), 300 - 20 - 20);
  EXPECT_EQ(state.resource(1).count(), 300 - 20 - 20);
  BuyKnapsackCountDialog::Open();
  EXPECT_THAT(room->Question->Get<engine::ui::Label>()->Text(), testing::HasSubstr("for 30"));
}

TEST_F(CardsTest, ThingsAreUsedInAnyNumberOrOfferAChoice) {
  Own(OATS, 12000);
  Own(LETTER, 1);
  Login();
  auto use = DialogManager::PopDialog<ItemNumberSelectDialog>();
  use->SetData(OATS);
  use->Picker->OnMax();
  EXPECT_EQ(use->Picker->Count(), 12000);
  // From the smallest number one step up makes two, so two are used although all 12000 could have
  // been.
  use->Picker->OnMin();
  use->Picker->OnPlus();
  use->OnClickYesBtn();
  ASSERT_TRUE(HasWon());
  EXPECT_EQ(PlayerData::Get().GetItemCount(OATS), 12000 - 2);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Physical), 180);

  use = DialogManager::PopDialog<ItemNumberSelectDialog>();
  use->SetData(LETTER);
  use->OnClickYesBtn();
  engine::Ref<ItemSelectDialog> choice = DialogManager::FindDialog<ItemSelectDialog>();
  ASSERT_TRUE(choice);
  choice->OnClickYesBtn();  // nothing is chosen yet
  EXPECT_TRUE(choice->IsShowing());
  Play(2);
  Click(choice->Choices->Host()->Child(1));
  choice->OnClickYesBtn();
  EXPECT_TRUE(PlayUntil([] { return !PlayerData::Get().GetPlayerHerosByConfigID("gorrum_01").empty(); }));
}

}  // namespace
}  // namespace game
