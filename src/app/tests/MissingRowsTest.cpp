/*
 * Plays the game through its dialogs, screens and battles while some of its tables lack rows or
 * fields. The fixture's constructor picks the losses, logs in and goes to the main screen; the
 * test then opens one thing after another. For each reduced table m_Lacks keeps the whole text and
 * the reduced one. The server's work hooks swap them, so the server works with whole tables and
 * the game goes on with reduced ones. The test parameter is the round, which shifts what each
 * table loses.
 */
#include <random>

#include "app/Scenes.h"
#include "app/Tour.h"
#include "battle.pb.h"
#include "battle/modes/BattleCommands.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "data/ItemPrototype.h"
#include "data/Table.h"
#include "engine/core/Format.h"
#include "engine/io/Json.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/FileUtils.h"
#include "gallery/Belongings.h"
#include "gallery/DialogSample.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "server/DeveloperWish.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"
#include "ui/TabStrip.h"

namespace app {
namespace {

using namespace engine;
using game::AnyTable, game::BattleId, game::BattleType, game::DialogManager, game::GameStateManager;

// In so many rounds, each table lacks once all rows, once either half of them, and once either half of their
// fields. A few rounds are enough for every day; `SEED=7 ROUNDS=40 ./test app '*MissingRows*'` plays all.
constexpr int AllRounds = 40, UsualRounds = 4;

// A variable that isn't set gives the usual value, so without ROUNDS four rounds are played.
int Setting(const char* name, int usual) {
  const char* value = std::getenv(name);
  return value ? ParseNumber<int>(value) : usual;
}
// Another one each day.
const int seed = Setting("SEED", static_cast<int>(std::time(nullptr) / (24 * 3600)));

// The first field, by which a row is found, and every other one.
Json HalfOf(const Json& row, int half) {
  Json left = Json::NewObject();
  const auto fields = row.Members();
  // The first field stays in either half. Of the fields a, b, c, d, half 0 keeps a and c, and half
  // 1 keeps a, b and d.
  for (int i = 0; i < std::ssize(fields); ++i)
    if (i == 0 || i % 2 == half) left.Set(fields[i].first, fields[i].second);
  return left;
}

// The server knows more than the game's own tables: it is newer, or an author has removed rows. The game may
// complain of what it doesn't know, and goes on.
class MissingRowsTest : public game::ServerTest, public testing::WithParamInterface<int> {
 protected:
  MissingRowsTest() {
    for (const char* bundle :
         {"extra_screen", "extra_corvaletophud", "extra_mainstage", "extra_rougelikeanimation"})
      LoadSampleBundle(bundle);
    DeclareScenes();  // brings the classes that only templates name
    AllowErrors();
    MayDiffer.insert(Everything);
    SignIn();
    server::Grant(*PlayerOnServer, "openStory", "1");
    server::Grant(*PlayerOnServer, "allHero", "0");
    for (const game::ItemPrototype& item : game::ItemDatas)
      server::Grant(*PlayerOnServer, "addRes", Format("2,{0},20", item.Id));
    // The rows go only after the grants, since the loop above walks ItemDatas and would miss the
    // items taken away. They go before Login, so that the game already logs in with reduced
    // tables.
    RemoveRows();
    // Server and game read the same table objects in one process. So the whole texts are read in
    // when the server begins to work, and the reduced ones when it ends.
    Server.WorkBegins = {Nobody, [this] { ReadTables(&Lack::All); }};
    Server.WorkEnds = {Nobody, [this] { ReadTables(&Lack::Left); }};
    Login();
    gallery::OwnSomeOfEverything();
    GameStateManager::SwitchToState<game::MainScreenState>();
    Play(3);
  }

  // It stands above a crash.
  static void Tell(const std::string& text) { std::cout << text << std::endl; }

  void Open(const std::string& name) {
    Tell(name);
    Guarded([&] {
      game::AbstractDialog* dialog = DialogManager::PopDialog(name);
      // A dialog may have closed itself while it was popped; only one that still shows gets its
      // sample.
      if (dialog->IsShowing()) gallery::AnyDialogSample::Show(dialog);
    });
    Play(0.3);
    // Looked up anew, because it may be gone after this time. Then there are no tabs to choose.
    game::AbstractDialog* dialog = DialogManager::GetDialogByName(name);
    for (Ref<game::TabStrip> tabs :
         dialog ? dialog->Host()->GetAllInTree<game::TabStrip>() : std::vector<game::TabStrip*>())
      for (const game::Tab& tab : std::vector(tabs->Tabs)) {
        // Choosing a tab can rebuild the window. The Ref tells when its strip is destroyed, and
        // the loop runs over a copy of the tabs, so a change to the strip's own list doesn't
        // disturb it.
        if (!tabs) break;
        Guarded([&] { tabs->Choose(tab.Id); });
        Play(0.1);
      }
    DialogManager::CloseAll();
    Frame();
  }

