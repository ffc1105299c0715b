// What players have, and how it changes.
#include "battle.pb.h"
#include "battle/sim/UnitPrototype.h"
#include "cards.pb.h"
#include "data/PlayerLevelPrototype.h"
#include "data/RewardPrototype.h"
#include "features/heroes/HeroCommands.h"
#include "features/profile/PlayerAvatarIconPrototype.h"
#include "features/stamina/PhysicalManager.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/Price.h"
#include "model/TailorUnitPrototype.h"
#include "model/UnitSkinPrototype.h"
#include "protocol/Messages.h"
#include "push.pb.h"
#include "server/Gift.h"
#include "server/Players.h"
#include "server/Tasks.h"

namespace server {

using google::protobuf::Message;

namespace {

std::map<int, Gift::Steps>& Gifts() {
  static std::map<int, Gift::Steps> gifts;
  return gifts;
}

// The reply's own list of costs or rewards, whatever its schema calls it.
template <class List>
List* FindList(Message& reply) {
  const auto* field = game::FindField(reply, *List::descriptor());
  return field ? static_cast<List*>(reply.GetReflection()->MutableMessage(&reply, field)) : nullptr;
}

int64_t Total(const std::vector<int>& goods, int times) {
  if (times < 1) throw Refusal(NotEnough);
  return int64_t{goods[2]} * times;
}

// There is one stack of each kind.
template <class Thing>
Thing& FindOrAdd(google::protobuf::RepeatedPtrField<Thing>& things, int id) {
  for (Thing& thing : things)
    if (thing.configid() == id) return thing;
  Thing& added = *things.Add();
  added.set_configid(id);
  if constexpr (requires { added.uuid(); }) added.set_uuid(id);
  return added;
}

// Answers how many are left.
template <class Thing>
int64_t Take(google::protobuf::RepeatedPtrField<Thing>& things, int id, int64_t number) {
  Thing& thing = FindOrAdd(things, id);
  if (thing.count() < number) throw Refusal(NotEnough);
  thing.set_count(thing.count() - number);
  return thing.count();
}

template <class Thing>
const Thing& Add(google::protobuf::RepeatedPtrField<Thing>& things, ::Reward& reward) {
  Thing& thing = FindOrAdd(things, reward.id());
  thing.set_count(thing.count() + reward.rewardcount());
  reward.set_totalcount(thing.count());
  return thing;
}

const Gift resources(ResourceType, [](Player& player, Reward& reward) {
  *reward.mutable_resource() = Add(*player.Kept<Init>().mutable_resource(), reward);
});

const Gift items(ItemType, [](Player& player, Reward& reward) {
  *reward.mutable_item() = Add(*player.Kept<Init>().mutable_item(), reward);
});

const Gift boxes(HeroBox, [](Player& player, Reward& reward) {
  *reward.mutable_choosebox() = Add(*player.Kept<Init>().mutable_choosebox(), reward);
});

void AddHero(Player& player, Reward& reward, const std::string& unit, int level, int star) {
  auto& all = *player.Kept<Init>().mutable_hero();
  int64_t lastUuid = player.Kept<GoneCards>().lastnumber();
  for (const Hero& hero : all) lastUuid = std::max(lastUuid, hero.uuid());
  Hero& hero = *all.Add();
  hero.set_uuid(lastUuid + 1);
  hero.set_configid(unit);
  hero.set_herolevel(level);
  hero.set_star(star);
  hero.set_wearskin(1);
  *reward.mutable_hero() = hero;
  auto& met = *player.Kept<Init>().mutable_heroid();
  const game::UnitPrototype& row = game::Units[unit];
  if (std::ranges::count(met, row.IntBaseUnitId) == 0) met.Add(row.IntBaseUnitId);
  CountForTasks(player, {game::ETaskType::Activity_CollectUnits, 1, static_cast<int>(row.Race)});
  const int kind = game::TaskKindOf(game::HeroData(reward.hero()));
  CountForTasks(player, {game::ETaskType::UpgradeLevelToLevel, level, kind, level});
}

const Gift heroes(HeroType, [](Player& player, Reward& reward) {
  const game::UnitPrototype* unit = game::FindUnitPrototypeByIntBaseUnitId(reward.id());
  if (!unit) throw engine::ArgumentError("there is no hero " + std::to_string(reward.id()));
  AddHero(player, reward, unit->Id, 1, 1);
});

// Cards with a level and stars of their own, from the tailor table.
const Gift tailoredHeroes(TAILOR_UNIT, [](Player& player, Reward& reward) {
  const game::TailorUnitPrototype& card = game::TailorUnitDatas[reward.id()];
  AddHero(player, reward, card.BaseUnit, card.Level, card.Star);
});

// Some are worn until the arena's next season.
const Gift frames(AvatarFrame, [](Player& player, Reward& reward) {
  constexpr int forATime = 2;
  const bool isLent = game::PlayerAvatarIconDatas[reward.id()].LimitType == forATime;
  AvatarFrameInfo& frame = *reward.mutable_avatarframe();
  frame.set_id(reward.id());
  frame.set_endtime(isLent ? player.Everybody.Kept<ArenaResetTime>().seasonstarttime() : -1);
  auto& owned = *player.Kept<Init>().mutable_avatarframe();
  auto known = std::ranges::find(owned, reward.id(), &AvatarFrameInfo::id);
  (known == owned.end() ? *owned.Add() : *known) = frame;
});

// It counts once the player has all the rest.
const Gift experience(PlayerExp, [](Player& player, Reward& reward) {
  auto& gained = player.Kept<LevelUpPush>();
  gained.set_exp(gained.exp() + reward.rewardcount());
});

}  // namespace

Gift::Gift(::ERewardType kind, Steps steps) {
  Gifts()[kind] = steps;
}

void Gift::Give(Player& player, ::Reward& reward) {
  auto found = Gifts().find(reward.type());
  if (found == Gifts().end())
    throw engine::ArgumentError("the sample server has no Gift for " + ::ERewardType_Name(reward.type()));
  found->second(player, reward);
}

::Hero& Player::FindHero(int64_t uuid) {
  for (::Hero& card : *Kept<::Init>().mutable_hero())
    if (card.uuid() == uuid) return card;
  throw Refusal(NotEnough);
}

// Squads may go on naming it, so nobody gets its number.
void Player::RemoveHero(int64_t uuid) {
  auto& cards = *Kept<::Init>().mutable_hero();
  cards.erase(std::ranges::find(cards, uuid, &::Hero::uuid));
  auto& gone = Kept<::GoneCards>();
  gone.set_lastnumber(std::max(gone.lastnumber(), uuid));
}

bool Player::HasSkin(int skin) {
  const game::UnitSkinPrototype* row = game::FindUnitSkinPrototype(skin);
  if (!row) return false;
  auto place = std::ranges::find(row->SkinIdList, skin) - row->SkinIdList.begin() + 1;
  return std::ranges::any_of(Kept<::Init>().heroskininfo(), [&](const ::HeroSkinInfo& skins) {
    return skins.heroid() == row->Id && std::ranges::count(skins.skinid(), place) > 0;
  });
}

void Player::Pay(const game::Price& price, Message& reply, int times) {
  Pay({static_cast<int>(price.Kind), price.Id, static_cast<int>(price.Amount)}, reply, times);
}

void Player::Pay(const std::vector<int>& price, Message& reply, int times) {
  if (price.size() < 3) return;
  int id = price[1];
  int64_t number = Total(price, times);
  auto& state = Kept<::Init>();
  ::PushCostList push;
  auto* list = FindList<::CostList>(reply);
  ::Cost& cost = *(list ? list : push.mutable_costlist())->add_cost();
  cost.set_type(static_cast<::ERewardType>(price[0]));
  cost.set_id(id);
  cost.set_costcount(number);
  switch (cost.type()) {
    case ResourceType:
      cost.set_count(Take(*state.mutable_resource(), id, number));
      break;
    case ItemType:
      cost.set_count(Take(*state.mutable_item(), id, number));
      break;
    case HeroBox:
      cost.set_count(Take(*state.mutable_choosebox(), id, number));
      break;
    default:
      throw engine::ArgumentError("nobody pays with " + ::ERewardType_Name(cost.type()));
  }
  if (!list) Push("push.costList", push);
  if (cost.type() == ResourceType && id == Diamonds)
    CountForTasks(*this, {game::ETaskType::PlayerDiamondConsume, static_cast<int>(number)});
}

void Player::Give(const std::vector<int>& goods, Message& reply, int times) {
  if (goods.size() < 3) return;
  auto* list = FindList<::RewardList>(reply);
  if (!list) throw engine::ArgumentError(reply.GetTypeName() + " has no list of rewards");
  // Each hero gets an entry of its own; of other goods one entry has the whole number.
  bool isSomebody = goods[0] == HeroType || goods[0] == TAILOR_UNIT;
  int64_t number = Total(goods, times), entries = isSomebody ? number : 1;
  for (int64_t i = 0; i < entries; ++i) {
    ::Reward& reward = *list->add_reward();
    reward.set_type(static_cast<::ERewardType>(goods[0]));
    reward.set_id(goods[1]);
    reward.set_rewardcount(number / entries);
    Gift::Give(*this, reward);
  }
}

void Player::GiveReward(int rewardId, Message& reply, int times) {
  const game::RewardPrototype* row = game::RewardDatas.Find(rewardId);
  if (!row) throw engine::ArgumentError("there is no reward " + std::to_string(rewardId));
  for (const game::RewardParam& part : row->RewardParams)
    Give({part.RewardType, part.RewardId, part.RewardNum}, reply, times);
}

void Player::GiveRewards(std::span<const int> rewardIds, Message& reply, int times) {
  for (int rewardId : rewardIds) GiveReward(rewardId, reply, times);
}

// A higher level brings stamina first, then a present. The game hears of them by a push after the answer, so
// their amounts have to be later ones than those in the answer.
void Player::RiseInLevel() {
  const LevelUpPush gained = std::exchange(Kept<LevelUpPush>(), {});
  if (gained.exp() == 0) return;
  auto& state = Kept<Init>();
  int level = state.playerlevel();
  int64_t left = state.playerexp() + gained.exp();
  LevelUpPush push;
  while (const game::PlayerLevelPrototype* row = game::PlayerLevelDatas.Find(level)) {
    if (left < row->XpToLevelUp()) break;
    left -= row->XpToLevelUp();
    Give({ResourceType, Stamina, row->LevelUpStamina}, push);
    GiveRewards(row->LevelUpReward, push);
    ++level;
  }
  state.set_playerlevel(level);
  state.set_playerexp(left);
  push.set_level(level);
  push.set_exp(left);
  Push("push.levelUp", push);
}

void Player::TakePromised(Message& reply) {
  const ::BattleAcceptRewardResponse promised = std::exchange(Kept<::BattleAcceptRewardResponse>(), {});
  for (const ::Reward& reward : promised.reward().reward())
    Give({reward.type(), reward.id(), static_cast<int>(reward.rewardcount())}, reply);
}

void Player::CatchUp() {
  Rest();
  RenewAdverts();
  RenewPrices();
}

void Player::Rest() {
  ::Resource& stamina = FindOrAdd(*Kept<::Init>().mutable_resource(), Stamina);
  int64_t count = stamina.count(), lastCameAt = stamina.lastrefreshtime();
  game::PhysicalManager::Rest(count, lastCameAt, GuestCardEnd(), game::TimeUtils::GetTimeMS());
  stamina.set_count(count);
  stamina.set_lastrefreshtime(lastCameAt);
}

}  // namespace server
