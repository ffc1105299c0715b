/*
 * Runs three reward tracks: one by player level, one by story stage and one by season. Each has a
 * function, LevelPass, TravelPass or Season, that brings the kept state up to date before it is
 * used, and both visits and answers go through it. TakeRewards is shared by all three: it marks a
 * step as taken and returns its rewards, which are then given or mailed. A track has a normal row
 * and a second one that opens with isrecharge.
 */
#include "battleToken.pb.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/passes/PassCommands.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/passes/StoryPassPrototype.h"
#include "features/passes/WarTokenPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/Price.h"
#include "server/Answer.h"
#include "server/Gift.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

// The pointer leads into the kept list, so a change through it stays; Season uses this to spend
// the ticket.
RechargeInfo* FindBought(Player& player, int product) {
  for (RechargeInfo& bought : *player.Kept<Init>().mutable_rechargeinfo())
    if (bought.rechargeid() == product) return &bought;
  return nullptr;
}

// What a step has for the player, and he has not taken yet: rows of the reward table.
template <class Pass, class Step>
std::vector<int> TakeRewards(Pass& pass, int id, const Step& step) {
  std::vector<int> rewards;
  // Each row has its own list of taken ids. Who took step 3 before buying the second row gets just
  // its HighReward when asking for step 3 again.
  auto take = [&](auto& taken, const std::vector<int>& row) {
    if (std::ranges::count(taken, id) > 0) return;
    taken.Add(id);
    rewards.insert(rewards.end(), row.begin(), row.end());
  };
  take(*pass.mutable_receiveid(), step.NormalReward);
  if (pass.isrecharge()) take(*pass.mutable_receiveseniorid(), step.HighReward);
  return rewards;
}

template <class Pass, class Step>
void GiveRewards(Player& player, Pass& pass, int id, const Step& step, google::protobuf::Message& reply) {
  const std::vector<int> rewards = TakeRewards(pass, id, step);
  if (rewards.empty()) throw Refusal(AlreadyTaken);
  player.GiveRewards(rewards, reply);
}

// --- Growing up ---

LevelBattleTokenInfo& LevelPass(Player& player) {
  LevelBattleTokenInfo& pass = *player.Kept<Init>().mutable_levelbattletokeninfo();
  // Either product opens the second row. The pass itself opens with isdiamond, which is paid for
  // separately.
  if (FindBought(player, game::PlayerLevelPass::Product) ||
      FindBought(player, game::PlayerStoryPass::Product))
    pass.set_isrecharge(true);
  return pass;
}

const Visit showLevelPass([](Player& player, int64_t) { LevelPass(player); });

const Answer begin(game::BuyLevelPassCommand, [](Player& player, const auto&, auto& reply) {
  if (LevelPass(player).isdiamond()) throw Refusal(AlreadyTaken);
  // Paid before the flag is set, so that an exception from Pay would leave the pass closed.
  player.Pay(game::PlayerLevelPass::PriceToBegin(), reply);
  LevelPass(player).set_isdiamond(true);
  *reply.mutable_battletokeninfo() = LevelPass(player);
});

const Answer takeOfLevel(game::ReceiveLevelPassCommand, [](Player& player, const auto& request, auto& reply) {
  LevelBattleTokenInfo& pass = LevelPass(player);
  const game::LevelPassPrototype* step = game::LevelPassDatas.Find(request.id());
  if (!step || !pass.isdiamond() || player.Kept<Init>().playerlevel() < step->RequiredPlayerLevel)
    throw Refusal(NotDone);
  GiveRewards(player, pass, step->Id, *step, reply);
});

// --- The Travel Pass ---

// The game counts the rewards that it is told were taken, so it is told those of one stage only. That is the
// first stage with something left: who buys the second row late still gets that of the earlier stages.
const StoryBattleTokenInfo& TravelPass(Player& player) {
  constexpr int64_t farAway = 4'102'444'800'000;  // in the year 2100: it is on sale for good
  auto& all = player.Kept<StoryBattleTokenInfo>();
  all.set_isrecharge(FindBought(player, game::PlayerStoryPass::Product));
  all.set_endtime(farAway);
  // Stops at the first step with something left, so the rows must be ordered by stage. With
  // nothing left anywhere, the stage of the last row remains.
  for (const game::StoryPassPrototype& step : game::StoryPassDatas) {
    all.set_stage(step.Stage);
    // Tried on a copy, because TakeRewards marks the step as taken.
    StoryBattleTokenInfo after = all;
    if (!TakeRewards(after, step.Id, step).empty()) break;
  }
  // The record in all keeps every taken id, while this copy for the game is cut down to the
  // present stage and written anew on each call.
  StoryBattleTokenInfo& present = *player.Kept<Init>().mutable_storybattletokeninfo() = all;
  for (auto* taken : {present.mutable_receiveid(), present.mutable_receiveseniorid()})
    taken->erase(std::remove_if(taken->begin(), taken->end(),
                                [&](int id) { return game::StoryPassDatas[id].Stage != present.stage(); }),
                 taken->end());
  return present;
}