  // With the player's cards on both sides.
  void Fight(const BattleId& id) {
    Tell(id.ToText());
    if (!game::BattleRules::FindRow(id)) return;  // then it can't be begun
    ::BattleStartResponse opening;
    opening.set_instanceid(1);
    // Each card gives two fighters with the same values: three cards make three heroes and three
    // monsters.
    for (const auto& card : game::PlayerData::Get().HeroDic().Values())
      for (::BattleHero* fighter : {opening.add_hero(), opening.add_monster()}) {
        fighter->set_herouuid(card->Uuid);
        fighter->set_configid(card->HeroId);
        fighter->set_star(card->Star);
        fighter->set_level(card->Level);
      }
    Guarded([&] { game::OpenBattle(id, opening); });
    // There may be no battle yet while it loads, so its presence is tested before IsRunning.
    PlayUntil([] { return game::StageManager::FindBattle() && game::StageManager::FindBattle()->IsRunning; });
    Play(3);
    // These open while the battle still stands, so they come before LeaveBattle.
    for (const char* name : {"PausedDialog", "BattleWinDialog", "BattleFailDialog"}) Open(name);
    game::LeaveBattle();
    Play(2);
    DialogManager::CloseAll();
  }

 private:
  // One reduced table with its whole text and what is left of it. ReadTables picks one of the two
  // by a pointer to member.
  struct Lack {
    AnyTable* Table;
    std::string All, Left;
  };

  // The same seed gives the same rolls in each round, as the generator is made anew and the tables
  // come in the same order.
  void RemoveRows() {
    Tell(Format("SEED={0}", seed));
    std::mt19937 dice(seed);
    for (AnyTable* table : AnyTable::All()) {
      enum { Nothing, OddRows, EvenRows, OddFields, EvenFields, Everything };
      // The round is added to the table's roll, so over 40 rounds each table meets each loss once.
      // A roll of 78 gives 38 in round 0 and 39 in round 1, both untouched, then 0 in round 2,
      // which leaves no rows, and 1 in round 3, which leaves the odd rows. The odd kinds have odd
      // numbers, so what % 2 is also the index parity to keep.
      const int what = static_cast<int>((dice() + GetParam()) % AllRounds), half = what % 2;
      // This is the local enumerator, one past the last loss, not the one given to MayDiffer. Five
      // of the 40 values take something away, so about an eighth of the tables are reduced in a
      // round.
      if (what >= Everything) continue;
      const std::string all = game::FileUtils::ReadTextFromExtraResource(table->Document);
      const Json rows = Json::ParseOrEmpty(all)[table->List];
      Json left = Json::NewList();
      // For Nothing neither branch adds a row, and the list stays empty. Indexes count from 0, so
      // the odd rows are the second, the fourth and so on.
      for (int i = 0; i < rows.Size(); ++i)
        if (what == OddFields || what == EvenFields)
          left.Add(HalfOf(rows.At(i), half));
        else if (what != Nothing && i % 2 == half)
          left.Add(rows.At(i));
      // The reduced text holds the list alone, under the name by which the table finds it.
      m_Lacks.push_back({table, all, Json::NewObject({{table->List, left}}).Write()});
      // Indexed by the enum above, so both must keep the same order.
      constexpr const char* names[] = {"nothing", "odd rows", "even rows", "odd fields", "even fields"};
      Tell(Format("{0} has {1}", table->Document, names[what]));
    }
    ReadTables(&Lack::Left);
  }
  void ReadTables(std::string Lack::*text) const {
    for (const Lack& lack : m_Lacks) lack.Table->Read(lack.*text, AnyTable::Absent::Go);
  }

  // Filled once by RemoveRows; the server's hooks go through it each time.
  std::vector<Lack> m_Lacks;
};

// The body compares nothing itself: what counts is that each step comes through. The last name
// told shows where it stopped.
TEST_P(MissingRowsTest, WindowsScreensAndBattlesOpen) {
  for (const std::string& name : Tour::Dialogs()) Open(name);
  for (const std::string& name : Tour::Screens()) {
    Tell(name);
    GameStateManager::SwitchToState(name);
    Play(1);
  }
  // The ids reach different kinds of battles. One whose row was taken away in this round is passed
  // over by Fight.
  for (const BattleId& id : {BattleId{BattleType::Story, 1, 1, 5},
                             {BattleType::DailyStory, 1},
                             {BattleType::Boss, 1},
                             {BattleType::CampChallenge, 1, 5},
                             {BattleType::Funny, 1, 1},
                             {BattleType::Endless},
                             {BattleType::Tower, 3},
                             {BattleType::SideStory, 1},
                             {BattleType::Arena, 1},
                             {BattleType::TestFriendBattle, 5},
                             {BattleType::RougeLike, 1, 101, 10106},
                             {BattleType::RougeLike, 3, 301, 30111},
                             {BattleType::GuildBoss},
                             {BattleType::GuildGvg, 1, 1, 1}})
    Fight(id);
}

// The end of the range is left out: 4 rounds are the parameters 0 to 3.
INSTANTIATE_TEST_SUITE_P(Rounds, MissingRowsTest, testing::Range(0, Setting("ROUNDS", UsualRounds)));

}  // namespace
}  // namespace app
