/*
 * Switches between the pages about the war, fills the reward list from the design table and lists
 * the records of the round. Choosing a page also sets the inner list back to its first tab, which
 * refills the rewards. The records take another path: they are copied from GuildPvPManager's round
 * when ShowGuild runs.
 */
#include "features/guildwar/GuildBattleExplainDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/WarReports.h"
#include "guild_pvp.pb.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DateText.h"
#include "ui/TabStrip.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

class GuildBattleExplainDialogRewardCell final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::ui::Grid> Rewards;
  FIELDS(Component, Title, Rewards)

  void SetData(const GuildBattlePvPRewardPrototype& row) {
    Title->SetTerm(row.TitleDesc);
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(row.Reward), "UI/SmallItemCell");
  }
};

class GuildBattleExplainDialogRecordCell final : public LoopGridBaseItem<::GuildPvpRecord> {
 public:
  engine::Ref<engine::Localizer> Time;
  engine::Ref<engine::ui::Label> Text;
  FIELDS(Component, Time, Text)

  void FillItem(const std::vector<::GuildPvpRecord>& records, int index) override {
    Time->SetParameter("Value", DateAndTimeText(records[index].time()));
    Text->SetText(DescribeReport(records[index]));
  }
};

}  // namespace

void GuildBattleExplainDialog::OnInit() {
  constexpr int first = 1;
  Tabs->Show(Tabs->Tabs, first);
  // Sets the active page and, through OnList, fills the rewards, so both are ready when the dialog
  // opens.
  OnTab(first);
}

void GuildBattleExplainDialog::OnTab(int page) {
  constexpr int first = 1;
  // Pages count from 1 and children from 0: page 2 leaves only child 1 active.
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page - 1);
  Lists->Show(Lists->Tabs, first);
  OnList(first);
}

// The first list is the second one of the table.
void GuildBattleExplainDialog::OnList(int list) {
  // Any list other than 1 shows Type 1, so a third tab would need a case of its own here.
  Rewards->Show(FindGuildBattlePvPRewardPrototypeListByType(list == 1 ? 2 : 1), RewardTemplate,
                [](GuildBattleExplainDialogRewardCell& cell, const auto* row) { cell.SetData(*row); });
}

void GuildBattleExplainDialog::ShowGuild(const ::GuildHallInfo&) {
  const auto& kept = GuildPvPManager::Get().Round().record();
  std::vector<::GuildPvpRecord> records(kept.begin(), kept.end());
  // Latest first: times 5, 9, 7 become 9, 7, 5. The sort is stable, so records of the same time
  // keep the order they have in the round.
  std::ranges::stable_sort(records, std::greater(), &::GuildPvpRecord::time);
  // This has to be asked before the records are moved away below.
  NoRecords->SetActive(records.empty());
  Records->RefreshData<GuildBattleExplainDialogRecordCell>(std::move(records));
}

REGISTER(GuildBattleExplainDialogRewardCell)
REGISTER(GuildBattleExplainDialogRecordCell)
REGISTER(GuildBattleExplainDialog)

}  // namespace game
