#include "features/challenges/RaceBattleRankDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/challenges/ChallengeReward.h"
#include "features/challenges/ModeCommands.h"
#include "rank.pb.h"
#include "ui/RankingList.h"
#include "ui/TabStrip.h"

namespace game {

static constexpr int Places = 1, Prizes = 2;  // tabs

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
  Ranks->Host()->Parent()->SetActive(tab == Places);
  Rewards->SetActive(tab == Prizes);
}

void RaceBattleRankDialog::Show(::RankType type) {
  Tabs->Choose(Places);
  Ranks->Host()->SetActive(false);  // until it is known
  RankInfoRequest request;
  request.set_type(type);
  GetRankInfoCommand.Send(request, {this, [this](const ::RankInfoResponse& reply) {
                                      Ranks->Host()->SetActive(true);
                                      Ranks->Show({reply.rankinfo().begin(), reply.rankinfo().end()});
                                    }});
}

void RaceBattleRankDialog::OnInit(int campId) {
  OnInit(static_cast<::RankType>(::TOWER_RANK1 + campId - 1));
}

REGISTER(RaceBattleRankDialog)

}  // namespace game
