/*
 * Keeps the player's squads in step with the server and with what is saved on the device. At login
 * the main formations and the arena defence are compared with what the server told last, and
 * replaced when that has changed. The squads of other modes are built from the saved formation on
 * first use and then kept in m_ModeFormations. SaveFormation sends one squad, while
 * JoinMainFormation adds a new card to the first main formation and sends them all. The
 * HeroOccupation entries answer whether a card is in use in one of these squads.
 */
#include "battle/sim/UnitPrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "formation.pb.h"
#include "init.pb.h"
#include "model/FormationCommands.h"
#include "model/FormationData.h"
#include "model/FormationsOnServer.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "net/CommandManager.h"
#include "settings/SavedFormation.h"

namespace game {

namespace {

using Kind = EPlayerSettingKey;

constexpr int mainFormations = 3, soldierPlaces = 4;

const LoginStep formations(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.LoadPlayerFormation(state);
  FormationsOnServer::TellDefence(player,
                                  {state.arenadefensivehero().begin(), state.arenadefensivehero().end()});
});

// GetSquadIndex gives -1 for a card that is in none of the main formations.
const HeroOccupation mainFormation(HeroOccupyType::Formation_Mian, [](PlayerData& player, int64_t uuid) {
  return player.GetSquadIndex(uuid) != -1;
});
// Needs ArenaDefFormation to be set, which TellDefence does at login.
const HeroOccupation defence(HeroOccupyType::Formation_JingJiChangFangyu,
                             [](PlayerData& player, int64_t uuid) {
                               return player.ArenaDefFormation->ContainsUnit(uuid) != -1;
                             });

// As the player has put it together, not as it was proposed.
template <Kind kind>
bool IsInModeFormation(PlayerData&, int64_t uuid) {
  // Reads the saved choice on each call and leaves the cache of ModeFormation alone, so asking
  // about a card builds no squad.
  return std::ranges::count(SavedFormation(kind).Cards(), uuid) > 0;
}
const HeroOccupation arena(HeroOccupyType::Formation_JingJiChang, &IsInModeFormation<Kind::ArenaPvpBattle>);
const HeroOccupation boss(HeroOccupyType::Formation_JiHanZhiDi, &IsInModeFormation<Kind::BossBattle>);
const HeroOccupation tower(HeroOccupyType::Formation_ZhanXingTa, &IsInModeFormation<Kind::Tower>);
const HeroOccupation endless(HeroOccupyType::Formation_YouAnZhiMen, &IsInModeFormation<Kind::EndLess>);

}  // namespace

// What the player is choosing now stays, unless the server has something new. What it tells is old as long as
// his last choice is on its way there.
void PlayerData::LoadPlayerFormation(const ::Init& state) {
  const auto& commands = CommandManager::Instance();
  const bool isOld = commands && commands->IsUnderWay(SetAllFormationCommand);
  for (int index = 1; index <= mainFormations; ++index) {
    // Looked up by index and not by position. A formation that the server leaves out counts as
    // empty.
    auto told = std::ranges::find(state.formation(), index, &::HeroFormation::index);
    std::vector<int64_t> cards;
    if (told != state.formation().end()) cards = FormationData(*told).HeroIDS;
    auto& formation = m_FormationMap[index];
    // Filled even when the news is old, since the loops over m_FormationMap use each entry without
    // a null check.
    if (!formation) formation = std::make_shared<FormationData>(index, cards);
    // Leaves before the record below is touched, so that a later login still compares with the
    // last list that was taken over.
    if (isOld) continue;
    // The exchange stores the new list and gives back the one told before. If the server told 5, 6
    // last time and the player has since put 5, 7 here, another 5, 6 changes nothing, but 5, 8
    // replaces his choice.
    if (std::exchange(Record<FormationsOnServer>().Cards[index], cards) != cards) formation->HeroIDS = cards;
  }
}

int PlayerData::GetSquadIndex(int64_t heroUuid) const {
  for (const auto& [index, formation] : m_FormationMap)
    if (formation->ContainsUnit(heroUuid) != -1) return index;
  return -1;
}

// --- Of the other battles ---

std::shared_ptr<FormationData> PlayerData::ModeFormation(EPlayerSettingKey kind, int group) {
  // Loads on first use only. Callers share the one cached object, so a change made by one is seen
  // by the others.
  if (!m_ModeFormations.Contains({kind, group})) OnLoadModeFormation(kind, group);
  return m_ModeFormations.At({kind, group});
}

