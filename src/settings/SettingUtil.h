/*
 * Offers typed getters and setters for stored values, nearly all of them one-liners over the same
 * protected helpers. A getter builds the entry's key and hands it to the reader for its type,
 * together with the value for an absent entry; the setter builds the same key and picks a Set by
 * the type of its argument. The two must agree on the key's parts, their order and the type, or a
 * written value is not found again. The owner is static state, shared by all callers.
 */
#pragma once

#include <initializer_list>
#include <string>

#include "engine/core/Format.h"
#include "settings/SettingKeys.h"

namespace game {

// Small values that stay on the device between runs: for each player, each account, or the whole device.
// Before a login, the values of player and account read as their defaults, and nothing is written. The saved
// formations are in settings/SavedFormation.h.
class SettingUtil {
  using K = EPlayerSettingKey;

 public:
  // Who has logged in; 0 and "" are nobody.
  static void UsePlayer(int64_t uuid);
  static void UseAccount(const std::string& aid);

  // --- By key ---
  static int GetPlayerInt(K key) { return Int(Player({key})); }
  static void SetPlayerInt(K key, int value) { Set(Player({key}), value); }
  // One value for each gift, or kind of gift.
  static int GetPlayerInt(K key, int id) { return Int(Player({key, "_", id, "_INT"})); }
  // The value comes before the id. For player 7, key GiftRecharge, value 1 and id 12 this writes 1
  // under "Player_7_GiftRecharge_12_INT".
  static void SetPlayerInt(K key, int value, int id) { Set(Player({key, "_", id, "_INT"}), value); }
  // Longs are kept as text; an absent entry reads as 0.
  static int64_t GetPlayerLong(K key, int id) { return Long(Player({key, "_", id, "_LONG"})); }
  static void SetPlayerLong(K key, int64_t value, int id) { Set(Player({key, "_", id, "_LONG"}), value); }
  // The ending keeps this apart from the int of the same key, so a key may hold both.
  static int64_t GetPlayerLong(K key) { return Long(Player({key, "_LONG"})); }
  static void SetPlayerLong(K key, int64_t value) { Set(Player({key, "_LONG"}), value); }
  // Has to spell the key just as GetPlayerLong(key, id) does, or the entry stays behind.
  static void DeletePushGiftKey(int id) { Delete(Player({K::GiftLastPushTime, "_", id, "_LONG"})); }

  // Gives "" for no account and for no entry alike, so a caller cannot tell these from a stored
  // empty text.
  static std::string GetAccountString(EAccountSettingKey key) { return Text(Account(key)); }
  static void SetAccountString(EAccountSettingKey key, const std::string& value) { Set(Account(key), value); }

  // 0 until set in this run. No login is needed, and a change of player does not reset it.
  static int GetRunningInt(ERunningSettingKey key);
  static void SetRunningInt(ERunningSettingKey key, int value);

  // --- Shared by all players of the device ---
  static int GetPlayerLanguage() { return Int(Name(K::LanguageID)); }
  // The bare name is the key, so this can be written before a login, and all players see the
  // change.
  static void SetPlayerLanguage(int value) { Set(Name(K::LanguageID), value); }
  static int GetMainUIIsFold() { return Int(Name(K::MainUI_Fold)); }
  static void SetMainUIIsFold(int value) { Set(Name(K::MainUI_Fold), value); }
  static int GetAdPolicy() { return Int(Name(K::IsSureAdPolicy)); }
  static void SetAdPolicy(int value) { Set(Name(K::IsSureAdPolicy), value); }
  // Absent counts as 1, so the first-time state holds until another value is stored.
  static int GetIsFirstEndlessActivityDataCount() { return Int(Name(K::IsFirstEndlessActivityDataCount), 1); }
  static void SetIsFirstEndlessActivityDataCount(int value) {
    Set(Name(K::IsFirstEndlessActivityDataCount), value);
  }
  static int GetIsFirstCampActivityDataCount() { return Int(Name(K::IsFirstCampActivityDataCount), 1); }
  static void SetIsFirstCampActivityDataCount(int value) {
    Set(Name(K::IsFirstCampActivityDataCount), value);
  }
  static int GetIsFirstArenaActivityDataCount() { return Int(Name(K::IsFirstArenaActivityDataCount), 1); }
  static void SetIsFirstArenaActivityDataCount(int value) {
    Set(Name(K::IsFirstArenaActivityDataCount), value);
  }

