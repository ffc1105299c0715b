#include "battle/sim/UnitPrototype.h"
#include "data/CommonParam.h"
#include "equip.pb.h"
#include "features/gear/EquipCommands.h"
#include "features/gear/EquipStrengthDialog.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/EquipPrototype.h"
#include "server/Answer.h"
#include "server/Gift.h"

namespace server {

namespace {

EquipInfo* FindEquip(Player& player, int id) {
  for (EquipInfo& equip : *player.Kept<Init>().mutable_equip())
    if (equip.configid() == id) return &equip;
  return nullptr;
}

EquipInfo& GetEquip(Player& player, int id) {
  EquipInfo* equip = FindEquip(player, id);
  if (!equip) throw Refusal(NotEnough);
  return *equip;
}

bool Fits(const game::EquipPrototype& row, const game::UnitPrototype& unit) {
  constexpr int kindOfUnit = 1;
  int wearer = row.ExclusiveType == kindOfUnit ? static_cast<int>(unit.UnitType) : unit.IntBaseUnitId;
  return std::ranges::count(row.ExclusivePara, wearer) > 0;
}

// A second one of its kind changes nothing.
const Gift gear(Equip, [](Player& player, Reward& reward) {
  EquipInfo* equip = FindEquip(player, reward.id());
  if (!equip) {
    equip = player.Kept<Init>().add_equip();
    equip->set_configid(reward.id());
    equip->set_level(1);
  }
  *reward.mutable_equip() = *equip;
});

const Answer wear(game::WearEquipCommand, [](Player& player, const auto& request, auto& reply) {
  GetEquip(player, request.equipconfigid());
  Hero& card = player.FindHero(request.herouuid());
  const game::UnitPrototype* unit = game::Units.Find(card.configid());
  if (!unit || !Fits(game::EquipDatas[request.equipconfigid()], *unit)) throw Refusal(NotEnough);
  card.set_equipconfigid(request.equipconfigid());
  *reply.add_hero() = card;
});

game::UnitType WearerOf(const game::EquipPrototype& row) {
  constexpr int oneUnit = 2;
  int wearer = row.ExclusivePara.at(0);
  const game::UnitPrototype* unit = game::FindUnitPrototypeByIntBaseUnitId(wearer);
  return row.ExclusiveType == oneUnit && unit ? unit->UnitType : static_cast<game::UnitType>(wearer);
}

const Answer sharpen(game::UpgradeEquipLevelCommand, [](Player& player, const auto& request, auto& reply) {
  EquipInfo& equip = GetEquip(player, request.configid());
  const game::EquipPrototype& row = game::EquipDatas[equip.configid()];
  if (request.count() != 1 || equip.level() >= row.MaxLevel) throw Refusal(NotEnough);
  for (const game::CommonParam& cost : game::EquipStrengthDialog::PriceOf(equip.level() + 1, WearerOf(row)))
    player.Pay(cost.GetList(), reply);
  equip.set_level(equip.level() + 1);
  *reply.mutable_equip() = equip;
});

const Answer found(game::EquipReceiveRewardCommand, [](Player& player, const auto& request, auto& reply) {
  GetEquip(player, request.equipid());
  auto& state = player.Kept<Init>();
  if (std::ranges::count(state.receiveequipid(), request.equipid()) > 0) throw Refusal(NotEnough);
  state.add_receiveequipid(request.equipid());
  player.Give({ResourceType, Diamonds, game::KnapsackUnitDetailsDialog::GiftDiamonds()}, reply);
});

}  // namespace

}  // namespace server