const Visit showTravelPass([](Player& player, int64_t) { TravelPass(player); });

const Answer travelPass(game::StoryPassInfoCommand,
                        [](Player& player, const auto&, auto& reply) { reply = TravelPass(player); });

const Answer takeOfStage(game::ReceiveStoryPassRewardCommand, [](Player& player, const auto& request,
                                                                 auto& reply) {
  const game::StoryPassPrototype* step = game::StoryPassDatas.Find(request.id());
  if (!step || step->Stage != TravelPass(player).stage() || !player.HasWon(step->requiredStage))
    throw Refusal(NotDone);
  // Marks the full record, not the cut copy, which the next call of TravelPass would overwrite.
  GiveRewards(player, player.Kept<StoryBattleTokenInfo>(), step->Id, *step, reply);
  // Called again because the reward just taken may have been the last of its stage, and the copy
  // must follow.
  TravelPass(player);
});

// --- The Season Ticket ---

// What the player has reached, and not taken yet.
void SendWhatIsLeft(Player& player, BattleTokenInfo& season) {
  constexpr int lastLanding = 15;
  std::vector<int> left;
  for (const game::WarTokenPrototype* level : game::FindWarTokenPrototypeList(season.period())) {
    // Relies on the list rising by level: the first one out of reach ends the search.
    if (level->Level > season.level()) break;
    const std::vector<int> rewards = TakeRewards(season, level->Level, *level);
    left.insert(left.end(), rewards.begin(), rewards.end());
  }
  if (!left.empty()) SendMail(player, lastLanding, left);
}

// Each lasts four weeks, from the player's first day on. After the last one the first comes again.
BattleTokenInfo& Season(Player& player) {
  constexpr int64_t length = 28 * Day;
  BattleTokenInfo& season = *player.Kept<Init>().mutable_battletokeninfo();
  RechargeInfo* ticket = FindBought(player, game::PlayerWarToken::Product);
  // Set before the season is closed, so that a ticket holder is also mailed what is left of the
  // second row.
  season.set_isrecharge(ticket && ticket->buycount() > 0);
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now >= season.endtime()) {
    // Needs the old period, level and taken ids, so it must come before Clear.
    SendWhatIsLeft(player, season);
    const int next = season.period() + 1;
    season.Clear();
    season.set_period(game::FindWarTokenPrototypeList(next).empty() ? 1 : next);
    // Counted from midnight UTC of the current day: a season begun at 15:00 lasts 27 days and 9
    // hours. After a long absence the next one starts today, and no season in between is made up
    // for.
    season.set_endtime(now / Day * Day + length);
    // One ticket is good for one season. Without this, the next call would open the second row
    // again.
    if (ticket) ticket->set_buycount(0);
  }
  return season;
}

const Visit newSeason([](Player& player, int64_t) { Season(player); });

const Answer season(game::WarTokenRechargeCommand, [](Player& player, const auto&, auto& reply) {
  *reply.mutable_battletokeninfo() = Season(player);
});

const Answer takeOfLanding(game::WarTokenReceiveRewardCommand,
                           [](Player& player, const auto& request, auto& reply) {
                             // May begin a new season first; the requested level is then judged by
                             // the new one.
                             BattleTokenInfo& season = Season(player);
                             for (const auto* level : game::FindWarTokenPrototypeList(season.period()))
                               if (level->Level == request.id() && level->Level <= season.level())
                                 return GiveRewards(player, season, level->Level, *level, reply);
                             throw Refusal(NotDone);
                           });

// Miles on the ferry. They count within the level.
const Gift miles(BATTLE_PASS_EXP, [](Player& player, Reward& reward) {
  BattleTokenInfo& season = Season(player);
  season.set_exp(season.exp() + reward.rewardcount());
  // One gift can raise several levels, given a list that rises by level. If levels 1 and 2 need
  // 100 and 150, 300 miles from nothing lead to level 2 with 50 left. Past the last level the
  // miles just add up.
  for (const game::WarTokenPrototype* level : game::FindWarTokenPrototypeList(season.period())) {
    if (level->Level != season.level() + 1) continue;
    if (season.exp() < level->NeedExp) break;
    season.set_exp(season.exp() - level->NeedExp);
    season.set_level(level->Level);
  }
  // The reward carries the level and the miles after all the steps, not the amount gained.
  reward.set_battletokenlevel(season.level());
  reward.set_totalcount(season.exp());
});

}  // namespace

}  // namespace server
