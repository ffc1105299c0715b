/*
 * Keeps the passive buffs in a list and, beside it, a set of the types present, so that HasBuff
 * answers without a search. Each change to the list has to bring the set up to date, through
 * AddBuff or Forget, since Sum, Product and TakeCharge skip the list when the type isn't set.
 * Buffs go by condition, by charges used up or by time; the earliest expiry is kept so that
 * UpdateTick can leave early.
 */
#include "battle/sim/unit/PassiveBuffCollection.h"

#include "engine/scene/Battle.h"

namespace game {

// On a start value of 10, buffs of 2 and 3 give 15 with Add, 60 with Multiply, 2 with Min and 10
// with Max.
float PassiveBuffCollection::ApplyBuff(BuffType type, float value, BuffStackType stackType) const {
  for (const PassiveBuff& buff : m_Buffs) {
    if (buff.BuffType != type) continue;
    switch (stackType) {
      case BuffStackType::Add:
        value += buff.Value;
        break;
      case BuffStackType::Multiply:
        value *= buff.Value;
        break;
      case BuffStackType::Min:
        value = std::min(value, buff.Value);
        break;
      case BuffStackType::Max:
        value = std::max(value, buff.Value);
        break;
    }
  }
  return value;
}

void PassiveBuffCollection::AddBuff(const PassiveBuff& buff) {
  m_Buffs.push_back(buff);
  m_Types.set(static_cast<size_t>(buff.BuffType));
  // A negative ExpireTime means no end; let into m_NextExpiry, it would make UpdateTick search the
  // list in vain.
  if (buff.ExpireTime >= 0) m_NextExpiry = std::min(m_NextExpiry, buff.ExpireTime);
  UpdateListeners(std::span(&buff.BuffType, 1));
}

void PassiveBuffCollection::Clear() {
  RemoveBuffs([](const PassiveBuff&) { return true; });
}

void PassiveBuffCollection::Clear(BuffType type) {
  if (HasBuff(type)) RemoveBuffs([type](const PassiveBuff& buff) { return buff.BuffType == type; });
}

void PassiveBuffCollection::RemoveBuffs(engine::FunctionRef<bool(const PassiveBuff&)> condition) {
  std::vector<BuffType> lost;
  // The types are gathered during the erasing, each once, because afterwards the buffs can't be
  // asked any more.
  std::erase_if(m_Buffs, [&](const PassiveBuff& buff) {
    if (!condition(buff)) return false;
    if (std::find(lost.begin(), lost.end(), buff.BuffType) == lost.end()) lost.push_back(buff.BuffType);
    return true;
  });
  if (lost.empty()) return;
  Forget(lost);
  // Comes after Forget, so that a listener who asks HasBuff gets the new state.
  UpdateListeners(lost);
}

// Looks through the list again instead of just clearing the bit: of two buffs of a type, one may
// be left.
void PassiveBuffCollection::Forget(std::span<const BuffType> types) {
  for (BuffType type : types)
    m_Types.set(static_cast<size_t>(type),
                std::any_of(m_Buffs.begin(), m_Buffs.end(),
                            [type](const PassiveBuff& buff) { return buff.BuffType == type; }));
}

bool PassiveBuffCollection::TakeCharge(BuffType type) {
  if (!HasBuff(type)) return false;
  bool isTaken = false;
  // From the back, so that erasing at i moves only entries already looked at. With values 2 and,
  // newer, 0, the empty one is destroyed and the older one falls to 1. A buff brought to 0 here
  // stays in the list; a later call clears it away.
  for (size_t i = m_Buffs.size(); i-- > 0 && !isTaken;) {
    PassiveBuff& buff = m_Buffs[i];
    if (buff.BuffType != type) continue;
    isTaken = buff.Value > 0;
    if (isTaken) {
      buff.Value -= 1;
    } else {
      Destroy(buff.VFXObject);
      m_Buffs.erase(m_Buffs.begin() + static_cast<std::ptrdiff_t>(i));
    }
  }
  Forget(std::span(&type, 1));
  return isTaken;
}

void PassiveBuffCollection::TakeChargeOfEach(BuffType type) {
  std::erase_if(m_Buffs, [type](PassiveBuff& buff) {
    if (buff.BuffType != type) return false;
    // Unlike in TakeCharge, a buff that is used up goes in the same call: 2 becomes 1 and stays, 1
    // becomes 0 and goes.
    if (buff.Value > 0) buff.Value -= 1;
    if (buff.Value > 0) return false;
    Destroy(buff.VFXObject);
    return true;
  });
  Forget(std::span(&type, 1));
}

void PassiveBuffCollection::UpdateTick() {
  if (m_Buffs.empty()) return;
  double now = engine::Battle::Time();
  // After other removals m_NextExpiry can be too early, which costs one idle pass, but not too
  // late. A buff that ends exactly now still counts in this step.
  if (m_NextExpiry >= now) return;
  auto isOver = [now](const PassiveBuff& buff) { return buff.ExpireTime >= 0 && buff.ExpireTime < now; };
  RemoveBuffs(isOver);
  m_NextExpiry = std::numeric_limits<double>::infinity();
  for (const PassiveBuff& buff : m_Buffs)
    if (buff.ExpireTime >= 0) m_NextExpiry = std::min(m_NextExpiry, buff.ExpireTime);
}

// UnitInstance::HasDispellableDebuffs names the same two types itself, so a change here belongs
// there too.
bool DispellableBuffs::isPassiveBuffDispellable(BuffType type) {
  return type == BuffType::PointShield || type == BuffType::DamageReflection;
}

// The whole tag must match, upper and lower case included; an unknown tag can't be dispelled.
bool DispellableBuffs::isActiveBuffDispellable(std::string_view tag) {
  static constexpr std::string_view tags[] = {
      "AURA_Regenerate",        "BUFF_Frenzy_Short", "BUFF_Heal",           "BUFF_Regenerate", "BUFF_Vanish",
      "DEBUFF_Zombify",         "ZombifyDOT",        "DEBUFF_AlienImplant", "AlienImplantDOT", "FireDOT",
      "LifeDrainDOT",           "PhysicalDOT",       "PoisonDOT",           "SpiritDOT",       "SpiritHOT",
      "DEBUFF_Generic_Disable", "DEBUFF_Charm"};
  return std::find(std::begin(tags), std::end(tags), tag) != std::end(tags);
}

}  // namespace game
