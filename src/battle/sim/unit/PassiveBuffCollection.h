#pragma once

#include <bitset>
#include <limits>
#include <span>
#include <string_view>
#include <vector>

#include "battle/sim/PassiveBuff.h"
#include "engine/core/Event.h"
#include "engine/core/FunctionRef.h"

namespace game {

ENUM(BuffStackType, Add, Multiply, Min, Max);

// The passive buffs of one unit. Nothing is worked out ahead: whoever reads a number puts the buffs on it.
//   return m_MoveSpeed * Buffs.Product(BuffType::MovementSpeed);
class PassiveBuffCollection {
 public:
  // Told the types of which buffs came or went.
  engine::Event<std::span<const BuffType>> UpdateListeners;

  bool HasBuff(BuffType type) const { return m_Types[static_cast<size_t>(type)]; }
  // A start value with those of the type put on it one after another, in the order in which they came.
  float ApplyBuff(BuffType type, float value, BuffStackType stackType) const;
  float Sum(BuffType type) const { return HasBuff(type) ? ApplyBuff(type, 0, BuffStackType::Add) : 0; }
  float Product(BuffType type) const {
    return HasBuff(type) ? ApplyBuff(type, 1, BuffStackType::Multiply) : 1;
  }

  void AddBuff(const PassiveBuff& buff);
  void Clear();
  void Clear(BuffType type);
  // Those of which the condition is true.
  void RemoveBuffs(engine::FunctionRef<bool(const PassiveBuff&)> condition);

  // Uses up one blow of the newest buff of the type that is good for one; false when there is none.
  bool TakeCharge(BuffType type);
  // Uses up one blow of each.
  void TakeChargeOfEach(BuffType type);

  // Once in each step: those whose time is over go.
  void UpdateTick();

 private:
  void Forget(std::span<const BuffType> types);

  std::vector<PassiveBuff> m_Buffs;
  std::bitset<128> m_Types;  // those that are there
  double m_NextExpiry = std::numeric_limits<double>::infinity();
};

// What a dispel may take from a unit.
struct DispellableBuffs {
  static bool isPassiveBuffDispellable(BuffType type);
  static bool isActiveBuffDispellable(std::string_view tag);
};

}  // namespace game
