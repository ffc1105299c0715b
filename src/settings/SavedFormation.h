#pragma once

#include <optional>
#include <string>
#include <vector>

#include "settings/SettingKeys.h"

namespace game {

struct BattleId;

// The player's last formation for a battle kind, on the device. The server keeps those of the story campaign
// only.
//   SavedFormation(EPlayerSettingKey::BossBattle).Save(tower, hero, units);
//   for (int64_t card : SavedFormation(EPlayerSettingKey::RaceBattle, race).Cards()) …
class SavedFormation {
 public:
  // Some kinds have one for each chapter (DailyBattle), race (RaceBattle), area (FunnyBattle) or map
  // (OtherRougeLikeBattle).
  explicit SavedFormation(EPlayerSettingKey kind, int group = 0) : m_Kind(kind), m_Group(group) {}
  EPlayerSettingKey Kind() const { return m_Kind; }
  int Group() const { return m_Group; }

  // The cards in order of their slots, without empty ones.
  std::vector<int64_t> Cards() const;
  // 0 for none. The first four units count.
  void Save(int64_t tower, int64_t hero, const std::vector<int64_t>& units) const;
  // For OtherRougeLikeBattle, whose slots have no fixed meaning.
  void Save(const std::vector<int64_t>& cards) const;
  void Delete() const;

  int AuraId(int slot) const;
  void SetAuraId(int slot, int id) const;

 private:
  int SlotCount() const;
  std::string Key(const std::string& name, int slot) const;
  std::string CardKey(int slot) const;
  std::string AuraKey(int slot) const;

  EPlayerSettingKey m_Kind;
  int m_Group;
};

// Where the squad for a battle is kept; none for those of the story, and of others that the server keeps.
std::optional<SavedFormation> PlaceOfSquad(const BattleId& battle);

}  // namespace game
