#include "features/battleprep/BattleCommands.h"

#include "battle.pb.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/view/GameStageView.h"
#include "engine/core/Clock.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/RelicSuitData.h"
#include "model/RewardManager.h"
#include "ui/TransitionEffectManager.h"

namespace game {

const Command<BattleStartRequest, BattleStartResponse> StartBattleCommand(
    "battle.start", [](const auto& reply) { PlayerData::Get().SpendPlayerRes(reply.costlist()); },
    {.SpinnerDelay = 0.8f});

const Command<BattleEndRequest, BattleEndResponse> EndBattleCommand("battle.end", [](const auto& reply) {
  PlayerData& player = PlayerData::Get();
  player.SpendPlayerRes(reply.costlist());
  RewardManager::HandleRewardList(reply.reward(), {.OpenWnd = false});
  player.UpdateLevelInfo(reply.storyinfo());
  player.OnRefreshPrivilege();
});

namespace {

// The effect covers the screen until the battle begins.
engine::Routine EnterStage() {
  GameStateManager::SwitchToState<PlayStageState>();
  constexpr double longest = 20;
  double end = engine::Clock::RealTime() + longest;
  while (engine::Clock::RealTime() < end && StageManager::FindBattle() &&
         !StageManager::FindBattle()->IsRunning)
    co_await engine::NextFrame();
}

ArmySupport SupportBy(const Messages<::RelicInfo>& relics, const Messages<::GuildTech>& techs,
                      const Messages<::GvgBuff>& buffs) {
  ArmySupport support{.Relics = BuildRelicSuits(relics)};
  for (const ::GuildTech& tech : techs) support.GuildTechs.push_back({tech.id(), tech.level()});
  for (const ::GvgBuff& buff : buffs) support.GvGBuffs.push_back({buff.id(), buff.count()});
  return support;
}

void OpenBattle(const BattleId& id, const ::BattleStartResponse& reply) {
  StageManager& stage = *StageManager::Instance();
  stage.BuildBattle(id, reply.instanceid(), reply.monster());
  ArmySupport ours = SupportBy(reply.relic(), reply.tech(), reply.bufflist());
  for (const ::BattleBuffInfo& buff : reply.battlebuff())
    ours.BattleBuffs.push_back({buff.buffid(), static_cast<int>(buff.buffcount())});
  ArmySupport theirs = SupportBy(reply.targetrelic(), reply.targettech(), reply.targetbuff());
  auto army = [](const Messages<::BattleHero>& heroes, bool isPlayer, ArmySupport& support) {
    return engine::Make<ArmyInstance>(StageManager::BuildPlayerArmyByBattleHeroes(heroes), isPlayer,
                                      std::move(support));
  };
  stage.SetArmies(army(reply.hero(), true, ours), army(reply.monster(), false, theirs));
  TransitionEffectManager* transitions = TransitionEffectManager::Instance();
  transitions->StartTransitionSequence(EnterStage(), transitions->BattleTransitionEffect);
}

}  // namespace

void StartBattle(const BattleId& id, const std::vector<int64_t>& heroUuids) {
  ::BattleStartRequest request;
  request.set_battletype(static_cast<::BattleType>(id.Type));
  request.set_chapterid(id.ChapterId);
  request.set_areaindex(id.AreaId);
  request.set_stageindex(id.StageId);
  request.mutable_herouuid()->Assign(heroUuids.begin(), heroUuids.end());
  StartBattleCommand.Send(request, {engine::Nobody, [id](const auto& reply) { OpenBattle(id, reply); }});
}

}  // namespace game
