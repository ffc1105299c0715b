#include "battle/sim/UnitPrototype.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/PromotePrototype.h"
#include "features/heroes/Promotion.h"
#include "features/heroes/Reduction.h"
#include "features/heroes/StarCommands.h"
#include "features/heroes/StarUp.h"
#include "features/tasks/TaskPrototype.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/Price.h"
#include "server/Answer.h"
#include "server/Tasks.h"
#include "server/War.h"
#include "task.pb.h"

namespace server {

namespace {

// Of a card that leaves for good. Who is locked stays, or is needed in the war.
const game::UnitPrototype& LeavingUnit(Player& player, const Hero& card) {
  const game::UnitPrototype* unit = game::Units.Find(card.configid());
  if (!unit || card.lock() || War(player.Everybody).Needs(player, card.uuid())) throw Refusal(NotEnough);
  return *unit;
}

// Removes a helper, and returns the gold that his levels have cost.
void SendHome(Player& player, const Hero& helper, google::protobuf::Message& reply) {
  int gold = game::Reduction::GoldIn(LeavingUnit(player, helper), helper.herolevel());
  if (gold > 0) player.Give({ResourceType, Gold, gold}, reply);
  player.RemoveHero(helper.uuid());
}

template <class Request>
Hero Raise(Player& player, const Request& request, google::protobuf::Message& reply) {
  const game::HeroData raised(player.FindHero(request.herouuid()));
  if (game::StarUp::WhyNotRise(raised, player.Kept<Init>().playerlevel())) throw Refusal(NotEnough);
  const game::StarUp rules(raised);
  const int64_t helpers[game::StarUp::Places] = {request.index1herouuid(), request.index2herouuid(),
                                                 request.index3herouuid()};
  for (int place = 0; place < game::StarUp::Places; ++place) {
    if (rules.StarAt(place) == 0) continue;
    const Hero& helper = player.FindHero(helpers[place]);
    if (!rules.Fits(game::HeroData(helper), place)) throw Refusal(NotEnough);
    SendHome(player, helper, reply);
  }
  Hero& card = player.FindHero(request.herouuid());
  card.set_star(raised.Star + 1);
  const int kind = game::TaskKindOf(game::HeroData(card));
  CountForTasks(player, {game::ETaskType::UpgradeStarToStar, 1, kind, card.star()});
  return card;
}

const Answer starUp(game::HeroUpgradeStarCommand, [](Player& player, const auto& request, auto& reply) {
  *reply.mutable_hero() = Raise(player, request, reply);
});

const Answer allAtOnce(game::OneKeyUpgradeStarCommand, [](Player& player, const auto& request, auto& reply) {
  for (const SyntheticInfo& info : request.syntheticinfo()) *reply.add_hero() = Raise(player, info, reply);
});

const Answer reduction(game::HeroReductionCommand, [](Player& player, const auto& request, auto& reply) {
  const Hero& card = player.FindHero(request.herouuid());
  const game::UnitPrototype& unit = LeavingUnit(player, card);
  if (card.star() < game::Reduction::LowestStar) throw Refusal(NotEnough);
  player.Pay({ItemType, game::Reduction::GoldWatch, 1}, reply);
  for (const std::vector<int>& goods : game::Reduction::WhatStays(unit, card.star(), card.herolevel()))
    player.Give(goods, reply);
  player.RemoveHero(request.herouuid());
});

void CheckTasks(Player& player, const std::vector<int>& ids) {
  const auto& tasks = player.Kept<HeroPromoteTaskResponse>().taskinfo();
  for (int id : ids) {
    auto task = std::ranges::find(tasks, id, &TaskInfo::taskid);
    if (task == tasks.end() || task->taskvalue() < game::TaskDatas[id].Progress) throw Refusal(NotDone);
  }
}

// The new card has the stars of the old one, and as many of its levels as that one's gold pays for: somebody
// stronger learns at a higher price. What is left comes back.
const Answer promotion(game::HeroPromoteCommand, [](Player& player, const auto& request, auto& reply) {
  const game::PromotePrototype& row = game::PromoteDatas[request.targetheroid()];
  const game::Promotion rules(row);
  const Hero old = player.FindHero(request.mainhero());
  const game::UnitPrototype& unit = LeavingUnit(player, old);
  if (!rules.CanRise(unit.IntBaseUnitId, old.star())) throw Refusal(NotEnough);
  std::set<int64_t> leaving{old.uuid()};
  for (int64_t uuid : request.herouuid()) {
    if (uuid == 0) continue;  // an empty place
    const Hero& helper = player.FindHero(uuid);
    bool isNew = leaving.insert(uuid).second;
    if (!isNew || !rules.CanHelp(LeavingUnit(player, helper).IntBaseUnitId, helper.star(), old.star()))
      throw Refusal(NotEnough);
  }
  if (static_cast<int>(leaving.size()) <= rules.HelpersNeeded()) throw Refusal(NotEnough);
  CheckTasks(player, row.TaskList);
  for (const game::Price& price : rules.Prices(old.star())) player.Pay(price, reply);

  player.Give({HeroType, row.Id, 1}, reply);
  Hero& promoted = *reply.mutable_rewardlist()->mutable_reward(0)->mutable_hero();
  promoted.set_star(old.star());
  int64_t gold = game::Reduction::GoldIn(unit, old.herolevel());
  std::vector<game::LevelUp::Pupil> pupil{
      {game::LevelUp::PricesOf(rules.Target()), promoted.herolevel(), old.herolevel()}};
  game::LevelUp::TrainEvenly(pupil, gold);
  promoted.set_herolevel(pupil[0].Level);
  player.FindHero(promoted.uuid()) = promoted;
  if (gold > 0) player.Give({ResourceType, Gold, static_cast<int>(gold)}, reply);
  player.RemoveHero(old.uuid());
  leaving.erase(old.uuid());
  for (int64_t uuid : leaving) SendHome(player, player.FindHero(uuid), reply);
});

}  // namespace

}  // namespace server
