/*
 * Keeps a squad as an ordered list of card uuids and answers questions about it through the
 * player's cards. Tower, hero, soldiers, army and saved form all start from AllMembers, which
 * looks the uuids up anew at each call and skips cards that are gone. Changes work on HeroIDS
 * itself: a newcomer must pass HasRoomFor, and a replacement is a removal followed by an insertion
 * at the old place.
 */
#include "model/FormationData.h"

#include "battle/sim/BattleId.h"
#include "battle/sim/UnitPrototype.h"
#include "formation.pb.h"
#include "foundation/EventManager.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"
#include "settings/SavedFormation.h"

namespace game {

SquadRoom SquadRoom::In(const BattleId& battle) {
  if (battle.IsGuildVostrel()) return {.Heroes = 0, .Soldiers = 12};
  if (battle.IsGuildHerosWar()) return {.Heroes = 5, .Soldiers = 0};
  // Every other battle has the defaults, one hero and four soldiers. The tower has no number here,
  // as PlacesFor gives it one place in any battle.
  return {};
}

FormationData::FormationData(const ::HeroFormation& formation)
    : FormationData(formation.index(), {formation.herouuid().begin(), formation.herouuid().end()}) {}

std::vector<std::shared_ptr<HeroData>> FormationData::AllMembers() const {
  std::vector<std::shared_ptr<HeroData>> members;
  for (int64_t uuid : HeroIDS)
    if (auto card = PlayerData::Get().GetPlayerHero(uuid)) members.push_back(std::move(card));
  return members;
}

std::vector<int64_t> FormationData::MemberUuids() const {
  std::vector<int64_t> uuids;
  for (const auto& member : AllMembers()) uuids.push_back(member->Uuid);
  return uuids;
}

bool FormationData::ForgetWhoLeft() {
  return std::erase_if(HeroIDS, [](int64_t uuid) { return !PlayerData::Get().GetPlayerHero(uuid); }) > 0;
}

std::shared_ptr<HeroData> FormationData::Tower() const {
  for (const auto& member : AllMembers())
    if (member->IsTower()) return member;
  return nullptr;
}

std::shared_ptr<HeroData> FormationData::Hero() const {
  for (const auto& member : AllMembers())
    if (member->IsHero()) return member;
  return nullptr;
}

std::vector<std::shared_ptr<HeroData>> FormationData::Soldiers() const {
  std::vector<std::shared_ptr<HeroData>> soldiers = AllMembers();
  std::erase_if(soldiers, [](const auto& member) { return !member->IsSolider(); });
  return soldiers;
}

PlayerArmy FormationData::PlayerArmy() const {
  game::PlayerArmy army(FormationId());
  for (const auto& member : AllMembers()) army.TryAddToArmy(member->Unit());
  return army;
}

int FormationData::PlacesFor(const HeroData& card) const {
  return card.IsTower() ? 1 : card.IsHero() ? Room.Heroes : card.IsSolider() ? Room.Soldiers : 0;
}

bool FormationData::HasRoomFor(const HeroData& card) const {
  int taken = 0;
  for (const auto& member : AllMembers()) {
    if (member->UnitProto->BaseUnitId() == card.UnitProto->BaseUnitId()) return false;
    if (member->UnitProto->UnitType == card.UnitProto->UnitType) ++taken;
  }
  // The order of the two tests matters: a unit that the tables don't know has 0 places, so the
  // test ends before it reaches Unit(), which is null for such a card.
  return taken < PlacesFor(card) && card.Unit()->Rarity() >= 1;
}

bool FormationData::AddUnitFromArmy(int64_t uuid) {
  auto card = PlayerData::Get().GetPlayerHero(uuid);
  if (!card || !HasRoomFor(*card)) return false;
  HeroIDS.push_back(uuid);
  // Built after the push, so the army in the event includes the newcomer.
  EventManager::QueueEvent(PlayerArmyUpdatedEvent{std::make_shared<game::PlayerArmy>(PlayerArmy())});
  return true;
}

bool FormationData::RemoveUnitFromArmy(int64_t uuid) {
  if (ContainsUnit(uuid) == -1) return false;
  if (auto card = PlayerData::Get().GetPlayerHero(uuid)) PlayerArmy().RemoveUnitFromArmy(*card->UnitProto);
  std::erase(HeroIDS, uuid);
  return true;
}

void FormationData::AddBefore(const std::vector<int64_t>& others, int64_t newcomer) {
  // An index, not an iterator, as adding may move the vector's storage. With cards 1, 2, 3 and
  // others {3} the place is 2; newcomer 9 is appended and rotated in, which gives 1, 2, 9, 3. When
  // none of the others is found, the place is the old end and the newcomer stays last.
  const auto place = std::ranges::find_first_of(HeroIDS, others) - HeroIDS.begin();
  if (AddUnitFromArmy(newcomer)) std::rotate(HeroIDS.begin() + place, HeroIDS.end() - 1, HeroIDS.end());
}

std::vector<int64_t> FormationData::WhoStandsBehind(int64_t uuid) const {
  auto place = std::ranges::find(HeroIDS, uuid);
  // Empty for the last card and for one that isn't in the squad.
  return {place == HeroIDS.end() ? place : place + 1, HeroIDS.end()};
}

void FormationData::Replace(int64_t leaving, int64_t newcomer) {
  // Noted before the removal, after which the place couldn't be found. The removal in turn comes
  // before the adding, as it frees the room that HasRoomFor asks for.
  const std::vector<int64_t> others = WhoStandsBehind(leaving);
  RemoveUnitFromArmy(leaving);
  AddBefore(others, newcomer);
}

int FormationData::ContainsUnit(int64_t uuid) const {
  return std::ranges::count(HeroIDS, uuid) > 0 ? FormationId() : -1;
}

void FormationData::Write(::HeroFormation& formation) const {
  formation.set_index(FormationId());
  for (int64_t uuid : MemberUuids()) formation.add_herouuid(uuid);
}

void FormationData::SaveAs(const SavedFormation& place) const {
  // Compared with the raw list, order included: a squad equal to the proposal loses its saved
  // copy. Squads with special room are saved as a plain list; the usual ones by role, with 0 for a
  // missing tower or hero.
  if (HeroIDS == Proposed) return place.Delete();
  if (Room != SquadRoom()) return place.Save(MemberUuids());
  std::vector<int64_t> soldiers;
  for (const auto& card : Soldiers()) soldiers.push_back(card->Uuid);
  place.Save(Tower() ? Tower()->Uuid : 0, Hero() ? Hero()->Uuid : 0, soldiers);
}

}  // namespace game
