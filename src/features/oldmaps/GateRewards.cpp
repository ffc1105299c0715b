/*
 * Draws the rewards of the current gate and hands them out: a unit-card prize for each objective,
 * and the chests of its maps. Prepare fills the prize slots that are still empty. A claim then
 * checks that the reward was earned, sets its claimed flag, and saves. The flags live in
 * MapTracking and the cards in UnitInventory, so Save writes both records together.
 */
#include "features/oldmaps/GateRewards.h"

#include "data/RewardPoolPrototype.h"
#include "features/album/UnitCardAcquiredToast.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/oldmaps/GatePrototype.h"
#include "features/oldmaps/MapTracking.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "settings/LocKey.h"
#include "ui/DialogManager.h"
#include "ui/GlassPaneManager.h"

namespace game {

namespace {

MapTracking& Tracking() {
  return PlayerData::Get().Record<MapTracking>();
}

void Save() {
  Tracking().Save();
  PlayerData::Get().Record<UnitInventory>().Save();
}

void Tell(LocKey text) {
  GlassPaneManager::QueueToast(engine::Make<LocKeyToast>(text), ToastLength::Normal);
}
void Tell(const GatePrize& prize) {
  UnitCardAcquiredToast::Send(*prize.Reward->GetRewardUnit(), prize.Reward->RewardAmount);
}

// Checks nothing itself: callers ask IsObjectiveClaimable first, which also makes sure that
// prize.Reward isn't null.
GatePrize& Give(GateObjective objective) {
  GatePrize& prize = Tracking().CurrentGate()->PrizeFor(objective);
  prize.IsClaimed = true;
  PlayerData::Get().Record<UnitInventory>().AddCards(prize.Reward->GetRewardUnit(),
                                                     prize.Reward->RewardAmount);
  return prize;
}

std::vector<MapSave*> MapsWithChest() {
  std::vector<MapSave*> maps;
  for (const MapId& id : Tracking().CurrentGate()->GateMaps)
    if (MapSave* map = Tracking().FindMap(id); map && map->RewardClaimable()) maps.push_back(map);
  return maps;
}

}  // namespace

void GateRewards::Prepare(GateSave& gate) {
  const GatePrototype& row = *gate.Prototype;
  // In the order of gate.Prizes, since one index walks both.
  const std::string* pools[] = {&row.VictoryReward, &row.UnharmedReward, &row.TimeLimitReward};
  std::vector<const UnitPrototype*> others;
  for (size_t i = 0; i < gate.Prizes.size(); ++i) {
    auto& reward = gate.Prizes[i].Reward;
    // A prize drawn earlier stays, so Prepare can run at each setup. Its unit still joins the
    // excluded ones for the slots after it.
    if (!reward) {
      auto drawn = std::make_shared<RewardPoolInfo>(RewardPools.Find(*pools[i]));
      drawn->UnitExcludes = others;
      drawn->PrepareReward(PlayerData::Get().PlayerLevel());
      // A pool that yields no unit leaves the slot null: the objective can't be claimed, and the
      // next Prepare draws again.
      if (drawn->GetRewardUnit()) reward = std::move(drawn);
    }
    if (reward) others.push_back(reward->GetRewardUnit());
  }
}

void GateRewards::ClaimPrize(GateObjective objective) {
  if (!Tracking().IsObjectiveClaimable(objective)) return;
  Tell(Give(objective));
  Save();
}

void GateRewards::OpenChest(MapSave& map) {
  if (!map.RewardClaimable()) return;
  // Marked and saved before the dialog is queued, so a second click finds nothing to claim.
  map.RewardClaimed = true;
  Tracking().Save();
  DialogManager::QueueDialog<RewardChestOpenDialog>()->CreateChest(*map.RewardChest());
}

void GateRewards::ClaimRest() {
  UnitInventory& cards = PlayerData::Get().Record<UnitInventory>();
  // Taken before the flags change, because a claimed map would no longer be listed.
  const std::vector<MapSave*> maps = MapsWithChest();
  for (MapSave* map : maps) {
    map->RewardClaimed = true;
    for (const auto& [unit, amount] : map->RewardChest()->GenerateRewardInfo(PlayerData::Get().PlayerLevel()))
      cards.AddCards(unit, amount);
  }
  if (!maps.empty()) Tell(LocKey::TOAST_PREV_MAP_CHEST_COLLECTED);
  std::vector<const GatePrize*> prizes;
  for (GateObjective objective : engine::ValuesOf<GateObjective>())
    if (Tracking().IsObjectiveClaimable(objective)) prizes.push_back(&Give(objective));
  // A single prize is shown with its unit; two or three share one general toast.
  if (prizes.size() == 1) Tell(*prizes.front());
  if (prizes.size() > 1) Tell(LocKey::TOAST_ALL_REWARD_COLLECTED);
  Save();
}

bool GateRewards::IsAnyLeft() {
  // Both checks below dereference the current gate.
  if (!Tracking().CurrentGate()) return false;
  return !MapsWithChest().empty() ||
         std::ranges::any_of(engine::ValuesOf<GateObjective>(), [](GateObjective objective) {
           return Tracking().IsObjectiveClaimable(objective);
         });
}

}  // namespace game
