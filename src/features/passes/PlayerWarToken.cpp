#include "features/passes/PlayerWarToken.h"

#include "battleToken.pb.h"
#include "features/passes/WarTokenPrototype.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"

namespace game {

namespace {

const LoginStep season(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerWarToken>().LoadPlayerWarTokenList(state.battletokeninfo());
});

const RewardHandler experience(ERewardType::BattlePassExp,
                               {.Add =
                                    [](PlayerData& player, const ::Reward& reward) {
                                      player.Record<PlayerWarToken>().UpdateWarTokenExp(
                                          reward.battletokenlevel(), reward.totalcount());
                                    },
                                .Look =
                                    [](const RewardData& reward) {
                                      return RewardHandler::LookOfResource(
                                          static_cast<int>(reward.RewardType));
                                    }});

}  // namespace

void PlayerWarToken::LoadPlayerWarTokenList(const ::BattleTokenInfo& pass) {
  CurLevel = pass.level();
  CurStage = pass.period();
  CurExp = pass.exp();
  IsRecharge = pass.isrecharge();
  EndTimer = pass.endtime();
  m_NormalReceived.assign(pass.receiveid().begin(), pass.receiveid().end());
  m_HighReceived.assign(pass.receiveseniorid().begin(), pass.receiveseniorid().end());
  m_Levels = FindWarTokenPrototypeList(CurStage);
}

void PlayerWarToken::UpdateWarTokenExp(int level, int64_t exp) {
  CurLevel = level;
  CurExp = exp;
}

void PlayerWarToken::UpdateWarTokenReceived(int level) {
  AddOnce(m_NormalReceived, level);
  if (IsRecharge) AddOnce(m_HighReceived, level);
}

bool PlayerWarToken::OnReceive(int level) const {
  return std::ranges::count(m_NormalReceived, level) > 0 &&
         (!IsRecharge || std::ranges::count(m_HighReceived, level) > 0);
}

}  // namespace game
