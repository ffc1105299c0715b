/*
 * Runs an event in which a player's tree grows by the items he hands in. The tree lives in the
 * event's Activity, and its levels bring two kinds of rewards: one is taken level by level in any
 * order and noted in a list, the other strictly in turn, for which a counter is enough. When the
 * event ends, Gather mails what was earned but not taken.
 */
#include "data/ItemPrototype.h"
#include "features/events/ActivityCommands.h"
#include "features/events/PlayerActivities.h"
#include "features/events/TreePrototype.h"
#include "server/Answer.h"
#include "server/Event.h"
#include "server/Mail.h"

namespace server {

namespace {

constexpr int Boat = 60003, Pear = 60004, Lantern = 60005;
constexpr int TheTree = static_cast<int>(game::ActivityTag::ChristmasTreeActivity);

ChristmasTree& Tree(Player& player) {
  return *Event::Now(player, TheTree).mutable_christmastree();
}

bool IsTaken(const ChristmasTree& tree, int level) {
  return std::ranges::count(tree.receiveid(), level) > 0;
}

void Plant(Player&, Activity& event) {
  // Calling the mutable accessor is enough to make the empty tree present in the message.
  event.mutable_christmastree();
}

void Gather(Player& player, const Activity& event) {
  const ChristmasTree& tree = event.christmastree();
  std::vector<int> rewards;
  auto add = [&rewards](const std::vector<int>& more) {
    rewards.insert(rewards.end(), more.begin(), more.end());
  };
  // At level 3, with level 2 in the list and the counter at 1, this adds RewardId of levels 1 and
  // 3 and LevelRewardId of levels 2 and 3.
  for (int level = 1; level <= tree.level(); ++level) {
    if (!IsTaken(tree, level)) add(game::TreePrototypeDatas[level].RewardId);
    if (level > tree.levelreward()) add(game::TreePrototypeDatas[level].LevelRewardId);
  }
  if (!rewards.empty()) SendMail(player, Event::LeftLying, rewards);
}

const Event everybodysTree(TheTree, {.FirstDay = 22,
                                     .Begin = &Plant,
                                     .End = &Gather,
                                     .Finds = {{Boat, 1}, {Pear, 3}, {Lantern, 10}}});

const Answer decorate(game::ChristmasTreeAddExpCommand, [](Player& player, const auto& request, auto& reply) {
  ChristmasTree& tree = Tree(player);
  const int experience = game::ExperienceOfDecoration(request.itemid());
  // Checked before paying, so no item is spent on a tree at its last level or for no experience.
  if (experience == 0 || !game::TreePrototypeDatas.Find(tree.level() + 1)) throw Refusal(NotYet);
  player.Pay({ItemType, request.itemid(), 1}, reply);
  tree.set_exp(tree.exp() + experience);
  // Experience is counted from the last level reached, and one item may bring several levels: with
  // 35 and steps of 10 and 20 the tree rises twice and keeps 5.
  while (const game::TreePrototype* next = game::TreePrototypeDatas.Find(tree.level() + 1)) {
    if (tree.exp() < next->ExpNum) break;
    tree.set_exp(tree.exp() - next->ExpNum);
    tree.set_level(next->Id);
  }
  *reply.mutable_christmastree() = tree;
});

const Answer take(game::ChristmasTreeGetRewardCommand, [](Player& player, const auto& request, auto& reply) {
  ChristmasTree& tree = Tree(player);
  if (request.level() < 1 || request.level() > tree.level()) throw Refusal(NotYet);
  if (IsTaken(tree, request.level())) throw Refusal(AlreadyTaken);
  tree.add_receiveid(request.level());
  player.GiveRewards(game::TreePrototypeDatas[request.level()].RewardId, reply);
  *reply.mutable_christmastree() = tree;
});

const Answer takeNext(game::ChristmasTreeGetLevelRewardCommand, [](Player& player, const auto&, auto& reply) {
  ChristmasTree& tree = Tree(player);
  if (tree.levelreward() >= tree.level()) throw Refusal(NotYet);
  // Raised first, because the counter then names the level whose reward is due.
  tree.set_levelreward(tree.levelreward() + 1);
  player.GiveRewards(game::TreePrototypeDatas[tree.levelreward()].LevelRewardId, reply);
  *reply.mutable_christmastree() = tree;
});

}  // namespace

}  // namespace server
