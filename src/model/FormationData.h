#pragma once

#include "model/BaseData.h"

class HeroFormation;

namespace game {

class PlayerArmy;
class SavedFormation;
struct BattleId;
struct HeroData;

// The formations that the server keeps.
ENUM(FormationType, StoryFormation, ArenaFormation, EndlessFormation, TowerFormation, BossFormation,
     CampTowerFormation1, CampTowerFormation2, CampTowerFormation3, CampTowerFormation4, FriendFormation);

// How many may come along, beside the tower.
struct SquadRoom {
  int Heroes = 1, Soldiers = 4;

  bool operator==(const SquadRoom&) const = default;
  static SquadRoom In(const BattleId& battle);
};

// The cards that the player sends into one kind of battle: a tower, a hero and soldiers.
struct FormationData : BaseData {
  FormationData(int index, std::vector<int64_t> heroUuids)
      : BaseData(BaseType::Formation, index), HeroIDS(std::move(heroUuids)) {}
  explicit FormationData(const ::HeroFormation& formation);

  int FormationId() const { return ConfigId; }
  // Those that the player no longer owns may stay here; all that follows leaves them out.
  std::vector<int64_t> HeroIDS;
  SquadRoom Room;
  // Who was proposed to the player, by which state of his cards. As long as he changes nothing, that is done
  // anew after each change of these: see BattleSquad.
  std::vector<int64_t> Proposed;
  int64_t ProposedAt = -1;

  std::vector<std::shared_ptr<HeroData>> AllMembers() const;
  std::vector<int64_t> MemberUuids() const;
  // Takes out those that the player no longer owns. Answers whether there were any.
  bool ForgetWhoLeft();
  std::shared_ptr<HeroData> Tower() const;  // or none
  std::shared_ptr<HeroData> Hero() const;   // or none
  std::vector<std::shared_ptr<HeroData>> Soldiers() const;
  game::PlayerArmy PlayerArmy() const;

  int PlacesFor(const HeroData& card) const;  // of its type, taken or free
  // No second one of a kind comes along.
  bool HasRoomFor(const HeroData& card) const;
  bool AddUnitFromArmy(int64_t uuid);
  std::vector<int64_t> WhoStandsBehind(int64_t uuid) const;
  // Before the first of these who is in it.
  void AddBefore(const std::vector<int64_t>& others, int64_t newcomer);
  bool RemoveUnitFromArmy(int64_t uuid);
  // The newcomer gets the place of the other one.
  void Replace(int64_t leaving, int64_t newcomer);
  // The formation's index, or -1.
  int ContainsUnit(int64_t uuid) const;

  void Write(::HeroFormation& formation) const;
  // On the device. What was only proposed isn't kept.
  void SaveAs(const SavedFormation& place) const;
};

}  // namespace game
