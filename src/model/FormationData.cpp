#include "model/FormationData.h"

#include "battle/sim/UnitPrototype.h"
#include "formation.pb.h"
#include "foundation/EventManager.h"
#include "model/HeroData.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "settings/SavedFormation.h"

namespace game {

FormationData::FormationData(const ::HeroFormation& formation)
    : FormationData(formation.index(), {formation.herouuid().begin(), formation.herouuid().end()}) {}

std::vector<std::shared_ptr<HeroData>> FormationData::AllMembers() const {
  std::vector<std::shared_ptr<HeroData>> members;
  for (int64_t uuid : HeroIDS)
    if (auto card = PlayerData::Get().GetPlayerHero(uuid)) members.push_back(std::move(card));
  return members;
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

bool FormationData::AddUnitFromArmy(int64_t uuid) {
  auto card = PlayerData::Get().GetPlayerHero(uuid);
  if (!card || ContainsUnit(uuid) != -1) return false;
  for (const auto& member : AllMembers()) {
    bool isSameType = member->UnitProto->UnitType == card->UnitProto->UnitType;
    bool isSameUnit = member->UnitProto->BaseUnitId() == card->UnitProto->BaseUnitId();
    if (isSameType && (isSameUnit || !card->IsSolider())) return false;
  }
  HeroIDS.push_back(uuid);
  EventManager::QueueEvent(PlayerArmyUpdatedEvent{std::make_shared<game::PlayerArmy>(PlayerArmy())});
  return true;
}

bool FormationData::RemoveUnitFromArmy(int64_t uuid) {
  if (ContainsUnit(uuid) == -1) return false;
  if (auto card = PlayerData::Get().GetPlayerHero(uuid)) PlayerArmy().RemoveUnitFromArmy(*card->UnitProto);
  std::erase(HeroIDS, uuid);
  return true;
}

int FormationData::ContainsUnit(int64_t uuid) const {
  return std::ranges::count(HeroIDS, uuid) > 0 ? FormationId() : -1;
}

void FormationData::Write(::HeroFormation& formation) const {
  formation.set_index(FormationId());
  formation.mutable_herouuid()->Assign(HeroIDS.begin(), HeroIDS.end());
}

void FormationData::SaveAs(const SavedFormation& place) const {
  std::vector<int64_t> soldiers;
  for (const auto& card : Soldiers()) soldiers.push_back(card->Uuid);
  place.Save(Tower() ? Tower()->Uuid : 0, Hero() ? Hero()->Uuid : 0, soldiers);
}

}  // namespace game
