/*
 * Draws cards from pools, for payment or for an advert, and hands out the rewards for many draws.
 * Both ways lead through PoolOf and CheckWish to Draw, which raises the pool's counters, asks
 * Knock for a unit by weight and gives the card. The counters and the wanted hero lie in
 * DrawCardInfo within Init, one entry for each pool, and they carry over from one request to the
 * next. Replies get a copy of the pool after the changes.
 */
#include "battle/sim/UnitPrototype.h"
#include "drawcard.pb.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "features/draws/CardRewardPrototype.h"
#include "features/draws/DrawCardManager.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/PlayerDrawCards.h"
#include "init.pb.h"
#include "model/RewardData.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/Tasks.h"

namespace server {

namespace {

// Who lives behind a door, and how often he opens, in tenths of a percent. The texts Draw/Rules tell it, too.
struct Odds {
  // The names must exist in Units, because Knock uses what it finds without checking.
  std::vector<std::string> Units;
  float EachOpens;
};
// The weight holds for each unit, not for the group. Three at 110, four at 90, three at 50, four
// at 10, four at 25 and two at 10 make 1000 together.
const std::vector<Odds> BackDoor{{{"slinger_01", "mudrunner_01", "cinderimp_01"}, 110},
                                 {{"gatewarden_01", "lamplighter_01", "pepperer_01", "reedarcher_01"}, 90},
                                 {{"drumbreaker_01", "heronrider_01", "snowporter_01"}, 50},
                                 {{"lanternkeep_01", "mossjaw_01", "heronspire_01", "chimneyhill_01"}, 10},
                                 {{"quill_01", "gorrum_01", "nettlewick_01", "ingra_01"}, 25},
                                 {{"oda_01", "yssa_01"}, 10}};
// These make only 840 by themselves. When a hero from the last group is wanted, his 40 becomes
// 200, and the sum is 1000.
const std::vector<Odds> BehindIt{
    {{"drumbreaker_01", "heronrider_01", "snowporter_01"}, 160},
    {{"lanternkeep_01", "mossjaw_01", "heronspire_01", "chimneyhill_01"}, 30},
    {{"quill_01", "gorrum_01", "nettlewick_01", "ingra_01", "oda_01", "yssa_01"}, 40}};
constexpr float WantedOpens = 200;

// The entry is created at the first use of a pool, with its counters at 0.
DrawCardInfo& PoolOf(Player& player, int id) {
  auto& pools = *player.Kept<Init>().mutable_drawcardinfo();
  for (DrawCardInfo& known : pools)
    if (known.id() == id) return known;
  DrawCardInfo& added = *pools.Add();
  added.set_id(id);
  return added;
}

// Leaves only those whom the player hasn't met yet, if there are any.
void PreferNews(Player& player, const std::vector<const game::UnitPrototype*>& units,
                std::vector<float>& weights) {
  const auto& met = player.Kept<Init>().heroid();
  auto isNews = [&](const auto* unit) { return std::ranges::count(met, unit->IntBaseUnitId) == 0; };
  // Without this, a player who has met everybody would be left with nothing but zero weights.
  if (std::ranges::none_of(units, isNews)) return;
  for (size_t i = 0; i < units.size(); ++i)
    if (!isNews(units[i])) weights[i] = 0;
}

const game::UnitPrototype* Knock(Player& player, const DrawCardInfo& pool, bool isHeroWanted) {
  std::vector<const game::UnitPrototype*> units;
  std::vector<float> weights;
  for (const Odds& group : pool.id() == game::DrawCardManager::WishPool ? BehindIt : BackDoor)
    for (const std::string& name : group.Units) {
      const game::UnitPrototype* unit = game::Units.Find(name);
      // Leaves out all who aren't heroes, and the others keep their weights in relation to each
      // other.
      if (isHeroWanted && unit->UnitType != game::UnitType::Hero) continue;
      units.push_back(unit);
      weights.push_back(unit->IntBaseUnitId == pool.targetheroid() ? WantedOpens : group.EachOpens);
    }
  // Draw raises drawcount before it knocks, so the very first card sees 1 and not 0.
  const bool isFirstEver = pool.id() == game::DrawCardManager::NormalPool && pool.drawcount() == 1;
  if (isFirstEver) PreferNews(player, units, weights);
  return engine::Random::Shared().Pick(units, weights);
}

// Draws so many cards. The hero whom the player wants comes after a fixed number of cards at the latest, and
// of ten at once one is a hero.
template <class Reply>
void Draw(Player& player, DrawCardInfo& pool, int count, Reply& reply) {
  // Counts cards since the wanted hero last came. If wishTargetNeedTimes were 80 and luck hadn't
  // brought him, the 80th card would be him, since the counter rises before it is compared.
  const int guaranteedAt = game::DrawCardDatas[pool.id()].wishTargetNeedTimes;
  bool hasHero = false;
  for (int knock = 1; knock <= count; ++knock) {
    pool.set_drawcount(pool.drawcount() + 1);
    pool.set_targetheroguaranteedcount(pool.targetheroguaranteedcount() + 1);
    const bool isGuaranteed = pool.targetheroid() != 0 && pool.targetheroguaranteedcount() >= guaranteedAt;
    // The guarantee goes before the odds. Otherwise the tenth card is limited to heroes if the
    // nine before it had none, which a single draw never reaches.
    const game::UnitPrototype* unit = isGuaranteed
                                          ? game::FindUnitPrototypeByIntBaseUnitId(pool.targetheroid())
                                          : Knock(player, pool, knock == 10 && !hasHero);
    hasHero = hasHero || unit->UnitType == game::UnitType::Hero;
    // Starts again when he comes by luck, too, not just by the guarantee.
    if (unit->IntBaseUnitId == pool.targetheroid()) pool.set_targetheroguaranteedcount(0);
    player.Give({HeroType, unit->IntBaseUnitId, 1}, reply);
  }
}

void CheckWish(const DrawCardInfo& pool) {
  // A pool that offers heroes to wish for can't be drawn from until one is chosen.
  if (!game::DrawCardDatas[pool.id()].WishTargetList.empty() && pool.targetheroid() == 0) throw Refusal(Gone);
}

const Answer draw(game::DrawCardCommand, [](Player& player, const auto& request, auto& reply) {
  const game::DrawCardPrototype* row = game::DrawCardDatas.Find(request.id());
  const int count = request.count();
  if (!row || (count != 1 && count != 10)) throw Refusal(Gone);
  DrawCardInfo& pool = PoolOf(player, row->Id);
  CheckWish(pool);
  bool isFree = false;
  if (count == 10 && row->FreeRequiredNum > 0) {
    // Goes round from 0 to FreeRequiredNum - 1, and the draw that comes back to 0 is free. With 5,
    // the counter runs 1, 2, 3, 4, 0, so every fifth draw of ten costs nothing.
    pool.set_drawtencount((pool.drawtencount() + 1) % row->FreeRequiredNum);
    isFree = pool.drawtencount() == 0;
  }
  if (!isFree) player.Pay(count == 1 ? row->OneCost : row->TenCost, reply);
  Draw(player, pool, count, reply);
  CountForTasks(player, {game::ETaskType::PlayerDrawCard, count});
  // The wish pool counts for two kinds of task, the general one and its own.
  if (pool.id() == game::DrawCardManager::WishPool)
    CountForTasks(player, {game::ETaskType::PlayerDrawCard2, count});
  *reply.mutable_drawcardinfo() = pool;
});

const Answer wish(game::SetDrawCardTargetCommand, [](Player& player, const auto& request, auto& reply) {
  const std::vector<int>& heroes = game::DrawCardDatas[request.id()].WishTargetList;
  if (std::ranges::count(heroes, request.heroid()) == 0) throw Refusal(Gone);
  DrawCardInfo& pool = PoolOf(player, request.id());
  // The guarantee counter stays as it is, so cards drawn for one hero count for the next one
  // chosen.
  pool.set_targetheroid(request.heroid());
  *reply.mutable_drawcardinfo() = pool;
});

const Answer takeReward(game::ReceiveDrawCardCommand, [](Player& player, const auto& request, auto& reply) {
  DrawCardInfo& pool = PoolOf(player, game::DrawCardManager::NormalPool);
  // receiveid is the last level taken, so rewards come strictly in order, one for each request.
  // Draws aren't used up, as the level's Count is compared with the total.
  const game::CardRewardPrototype next = game::GetCardRewardProtoByLevel(pool.receiveid() + 1);
  if (pool.drawcount() < next.Count) throw Refusal(NotDone);
  // The player chooses one of the rewards of this level, and the index has to be checked before it
  // is cast to size_t.
  if (request.index() < 0 || request.index() >= std::ssize(next.Reward)) throw Refusal(Gone);
  const game::RewardParam& chosen = next.Reward[static_cast<size_t>(request.index())];
  player.Give({chosen.RewardType, chosen.RewardId, chosen.RewardNum}, reply);
  pool.set_receiveid(pool.receiveid() + 1);
  *reply.mutable_drawcardinfo() = pool;
});

// One card from the pool that the parameter names.
template <int Advert, game::ETaskType Task>
void DrawForAdvert(Player& player, const std::string& parameter, AdvertInfoPush& reward) {
  // The parameter comes as text, and the pool it names must belong to this very advert.
  const game::DrawCardPrototype* row = game::DrawCardDatas.Find(engine::ParseNumber(parameter, 0));
  if (!row || row->AdId != Advert) throw Refusal(Gone);
  DrawCardInfo& pool = PoolOf(player, row->Id);
  CheckWish(pool);
  // Takes no payment and leaves the counter for free draws of ten alone.
  Draw(player, pool, 1, reward);
  CountForTasks(player, {Task});
}
// The advert's number stands here twice, for the gift and for the check against AdId, and both
// must agree.
const AdvertGift backDoor(6, &DrawForAdvert<6, game::ETaskType::PlayerDrawCard>);
const AdvertGift behindIt(14, &DrawForAdvert<14, game::ETaskType::PlayerDrawCard2>);

}  // namespace

}  // namespace server
