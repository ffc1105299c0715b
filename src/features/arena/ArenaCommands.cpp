#include "features/arena/ArenaCommands.h"

#include "arena.pb.h"
#include "engine/text/Language.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "init.pb.h"
#include "model/FeatureFetch.h"
#include "model/FormationsOnServer.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

namespace {

ArenaPvPBattleManager& Arena() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>();
}

// What the server leaves to the tables.
template <class Entry>
void Introduce(Entry& entry, int64_t uid) {
  if (ArenaPvPBattleManager::IsRobot(uid)) {
    const ArenaRobotPrototype& robot = ArenaRobotDatas[ArenaPvPBattleManager::RobotId(uid)];
    entry.set_icon(robot.IconId);
    entry.set_name(engine::Language::Text(robot.RobotName));
    entry.set_avatarframeid(robot.AvatarIcon);
    if constexpr (requires { entry.set_level(0); }) entry.set_level(robot.Level);
  }
  constexpr int usualFrame = 1;
  if (entry.avatarframeid() == 0) entry.set_avatarframeid(usualFrame);
}

const LoginStep times(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  *player.Record<ArenaPvPBattleManager>().State->mutable_resettime() = state.resettime();
});
const FeatureFetch arena(
    FunctionType::ARENA, [] { ArenaPvPBattleManager::OnGetArenaInfo(false); },
    FeatureFetch::AtLoginAndEachDay);

}  // namespace

void ArenaPvPBattleManager::OnSetRanks(const ::ArenaInfo& own, const Messages<::ArenaRankInfo>& ranks) {
  *State->mutable_arenainfo() = own;
  *State->mutable_ranklist() = ranks;
  for (::ArenaRankInfo& entry : *State->mutable_ranklist()) Introduce(entry, entry.uid());
  FormationsOnServer::TellDefence(PlayerData::Get(),
                                  {own.defensivehero().begin(), own.defensivehero().end()});
}

const Command<ArenaInfoRequest, ArenaInfoResponse> GetArenaInfoCommand("arena.info", [](const auto& reply) {
  auto& state = *Arena().State;
  state = reply;
  Arena().OnSetRanks(reply.arenainfo(), reply.ranklist());
  // The list is kept as it is to be shown.
  for (::ArenaRewardInfo& settled : *state.mutable_rewardinfo())
    *settled.mutable_rewardlist() =
        *RewardManager::HandleRewardList(settled.rewardlist(), {.OpenWnd = false});
});

const Command<Nothing, ArenaAreaKingInfo> GetArenaAreaKingInfoCommand("arena.getKingList",
                                                                      [](const auto& reply) {
                                                                        *Arena().Kings = reply;
                                                                      });

const Command<Nothing, ArenaBattleReportResponse> GetArenaBattleReportCommand(
    "arena.getBattleReport", [](const auto& reply) {
      auto& reports = *Arena().Reports;
      reports = reply;
      for (::ArenaBattleReport& report : *reports.mutable_report()) Introduce(report, report.targetuid());
      std::ranges::stable_sort(*reports.mutable_report(), std::greater(), &::ArenaBattleReport::time);
    });

const Command<LookPlayerBattleInfoRequest, LookPlayerBattleInfoResponse> LookPlayerBattleInfoCommand(
    "arena.lookPlayerInfo");

const Command<SetArenaDefensiveFormationRequest> SetArenaDefensiveFormationCommand(
    "arena.setDefensiveFormation", [](const auto& request, const auto&) {
      PlayerData::Get().Record<FormationsOnServer>().Defence = {request.herouuid().begin(),
                                                                request.herouuid().end()};
    });

const Command<Nothing, ArenaUpgradeLevelResponse> ArenaUpgradeLevelCommand(
    "arena.upgradeLevel", [](const auto& reply) {
      if (reply.ranklist_size() > 0) Arena().OnSetRanks(reply.arenainfo(), reply.ranklist());
    });

const Command<Nothing, ReceiveFirstArenaLevelRewardResponse> ReceiveFirstArenaLevelRewardCommand(
    "arena.receiveFirstLevelReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      *Arena().State->mutable_arenainfo() = reply.arenainfo();
    });

}  // namespace game
