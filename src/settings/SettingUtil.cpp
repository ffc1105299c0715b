/*
 * Turns a key and its ids into the name of an entry in Preferences, and reads or writes that
 * entry. What UsePlayer and UseAccount set becomes part of the names built afterwards, so each
 * must be called before values of that owner are used. With no owner the name is empty, and the
 * helpers at the end check for that before they touch Preferences. Running values skip all this
 * and live in a map.
 */
#include "settings/SettingUtil.h"

#include "engine/core/Numbers.h"
#include "engine/core/Static.h"
#include "engine/io/Preferences.h"
#include "model/PlayerNews.h"

namespace game {

using engine::FormatValue;
using engine::Preferences;

namespace {

struct Owners {
  int64_t Player = 0;
  std::string Account;
};
engine::Static<Owners> owners;
// Not split by player: UsePlayer leaves these as they are.
engine::Static<std::map<ERunningSettingKey, int>> running;

// Puts nothing between the parts, so separators have to be passed as parts themselves.
std::string Concatenate(std::initializer_list<FormatValue> parts) {
  std::string text;
  for (const FormatValue& part : parts) part.Write(text, "");
  return text;
}

}  // namespace

void SettingUtil::UsePlayer(int64_t uuid) {
  owners->Player = uuid;
}

void SettingUtil::UseAccount(const std::string& aid) {
  owners->Account = aid;
}

// A key that was not set yet is added to the map with 0.
int SettingUtil::GetRunningInt(ERunningSettingKey key) {
  return (*running)[key];
}

void SettingUtil::SetRunningInt(ERunningSettingKey key, int value) {
  (*running)[key] = value;
}

int64_t SettingUtil::GetRougelikeDeleteEventTime(int index) {
  return engine::TruncateToLong(Float(Player({K::RougelikeDeleteEventTimer, index})));
}

void SettingUtil::SetRougelikeDeleteEventTime(int index, int64_t timer) {
  // Whole numbers of this size lose their last digits in a float: 1700000001 is kept as
  // 1700000000.
  Set(Player({K::RougelikeDeleteEventTimer, index}), static_cast<float>(timer));
}

void SettingUtil::SetRougeLikeSetRewardIdByNpcIdAndIndex(int npcId, int index, int rewardType, int rewardId,
                                                         int rewardCount) {
  Set(Player({K::RougeLikeSetRewardIdByNpcIdAndIndex, npcId, index}),
      Concatenate({rewardType, "|", rewardId, "|", rewardCount}));
}

// --- Keys ---

std::string SettingUtil::Player(std::initializer_list<FormatValue> parts) {
  // For player 7, the parts NewWarToken and 3 give "Player_7_NewWarToken3".
  return owners->Player == 0 ? "" : Concatenate({"Player_", owners->Player, "_"}) + Concatenate(parts);
}

std::string SettingUtil::Account(EAccountSettingKey key) {
  return owners->Account.empty() ? "" : Concatenate({"Account_", owners->Account, "_", key});
}

std::string SettingUtil::Chat(int chatType) {
  if (chatType == 2) return Player({K::GuildMessageData});
  if (chatType == 3) return Player({K::SystemMessageData});
  return "";
}

// --- Entries ---

bool SettingUtil::Has(const std::string& key) {
  return !key.empty() && Preferences::Has(key);
}

int SettingUtil::Int(const std::string& key, int absent) {
  return Has(key) ? Preferences::Int(key) : absent;
}

float SettingUtil::Float(const std::string& key) {
  return Has(key) ? Preferences::Float(key) : 0;
}

std::string SettingUtil::Text(const std::string& key, const char* absent) {
  return Has(key) ? Preferences::Text(key) : absent;
}

int64_t SettingUtil::Long(const std::string& key) {
  return engine::ParseNumber<int64_t>(Text(key), 0);
}

// Most of these are marks of what the player has looked at.
void SettingUtil::Set(const std::string& key, int value) {
  // An equal value is not written again, and then PlayerNews is not told. Has is asked first, so
  // that a first 0 is still written.
  if (key.empty() || (Has(key) && Preferences::Int(key) == value)) return;
  Preferences::Set(key, value);
  PlayerNews::Tell();
}

void SettingUtil::Set(const std::string& key, float value) {
  if (!key.empty()) Preferences::Set(key, value);
}

// Kept as decimal text, which Long parses again, so all 64 bits survive.
void SettingUtil::Set(const std::string& key, int64_t value) {
  Set(key, std::to_string(value));
}

void SettingUtil::Set(const std::string& key, const std::string& value) {
  if (!key.empty()) Preferences::Set(key, value);
}

void SettingUtil::Delete(const std::string& key) {
  if (!key.empty()) Preferences::Delete(key);
}

}  // namespace game