  // The player wants to be reminded of the game.
  static bool GetSendNotifications() { return Flag(Player({K::SendNotifications}), true); }
  // Stored as 1 or 0; only a stored 0 turns off what an absent entry leaves on.
  static void SetSendNotifications(bool value) { Set(Player({K::SendNotifications}), value); }

  // --- What is shown in a battle ---
  static bool GetShowHPBarsAboveUnits() { return Flag(Player({K::ShowHPBarsAboveUnits}), true); }
  static void SetShowHPBarsAboveUnits(bool value) { Set(Player({K::ShowHPBarsAboveUnits}), value); }
  static bool GetShowDamageText() { return Flag(Player({K::ShowDamageText}), true); }
  static void SetShowDamageText(bool value) { Set(Player({K::ShowDamageText}), value); }

  // The place of the speed among those of the game: the one that he chose last.
  static int GetSpeedPreference() { return Int(Player({K::SpeedPreference})); }
  static void SetSpeedPreference(int value) { Set(Player({K::SpeedPreference}), value); }

  // --- Heroes and cards ---
  static std::string GetPlayerAvatarHeroUUId() { return Text(Player({K::PlayerAvatarUUid}), "0"); }
  // The hero's id directly follows the key's name, so each hero has an entry of his own; without
  // one the answer is 1.
  static int GetFisrtNewAddHero(const std::string& heroId) {
    return Int(Player({K::FirstNewAddHero, heroId}), 1);
  }
  static void SetFirstNewAddHero(const std::string& heroId, int value) {
    Set(Player({K::FirstNewAddHero, heroId}), value);
  }
  // Tells a stored 1 from the 1 that GetFisrtNewAddHero gives for an absent entry.
  static bool GetHasFirstNewAddHeroKey(const std::string& heroId) {
    return Has(Player({K::FirstNewAddHero, heroId}));
  }
  static int GetNewLevelUp(const std::string& heroId) { return Int(Player({K::NewLevelUp, heroId}), 1); }
  static void SetNewLevelUp(const std::string& heroId, int value) {
    Set(Player({K::NewLevelUp, heroId}), value);
  }

  // --- Seen once, and red points ---
  static int GetUnLockFunctionPlayTween(engine::FormatValue functionType) {
    // The type becomes text within the key, so the getter and the setter need it in the same form,
    // be it an enum value or a number.
    return Int(Player({K::UnLockFunctionPlayTween, functionType}));
  }
  static void SetUnLockFunctionPlayTween(engine::FormatValue functionType, int value) {
    Set(Player({K::UnLockFunctionPlayTween, functionType}), value);
  }
  static int GetNewWarToken(int stage) { return Int(Player({K::NewWarToken, stage})); }
  static void SetNewWarToken(int stage, int value) { Set(Player({K::NewWarToken, stage}), value); }
  // Starts at 1, while the others of this group start at 0 or false.
  static int GetBattleReadyIsShowRedPoint() { return Int(Player({K::BattleReadyIsShowRedPoint}), 1); }
  static void SetBattleReadyIsShowRedPoint(int value) { Set(Player({K::BattleReadyIsShowRedPoint}), value); }
  static bool GetNewGetItem(int itemType, int subType, int configId) {
    return Flag(Player({K::NewGetItem, itemType, subType, configId}));
  }
  static void SetNewGetItem(int itemType, int subType, int configId, bool value) {
    Set(Player({K::NewGetItem, itemType, subType, configId}), value);
  }
  static bool GetNewGetChooseBox(int boxId) { return Flag(Player({K::NewGetChooseBox, boxId})); }
  static void SetNewGetChooseBox(int boxId, bool value) { Set(Player({K::NewGetChooseBox, boxId}), value); }
  static bool GetTriggerTask() { return Flag(Player({K::HasTriggerTask})); }
  static void SetTriggerTask(bool value) { Set(Player({K::HasTriggerTask}), value); }
  static int GetPlayerTowerMovie() { return Int(Player({K::PlayerTowerMovie})); }
  static void SetPlayerTowerMovie(int value) { Set(Player({K::PlayerTowerMovie}), value); }
  // The matching getter is OlderSettingUtil::GetIosIDFAState.
  static void SetIosIDFAState(int value) { Set(Player({K::IosIDFA}), value); }

