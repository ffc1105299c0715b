/*
 * Fills the columns of a dialog with buttons, each of which runs a plain function. Some act on the
 * game at hand, some pass a cheat to the running battle through StageManager, and some send a
 * request to the server with SendURL. CheatKey looks for the back-quote key in each update and
 * toggles the dialog, and DoShow turns it away where cheats are not allowed. What the server
 * grants does not pass through this code again, since the replies are not read.
 */
#include "features/developer/CheatConsole.h"

#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/PlayerMove.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/draw/Input.h"
#include "engine/scene/World.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextInput.h"
#include "features/developer/DeveloperButton.h"
#include "features/heroes/PromotePrototype.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/league/PvPTracking.h"
#include "foundation/Managers.h"
#include "foundation/TimeUtils.h"
#include "model/EquipPrototype.h"
#include "model/PlayerData.h"
#include "model/RelicPrototype.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "settings/CheatsData.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"
#include "ui/GameStateManager.h"

namespace game {

namespace {

// --- The battle ---

template <BattleCheat cheat>
void Cheat() {
  // The cheat is a template parameter because DeveloperAction holds a bare function pointer, which
  // can't carry a value along.
  StageManager::Instance()->Cheat(cheat);
}

// Each time another one.
void OpenRandomChest() {
  static engine::Static<int> turn;
  // The remainder keeps the index within the table: with 3 chests a turn of 4 gives 4 % 3 = 1, the
  // second chest. An empty table is left out first, as there would be nothing to divide by.
  if (!Chests.IsEmpty())
    DialogManager::QueueDialog<RewardChestOpenDialog>()->CreateChest(Chests.At((*turn)++ % Chests.Size()));
}

void FillPvPWins() {
  // Each call reports one win, so the streak grows step by step as it would after real battles.
  for (int i = 0; i < 5; ++i) PlayerData::Get().Record<PvPTracking>().UpdateWinStreak(true);
}

const std::vector<DeveloperAction> General{
    {"Random Chest", &OpenRandomChest},
    {"Fill PvP Wins", &FillPvPWins},
    {"God Towers", &Cheat<BattleCheat::HoldTowers>},
    {"Test MainScreen Reload", &GameStateManager::ReloadCurrentState},
};

// Restart goes through Play as a move of the player; the other entries hand a BattleCheat to the
// stage.
const std::vector<DeveloperAction> Battle{
    {"Kill All", &Cheat<BattleCheat::KillAll>},
    {"Kill All Enemy", &Cheat<BattleCheat::KillEnemies>},
    {"Kill All Self", &Cheat<BattleCheat::KillOwn>},
    {"战斗指令---直接胜利: win", &Cheat<BattleCheat::KillEnemyTower>},
    {"战斗指令---自杀2333: lose", &Cheat<BattleCheat::KillOwnTower>},
    {"战斗指令---能量MAX: full mana", &Cheat<BattleCheat::FillMana>},
    {"战斗指令---重置我方塔的技能: our tower is ready", &Cheat<BattleCheat::ReadyTower>},
    {"战斗指令---重置敌方塔的技能: their tower strikes", &Cheat<BattleCheat::FireEnemyTower>},
    {"战斗指令---战斗重开: begin again", [] { StageManager::Instance()->Play(PlayerMoveKind::Restart); }},
    {"战斗指令---强制召唤敌方英雄: call their hero", &Cheat<BattleCheat::CallEnemyHero>},
    {"战斗指令---强制敌方圣物---冰冻: they freeze us", &Cheat<BattleCheat::Freeze>},
    {"战斗指令---强制敌方圣物---魅惑: they charm us", &Cheat<BattleCheat::Charm>},
    {"战斗指令---强制敌方圣物---龙卷风: their whirlwind", &Cheat<BattleCheat::Repulse>},
};

// --- The server ---

// What it has done shows by itself, or at the next login. Only test servers listen.
void SendURL(const std::string& param, const std::string& type) {
  const AccountInstance* account = AccountManager::CurrentAccount();
  const std::string& host = TessilSDKDefinition::Settings().Host;
  // Without an account or a host the button does nothing and reports nothing.
  if (!account || host.empty()) return;
  constexpr float seconds = 10;
  // Only param is escaped. The type goes into the address as it is, so it has to consist of plain
  // letters, like "addRes" or "task".
  WWWLoader::Instance()->Load(engine::Format("{0}/ss/message?aid={1}&param={2}&type={3}", host, account->Aid,
                                             engine::UrlEscape(param), type),
                              nullptr, nullptr, seconds);
}

// "kind,id,count"
void AddRes(std::initializer_list<const char*> goods) {
  // One request for each entry: a button with four goods sends four.
  for (const char* good : goods) SendURL(good, "addRes");
}

void GetAllAura() {
  // The kind and the count are fixed and the id comes from the row, so Id 25 gives "14,25,1".
  // There are as many requests as rows.
  for (const EquipPrototype& row : EquipDatas) SendURL(engine::Format("14,{0},1", row.Id), "addRes");
}

void GetAllRelic() {
  // Rows of any other quality are passed over. A row with Id 12 gives "7,12,1500".
  for (const RelicPrototype& row : RelicDatas)
    if (row.Quality == 1) SendURL(engine::Format("7,{0},1500", row.Id), "addRes");
}

void CompleteAllPromoteTask() {
  // The goods are requested before the tasks. Each task of each row is then a request of its own,
  // and one that stands in two rows is sent twice.
  AddRes({"2,6001,200000", "2,6002,200000", "2,6011,200000", "2,6012,200000"});
  for (const PromotePrototype& row : PromoteDatas)
    for (int task : row.TaskList) SendURL(engine::ToText(task), "task");
}

const std::vector<DeveloperAction> Requests{
    {"增加钻石20W---商店购买即可刷新: 200000 diamonds", [] { AddRes({"1,3,200000"}); }},
    {"无限星火----重登或购买刷新: endless dust", [] { AddRes({"1,1,1111111111"}); }},
    {"一键通关到60章---需要重启游戏: win 60 chapters, restart", [] { SendURL("60,1,5", "openStory"); }},
    {"一键全英雄---需要重启游戏: all heroes, restart", [] { SendURL("1,1", "allHero"); }},
    {"2000广告劵和扫荡劵: 2000 advert and ferry tokens",
     [] {
       AddRes({"2,5001,2000", "2,2001,2000"});
     }},
    {"增加20体力: 20 stamina", [] { AddRes({"1,4,20"}); }},
    {"~~~~~获取所有神器~~~~~: all gear", &GetAllAura},
    {"所有遗物碎片+1500: 1500 splinters of each relic", &GetAllRelic},
    {"玩家经验+1000: 1000 experience", [] { AddRes({"6,6,1000"}); }},
    {"玩家经验+50000: 50000 experience", [] { AddRes({"6,6,500000"}); }},
    {"无限龙晶: endless dragon crystals", [] { AddRes({"1,1007,100000000"}); }},
    {"解锁所有晋升任务 + 材料: all promotion tasks and goods", &CompleteAllPromoteTask},
    {"解锁所有晋升材料: all promotion goods",
     [] {
       AddRes({"2,6001,500000", "2,6002,500000", "2,6011,500000", "2,6012,500000"});
     }},
    {"添加红花1: 10 red flowers", [] { AddRes({"2,60009,10"}); }},
    {"添加蓝花1: 10 blue flowers", [] { AddRes({"2,60010,10"}); }},
};

// A function and not a constant like the other lists, so that the date is read anew at each
// showing. The empty action is there because a button needs something to call.
std::vector<DeveloperAction> Facts() {
  return {{"ts = " + TimeUtils::GetServerDateTime().ToText("yyyy/MM/dd"), [] {}}};
}

// There whatever the screen shows.
class CheatKey final : public Singleton<CheatKey> {
 public:
  void OnUpdate() override {
    // While a text field has the focus the key belongs to the text, so that a back-quote can be
    // typed.
    if (engine::Input::WentDown(engine::Key('`')) && !engine::ui::TextInput::Focused())
      CheatConsole::ToggleCheatConsole();
  }
};

MANAGER(CheatKey)

}  // namespace

void CheatConsole::ToggleCheatConsole() {
  auto* open = DialogManager::FindDialog<CheatConsole>();
  // A dialog that exists but isn't showing is opened again, not closed.
  if (open && open->IsShowing())
    open->CloseDialog();
  else
    DialogManager::PopDialog<CheatConsole>();
}

bool CheatConsole::DoShow() {
  // The key works for everybody, so this is where players without cheats are stopped, before any
  // button is made.
  if (!CheatsData::IsCheatable()) return false;
  int column = 0;
  // The lists go into the children of Columns by position. The layout therefore needs at least
  // four children, each with a Grid, in this order.
  for (const auto& actions : {General, Battle, Requests, Facts()})
    ShowActions(*Columns->Child(column++)->Get<engine::ui::Grid>(), actions);
  return AbstractDialog::DoShow();
}

REGISTER(CheatConsole)

}  // namespace game
