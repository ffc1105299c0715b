#include "features/arena/ArenaPvpBattleRankLevelRewardDialog.h"

#include "arena.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/TabStrip.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

enum Tab { Week = 1, Season };

int OwnLevel() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>().MyArenaInfo().level();
}

struct Pay {
  const ArenaPrototype* League;
  std::vector<RewardData> Rewards;
};

class ArenaPvpBattleRankLevelRewardDialogGridCell final : public LoopGridBaseItem<Pay> {
 public:
  engine::Ref<engine::ui::Sprite> Row, Emblem;
  engine::Ref<engine::Localizer> Name;
  engine::Ref<engine::ui::Grid> Rewards;
  FIELDS(Component, Row, Emblem, Name, Rewards)

  // The entry behind the last league is empty, so that this one can be scrolled above the water.
  void FillItem(const std::vector<Pay>& pays, int index) override {
    const auto& [league, rewards] = pays[index];
    Row->Host()->SetActive(league);
    if (!league) return;
    const bool isOwn = league->Id == OwnLevel();
    Row->SetSpriteName(isOwn ? "row-own" : "row");
    engine::ApplyStyle(*Name->Get<engine::ui::Label>(), isOwn ? "Title46Plain" : "Title46");
    Emblem->SetSpriteName("league-" + engine::ToText(league->Id));
    Name->SetTerm(league->RankName);
    BaseItemCell::ShowAll(*Rewards, rewards, "UI/SmallItemCell");
  }
};
REGISTER(ArenaPvpBattleRankLevelRewardDialogGridCell)

}  // namespace

void ArenaPvpBattleRankLevelRewardDialog::OnInit() {
  Tabs->Show(Tabs->Tabs, Week);
  OnSetReward(Week);
  // The player's own one lies in the middle of the view.
  constexpr int before = 2;
  Leagues->MoveToIndex(std::max(static_cast<int>(ArenaDatas.Size()) - OwnLevel() - before, 0));
}

// The highest league first.
void ArenaPvpBattleRankLevelRewardDialog::OnSetReward(int tab) {
  std::vector<Pay> pays;
  for (const ArenaPrototype& league : ArenaDatas)
    pays.push_back(
        {&league, RewardManager::GetRewardDatas(tab == Season ? league.SeasonReward : league.StayReward)});
  std::ranges::sort(pays, std::greater(), [](const Pay& pay) { return pay.League->Id; });
  pays.push_back({});
  Leagues->RefreshData<ArenaPvpBattleRankLevelRewardDialogGridCell>(std::move(pays));
}

REGISTER(ArenaPvpBattleRankLevelRewardDialog)

}  // namespace game
