#include "battle/sim/UnitPrototype.h"
#include "features/cards/LevelUp.h"
#include "features/cardup/StarCommands.h"
#include "features/cardup/UpgradeStarPrototype.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

constexpr int NOT_ENOUGH = 3;

// A helper goes, and leaves the gold that he learned with.
void SendHome(Player& player, int64_t uuid, int star, google::protobuf::Message& reply) {
  const Hero& helper = player.FindHero(uuid);
  const game::UnitPrototype* unit = game::Units.Find(helper.configid());
  if (!unit || helper.star() != star || helper.lock()) throw Refusal(NOT_ENOUGH);
  const auto& prices = game::LevelUp::PricesOf(*unit);
  int gold = 0;
  for (int level = 1; level < helper.herolevel(); ++level) gold += prices.at(level - 1);
  constexpr int goldId = 2;
  if (gold > 0) player.Give({ResourceType, goldId, gold}, reply);
  auto& cards = *player.Kept<Init>().mutable_hero();
  cards.erase(std::ranges::find(cards, uuid, &Hero::uuid));
}

template <class Request>
Hero Raise(Player& player, const Request& request, google::protobuf::Message& reply) {
  int star = player.FindHero(request.herouuid()).star() + 1;
  const game::UpgradeStarPrototype* row = game::UpgradeStarDatas.Find(star);
  if (!row || player.Kept<Init>().playerlevel() < row->NeedPlayerLevel) throw Refusal(NOT_ENOUGH);
  const std::pair<int, int64_t> helpers[] = {{row->SameUnitStar, request.index1herouuid()},
                                             {row->SameCamp1Star, request.index2herouuid()},
                                             {row->SameCamp2Star, request.index3herouuid()}};
  for (auto [neededStar, uuid] : helpers)
    if (neededStar > 0 && uuid != request.herouuid()) SendHome(player, uuid, neededStar, reply);
  Hero& card = player.FindHero(request.herouuid());
  card.set_star(star);
  return card;
}

const Answer starUp(game::HeroUpgradeStarCommand, [](Player& player, const auto& request, auto& reply) {
  *reply.mutable_hero() = Raise(player, request, reply);
});

const Answer allAtOnce(game::OneKeyUpgradeStarCommand, [](Player& player, const auto& request, auto& reply) {
  for (const SyntheticInfo& info : request.syntheticinfo()) *reply.add_hero() = Raise(player, info, reply);
});

}  // namespace

}  // namespace server
