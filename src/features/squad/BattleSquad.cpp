/*
 * Finds, proposes and saves the squad for a battle. Of decides which one it is: the mode's own,
 * one of the numbered main squads, or one kept for that mode, which is proposed afresh as long as
 * the player has left the proposal alone. Save goes by a similar choice: the mode's own way, the
 * main squads together to the server, or the device first and for some types the server as well.
 */
#include "features/squad/BattleSquad.h"

#include "battle/modes/BattleMode.h"
#include "battle/sim/UnitPrototype.h"
#include "features/oldmaps/SquadSlotPrototype.h"
#include "formation.pb.h"
#include "model/FormationCommands.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "settings/SavedFormation.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

void SaveMainSquads(engine::Callback<> saved) {
  ::SetAllFormationRequest request;
  for (const auto& [index, formation] : PlayerData::Get().Formation())
    formation->Write(*request.add_formation());
  if (!saved) return SetAllFormationCommand.Fetch(request);
  SetAllFormationCommand.Send(request, std::move(saved));
}

// These the server keeps, too.
void TellServer(BattleType type) {
  if (type == BattleType::Boss) PlayerData::Get().SaveFormation(FormationType::BossFormation);
  if (type == BattleType::Endless) PlayerData::Get().SaveFormation(FormationType::EndlessFormation);
  if (type == BattleType::Tower) PlayerData::Get().SaveFormation(FormationType::TowerFormation);
}

// His first main squad. Where some of them may not come along, the strongest at home take their places.
void Propose(const BattleId& battle, FormationData& squad) {
  squad.HeroIDS.clear();
  const PlayerData& player = PlayerData::Get();
  std::vector<std::shared_ptr<HeroData>> cards = player.Formation().At(1)->AllMembers();
  // Only a mode that may turn cards away needs substitutes. They are added behind the main squad,
  // so its own members are asked first.
  if (BattleMode::Of(battle.Type).MayJoin) {
    std::vector<std::shared_ptr<HeroData>> all = player.HeroDic().Values();
    std::ranges::stable_sort(all, std::greater(),
                             [](const auto& card) { return std::pair(card->Level, card->Star); });
    cards.insert(cards.end(), all.begin(), all.end());
  }
  // Room is asked for again at each card, since everyone taken leaves less of it.
  for (const auto& card : cards)
    if (BattleSquad::IsInvited(battle, *card) && squad.HasRoomFor(*card)) squad.HeroIDS.push_back(card->Uuid);
  // Remembered so that Of can tell an untouched proposal from a squad the player has changed.
  squad.Proposed = squad.HeroIDS;
}

}  // namespace

bool BattleSquad::IsMain(const BattleId& battle) {
  return !BattleMode::Of(battle.Type).Squad && !PlaceOfSquad(battle);
}

int BattleSquad::CountMain(int playerLevel) {
  const auto later =
      SquadSlots.FindAll([=](const SquadSlotPrototype& slot) { return slot.LevelUnlock > playerLevel; });
  // Of three squads with one slot that opens at level 10, a player of level 5 has two.
  return PlayerData::Get().Formation().Size() - static_cast<int>(later.size());
}

std::vector<Tab> BattleSquad::MainTabs() {
  const PlayerData& player = PlayerData::Get();
  std::vector<Tab> tabs;
  for (const auto& [number, squad] : player.Formation())
    if (number <= CountMain(player.PlayerLevel()) || !squad->AllMembers().empty())
      tabs.push_back({number, std::to_string(number)});
  return tabs.size() > 1 ? tabs : std::vector<Tab>();
}

FormationData& BattleSquad::Of(const BattleId& battle, int number) {
  if (auto squad = BattleMode::Of(battle.Type).Squad) return squad(battle);
  PlayerData& player = PlayerData::Get();
  if (IsMain(battle)) return *player.Formation().At(number);
  FormationData& squad = *player.ModeFormation(battle);
  const int64_t news = PlayerNews::Count();
  // ProposedAt is set before Propose runs. Propose asks IsInvited, which comes back here, and that
  // inner call must find the news already seen, or the two would call each other without end.
  if (std::exchange(squad.ProposedAt, news) != news && squad.HeroIDS == squad.Proposed)
    Propose(battle, squad);
  return squad;
}

bool BattleSquad::IsInvited(const BattleId& battle, const HeroData& card) {
  const auto mayJoin = BattleMode::Of(battle.Type).MayJoin;
  // A mode without MayJoin invites every card that has a place.
  return Of(battle).PlacesFor(card) > 0 && (!mayJoin || mayJoin(battle, card));
}

bool BattleSquad::IsBetter(const HeroData& card, const FormationData& squad) {
  return squad.ContainsUnit(card.Uuid) == -1 &&
         std::ranges::any_of(squad.AllMembers(), [&](const auto& member) {
           // One advantage is enough: three stars at level 5 count as better than two stars at
           // level 9.
           return member->UnitProto->UnitType == card.UnitProto->UnitType &&
                  (card.Star > member->Star || card.Level > member->Level);
         });
}

// Of the main ones all are sent at once. Those that only the device keeps may lack a tower: they can't begin
// a battle yet.
Refusal BattleSquad::WhyNotSave(const BattleId& battle) {
  if (!IsMain(battle))
    return BattleMode::Of(battle.Type).SaveSquad && !Of(battle).Tower() ? "UI/Formation/Error2" : "";
  // An empty main squad may be saved. One with members but no tower is refused, and the text names
  // its number.
  for (const auto& [number, squad] : PlayerData::Get().Formation())
    if (!squad->HeroIDS.empty() && !squad->Tower())
      return {"UI/Formation/Error1", {{"A1", std::to_string(number)}}};
  return {};
}

void BattleSquad::Save(const BattleId& battle, engine::Callback<> saved) {
  if (auto save = BattleMode::Of(battle.Type).SaveSquad) return save(battle, Of(battle), std::move(saved));
  if (IsMain(battle)) {
    if (!WhyNotSave(battle).Tell()) SaveMainSquads(std::move(saved));
    return;
  }
  Of(battle).SaveAs(*PlaceOfSquad(battle));
  TellServer(battle.Type);
  // Called at once, without waiting for the server's answer.
  if (saved) saved();
}

}  // namespace game
