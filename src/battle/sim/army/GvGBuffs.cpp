/*
 * Gives an army its guild war buffs. AddGvGBuffs adds one instance per count of each buff, and
 * since the rate effects add to what is there, the copies sum up. Two types work once on the
 * army's data, and the third on each unit that spawns.
 */
#include "battle/sim/GvGAuraPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/unit/UnitInstance.h"
#include "foundation/LoggerHelper.h"
#include "model/HeroData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

enum class EGvGBuffType { UNIT_ATTR_ADD_RATE = 1, ARMY_CARD_CD, ARMY_RES_UP };

// A buff of a guild war, once for each time that it counts.
class GvGBuffInstance final : public ArmyBonus {
 public:
  explicit GvGBuffInstance(const GvGAuraPrototype& row) : m_Row(row) {}

  void ModifyArmyInitData(ArmyInstance& army) const override {
    if (Type() == EGvGBuffType::ARMY_RES_UP) army.ResourceRelicRate += Rate();
    // Reaches every card of the army. The sign is turned, so a positive parameter in the table
    // shortens the cooldown.
    if (Type() == EGvGBuffType::ARMY_CARD_CD)
      for (const auto& card : army.UnitsDatas()) army.TryAddUnitCoolDownModify(card->Prototype(), -Param(0));
  }

  void ModifySpawn(UnitInstance& unit) const override {
    if (Type() != EGvGBuffType::UNIT_ATTR_ADD_RATE) return;
    // Find gives null for an attribute that has no rate here, and the buff is then passed over.
    if (float* rate = unit.GvGBuffs.Find(static_cast<HeroDataKey>(Param(0)))) *rate += Rate();
  }

 private:
  EGvGBuffType Type() const { return static_cast<EGvGBuffType>(m_Row.Type); }
  int Param(size_t index) const { return index < m_Row.Params.size() ? m_Row.Params[index] : 0; }
  // In thousandths, and from the second parameter even where the first isn't used: 50 is 0.05.
  float Rate() const { return static_cast<float>(Param(1)) / 1000; }

  const GvGAuraPrototype& m_Row;
};

}  // namespace

void AddGvGBuffs(const ArmySupport& support, ArmyBonuses& bonuses) {
  for (const ArmySupport::Help& buff : support.GvGBuffs) {
    const GvGAuraPrototype* row = GvGAuraDatas.Find(buff.Id);
    if (!row)
      LoggerHelper::Error("buff表无 id == " + std::to_string(buff.Id) + "的元素: there is no such buff");
    // Without a row the count is 0, so the null row is never read. A Number of 0 adds nothing, and
    // 3 copies of 0.05 make 0.15.
    for (int count = row ? buff.Number : 0; count > 0; --count)
      bonuses.push_back(std::make_unique<GvGBuffInstance>(*row));
  }
}

}  // namespace game
