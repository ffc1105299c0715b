#include "features/challenges/RaceBattleRankDialog.h"

#include "engine/core/Class.h"
#include "features/challenges/ModeCommands.h"
#include "rank.pb.h"
#include "ui/RankingList.h"

namespace game {

void RaceBattleRankDialog::OnInit(::RankType type) {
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
