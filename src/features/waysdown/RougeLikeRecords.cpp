/*
 * Keeps the player's diary in the settings and turns it back into rewards and sentences. Rewards
 * and events are numbered lists, each with a count that marks its end; what an npc gave is noted a
 * second time under his id. AddRewards and AddEvents append, while Rewards and Events read from
 * the last number down to 0. Only ids and times are stored for events, and TextOf makes the
 * sentence at the time of reading. Forget ends the diary.
 */
#include "features/waysdown/RougeLikeRecords.h"

#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeLikeState.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"
#include "ui/DateText.h"

namespace game {

using Settings = SettingUtil;

// Of a card its kind, as the card itself may be gone when the player reads about it.
static int IdOf(const ::Reward& reward) {
  // A hero whose RewardId is 0 is noted by the base unit id of its configuration; any other reward
  // keeps its RewardId.
  const int row = RewardData(reward).RewardId;
  return row == 0 && reward.has_hero() ? Units[reward.hero().configid()].IntBaseUnitId : row;
}

void RougeLikeRecords::AddRewards(const ::RewardList& rewards, int npcId) {
  // Both counts are the next free index. If all is 5 and two rewards come, they take 5 and 6, and
  // 7 is stored at the end.
  int all = Settings::GetRougelikeGetRewardAllCount();
  int fromNpc = Settings::GetRougeLikeSetRewardAllCountByNpcId(npcId);
  for (const ::Reward& message : rewards.reward()) {
    const int type = message.type(), id = IdOf(message), count = static_cast<int>(message.rewardcount());
    Settings::SetRougeLikeGetRewardID(all, id);
    Settings::SetRougeLikeGetRewardType(all, type);
    Settings::SetRougeLikeRewardCount(all++, count);
    // Without an npc, the reward goes into the common list alone, and TextOf has nothing to find
    // for it.
    if (npcId != 0)
      Settings::SetRougeLikeSetRewardIdByNpcIdAndIndex(npcId, fromNpc++, type, id, count);
  }
  Settings::SetRougelikeGetRewardAllCount(all);
  if (npcId != 0) Settings::SetRougeLikeSetRewardAllCountByNpcId(npcId, fromNpc);
}

void RougeLikeRecords::AddEvents(const google::protobuf::RepeatedField<int>& npcIds) {
  int count = EventCount();
  for (int npc : npcIds) {
    // Skipped npcs use up no number, so the list stays without gaps: from a count of 3, three npcs
    // of whom one isn't recorded lead to 5.
    if (!RougeDetailPrototypeDatas[RougeNpcPrototypeDatas[npc].EventId].IsRecord) continue;
    Settings::SetRougelikeDeleteEventNpcId(count, npc);
    // The count may go up only here, after the npc and the time have been written under the same
    // number.
    Settings::SetRougelikeDeleteEventTime(count++, TimeUtils::GetServerTimeMS());
  }
  Settings::SetRougelikeDeleteEventCount(count);
}

void RougeLikeRecords::Forget() {
  // For the two common lists just the counts are deleted. The numbered entries stay behind, but
  // readers go no further than the count.
  Settings::DeleteRougelikeGetRewardAllCount();
  Settings::DeleteRougelikeDeleteEventCount();
  for (const RougeNpcPrototype& npc : RougeNpcPrototypeDatas) {
    // The npc's count tells how many notes to delete, so it has to be read before it is deleted
    // itself.
    for (int i = Settings::GetRougeLikeSetRewardAllCountByNpcId(npc.Id) - 1; i >= 0; --i)
      Settings::DeleteRougeLikeSetRewardIdByNpcIdAndIndex(npc.Id, i);
    Settings::DeleteRougeLikeSetRewardAllCountByNpcId(npc.Id);
    Settings::DeleteRougeLikeSetBuffIdByNpcId(npc.Id);
  }
}

std::vector<RewardData> RougeLikeRecords::Rewards() {
  std::vector<RewardData> rewards;
  for (int i = Settings::GetRougelikeGetRewardAllCount() - 1; i >= 0; --i)
    rewards.emplace_back(static_cast<ERewardType>(Settings::GetRougeLikeGetRewardType(i)),
                         Settings::GetRougeLikeGetRewardID(i), Settings::GetRougeLikeRewardCount(i));
  return rewards;
}

int RougeLikeRecords::EventCount() {
  return Settings::GetRougelikeDeleteEventCount();
}

std::vector<RougeLikeRecords::Event> RougeLikeRecords::Events() {
  std::vector<Event> events;
  for (int i = EventCount() - 1; i >= 0; --i) {
    std::string text = TextOf(Settings::GetRougelikeDeleteEventNpcId(i));
    // An event without a text is left out, so this list can be shorter than EventCount says.
    if (!text.empty())
      events.push_back({DateAndTimeText(Settings::GetRougelikeDeleteEventTime(i)), std::move(text)});
  }
  return events;
}

// --- What there is to tell ---

// The first thing that was found with an npc; none for nothing.
static std::optional<RewardData> FindReward(int npcId) {
  int type = 0, id = 0, count = 0;
  const std::string note = Settings::GetRougeLikeSetRewardIdByNpcIdAndIndex(npcId, 0);
  // A note reads as type, id and count, so "1|20|300" is 300 of id 20 with type 1. With fewer than
  // three numbers there is no reward.
  if (std::sscanf(note.c_str(), "%d|%d|%d", &type, &id, &count) != 3) return std::nullopt;
  return RewardData(static_cast<ERewardType>(type), id, count);
}

std::string RougeLikeRecords::TextOf(int npcId) {
  const RougeNpcPrototype& npc = RougeNpcPrototypeDatas[npcId];
  const RougeDetailPrototype* event = RougeDetailPrototypeDatas.Find(npc.EventId);
  if (!event) return "";
  std::vector<engine::TextParameter> values = {{"playername", PlayerData::Get().Nickname()}};
  // Each kind of npc adds the values that its sentence needs, and when one can't be found the
  // result is "", which makes Events drop the entry. Kinds that aren't listed get by with the
  // player's name.
  switch (npc.NpcType) {
    case RougeNpcType::Stranger:
    case RougeNpcType::Fight:
      if (npc.Position.size() < 2) return "";
      values.push_back({"position", engine::Format("({0},{1})", npc.Position[0], npc.Position[1])});
      break;
    case RougeNpcType::Blessing: {
      const RougeBuffPrototype* buff =
          RougeBuffPrototypeDatas.Find(Settings::GetRougeLikeSetBuffIdByNpcId(npcId));
      if (!buff) return "";
      values.push_back({"buffname", engine::Language::Text(buff->BuffName)});
      break;
    }
    case RougeNpcType::Box: {
      // Only the first reward noted by AddRewards under this npc is told, even if there were
      // several.
      const auto reward = FindReward(npcId);
      if (!reward) return "";
      values.push_back({"itemname", engine::Language::Text(RewardHandler::LookOf(*reward).Name)});
      values.push_back({"itemnum", engine::ToText(reward->Count)});
      break;
    }
    default:
      break;
  }
  return engine::Language::Text(event->RecordKey, values);
}

}  // namespace game
