/*
 * Fills a dialog with the ranking of one challenge and, where there are rewards, a second tab for
 * them. The OnInit overloads set up tabs and unit and end in Show, which asks the server for the
 * ranking; the entries come later, in the reply, and get the squad that belongs to the ranking.
 */
#include "features/challenges/RaceBattleRankDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/challenges/ChallengeReward.h"
#include "features/challenges/ModeCommands.h"
#include "model/FormationData.h"
#include "rank.pb.h"
#include "ui/RankingList.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

constexpr int Places = 1, Prizes = 2;  // tabs

// With which one gets a place there.
FormationType SquadFor(::RankType type) {
  using enum FormationType;
  if (type == ::TOWER_RANK) return TowerFormation;
  if (type == ::ENDLESS_LEVEL6 || (type >= ::ENDLESS_LEVEL && type <= ::ENDLESS_LEVEL5))
    return EndlessFormation;
  // Relies on both enums numbering the camps in the same order without gaps: TOWER_RANK1 + 2 gives
  // CampTowerFormation1 + 2.
  return static_cast<FormationType>(static_cast<int>(CampTowerFormation1) + type - ::TOWER_RANK1);
}

}  // namespace

void RaceBattleRankDialog::OnInit(::RankType type) {
  Tabs->Host()->SetActive(false);
  Unit->SetTerm("UI/Handbook/Obtain/1No");
  Show(type);
}

void RaceBattleRankDialog::OnInit(::RankType type, std::vector<ChallengeReward> rewards) {
  Tabs->Host()->SetActive(true);
  Unit->SetTerm("Rank/Points");
  RewardList->CreateScrollView<ChallengeRewardRow>(std::move(rewards));
  Show(type);
}

void RaceBattleRankDialog::OnTab(int tab) {
  // Switches the parent of Ranks, since Show switches Ranks itself while it waits for the reply;
  // so neither undoes the other.
  Ranks->Host()->Parent()->SetActive(tab == Places);
  Rewards->SetActive(tab == Prizes);
}

void RaceBattleRankDialog::Show(::RankType type) {
  Tabs->Choose(Places);
  Ranks->Host()->SetActive(false);  // until it is known
  RankInfoRequest request;
  request.set_type(type);
  GetRankInfoCommand.Send(request, {this, [this, type](const ::RankInfoResponse& reply) {
                                      Ranks->Host()->SetActive(true);
                                      std::vector<RankEntry> entries(reply.rankinfo().begin(),
                                                                     reply.rankinfo().end());
                                      for (RankEntry& entry : entries) entry.Squad = SquadFor(type);
                                      Ranks->Show(std::move(entries));
                                    }});
}

void RaceBattleRankDialog::OnInit(int campId) {
  // campId counts from 1, so 3 gives TOWER_RANK1 + 2. Without the cast the sum is an int, and this
  // overload would call itself without end.
  OnInit(static_cast<::RankType>(::TOWER_RANK1 + campId - 1));
}

REGISTER(RaceBattleRankDialog)

}  // namespace game
