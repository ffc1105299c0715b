/*
 * Follows the player's level and experience. Both the login and the level push end in
 * SetPlayerLevel, which stores the pair and tells both keys. The push also gathers the rewards of
 * levels not yet celebrated in LastUpLevelReward.
 */
#include "data/PlayerLevelPrototype.h"
#include "features/heroes/LevelUp.h"
#include "init.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "net/Push.h"
#include "push.pb.h"
#include "settings/SettingUtil.h"

namespace game {

// Each login tells the level, as the push of a new one may have been lost with the connection.
const LoginStep level(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  // Compares with the level held so far, so it has to come before SetPlayerLevel. Rewards kept for
  // another level are dropped.
  if (state.playerlevel() != player.PlayerLevel()) player.LastUpLevelReward = nullptr;
  player.SetPlayerLevel(state.playerlevel(), state.playerexp());
});

const Push<::LevelUpPush> levelUp("push.levelUp", [](const ::LevelUpPush& push) {
  PlayerData& player = PlayerData::Get();
  RewardManager::HandleRewardList(push.rewardlist(), {.OpenWnd = false});
  if (push.level() > player.PlayerLevel()) {  // else it only brings experience
    auto rewards = std::make_shared<::RewardList>(push.rewardlist());
    // He hasn't been congratulated on the last one yet.
    if (player.LastUpLevelReward && player.PlayerLevel() > player.PlayerOldLevel)
      rewards->MergeFrom(*player.LastUpLevelReward);
    // If the rewards for level 6 are still waiting when level 7 comes, the list holds those of 7
    // followed by those of 6.
    player.LastUpLevelReward = std::move(rewards);
  }
  // Comes last, as the checks above need the level before the push.
  player.SetPlayerLevel(push.level(), push.exp());
});

void PlayerData::SetPlayerLevel(int level, int64_t exp) {
  // A repeated message tells nobody.
  if (level == m_PlayerLevel && exp == m_PlayerExp) return;
  m_PlayerLevel = level;
  m_PlayerExp = exp;
  InvokeOnPlayerDataChanged(PlayerDataKey::PlayerLevel);
  InvokeOnPlayerDataChanged(PlayerDataKey::PlayerExp);
}

int PlayerData::GetXPToLevelAt(int level) {
  const PlayerLevelPrototype* row = PlayerLevelDatas.Find(level);
  // A level without a row needs 0, which makes the progress 0 and HasLeveledUp false.
  return row ? row->XpToLevelUp() : 0;
}

float PlayerData::PlayerLevelProgress() const {
  int needed = GetXPToLevelAt(m_PlayerLevel);
  return needed > 0 ? static_cast<float>(m_PlayerExp) / static_cast<float>(needed) : 0;
}

bool PlayerData::HasLeveledUp() const {
  // True at the very start of a level or with exactly the experience it needs: with 200 needed, at
  // 0 and at 200 but not at 50.
  return GetXPToLevelAt(m_PlayerLevel) > 0 && (PlayerLevelProgress() == 0 || PlayerLevelProgress() == 1);
}

void PlayerData::OnSetNewLevelUp() {
  const int alwaysOpen = LevelUp::CapAt(0);
  // Nothing is marked until the player's level is above the cap that LevelUp gives for 0.
  if (m_PlayerLevel <= alwaysOpen) return;
  for (const auto& [index, formation] : m_FormationMap)
    for (const auto& card : formation->AllMembers())
      SettingUtil::SetNewLevelUp(std::to_string(card->Uuid), 0);
}

}  // namespace game