  // --- Friends and chat ---
  static bool GetNewFriends() { return Flag(Player({K::NewFriends})); }
  static void SetNewFriends(bool value) { Set(Player({K::NewFriends}), value); }
  // Two players are in the key: the one logged in near its start, and the one of this uuid at its
  // end.
  static bool GetUpFriendsChat(int64_t uuid) { return Flag(Player({K::UpFriendsChat, uuid})); }
  static void SetUpFriendsChat(int64_t uuid, bool value) { Set(Player({K::UpFriendsChat, uuid}), value); }
  // The server's time when the player last looked.
  static int64_t GetFriendChatMessageTime(int64_t uuid) {
    return Long(Player({K::FriendChatMessageTime, uuid}));
  }
  // Kept as text and so exact, unlike the time in SetRougelikeDeleteEventTime.
  static void SetFriendChatMessageTime(int64_t uuid, int64_t timer) {
    Set(Player({K::FriendChatMessageTime, uuid}), timer);
  }
  // Of the guild (2) and the system (3); others keep nothing.
  static std::string GetChatMessageData(int chatType) { return Text(Chat(chatType)); }
  // Other types get an empty key, so their text is dropped silently.
  static void SetChatMessageData(int chatType, const std::string& text) { Set(Chat(chatType), text); }

