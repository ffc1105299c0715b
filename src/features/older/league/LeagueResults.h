#pragma once

#include "engine/ui/Widgets.h"
#include "features/older/comics/ABDialog.h"
#include "ui/RankingList.h"

namespace game {

class LbTierRewardWidget;
struct DivisionPrototype;
struct DivisionTierPrototype;

// What the player's place of last week brings him:
//   DialogManager::QueueDialog<DailyResultsDialog>()->OnInit(tier, players);
class DailyResultsDialog final : public AbstractDialog {
 public:
  void OnInit(const DivisionTierPrototype& tier, std::vector<RankEntry> players);

  engine::Ref<LbTierRewardWidget> Tier;
  engine::Ref<RankingList> Players;
  FIELDS(AbstractDialog, Tier, Players)

  void BTN_ClaimReward();
  METHODS(AbstractDialog, BTN_ClaimReward)
  // He doesn't leave without it.
  void OnBackPressed() override { BTN_ClaimReward(); }

 private:
  const DivisionTierPrototype* m_TierLastWeek = nullptr;  // none once it was claimed
};

// What the best of each league get.
class LeagueRewardInfoDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Tiers;
  engine::Ref<engine::SceneObject> TierTemplate;
  FIELDS(AbstractDialog, Tiers, TierTemplate)

  void Refresh() override;
};

// Where the player begins the new season, who ended the last one in that division. Between two seasons it
// doesn't open.
class SeasonResultsDialog final : public AbstractDialog {
 public:
  void OnInit(const DivisionPrototype& division);

  engine::Ref<engine::Localizer> Season, Division;
  engine::Ref<engine::ui::Sprite> Trophy;
  FIELDS(AbstractDialog, Season, Division, Trophy)

  bool DoShow() override;
};

// A comic that tells of the league.
class LeagueDialog final : public ABDialog {};

}  // namespace game
