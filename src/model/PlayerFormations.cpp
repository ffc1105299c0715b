#include "battle/sim/UnitPrototype.h"
#include "features/battleprep/FormationCommands.h"
#include "formation.pb.h"
#include "init.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

namespace {

constexpr int mainFormations = 3, soldierPlaces = 4;

const LoginStep formations(LoginStep::FirstLogin, [](PlayerData& player, const ::Init& state) {
  player.LoadPlayerFormation(state);
});

const HeroOccupation mainFormation(HeroOccupyType::Formation_Mian, [](PlayerData& player, int64_t uuid) {
  return player.GetSquadIndex(uuid) != -1;
});

}  // namespace

void PlayerData::LoadPlayerFormation(const ::Init& state) {
  for (int index = 1; index <= mainFormations; ++index) {
    auto known = std::ranges::find(state.formation(), index, &::HeroFormation::index);
    m_FormationMap.Set(index, known != state.formation().end()
                                  ? std::make_shared<FormationData>(*known)
                                  : std::make_shared<FormationData>(index, std::vector<int64_t>()));
  }
}

int PlayerData::GetSquadIndex(int64_t heroUuid) const {
  for (const auto& [index, formation] : m_FormationMap)
    if (formation->ContainsUnit(heroUuid) != -1) return index;
  return -1;
}

void PlayerData::JoinMainFormation(const HeroData& card) {
  auto formation = m_FormationMap.ValueOr(1, nullptr);
  if (!formation || card.IsTower()) return;
  // Once the player has more to choose from, he does.
  int heroes = 0;
  std::set<std::string> soldiers;
  for (const auto& [uuid, owned] : m_HeroDic) {
    if (owned->IsHero()) ++heroes;
    if (owned->IsSolider()) soldiers.insert(owned->HeroId);
  }
  if (card.IsHero() ? heroes > 1 : soldiers.size() > soldierPlaces) return;
  if (card.IsSolider() && formation->Soldiers().size() >= soldierPlaces) return;
  if (!formation->AddUnitFromArmy(card.Uuid)) return;

  SetAllFormationRequest request;
  for (const auto& [index, each] : m_FormationMap) {
    if (!each->HeroIDS.empty() && !each->Tower()) return;  // one of them isn't complete
    each->Write(*request.add_formation());
  }
  SetAllFormationCommand.Send(request);
}

}  // namespace game
