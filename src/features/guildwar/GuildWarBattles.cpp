/*
 * Plugs the guild war into the common battle screens: a set of functions, registered under
 * BattleType::GuildGvg, answers for title, rules, enemies, rewards and squad. They get a BattleId
 * and look up in GuildPvPManager what depends on the state of the war. An attack's id holds the
 * city as ChapterId, the place as AreaId and the squad as StageId.
 */
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "engine/core/Format.h"
#include "features/guild/GuildDialog.h"
#include "features/guildwar/Defenders.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityDialog.h"
#include "features/guildwar/GvGMainDialog.h"
#include "features/guildwar/GvGNPCPrototype.h"
#include "guild_pvp.pb.h"
#include "model/HeroData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

// The squad of a battle: an attack names city, place and squad, the editor the squad alone.
int TeamOf(const BattleId& id) {
  // City 5, place 2, squad 3 gives 3; the editor's id has no StageId, so its squad 3 stands in
  // ChapterId.
  return id.StageId != 0 ? id.StageId : id.ChapterId;
}

const ::DefenseFormation* FindDefender(const BattleId& id) {
  return GuildPvPManager::Get().FindDefender(id.ChapterId, id.AreaId);
}

// Null both when no defender is known and when FindGuard gives none for him; the callers then use
// the values for a battle between squads.
const GvGNPCPrototype* GuardAt(const BattleId& id) {
  const ::DefenseFormation* defender = FindDefender(id);
  return defender ? FindGuard(*defender) : nullptr;
}

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  const GvGNPCPrototype* guard = GuardAt(id);
  return PvEBattles.Find(guard ? guard->BattleID : "FORM_PVP");
}

std::string CityName(const BattleId& id) {
  return GvGCityDatas[id.ChapterId].Name;
}

std::string PointsLeft(const BattleId& id) {
  const int team = TeamOf(id);
  const ::GuildBattleFormation* squad = GuildPvPManager::Get().FindTeam(team);
  return engine::Format("{0} / {1}", squad ? squad->point() : 0,
                        GuildBattlePvPFormationPrototypeDatas[team].ActionPoints);
}

std::vector<std::shared_ptr<HeroData>> Enemies(const BattleId& id) {
  const ::DefenseFormation* defender = FindDefender(id);
  // Guards are shown in spite of the item; only the cards of a player's squad are left out.
  const bool isHidden = !GuardAt(id) && GuildPvPManager::Get().IsCityHasForg(id.ChapterId);
  return defender && !isHidden ? CardsIn(*defender) : std::vector<std::shared_ptr<HeroData>>();
}

std::vector<RewardData> Rewards(const BattleId& id) {
  constexpr int forASquad = 3;
  const GvGNPCPrototype* guard = GuardAt(id);
  return RewardManager::GetRewardDatas(guard ? guard->Rewards
                                             : GuildBattlePvPRewardPrototypeDatas[forASquad].Reward);
}

Refusal WhyNot(const BattleId& id) {
  const ::DefenseFormation* defender = FindDefender(id);
  return defender ? WhyNotAttack(id.ChapterId, *defender) : Refusal();
}

// --- The squad ---

bool IsFree(const BattleId& id, const HeroData& card) {
  const int team = GuildPvPManager::Get().TeamOfHero(card.Uuid);
  // A card already in this squad must pass, or the squad's own members would count as taken.
  return team == 0 || team == TeamOf(id);
}

FormationData& Squad(const BattleId& id) {
  return GuildPvPManager::Get().SquadOf(TeamOf(id));
}

void SaveSquad(const BattleId& id, const FormationData& squad, engine::Callback<> saved) {
  const int team = TeamOf(id);
  const ::GuildBattleFormation* onServer = GuildPvPManager::Get().FindTeam(team);
  const std::vector<int64_t> cards = squad.MemberUuids();
  // The order of the cards counts too: 1, 2 against 2, 1 is a change. With no change, or no squad
  // on the server to alter, it goes on at once.
  if (!onServer || std::ranges::equal(onServer->herouuid(), cards)) return saved();
  // saved isn't called here, so whatever was to follow the saving doesn't happen.
  if (!squad.Tower()) return TipDialog::Show("UI/Formation/Error2");
  ::SetGuildBattleFormationRequest request;
  *request.add_formation() = *onServer;
  // The request carries the server's whole entry with only the cards changed, because the
  // command's handler puts the entry as sent into the manager.
  request.mutable_formation(0)->mutable_herouuid()->Assign(cards.begin(), cards.end());
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "GVG/Formation/SaveFormationTip",
      {engine::Nobody, [request, saved] { SetGuildBattleFormationCommand.Send(request, saved); }},
      {engine::Nobody, [team, saved] {
         // Forgetting comes first, so that what follows reads the server's squad again. It erases
         // the entry the squad parameter may refer to, and the callback therefore captures the
         // number alone.
         GuildPvPManager::Get().ForgetChanges(team);
         saved();
       }});
}

// The city's window waits for the main window to be entered; if the guild window can't be entered,
// nothing more opens.
void Return(const BattleId& id) {
  if (!GuildDialog::EnterAgain()) return;
  GvGMainDialog::Enter(
      {engine::Nobody, [city = id.ChapterId] { DialogManager::PopDialog<GvGCityDialog>()->SetData(city); }});
}

const BattleMode war(BattleType::GuildGvg, {.Rules = {.Row = &FindRow},
                                            .Title = &CityName,
                                            .Note = &PointsLeft,
                                            .Enemies = &Enemies,
                                            .Rewards = &Rewards,
                                            .WhyNot = &WhyNot,
                                            .MayJoin = &IsFree,
                                            .StaysHome = "Squad/StayHome/War",
                                            .Squad = &Squad,
                                            .SaveSquad = &SaveSquad,
                                            .AutoPlay = AutoPlay::Always,
                                            .Return = &Return});

}  // namespace

}  // namespace game
