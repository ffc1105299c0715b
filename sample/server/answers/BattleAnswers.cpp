#include "battle.pb.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRows.h"
#include "data/ItemPrototype.h"
#include "engine/io/Files.h"
#include "features/battleprep/BattleCommands.h"
#include "init.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

using game::UnitType;

constexpr int NoSuchBattle = 3;

const game::PvEBattlePrototype& FindBattle(const BattleStartRequest& request) {
  game::BattleId id{static_cast<game::BattleType>(request.battletype()), request.chapterid(),
                    request.areaindex(), request.stageindex()};
  const auto* row = dynamic_cast<const game::PvEBattlePrototype*>(game::BattleRows::Find(id));
  if (!row) throw Refusal(NoSuchBattle);
  return *row;
}

int LevelOf(const game::UnitPrototype& unit, const std::string& battle) {
  static const engine::Json levels =
      engine::Json::Parse(engine::Files::Read("sample/server/enemy-levels.json"));
  const char* kind = unit.UnitType == UnitType::Hero    ? "hero"
                     : unit.UnitType == UnitType::Tower ? "tower"
                                                        : "soldiers";
  return levels[battle].Int(kind, 1);
}

// Heroes may drop a splinter of their card.
void AddSplinter(const std::string& unit, BattleHero& enemy) {
  constexpr int item = 2, splinter = 2;
  constexpr float chance = 0.3f;
  const auto* row = game::ItemDatas.FindFirst([&unit](const game::ItemPrototype& row) {
    return row.Type == item && row.SubType == splinter && row.Param.size() > 1 && row.Param[1] == unit;
  });
  if (!row) return;
  enemy.set_debrisid(row->Id);
  enemy.set_probability(chance);
}

const Answer startBattle(game::StartBattleCommand, [](Player& player, const auto& request, auto& reply) {
  const game::PvEBattlePrototype& battle = FindBattle(request);
  for (const Hero& card : player.Kept<Init>().hero()) {
    const auto& wanted = request.herouuid();
    if (std::find(wanted.begin(), wanted.end(), card.uuid()) == wanted.end()) continue;
    BattleHero& hero = *reply.add_hero();
    hero.set_herouuid(card.uuid());
    hero.set_configid(card.configid());
    hero.set_star(card.star());
    hero.set_level(card.herolevel());
    hero.set_skinid(card.wearskin());
    for (const EquipInfo& gear : player.Kept<Init>().equip())
      if (gear.configid() == card.equipconfigid()) *hero.mutable_wearequip() = gear;
  }
  int64_t uuid = -1;  // the player's are positive
  for (const std::string& id : battle.Formation) {
    const game::UnitPrototype* unit = game::Units.Find(id);
    if (!unit) continue;
    BattleHero& enemy = *reply.add_monster();
    enemy.set_herouuid(uuid--);
    enemy.set_configid(id);
    enemy.set_star(1);
    enemy.set_level(LevelOf(*unit, battle.Id));
    AddSplinter(id, enemy);
  }
  constexpr int stamina = 4, price = 2;
  player.Pay({1, stamina, price}, reply);
  auto& last = player.Kept<BattleStartResponse>();
  reply.set_instanceid(last.instanceid() + 1);
  last.set_instanceid(reply.instanceid());
});

}  // namespace

}  // namespace server