  // --- Rogue-like maps ---
  static int GetRougeLikeRestId() { return Int(Player({K::RougeLikeRestId})); }
  static void SetRougeLikeRestId(int value) { Set(Player({K::RougeLikeRestId}), value); }
  // Cleared events: how many, then by record index.
  static int GetRougelikeDeleteEventCount() { return Int(Player({K::RougelikeDeleteEventCount})); }
  static void SetRougelikeDeleteEventCount(int value) { Set(Player({K::RougelikeDeleteEventCount}), value); }
  // Removes the number alone. The records keep their entries until they are written over.
  static void DeleteRougelikeDeleteEventCount() { Delete(Player({K::RougelikeDeleteEventCount})); }
  // After the player's prefix, the key is the name of the count with the index behind it:
  // "RougelikeDeleteEventCount0" for record 0, next to "RougelikeDeleteEventCount" for the count
  // itself.
  static int GetRougelikeDeleteEventNpcId(int index) {
    return Int(Player({K::RougelikeDeleteEventCount, index}));
  }
  static void SetRougelikeDeleteEventNpcId(int index, int npcId) {
    Set(Player({K::RougelikeDeleteEventCount, index}), npcId);
  }
  // Stored as a float: what comes back is up to a minute off.
  static int64_t GetRougelikeDeleteEventTime(int index);
  static void SetRougelikeDeleteEventTime(int index, int64_t timer);
  // Rewards: how many, then by record index.
  static int GetRougelikeGetRewardAllCount() { return Int(Player({K::RougelikeGetRewardAllCount})); }
  static void SetRougelikeGetRewardAllCount(int value) {
    Set(Player({K::RougelikeGetRewardAllCount}), value);
  }
  static void DeleteRougelikeGetRewardAllCount() { Delete(Player({K::RougelikeGetRewardAllCount})); }
  // One reward is spread over three entries with the same index: ID, type and count. A new record
  // needs all three setters, or an older value shows through.
  static int GetRougeLikeGetRewardID(int index) { return Int(Player({K::RougeLikeGetRewardID, index})); }
  static void SetRougeLikeGetRewardID(int index, int value) {
    Set(Player({K::RougeLikeGetRewardID, index}), value);
  }
  static int GetRougeLikeGetRewardType(int index) { return Int(Player({K::RougeLikeGetRewardType, index})); }
  static void SetRougeLikeGetRewardType(int index, int value) {
    Set(Player({K::RougeLikeGetRewardType, index}), value);
  }
  static int GetRougeLikeRewardCount(int index) { return Int(Player({K::RougeLikeRewardCount, index})); }
  static void SetRougeLikeRewardCount(int index, int value) {
    Set(Player({K::RougeLikeRewardCount, index}), value);
  }
  // By event.
  static int GetRougeLikeSetBuffIdByNpcId(int npcId) {
    return Int(Player({K::RougeLikeSetBuffIdByNpcId, npcId}));
  }
  static void SetRougeLikeSetBuffIdByNpcId(int npcId, int value) {
    Set(Player({K::RougeLikeSetBuffIdByNpcId, npcId}), value);
  }
  static void DeleteRougeLikeSetBuffIdByNpcId(int npcId) {
    Delete(Player({K::RougeLikeSetBuffIdByNpcId, npcId}));
  }
  static int GetRougeLikeSetRewardAllCountByNpcId(int npcId) {
    return Int(Player({K::RougeLikeSetRewardAllCountByNpcId, npcId}));
  }
  static void SetRougeLikeSetRewardAllCountByNpcId(int npcId, int value) {
    Set(Player({K::RougeLikeSetRewardAllCountByNpcId, npcId}), value);
  }
  // Does not touch the rewards themselves. Read the count before deleting it, since nothing else
  // here tells how many indexes are left to delete one by one.
  static void DeleteRougeLikeSetRewardAllCountByNpcId(int npcId) {
    Delete(Player({K::RougeLikeSetRewardAllCountByNpcId, npcId}));
  }
  // "type|id|count".
  static std::string GetRougeLikeSetRewardIdByNpcIdAndIndex(int npcId, int index) {
    // Comes back unsplit, and as "" when there is none, so check for that before cutting it at the
    // bars.
    return Text(Player({K::RougeLikeSetRewardIdByNpcIdAndIndex, npcId, index}));
  }
  static void DeleteRougeLikeSetRewardIdByNpcIdAndIndex(int npcId, int index) {
    Delete(Player({K::RougeLikeSetRewardIdByNpcIdAndIndex, npcId, index}));
  }
  // Type 1, id 200 and count 3 are stored as "1|200|3".
  static void SetRougeLikeSetRewardIdByNpcIdAndIndex(int npcId, int index, int rewardType, int rewardId,
                                                     int rewardCount);

 protected:
  // The helpers below are open to SavedFormation and to OlderSettingUtil, which derives from this
  // class, so a change to them reaches beyond the accessors above.
  friend class SavedFormation;

  // The key of an entry; "" is none, which reads as absent and is not written.
  static std::string Player(std::initializer_list<engine::FormatValue> parts);
  static std::string Account(EAccountSettingKey key);
  // Has no owner in it and so is not empty before a login.
  static std::string Name(K key) { return engine::NameOf(key); }
  static std::string Chat(int chatType);

  // False for the empty key, which is how the readers below come to their default.
  static bool Has(const std::string& key);
  static int Int(const std::string& key, int absent = 0);
  static bool Flag(const std::string& key, bool absent = false) { return Int(key, absent) != 0; }
  static float Float(const std::string& key);
  static std::string Text(const std::string& key, const char* absent = "");
  static int64_t Long(const std::string& key);

  // The type of the argument decides the form of storage. Only the int and bool ones compare with
  // the old value first and tell PlayerNews of a change.
  static void Set(const std::string& key, int value);
  // A string literal would land here, as a pointer turns into a bool sooner than into a
  // std::string; pass a std::string for text.
  static void Set(const std::string& key, bool value) { Set(key, value ? 1 : 0); }
  static void Set(const std::string& key, float value);
  static void Set(const std::string& key, int64_t value);
  static void Set(const std::string& key, const std::string& value);
  static void Delete(const std::string& key);
};

}  // namespace game
