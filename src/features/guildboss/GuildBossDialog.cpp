#include "features/guildboss/GuildBossDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/guild/GuildTechDialog.h"
#include "features/guild/GuildTechs.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/guildboss/GuildBossRankDialog.h"
#include "features/guildboss/GuildBossScoreRewardPrototype.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "guildBoss.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class GuildBossDialogRewardCell final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Item;
  engine::Ref<engine::ui::Label> Points;
  FIELDS(Component, Item, Points)

  void SetData(const GuildBossScoreRewardPrototype& row) {
    m_Row = &row;
    const PlayerGuildBoss& boss = PlayerGuildBoss::Get();
    const auto rewards = RewardManager::GetRewardDatas(row.Rewards);
    // Shows the second reward, as the first one is beans everywhere.
    if (!rewards.empty()) Item->SetData(rewards[rewards.size() > 1 ? 1 : 0]);
    Item->SetReceived(boss.HasReceived(row.Id));
    Item->RedPoint->SetActive(boss.CanReceive(row.Id));
    Item->SetClickCB({this, [this](BaseItemCell*) { OnReceive(); }});
    Points->SetText(engine::Format("{0:n0}", row.Integral));
  }

 private:
  void OnReceive() {
    const PlayerGuildBoss& boss = PlayerGuildBoss::Get();
    if (boss.HasReceived(m_Row->Id)) return TipDialog::Show("UI/Knapsack/Info/BagTypeTips1");
    if (!boss.CanReceive(m_Row->Id))
      return DialogManager::PopDialog<RewardDialog>()->Preview(RewardManager::GetRewardDatas(m_Row->Rewards),
                                                               "UI/Activity/RewardPreview");
    GuildBossRewardRequest request;
    request.set_id(m_Row->Id);
    GetGuildGuildBossRewardCommand.Send(request);
  }

  const GuildBossScoreRewardPrototype* m_Row = nullptr;
};

REGISTER(GuildBossDialogRewardCell)

// All presents are equally far apart, however many points lie between them.
float PlaceOnBar(int64_t score) {
  const auto& rows = GuildBossScoreRewardPrototypeDatas;
  int64_t from = 0;
  float place = 0;
  for (const GuildBossScoreRewardPrototype& row : rows) {
    if (score < row.Integral)
      return (place + static_cast<float>(score - from) / static_cast<float>(row.Integral - from)) /
             static_cast<float>(rows.Size());
    from = row.Integral;
    ++place;
  }
  return 1;
}

}  // namespace

void GuildBossDialog::ShowGuild(const ::GuildHallInfo&) {
  constexpr int basic = 4000, ladle = 1, salt = 1001;  // recipes
  const PlayerGuildBoss& boss = PlayerGuildBoss::Get();
  const GuildTechs& techs = GuildTechs::Get();
  const auto& bosses = GuildBossPrototypeDatas;
  const GuildBossPrototype* prizes = bosses.Find(bosses.Size() - 1);
  BaseItemCell::ShowAll(*BossRewards, RewardManager::GetRewardDatas((prizes ? *prizes : bosses[1]).Reward01));
  for (auto* cell : BossRewards->Host()->GetAllInTree<BaseItemCell>()) cell->Count->SetText("");
  BasicMana->SetText(engine::Format("{0:n0}", basic));
  TechMana->SetText(engine::Format("+{0:n0}", techs.GetTechDesParam(ladle)));
  SpiceMana->SetText(engine::Format("+{0:n0}", techs.GetTechDesParam(salt)));
  Score->SetText(engine::Format("{0:n0}", boss.Score));
  BattlesLeft->SetText(
      engine::Format("{0}/{1}", std::max(boss.BattlesLeft(), 0), boss.MaxGuildBossBattleCount()));
  Bar->SetValue(PlaceOnBar(boss.Score));
  Presents->Show(GuildBossScoreRewardPrototypeDatas, PresentTemplate,
                 [](GuildBossDialogRewardCell& cell, const auto& row) { cell.SetData(row); });
}

void GuildBossDialog::OnRecipes() {
  DialogManager::ForceDialog<GuildTechDialog>()->SetData(TechTree::Recipes);
}

void GuildBossDialog::OnSpices() {
  DialogManager::ForceDialog<GuildTechDialog>()->SetData(TechTree::Spices);
}

void GuildBossDialog::OnRanks() {
  DialogManager::ForceDialog<GuildBossRankDialog>();
}

void GuildBossDialog::OnBattle() {
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit({BattleType::GuildBoss});
}

REGISTER(GuildBossDialog)

}  // namespace game
