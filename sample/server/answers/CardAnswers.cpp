/*
 * Answers the player's requests about cards and things: levels, locks, skins, the reward for a
 * unit just met, bag space, items and boxes. The handlers are constants that tie a command to a
 * lambda, which changes the player's kept data and fills the reply. Where something costs, Pay
 * comes before the gift or the change that was bought, and a Refusal ends the request early. The
 * skin gift fills the wardrobes in Init, and wearSkin reads them later.
 */
#include "battle/sim/UnitPrototype.h"
#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "data/ItemPrototype.h"
#include "data/SystemPrototype.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "item.pb.h"
#include "model/HeroData.h"
#include "model/Price.h"
#include "model/TailorUnitPrototype.h"
#include "model/UnitCardPrototype.h"
#include "model/UnitSkinPrototype.h"
#include "server/Answer.h"
#include "server/Gift.h"
#include "server/Tasks.h"

namespace server {

namespace {

constexpr int TOO_HIGH = 55;

// Callers may use the result unchecked, since a card without a known unit is refused here.
const game::UnitPrototype& UnitOf(const Hero& card) {
  const game::UnitPrototype* unit = game::Units.Find(card.configid());
  if (!unit) throw Refusal(NotEnough);
  return *unit;
}

// Raises a card by several levels at once for a single sum. The lower of two ceilings holds, CapAt
// for the player's level and the unit's own MaxLevel. With ceilings of 20 and 30, a card at 19 may
// gain one level, but a request for two is refused.
const Answer levelUp(game::HeroUpgradeLevelCommand, [](Player& player, const auto& request, auto& reply) {
  Hero& card = player.FindHero(request.herouuid());
  const auto& prices = game::LevelUp::PricesOf(UnitOf(card));
  int cap = game::LevelUp::CapAt(player.Kept<Init>().playerlevel());
  int level = card.herolevel(), wanted = level + request.count(), price = 0;
  if (request.count() < 1 || wanted > std::min(cap, UnitOf(card).MaxLevel)) throw Refusal(TOO_HIGH);
  // The entry at level - 1 is the price of leaving that level. Going from 3 to 5 adds the entries
  // 2 and 3.
  for (; level < wanted; ++level) price += prices.at(level - 1);
  player.Pay({ResourceType, Gold, price}, reply);
  // Has to happen before the card is copied into the reply and before HeroData is made from it.
  card.set_herolevel(wanted);
  *reply.mutable_hero() = card;
  const int kind = game::TaskKindOf(game::HeroData(card));
  // One report holds the levels gained, the other also the kind of card and the level reached.
  CountForTasks(player, {game::ETaskType::UpgradeLevel, request.count()});
  CountForTasks(player, {game::ETaskType::UpgradeLevelToLevel, request.count(), kind, wanted});
});

const Answer lock(game::HeroLockCommand, [](Player& player, const auto& request, auto&) {
  player.FindHero(request.herouuid()).set_lock(true);
});
const Answer unlock(game::HerounlockCommand, [](Player& player, const auto& request, auto&) {
  player.FindHero(request.herouuid()).set_lock(false);
});

// A reward names a skin by the number of its row, the wardrobe by its place there.
const Gift skins(SKIN, [](Player& player, Reward& reward) {
  const game::UnitSkinPrototype* row = game::FindUnitSkinPrototype(reward.id());
  if (!row) throw engine::ArgumentError("there is no skin " + std::to_string(reward.id()));
  auto& wardrobes = *player.Kept<Init>().mutable_heroskininfo();
  auto found = std::ranges::find(wardrobes, row->Id, &HeroSkinInfo::heroid);
  // The first skin of a unit creates its wardrobe.
  HeroSkinInfo& wardrobe = found == wardrobes.end() ? *wardrobes.Add() : *found;
  wardrobe.set_heroid(row->Id);
  // Places count from 1: in a list of 501, 502 and 503, skin 502 gets place 2. wearSkin compares
  // the request with these places.
  auto place = std::ranges::find(row->SkinIdList, reward.id()) - row->SkinIdList.begin() + 1;
  // A skin that is there already isn't added again, but the reward still carries the whole
  // wardrobe.
  if (std::ranges::count(wardrobe.skinid(), place) == 0) wardrobe.add_skinid(static_cast<int>(place));
  *reward.mutable_skininfo() = wardrobe;
});

const Answer wearSkin(game::HeroReplaceSkinCommand, [](Player& player, const auto& request, auto& reply) {
  Hero& card = player.FindHero(request.herouuid());
  // Skin 1 needs no entry in a wardrobe. Another one must be in the wardrobe of this card's
  // configid, as the same place number occurs with other units, too.
  bool isOwned = request.skinid() == 1;
  for (const HeroSkinInfo& skins : player.Kept<Init>().heroskininfo())
    isOwned |= skins.heroid() == card.configid() && std::ranges::count(skins.skinid(), request.skinid()) > 0;
  if (!isOwned) throw Refusal(NotEnough);
  card.set_wearskin(request.skinid());
  *reply.mutable_hero() = card;
});

const Answer firstOfItsKind(game::HeroReceiveUnlockRewardCommand, [](Player& player, const auto& request,
                                                                     auto& reply) {
  auto& state = player.Kept<Init>();
  const auto &met = state.heroid(), &received = state.receiveheroid();
  // The unit must have been met and its reward not yet taken. Recording the id below makes a
  // second request fail here.
  if (std::ranges::count(met, request.heroid()) == 0 || std::ranges::count(received, request.heroid()) > 0)
    throw Refusal(NotEnough);
  state.add_receiveheroid(request.heroid());
  player.Give({ResourceType, Diamonds, game::KnapsackUnitDetailsDialog::GiftDiamonds()}, reply);
});

const Answer moreRoom(game::HeroBuyBagCommand, [](Player& player, const auto& request, auto& reply) {
  auto& state = player.Kept<Init>();
  int limit = game::CostDatas["BagSpace"].Left(state.buycount());
  if (request.buycount() < 1 || request.buycount() > limit) throw Refusal(NotEnough);
  // The price depends on earlier purchases, so it is worked out before buycount rises. With 2
  // bought and 3 wanted, Rising gets 2 and 3, and the reply then tells the total of 5.
  player.Pay(game::Price::Rising("BagSpace", state.buycount(), request.buycount()), reply);
  state.set_buycount(state.buycount() + request.buycount());
  reply.set_buycount(state.buycount());
});

// --- Things ---

int NumberAt(const game::ItemPrototype& item, size_t place) {
  // A missing parameter counts as 0, and so does one that doesn't begin with a number, as atoi
  // returns 0 for it.
  return place < item.Param.size() ? std::atoi(item.Param[place].c_str()) : 0;
}

const Answer useItem(game::HeroUserItemCommand, [](Player& player, const auto& request, auto& reply) {
  const game::ItemPrototype& item = game::ItemDatas[request.itemid()];
  int count = request.count();
  // The values of SubType that can be used. Others are refused before anything is paid.
  enum { Fragment = 2, Used = 6, OffersChoice = 7 };
  switch (item.SubType) {
    case Fragment: {
      player.Pay({ItemType, item.Id, item.FragmentsNeeded()}, reply, count);
      const game::UnitPrototype* unit = game::Units.Find(item.Param.at(1));
      if (!unit) throw Refusal(NotEnough);
      // Pay and Give get the same count, so that as many cards come as were paid for.
      return player.Give({HeroType, unit->IntBaseUnitId, 1}, reply, count);
    }
    case Used:
      player.Pay({ItemType, item.Id, 1}, reply, count);
      // The first parameter says which resource, the second how much: 3 and 500 give 500 of
      // resource 3.
      return player.Give({ResourceType, NumberAt(item, 0), NumberAt(item, 1)}, reply, count);
    case OffersChoice:
      player.Pay({ItemType, item.Id, 1}, reply, count);
      return player.Give(item.selectParam.at(request.index()).GetList(), reply, count);
    default:
      throw Refusal(NotEnough);
  }
});

const Answer openBoxes(game::ChooseHeroBoxCommand, [](Player& player, const auto& request, auto& reply) {
  const game::UnitCardPrototype& box = game::UnitCardDatas[request.id()];
  player.Pay({HeroBox, box.Id, 1}, reply, request.count());
  constexpr int offersChoice = 3;
  // Only this type looks at the index in the request. The others give the box's own Reward.
  if (box.Type == offersChoice)
    return player.Give(box.m_CommonParam.at(request.index()).GetList(), reply, request.count());
  player.GiveRewards(box.Reward, reply, request.count());
});

}  // namespace

}  // namespace server
