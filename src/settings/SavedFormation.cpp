/*
 * Stores a formation as one device setting for each slot, under keys made of the battle kind, the
 * group and the slot. Saving clears all slots and writes the new cards, and Cards reads them back
 * in order. PlaceOfSquad tells which kind and group a battle uses. The objects hold no cards
 * themselves, so two with the same kind and group share one formation.
 */
#include "settings/SavedFormation.h"

#include "battle/sim/BattleId.h"
#include "settings/SettingUtil.h"

namespace game {

std::vector<int64_t> SavedFormation::Cards() const {
  std::vector<int64_t> cards;
  for (int slot = 0; slot < SlotCount(); ++slot)
    if (int64_t card = SettingUtil::Long(CardKey(slot))) cards.push_back(card);
  return cards;
}

void SavedFormation::Save(int64_t tower, int64_t hero, const std::vector<int64_t>& units) const {
  std::vector<int64_t> cards{tower, hero};
  cards.insert(cards.end(), units.begin(), units.end());
  // Pads with 0 or cuts to the number of slots. With six slots, a tower, a hero and two units are
  // followed by two zeros, and a fifth unit is dropped.
  cards.resize(static_cast<size_t>(SlotCount()));
  Save(cards);
}

void SavedFormation::Save(const std::vector<int64_t>& cards) const {
  // Without this, a shorter list would leave old cards in the slots behind it.
  Delete();
  int count = std::min(SlotCount(), static_cast<int>(cards.size()));
  for (int slot = 0; slot < count; ++slot) SettingUtil::Set(CardKey(slot), cards[static_cast<size_t>(slot)]);
}

void SavedFormation::Delete() const {
  for (int slot = 0; slot < SlotCount(); ++slot) SettingUtil::Delete(CardKey(slot));
}

int SavedFormation::AuraId(int slot) const {
  return SettingUtil::Int(AuraKey(slot));
}

void SavedFormation::SetAuraId(int slot, int id) const {
  SettingUtil::Set(AuraKey(slot), id);
}

int SavedFormation::SlotCount() const {
  // Only group 2 of this kind has thirteen slots; otherwise there are six, for tower, hero and
  // four units.
  return m_Kind == EPlayerSettingKey::OtherRougeLikeBattle && m_Group == 2 ? 13 : 6;
}

// The order of the parts differs by kind and must stay, or formations already saved are no longer
// found. For group 3 and slot 1, DailyBattle puts the slot first (name, 1, 3) and the others the
// group (name, 3, 1). Group 0 is left out altogether.
std::string SavedFormation::Key(const std::string& name, int slot) const {
  if (m_Group == 0) return SettingUtil::Player({name, slot});
  if (m_Kind == EPlayerSettingKey::DailyBattle) return SettingUtil::Player({name, slot, m_Group});
  return SettingUtil::Player({name, m_Group, slot});
}

std::string SavedFormation::CardKey(int slot) const {
  return Key(engine::NameOf(m_Kind), slot);
}

std::string SavedFormation::AuraKey(int slot) const {
  // The ending differs for RougeLikeBattle and is part of the stored key, so it can't be unified
  // without losing saved auras.
  return Key(engine::NameOf(m_Kind) + (m_Kind == EPlayerSettingKey::RougeLikeBattle ? "Aura" : "AuraId"),
             slot);
}

// Battles that give the same kind and group share a squad, as both kinds of test battle do.
std::optional<SavedFormation> PlaceOfSquad(const BattleId& battle) {
  using Kind = EPlayerSettingKey;
  switch (battle.Type) {
    case BattleType::DailyStory:
      return SavedFormation(Kind::DailyBattle, battle.ChapterId);
    case BattleType::Boss:
      return SavedFormation(Kind::BossBattle);
    case BattleType::CampChallenge:
      return SavedFormation(Kind::RaceBattle, battle.ChapterId);
    case BattleType::Funny:
      return SavedFormation(Kind::FunnyBattle, battle.AreaId);
    case BattleType::Endless:
      return SavedFormation(Kind::EndLess);
    case BattleType::Tower:
      return SavedFormation(Kind::Tower);
    case BattleType::SideStory:
      return SavedFormation(Kind::MainStoryBranch);
    case BattleType::Arena:
      return SavedFormation(Kind::ArenaPvpBattle);
    case BattleType::TestBattle:
    case BattleType::TestFriendBattle:
      return SavedFormation(Kind::PKBattle);
    case BattleType::RougeLike:
      // Chapter 1 has a kind of its own without a group. Other chapters are told apart by their
      // number, and chapter 2 thereby gets its thirteen slots.
      return battle.ChapterId == 1 ? SavedFormation(Kind::RougeLikeBattle)
                                   : SavedFormation(Kind::OtherRougeLikeBattle, battle.ChapterId);
    case BattleType::GuildBoss:
      return SavedFormation(Kind::GuildBoss);
    default:
      return {};
  }
}

}  // namespace game
