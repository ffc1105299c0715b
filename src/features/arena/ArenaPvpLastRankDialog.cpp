#include "features/arena/ArenaPvpLastRankDialog.h"

#include "arena.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Sprite.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "model/AddUp.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/RewardShelf.h"

namespace game {

// The player has all of it already.
void ArenaPvpLastRankDialog::OnInit() {
  const auto& settled = PlayerData::Get().Record<ArenaPvPBattleManager>().State->rewardinfo();
  std::vector<RewardData> rewards;
  for (const ::ArenaRewardInfo& payday : settled)
    std::ranges::move(RewardManager::GetRewardData(payday.rewardlist()), std::back_inserter(rewards));
  BaseItemCell::ShowAll(*Rewards, AddUp(rewards));

  const int level = settled.rbegin()->newlevel();
  Emblem->SetSpriteName("league-" + engine::ToText(level));
  LeagueName->SetTerm(ArenaDatas[level].RankName);
  const bool isSeasonOver = std::ranges::any_of(settled, &::ArenaRewardInfo::isseasonreset);
  Title->SetTerm(isSeasonOver ? "Letter/SeasonOver/Title" : "Arena/Payday");
  Text->SetTerm(isSeasonOver ? "Letter/SeasonOver" : "Arena/Payday/Text");
}

REGISTER(ArenaPvpLastRankDialog)

}  // namespace game
