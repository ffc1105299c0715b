/*
 * Builds the player from the first login, refreshes him at each login and tells listeners what has
 * changed. A first login runs its own steps and then the same refresh as later ones. While a
 * refresh runs, changed keys are gathered in a record instead of being announced. Listeners hear
 * of them at the end, so they don't read a state that is half old and half new.
 */
#include "model/PlayerData.h"

#include "engine/core/Exceptions.h"
#include "foundation/LoggerHelper.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "model/LoginStep.h"
#include "model/PlayerNews.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

// An engaged set, even an empty one, means that changes are being held.
struct HeldChanges {
  std::optional<std::set<PlayerDataKey>> Keys;  // none but during a login
};

}  // namespace

PlayerData::~PlayerData() = default;

PlayerData& PlayerData::Get() {
  PlayerData* player = DataManager::NativePlayerData();
  if (!player) throw engine::InvalidOperation("no player has logged in");
  return *player;
}

std::unique_ptr<PlayerData> PlayerData::BuildAPlayerData(const ::Init& state) {
  if (state.uid() <= 0) {
    LoggerHelper::Error("Try Build PlayerData but Proto Data Invalid. nativeConnectorData.Uid <= 0");
    return nullptr;
  }
  // The constructor is private, so std::make_unique can't call it.
  std::unique_ptr<PlayerData> player(new PlayerData(state));
  LoginStep::TakeAll(LoginStep::FirstLogin, *player, state);
  player->RefreshPlayerData(state);
  return player;
}

PlayerData::PlayerData(const ::Init& state)
    : UniqueData(BaseType::Player, 1, state.uid()),
      PlayerOldLevel(state.playerlevel()),
      SweepBeforeLevel(state.playerlevel()),
      m_Aid(state.aid()),
      m_ServerTime(state.servertime()),
      m_PlayerLevel(state.playerlevel()),
      m_PlayerExp(state.playerexp()) {
  SettingUtil::UsePlayer(Uuid);
}

bool PlayerData::RefreshPlayerData(const ::Init& state) {
  // Checked before anything is touched, so another player's message leaves this one as he was.
  if (state.uid() != Uuid) return false;
  // Each kind of change is announced once, when all is up to date.
  auto& held = Record<HeldChanges>().Keys.emplace();
  TimeUtils::SetServerTimeMS(state.servertime());
  if (state.name() != m_Nickname) SetNickname(state.name());
  // Stores the new icon and compares the old one in a single step.
  if (std::exchange(PlayerIcon, state.icon()) != state.icon())
    InvokeOnPlayerDataChanged(PlayerDataKey::AvatarIcon);
  IsShowGiftCode = state.isshowgiftcode();
  IsShowEvaluation = state.isshowevaluation();
  m_PrivilegeDataDic.Clear();  // those that still count are told again
  LoginStep::TakeAll(LoginStep::EachLogin, *this, state);
  const std::set<PlayerDataKey> changes = std::move(held);
  // The hold must end before the loop, or the calls below would put the keys back into the set
  // instead of telling anyone. The keys were moved out first because this destroys the set.
  Record<HeldChanges>().Keys.reset();
  for (PlayerDataKey key : changes) InvokeOnPlayerDataChanged(key);
  return true;
}

void PlayerData::SetNickname(const std::string& name) {
  m_Nickname = name;
  InvokeOnPlayerDataChanged(PlayerDataKey::Name);
}

void PlayerData::InvokeOnPlayerDataChanged(PlayerDataKey key) {
  // A set keeps each key once: if Gold changes three times during a login, its listeners are
  // called once.
  if (auto& held = Record<HeldChanges>().Keys) return void(held->insert(key));
  // Looks the key up without adding an entry for one that nobody listens to.
  if (auto listeners = m_OnKeyChanged.find(key); listeners != m_OnKeyChanged.end()) listeners->second(key);
  OnPlayerDataChangedAny(key);
  PlayerNews::Tell();
}

}  // namespace game
