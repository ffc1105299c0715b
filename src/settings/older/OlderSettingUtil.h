/*
 * Adds accessors for further player values on top of the key and entry helpers inherited from
 * SettingUtil, so the same player prefix applies, and nothing is written before a login. Some are
 * only half of a pair, whose other half is in the base class. K is declared again because the base
 * class keeps its own private.
 */
#pragma once

#include "settings/SettingUtil.h"

namespace game {

// Values that earlier versions have kept on the device, and that nothing reads any more.
class OlderSettingUtil : public SettingUtil {
  using K = EPlayerSettingKey;

 public:
  // Uses the same key as GetPlayerInt(key), so read a key only as the type it was written with.
  static float GetPlayerFloat(K key) { return Float(Player({key})); }
  static std::string GetPlayerString(K key) { return Text(Player({key})); }
  static void SetPlayerFloat(K key, float value) { Set(Player({key}), value); }
  static void SetPlayerString(K key, const std::string& value) { Set(Player({key}), value); }
  // Read by GetPlayerAvatarHeroUUId of the base class, which gives "0" when there is no entry.
  static void SetPlayerAvatarHeroUUId(const std::string& value) { Set(Player({K::PlayerAvatarUUid}), value); }
  // 0 while the player has not looked at it.
  static int GetNewAddHero(const std::string& heroId) { return Int(Player({K::NewAddHero, heroId}), 1); }
  static void SetNewAddHero(const std::string& heroId, int value) {
    Set(Player({K::NewAddHero, heroId}), value);
  }
  static bool GetEditSquadSelectHigh() { return Flag(Player({K::EditSquadSelectHigh}), true); }
  static void SetEditSquadSelectHigh(bool value) { Set(Player({K::EditSquadSelectHigh}), value); }
  // Written by SettingUtil::SetIosIDFAState.
  static int GetIosIDFAState() { return Int(Player({K::IosIDFA})); }
  static int GetGuildPvpFormationIndex() { return Int(Player({K::GuildPvpFormationIndex})); }
  static void SetGuildPvpFormationIndex(int value) { Set(Player({K::GuildPvpFormationIndex}), value); }
  static std::string GetBattleHero(int index) { return Text(Player({K::BattleHero, index})); }
  static void SetBattleHero(int index, const std::string& value) {
    Set(Player({K::BattleHero, index}), value);
  }
  // The text "False", not a bool, stands for an absent entry; compare it as text.
  static std::string GetFirstReplenish() { return Text(Player({K::FirstReplenish}), "False"); }
  static void SetFirstReplenish(const std::string& value) { Set(Player({K::FirstReplenish}), value); }
  static std::string GetFirstHasGoldKey() { return Text(Player({K::FirstHasGoldKey}), "False"); }
  static void SetFirstHasGoldKey(const std::string& value) { Set(Player({K::FirstHasGoldKey}), value); }
  // Unlike the two above, an enemy without an entry gives "".
  static std::string GetFirstBattleEnemy(const std::string& enemyId) {
    return Text(Player({K::FirstBattleEnemy, enemyId}));
  }
  static void SetFirstBattleEnemy(const std::string& enemyId, const std::string& value) {
    Set(Player({K::FirstBattleEnemy, enemyId}), value);
  }
  static int GetFirstOpenSuperUpgrade() { return Int(Player({K::FirstOpenSuperUpgradeMenu})); }
  static void SetFirstOpenSuperUpgrade(int value) { Set(Player({K::FirstOpenSuperUpgradeMenu}), value); }
};

}  // namespace game
