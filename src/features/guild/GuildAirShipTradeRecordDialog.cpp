/*
 * Fills the airship's logbook from a single server reply. OnInit() adds up the rewards of all
 * records for the totals, then hands the records to a scrolling list. Each cell draws one record,
 * merging its rewards with the same Add(), and looks up the member's job in GuildManager.
 */
#include "features/guild/GuildAirShipTradeRecordDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Layout.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "guildAirship.pb.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"
#include "ui/PlayerIconCell.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

using Rewards = std::vector<RewardData>;

// Merges by type and id and keeps the order of first appearance. The sum is extended, not reset,
// so repeated calls accumulate: 10 of an item followed by 20 of the same leave one entry of 30.
void Add(const Messages<::AirshipReward>& rewards, Rewards& sum) {
  for (const ::AirshipReward& reward : rewards) {
    const auto type = static_cast<ERewardType>(reward.type());
    const auto known = std::ranges::find_if(sum, [&](const RewardData& other) {
      return other.RewardType == type && other.RewardId == reward.id();
    });
    if (known == sum.end())
      sum.emplace_back(type, reward.id(), reward.count());
    else
      known->Count += reward.count();
  }
}

class GuildAirShipTradeRecordDialogTradeRecordCell final : public LoopGridBaseItem<::GuildAirshipRecord> {
 public:
  engine::Ref<PlayerIconCell> Player;
  engine::Ref<engine::Localizer> Level, Job, Fuel;
  engine::Ref<engine::ui::Grid> Brought;
  FIELDS(Component, Player, Level, Job, Fuel, Brought)

  void FillItem(const std::vector<::GuildAirshipRecord>& records, int index) override {
    const ::GuildAirshipRecord& record = records[index];
    Player->SetData(record.icon(), record.avatarframeid(), record.uid());
    Player->SetName(record.name());
    Level->SetParameter("Value", engine::ToText(record.level()));
    Fuel->SetParameter("Value", engine::ToText(record.fuel()));
    // Who has left the guild has none.
    const ::GuildMemberInfo* member = GuildManager::Get().FindMember(record.uid());
    // Set in both cases, so that a cell filled again for another record doesn't keep the earlier
    // one's job.
    Job->Host()->SetActive(member);
    // This is the member's job now, not at the time of the voyage; permissions of 3 give
    // UI/Guild/job3.
    if (member) Job->SetTerm(engine::Format("UI/Guild/job{0}", member->permissions()));
    Rewards rewards;
    Add(record.reward(), rewards);
    BaseItemCell::ShowAll(*Brought, rewards, "UI/SmallItemCell");
  }
};

REGISTER(GuildAirShipTradeRecordDialogTradeRecordCell)

}  // namespace

void GuildAirShipTradeRecordDialog::OnInit(const ::GuildAirshipRecordListResponse& info) {
  TradeTip->SetParameter("Value", engine::ToText(GuildAirship::HoursOfVoyage()));
  Rewards totals;
  // One sum is passed through all records, which makes it the total of the whole logbook.
  for (const ::GuildAirshipRecord& record : info.record()) Add(record.reward(), totals);
  BaseItemCell::ShowAll(*Totals, totals, "UI/SmallItemCell");
  Records->CreateScrollView<GuildAirShipTradeRecordDialogTradeRecordCell>(
      {info.record().begin(), info.record().end()});
  // Without records the totals are empty too, and this notice stands in for both.
  Empty->SetActive(info.record().empty());
}

REGISTER(GuildAirShipTradeRecordDialog)

}  // namespace game
