/*
 * Fills the dialogs about results and rewards of the older league. DailyResultsDialog keeps the
 * tier from OnInit until the claim, which resets the league's win and play counters and opens the
 * tier's chest. The season dialog depends on a season running now.
 */
#include "features/older/league/LeagueResults.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/older/league/DivisionTierPrototype.h"
#include "features/older/league/LbTierRewardWidget.h"
#include "features/older/league/SeasonPrototype.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "ui/DialogManager.h"

namespace game {

void DailyResultsDialog::OnInit(const DivisionTierPrototype& tier, std::vector<RankEntry> players) {
  // Only the address is kept, so the tier must live until the claim.
  m_TierLastWeek = &tier;
  Tier->Init(tier);
  Players->Show(std::move(players));
}

void DailyResultsDialog::BTN_ClaimReward() {
  CloseDialog();
  // Taking the tier out makes a second call return below, so pressing back after the button
  // neither resets the counters nor opens the chest again.
  const DivisionTierPrototype* tier = std::exchange(m_TierLastWeek, nullptr);
  if (!tier) return;
  auto& history = PlayerData::Get().Record<PlayerHistoryTracking>();
  using enum TrackedInfoKey;
  for (TrackedInfoKey key :
       {PveWinDuringLeague, PvpWinDuringLeague, PvePlayedDuringLeague, PvpPlayedDuringLeague})
    history.ResetTrackedInfo(key);
  // Without a known chest the claim still counts and the counters stay reset.
  if (const ChestPrototype* chest = Chests.Find(tier->ChestId))
    DialogManager::ForceDialog<RewardChestOpenDialog>()->CreateChest(*chest);
}

void LeagueRewardInfoDialog::Refresh() {
  std::vector<const DivisionTierPrototype*> tiers;
  // Shown in this order; an id without a row is left out of the grid.
  for (const char* id : {"bronze_01_01", "silver_01_01", "gold_01_01", "platinum_01_01", "diamond_01_01"})
    if (const DivisionTierPrototype* tier = DivisionTiers.Find(id)) tiers.push_back(tier);
  Tiers->Show(tiers, TierTemplate,
              [](LbTierRewardWidget& cell, const DivisionTierPrototype* tier) { cell.Init(*tier); });
}

bool SeasonResultsDialog::DoShow() {
  return FindCurrentSeason() && AbstractDialog::DoShow();
}

void SeasonResultsDialog::OnInit(const DivisionPrototype& division) {
  const DivisionPrototype& after = LeagueDivisions[division.DivisionAfterSeasonId];
  // Looked up anew, apart from the check in DoShow, and may be null between two seasons; the term
  // then stays as it was.
  if (const SeasonPrototype* season = FindCurrentSeason()) Season->SetTerm(season->Lockey);
  Division->SetTerm(after.LocKey);
  Trophy->SetSpriteName(after.Icon);
}

REGISTER(DailyResultsDialog)
REGISTER(LeagueRewardInfoDialog)
REGISTER(SeasonResultsDialog)
REGISTER(LeagueDialog)

}  // namespace game
