#include "data/AssetBundleManager.h"
#include "engine/scene/Template.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/tutorials/TutorialsConditions.h"
#include "features/tutorials/TutorialsManager.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "testing/GameTest.h"
#include "ui/HeroIconItem.h"

namespace game {

namespace {

constexpr const char *Footman = "gatewarden_01", *Swordsman = "slinger_01", *Archer = "lamplighter_01",
                     *Knight = "pepperer_01", *Recruit = "cinderimp_01", *Tower = "lanternkeep_01",
                     *Hero = "oda_01", *Sprite = "reedarcher_01", *ElfRecruit = "heronrider_01";

struct Owned {
  const char* Unit;
  int Level = 1, Star = 1;
};

// A player as he is at some point of the story.
struct Moment {
  std::array<int, 3> Stage;
  std::vector<Owned> Cards;
  size_t InSquad = 0;  // so many of them, from the first on
  int Keys = 0, Splinters = 0;
  int Stars = 0;                 // for each of the stages before
  std::vector<int> ChestsTaken;  // of the chapter
  std::string Guides;            // that fit then
};

struct GuidesTest : GameTest {
  GuidesTest() {
    LoadSampleTables();
    SettingUtil::UsePlayer(1);
  }

  static void Login(const Moment& moment) {
    ::Init state;
    state.set_uid(1);
    state.set_playerlevel(5);
    const auto [chapter, area, last] = moment.Stage;
    state.set_curchapterid(chapter);
    for (int stage = 1; stage <= last; ++stage) {
      ::StoryInfo& reached = *state.add_story();
      reached.set_chapterid(chapter);
      reached.set_areaindex(area);
      reached.set_stageindex(stage);
      reached.set_iswin(stage < last);
      for (int star = 0; stage < last && star < 3; ++star) reached.add_star(star < moment.Stars);
    }
    ::StoryStarReward& taken = *state.add_storystarreward();
    taken.set_chapterid(chapter);
    for (int chest : moment.ChestsTaken) taken.add_index(chest + 1);
    ::HeroFormation& squad = *state.add_formation();
    squad.set_index(1);
    for (size_t i = 0; i < moment.Cards.size(); ++i) {
      ::Hero& card = *state.add_hero();
      static int64_t lastUuid = 1000;  // nobody changes into somebody else, or is new and joins the squad
      card.set_uuid(--lastUuid);
      card.set_configid(moment.Cards[i].Unit);
      card.set_herolevel(moment.Cards[i].Level);
      card.set_star(moment.Cards[i].Star);
      card.set_wearskin(1);
      if (i < moment.InSquad) squad.add_herouuid(card.uuid());
    }
    for (auto [id, count] : {std::pair(4001, moment.Keys), std::pair(107, moment.Splinters)}) {
      ::Item& item = *state.add_item();
      item.set_uuid(id);
      item.set_configid(id);
      item.set_count(count);
    }
    ASSERT_TRUE(DataManager::Instance()->BuildNativerPlayer(state));
  }