// Replaces the cached squad whether or not there is one. Whoever still holds the former pointer
// keeps the former squad.
void PlayerData::OnLoadModeFormation(EPlayerSettingKey kind, int group) {
  std::vector<int64_t> cards = SavedFormation(kind, group).Cards();
  // A card fights in one daily battle a day.
  if (kind == Kind::DailyBattle)
    std::erase_if(cards, [&](int64_t uuid) { return Record<PlayerDailyStories>().IsBannedToday(uuid); });
  m_ModeFormations.Set({kind, group}, std::make_shared<FormationData>(1, std::move(cards)));
}

// Gives null for a battle that has no place for a squad.
std::shared_ptr<FormationData> PlayerData::ModeFormation(const BattleId& battle) {
  const auto place = PlaceOfSquad(battle);
  if (!place) return nullptr;
  auto formation = ModeFormation(place->Kind(), place->Group());
  // The squad is shared by all battles of the same kind and group, so the room is set again on
  // each call.
  formation->Room = SquadRoom::In(battle);
  return formation;
}

void PlayerData::LoadArenaDefFormation(const std::vector<int64_t>& heroUuids) {
  ArenaDefFormation = std::make_shared<FormationData>(1, heroUuids);
}

void FormationsOnServer::TellDefence(PlayerData& player, const std::vector<int64_t>& heroUuids) {
  // The record is updated before the check below, so the same list told twice rebuilds the
  // formation only if there is none yet.
  const bool isNew = std::exchange(player.Record<FormationsOnServer>().Defence, heroUuids) != heroUuids;
  if (isNew || !player.ArenaDefFormation) player.LoadArenaDefFormation(heroUuids);
}

// Sends the squad as it is in memory. The types of the main formations end in the exception, as
// those go out together with SetAllFormationCommand.
void PlayerData::SaveFormation(FormationType type) {
  std::shared_ptr<FormationData> formation;
  switch (type) {
    case FormationType::ArenaFormation:
      formation = ArenaDefFormation;
      break;
    case FormationType::EndlessFormation:
      formation = ModeFormation(Kind::EndLess);
      break;
    case FormationType::TowerFormation:
      formation = ModeFormation(Kind::Tower);
      break;
    case FormationType::BossFormation:
      formation = ModeFormation(Kind::BossBattle);
      break;
    case FormationType::CampTowerFormation1:
      formation = ModeFormation(Kind::RaceBattle, 1);
      break;
    default:
      throw engine::ArgumentError(engine::NameOf(type) + " is not sent by itself", "type");
  }
  SetFormationRequest request;
  // The cast needs both enums to give the same number to the same formation.
  request.set_formationtype(static_cast<::FormationType>(type));
  formation->Write(*request.mutable_formation());
  SetFormationCommand.Send(request);
}

// Expects the card to be in m_HeroDic already, because the counts below include it.
void PlayerData::JoinMainFormation(const HeroData& card) {
  auto formation = m_FormationMap.ValueOr(1, nullptr);
  if (!formation || card.IsTower()) return;
  // New cards join by themselves only as long as the player has no choice.
  int heroes = 0;
  std::set<std::string> soldiers;
  for (const auto& [uuid, owned] : m_HeroDic) {
    if (owned->IsHero()) ++heroes;
    if (owned->IsSolider()) soldiers.insert(owned->HeroId);
  }
  // The first hero makes the count 1 and goes on, a second makes it 2 and stops. Soldiers count by
  // kind: with the fourth kind the set has 4 entries and passes, with the fifth it stops.
  if (card.IsHero() ? heroes > 1 : soldiers.size() > soldierPlaces) return;
  if (card.IsSolider() && formation->Soldiers().size() >= soldierPlaces) return;
  if (!formation->AddUnitFromArmy(card.Uuid)) return;

  SetAllFormationRequest request;
  for (const auto& [index, each] : m_FormationMap) {
    // An empty formation may be sent, but one with cards and no tower holds back the whole
    // request. The card stays in the local squad all the same.
    if (!each->HeroIDS.empty() && !each->Tower()) return;  // one of them isn't complete
    each->Write(*request.add_formation());
  }
  SetAllFormationCommand.Send(request);
}

}  // namespace game
