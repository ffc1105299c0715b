#include "arena.pb.h"
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "features/arena/ArenaCommands.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "features/arena/PvpBattleEndDialog.h"
#include "features/relics/MonsterRelics.h"
#include "foundation/LoggerHelper.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "settings/SavedFormation.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TipDialog.h"

namespace game {

float ArenaPvPBattlePrototype::TowerFallsAfter() const {
  constexpr int longestBattle = 52;
  return static_cast<float>(SystemPara(longestBattle));
}

namespace {

ArenaPvPBattleManager& Arena() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>();
}

// The chapter is the level of the arena, or, above 1000, the robot whom the player meets there.
const ArenaRobotPrototype* FindRobot(const BattleId& id) {
  constexpr int lastLevel = 1000;
  if (id.ChapterId <= lastLevel) return nullptr;
  return ArenaRobotDatas.Find(ArenaPvPBattleManager::RobotId(id.ChapterId));
}

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const ArenaRobotPrototype* robot = FindRobot(id);
  return ArenaPvPBattleDatas.Find(robot ? robot->PvpBattleId : ArenaDatas[id.ChapterId].BattleStage);
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const ArenaRobotPrototype* robot = FindRobot(id);
  if (!robot) return Arena().Rival.Cards;
  std::vector<std::shared_ptr<HeroData>> cards;
  for (const std::string& unit : ArenaPvPBattleDatas[robot->PvpBattleId].Formation)
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = unit, .Level = robot->Level, .Star = robot->Star, .Relics = NoRelics()}));
  return cards;
}

std::vector<RewardData> Rewards(const BattleId&) {
  return RewardManager::GetRewardDatas(ArenaDatas[Arena().MyArenaInfo().level()].WinReward);
}

Price PriceOf(const BattleId& id) {
  return id.IsPromotion() ? ArenaPvPBattleManager::PriceToClimb(Arena().MyArenaInfo())
                          : Price(PlayerDataKey::ArenaTicket, 1);
}

void AskForRival(const BattleId& id, ::BattleStartRequest& request) {
  request.set_targetuid(FindRobot(id) ? id.ChapterId : Arena().Rival.Uid);
}

// When somebody has moved meanwhile, the server sends the new ranks instead of a battle.
bool Begin(const BattleId&, const ::BattleStartResponse& reply) {
  if (reply.ranklist().empty()) return true;
  Arena().OnSetRanks(reply.arenainfo(), reply.ranklist());
  TipDialog::Show("Error/100");
  return false;
}

void CountVictory(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  if (report.iswin()) PlayerData::Get().OnUpdateTaskCount({ETaskType::ArenaBattle});
}

void ShowEnd(const ::BattleEndRequest& report, const ::BattleEndResponse& reply) {
  if (report.iswin())
    DialogManager::QueueDialog<PvpBattleWinDialog>()->OnInit(report, reply);
  else
    DialogManager::QueueDialog<PvpBattleFailDialog>()->OnInit(reply);
}

// --- The squad that stays at home, and defends the player's place ---

FormationData& Defence(const BattleId&) {
  return *PlayerData::Get().ArenaDefFormation;
}

void SaveDefence(const BattleId&, const FormationData& squad, engine::Callback<> saved) {
  if (!squad.Tower()) return TipDialog::Show("UI/Formation/Error2");
  SetArenaDefensiveFormationRequest request;
  for (int64_t uuid : squad.MemberUuids()) request.add_herouuid(uuid);
  if (!saved) return SetArenaDefensiveFormationCommand.Fetch(request);
  SetArenaDefensiveFormationCommand.Send(request, std::move(saved));
}

const BattleMode defence(BattleType::BattleInvalid,
                         {.Rules = {.Row = [](const BattleId&) -> const AbstractBattlePrototype* {
                            return nullptr;
                          }},
                          .Squad = &Defence,
                          .SaveSquad = &SaveDefence});

// --- The one that attacks ---

// Saves the squad that attacks. Without a defence of its own, it is the defence, too, once it is complete.
void SaveAttack(const BattleId& id, const FormationData& squad, engine::Callback<> saved) {
  squad.SaveAs(*PlaceOfSquad(id));
  if (!saved) return;
  if (!Defence(id).MemberUuids().empty()) return saved();
  if (squad.Tower()) PlayerData::Get().LoadArenaDefFormation(squad.MemberUuids());
  SaveDefence(id, squad, std::move(saved));
}

const BattleMode arena(BattleType::Arena,
                       {.Rules = {.Row = &FindRow},
                        .Title = [](const BattleId&) -> std::string { return "Arena/Title"; },
                        .Enemies = &Enemies,
                        .Rewards = &Rewards,
                        .Price = &PriceOf,
                        .SaveSquad = &SaveAttack,
                        .Ask = &AskForRival,
                        .Begin = &Begin,
                        .End = &CountVictory,
                        .ShowEnd = &ShowEnd,
                        .Return = [](const BattleId&) { FeatureDoor::Enter("ARENA"); }});

// --- Duels ---

const AbstractBattlePrototype* FindTrial(const BattleId&) {
  return ArenaPvPBattleDatas.Find(ArenaDatas[1].BattleStage);
}

void AskForDuel(const BattleId&, ::BattleStartRequest& request) {
  request.set_targetuid(Arena().Rival.Uid);
  request.set_formationtype(static_cast<::FormationType>(Arena().Rival.Squad));
}

// A side without anybody would be no battle.
bool HasBothSides(const BattleId&, const ::BattleStartResponse& reply) {
  if (!reply.hero().empty() && !reply.monster().empty()) return true;
  LoggerHelper::Error("The server has sent no " + std::string(reply.hero().empty() ? "own" : "other") +
                      " squad for a duel");
  TipDialog::Show("Battle/NoRoad");
  return false;
}

const BattleMode::Traits duel{.Rules = {.Row = &FindTrial},
                              .Title = [](const BattleId&) -> std::string { return "Duel/Title"; },
                              .Enemies = [](const BattleId&) { return Arena().Rival.Cards; },
                              .Ask = &AskForDuel,
                              .Begin = &HasBothSides};
const BattleMode trial(BattleType::TestBattle, duel);
const BattleMode friendly(BattleType::TestFriendBattle, duel);

}  // namespace

}  // namespace game