  // Those that hold for a button somewhere, for a cell that shows one of the cards, or in its details.
  static std::string Fitting() {
    auto* all = engine::SceneObject::Create("Handlers");
    std::vector<BaseTutorialsHandler*> handlers{all->Add<BaseTutorialsTrigger>()};
    for (const auto& card : PlayerData::Get().HeroDic().Values()) {
      auto* cell = engine::Instantiate("UI/HeroIconItem", all);
      cell->Get<HeroIconItem>()->SetData(*card);
      handlers.push_back(cell->Add<BaseTutorialsTrigger>());
      auto* details = engine::SceneObject::Create("Details", all);
      details->Add<KnapsackUnitDetailsDialog>()->OnInit({card}, 0);
      handlers.push_back(engine::SceneObject::Create("Button", details)->Add<BaseTutorialsTrigger>());
    }
    std::string names;
    for (const engine::Class* type : engine::Class::All()) {
      if (!type->Name().starts_with("Tutorials") || !type->Name().ends_with("Condition")) continue;
      auto* condition = type->New<BaseTutorialsCondition>();
      if (auto* progress = dynamic_cast<ProgressCondition*>(condition)) {
        progress->Footman = Footman;
        progress->Swordsman = Swordsman;
        progress->Archer = Archer;
        progress->Knight = Knight;
        progress->Recruit = Recruit;
        progress->Tower = Tower;
        progress->Hero = Hero;
        progress->Sprite = Sprite;
        progress->ElfRecruit = ElfRecruit;
        if (std::ranges::any_of(handlers, [&](auto* handler) { return condition->Check(*handler); }))
          names += type->Name().substr(9, type->Name().size() - 18) + " ";
      }
      Destroy(condition);
    }
    DestroyNow(all);
    return names;
  }
};

TEST_F(GuidesTest, EachHasItsMoment) {
  const std::vector<Owned> soldiers{{Footman}, {Swordsman}, {Archer}, {Tower}};
  const Moment moments[] = {
      {.Stage = {1, 1, 2},
       .Cards = {{Footman}, {Tower}},
       .InSquad = 1,
       .Keys = 1,
       .Guides = "4001 4001_1 4002 9001 "},
      {.Stage = {1, 1, 2},
       .Cards = {{Footman}, {Swordsman}, {Tower}},
       .InSquad = 2,
       .Guides = "4003 4007 4008 7002 9001 "},
      {.Stage = {1, 1, 2},
       .Cards = {{Footman}, {Swordsman, 5}, {Tower}},
       .InSquad = 2,
       .Guides = "4003 4009 7001 7002 9001 "},
      {.Stage = {1, 1, 2}, .Cards = {{Footman}, {Swordsman}, {Tower}}, .InSquad = 1, .Guides = "5001 9001 "},
      {.Stage = {1, 1, 3},
       .Cards = soldiers,
       .InSquad = 3,
       .Splinters = 30,
       .Stars = 3,
       .Guides = "10002 10009 10014 10099 "},
      {.Stage = {1, 1, 3},
       .Cards = {{Footman}, {Swordsman}, {Archer, 5}, {Tower}},
       .InSquad = 3,
       .Stars = 3,
       .ChestsTaken = {0, 1},
       .Guides = "10014 10099 10101 11004 11006 "},
      {.Stage = {1, 1, 4},
       .Cards = {{Footman}, {Swordsman}, {Archer}, {Hero}, {Tower}},
       .InSquad = 4,
       .Keys = 1,
       .Stars = 3,
       .Guides = "10014 10099 14001 15001 15002 16003 16004 "},
      {.Stage = {1, 1, 4},
       .Cards = {{Footman}, {Swordsman}, {Archer}, {Tower}, {Hero, 3}},
       .InSquad = 3,
       .Guides = "10014 10099 14005 14006 "},
      {.Stage = {1, 1, 5},
       .Cards = {{Footman}, {Swordsman}, {Archer}, {Hero}, {Tower}},
       .InSquad = 4,
       .Guides = "10014 10099 14001 16011 16012 31002 "},
      {.Stage = {1, 1, 6},
       .Cards = {{Footman}, {Swordsman}, {Archer}, {Hero}, {Tower}},
       .InSquad = 4,
       .Guides = "10014 10099 14001 31001 "},
      {.Stage = {2, 1, 1},
       .Cards = {{Footman}, {Swordsman}, {Archer}, {Hero}, {Tower}, {Knight}},
       .Guides = "10014 10099 14001 2000101 "},
      {.Stage = {2, 1, 2}, .Guides = "2000201 "},
      {.Stage = {2, 1, 4}, .Stars = 3, .Guides = "21011 21013 "},
      {.Stage = {2, 1, 5},
       .Cards = {{Sprite}, {Sprite}, {ElfRecruit}, {ElfRecruit}, {Tower}, {Tower}, {Recruit}, {Recruit}},
       .Stars = 3,
       .ChestsTaken = {0},
       .Guides = "21001 21003 21004 21005 21006 21104 21105 21111 21112 "},
      {.Stage = {2, 1, 5}, .Cards = {{Tower, 1, 2}, {Recruit, 1, 2}}, .Guides = "21001 21108 21115 21116 "},
  };
  for (const Moment& moment : moments) {
    Login(moment);
    EXPECT_EQ(Fitting(), moment.Guides)
        << moment.Stage[0] << "-" << moment.Stage[2] << ", " << moment.Cards.size() << " cards";
  }
}

TEST_F(GuidesTest, WhoComesFromAnotherPhoneIsNoNewcomer) {
  constexpr int aboutTheShop = 10, aboutTheEndlessRoad = 16;
  auto hasSeen = [](const char* feature) { return SettingUtil::GetUnLockFunctionPlayTween(feature) != 0; };
  Login({.Stage = {2, 1, 1}});
  EXPECT_TRUE(hasSeen("SHOP"));
  EXPECT_TRUE(TutorialsManager::IsKnown(aboutTheShop));
  Login({.Stage = {3, 1, 2}});
  EXPECT_FALSE(hasSeen("ENDLESS")) << "it has opened here";
  EXPECT_FALSE(TutorialsManager::IsKnown(aboutTheEndlessRoad));
}

}  // namespace

}  // namespace game
