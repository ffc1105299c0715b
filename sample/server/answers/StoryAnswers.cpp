#include "battle.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "data/RewardPrototype.h"
#include "features/campaign/MainStoryBranchPrototype.h"
#include "features/campaign/StoryCommands.h"
#include "features/campaign/StoryStages.h"
#include "init.pb.h"
#include "model/MainStoryPrototype.h"
#include "model/TailorUnitPrototype.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Mail.h"
#include "server/Visit.h"
#include "story.pb.h"

namespace server {

namespace {

const Answer enterChapter(game::GetNextChpterCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  const game::MainStoryPrototype* row = game::StoryDatas.Find(request.chapterid());
  const bool isReached = std::ranges::count(state.story(), request.chapterid(), &StoryInfo::chapterid) > 0;
  if (!row || !isReached || request.chapterid() != state.curchapterid() + 1 ||
      state.playerlevel() < row->UnlockLevel)
    throw Refusal(NotReached);
  state.set_curchapterid(request.chapterid());
  reply.set_chapterid(request.chapterid());
});

int StarsOf(const Init& state, int chapter) {
  int stars = 0;
  for (const StoryInfo& stage : state.story())
    if (stage.chapterid() == chapter) stars += static_cast<int>(std::ranges::count(stage.star(), 1));
  return stars;
}

StoryStarReward& TakenIn(Init& state, int chapter) {
  for (StoryStarReward& taken : *state.mutable_storystarreward())
    if (taken.chapterid() == chapter) return taken;
  StoryStarReward& added = *state.add_storystarreward();
  added.set_chapterid(chapter);
  return added;
}

const Answer openStarBox(game::GetStarRewardCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  const game::MainStoryPrototype& row = game::StoryDatas[request.chapterid()];
  const auto box = static_cast<size_t>(request.index()) - 1;
  if (box >= row.StarsNum.size() || StarsOf(state, row.Id) < row.StarsNum[box]) throw Refusal(NotReached);
  StoryStarReward& taken = TakenIn(state, row.Id);
  if (std::ranges::count(taken.index(), request.index()) > 0) throw Refusal(AlreadyTaken);
  taken.add_index(request.index());
  player.GiveReward(row.StarsRewards.at(box), reply);
});

const game::UnitPrototype& UnitOf(const game::RewardParam& card) {
  return game::Units[game::TailorUnitDatas[card.RewardId].BaseUnit];
}

// Those that the stage gives with its first victory.
std::vector<const game::RewardParam*> TowersOf(const StoryInfo& stage) {
  std::vector<const game::RewardParam*> towers;
  for (const int id : game::StoryRewards(
           {game::BattleType::Story, stage.chapterid(), stage.areaindex(), stage.stageindex()}))
    for (const game::RewardParam& part : game::RewardDatas[id].RewardParams)
      if (part.RewardType == TAILOR_UNIT && UnitOf(part).UnitType == game::UnitType::Tower)
        towers.push_back(&part);
  return towers;
}

// Players who won such a stage before it gave a tower get it at the login.
const Visit lateTowers(Visit::When::AtLogin, [](Player& player, int64_t) {
  if (player.Kept<BattleAcceptRewardResponse>().reward().reward_size() > 0)
    return;  // he has yet to take them
  constexpr int aTowerByTheRoad = 20;
  const Init before = player.Kept<Init>();
  for (const StoryInfo& stage : before.story()) {
    if (!stage.iswin()) continue;
    for (const game::RewardParam* tower : TowersOf(stage)) {
      if (std::ranges::count(before.heroid(), UnitOf(*tower).IntBaseUnitId) > 0) continue;
      BattleAcceptRewardResponse given;
      player.Give({tower->RewardType, tower->RewardId, tower->RewardNum}, given);
      SendMail(player, aTowerByTheRoad, {});
    }
  }
});

// --- Battles beside the way ---

void Check(Player& player, const BattleStartRequest& request, BattleStartResponse&) {
  if (std::ranges::count(player.Kept<Init>().sidestoryid(), request.chapterid()) > 0)
    throw Refusal(AlreadyTaken);
}

bool IsReached(Player& player, const BattleStartRequest& begun) {
  return game::MainStoryBranchDatas[begun.chapterid()].MainStoryId <= player.Kept<Init>().curchapterid();
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  if (!report.iswin()) return;
  auto& done = *player.Kept<Init>().mutable_sidestoryid();
  done.Add(begun.chapterid());
  *reply.mutable_sidestoryid() = done;
  player.GiveRewards(game::MainStoryBranchDatas[begun.chapterid()].StarsRewards, reply);
}

const BattleMode sideStory(SIDE_STORY, {.Begin = &Check, .IsReached = &IsReached, .End = &End});

}  // namespace

}  // namespace server
