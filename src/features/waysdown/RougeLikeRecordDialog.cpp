/*
 * Fills two scrolling lists from the notes in RougeLikeRecords, one with rewards and one with
 * events, in the order in which they come from there. OnInit reads both lists once and hands them
 * to the grids, which fill their rows through the two cell classes by index.
 */
#include "features/waysdown/RougeLikeRecordDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

class RougeLikeRecordDialogRewardCell final : public LoopGridBaseItem<RewardData> {
 public:
  engine::Ref<BaseItemCell> Item;
  FIELDS(Component, Item)

  void FillItem(const std::vector<RewardData>& rewards, int index) override { Item->SetData(rewards[index]); }
};

class RougeLikeRecordDialogRecordCell final : public LoopGridBaseItem<RougeLikeRecords::Event> {
 public:
  engine::Ref<engine::ui::Label> Time, Desc;
  FIELDS(Component, Time, Desc)

  void FillItem(const std::vector<RougeLikeRecords::Event>& events, int index) override {
    Time->SetText(events[index].Time);
    Desc->SetText(events[index].Text);
  }
};

REGISTER(RougeLikeRecordDialogRewardCell)
REGISTER(RougeLikeRecordDialogRecordCell)

}  // namespace

void RougeLikeRecordDialog::OnInit() {
  auto rewards = RougeLikeRecords::Rewards();
  auto events = RougeLikeRecords::Events();
  // Emptiness has to be asked before the lists are moved into the grids below, as nothing can be
  // relied on in them afterwards.
  NothingFound->SetActive(rewards.empty());
  NothingHappened->SetActive(events.empty());
  Found->CreateScrollView<RougeLikeRecordDialogRewardCell>(std::move(rewards));
  Happened->CreateScrollView<RougeLikeRecordDialogRecordCell>(std::move(events));
}

REGISTER(RougeLikeRecordDialog)

}  // namespace game
