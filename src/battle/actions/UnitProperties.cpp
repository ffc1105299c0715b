/*
 * Lets a state machine read a property of a unit into a variable, write one back to the unit, or
 * reckon with variables of its own. Readers built on UnitQuestion leave it to choose between
 * caster and target and to call Finish, and fill their store in Ask. The other actions that need a
 * unit look it up themselves, act if there is one, and finish either way. When nobody is found
 * nothing is written, so a variable keeps what it held before. The actions that set LastAttack can
 * work together because they share the clock of engine::Battle::Time.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"
#include "model/EquipData.h"

// What a machine wants to know of a unit, and what it sets on it.
namespace game {
namespace {

// Puts a question to the caster or the target. OnEnter is final so that no subclass can leave out
// the null check or Finish; a new question overrides Ask and brings its own store.
class UnitQuestion : public AbstractUnitAction {
 public:
  Bool FromCaster;
  FIELDS(AbstractUnitAction, FromCaster)

  void OnEnter() final {
    if (UnitInstance* unit = ActorOrTarget(FromCaster)) Ask(*unit);
    Finish();
  }

 protected:
  // Is called with a unit that was found, so an override needs no null check. The unit is const,
  // as a question must not change it.
  virtual void Ask(const UnitInstance& unit) = 0;
};

// By a member of UnitInstance, or a function of one.
template <auto Value>
class GetFloat : public UnitQuestion {
 public:
  Store<float> FloatStore;
  FIELDS(UnitQuestion, FloatStore)

 protected:
  // std::invoke takes a field, a member function or a free function alike, so LastAttack and
  // AttackRate() need no classes of their own. The cast brings other number types to float.
  void Ask(const UnitInstance& unit) override { FloatStore = static_cast<float>(std::invoke(Value, unit)); }
};
using GetUnitAttackDelay = GetFloat<&UnitInstance::AttackDelay>;
using GetUnitAttackRange = GetFloat<&UnitInstance::AttackRangeInBattle>;
using GetUnitAttackRate = GetFloat<&UnitInstance::AttackRate>;
using GetUnitCost = GetFloat<&UnitInstance::Cost>;
using GetUnitCritChance = GetFloat<&UnitInstance::CritOdds>;
using GetUnitRadius = GetFloat<&UnitInstance::Radius>;
using GetUnitYRadius = GetFloat<&UnitInstance::YRadius>;
using GetUnitSpecialChance = GetFloat<&UnitInstance::SpecialChance>;
using GetUnitWeight = GetFloat<&UnitInstance::UnitWeight>;
using GetUnitXPosition = GetFloat<&UnitInstance::PositionX>;
using GetUnitYPosition = GetFloat<&UnitInstance::PositionY>;
REGISTER(GetUnitAttackDelay)
REGISTER(GetUnitAttackRange)
REGISTER(GetUnitAttackRate)
REGISTER(GetUnitCost)
REGISTER(GetUnitCritChance)
REGISTER(GetUnitRadius)
REGISTER(GetUnitYRadius)
REGISTER(GetUnitSpecialChance)
REGISTER(GetUnitWeight)
REGISTER(GetUnitXPosition)
REGISTER(GetUnitYPosition)

class GetUnitLastAttackTime : public GetFloat<&UnitInstance::LastAttack> {
 public:
  // FromCaster is inherited, so another default for it has to be set here in the constructor.
  GetUnitLastAttackTime() { FromCaster = true; }
};
REGISTER(GetUnitLastAttackTime)

// Only where such abilities are switched on.
float RacialChance(const UnitInstance& unit) {
  // With the switch off the answer is 0, whatever chance the unit itself carries. Being a free
  // function of a unit, it fits GetFloat just as a member would.
  return GameConfig::Get().RacialAbilityEnabled ? unit.RacialChanceInGame : 0;
}
using GetUnitRacialChance = GetFloat<&RacialChance>;
REGISTER(GetUnitRacialChance)

class GetUnitAttackDamage : public UnitQuestion {
 public:
  Store<float> FloatStore;
  Bool CritDamage;
  FIELDS(UnitQuestion, FloatStore, CritDamage)

 protected:
  void Ask(const UnitInstance& unit) override { FloatStore = CritDamage ? unit.CritDamage() : unit.Damage(); }
};
REGISTER(GetUnitAttackDamage)

ENUM(LifeValue, MaxLifeValue, CurrentLifeValue, CurrentLifePercent, MaxShieldValue, CurrentShieldValue,
     CurrentShieldPercent, MaxCombinedValue, CurrentCombinedValue, CurrentCombinedPercent);
class GetUnitLife : public UnitQuestion {
 public:
  Store<float> FloatStore;
  LifeValue Type = LifeValue::MaxLifeValue;
  FIELDS(UnitQuestion, FloatStore, Type)

 protected:
  void Ask(const UnitInstance& unit) override { FloatStore = ValueOf(unit); }

 private:
  float ValueOf(const UnitInstance& unit) const {
    // The sums for the combined cases. With 80 of 100 life and 10 of 50 shields, most is 150 and
    // present is 90, so CurrentCombinedPercent gives 0.6: a fraction, not a number up to 100.
    float most = unit.MaxLife() + unit.MaxShields, present = unit.Life() + unit.Shields();
    switch (Type) {
      case LifeValue::MaxLifeValue:
        return unit.MaxLife();
      case LifeValue::CurrentLifeValue:
        return unit.Life();
      case LifeValue::CurrentLifePercent:
        return unit.LifeAsPercent();
      case LifeValue::MaxShieldValue:
        return unit.MaxShields;
      case LifeValue::CurrentShieldValue:
        return unit.Shields();
      case LifeValue::CurrentShieldPercent:
        return unit.ShieldsAsPercent();
      case LifeValue::MaxCombinedValue:
        return most;
      case LifeValue::CurrentCombinedValue:
        return present;
      case LifeValue::CurrentCombinedPercent:
        // A unit with neither life nor shields to its maximum gets 0 here instead of a division by
        // zero.
        return most > 0 ? present / most : 0;
    }
    // Reached only when Type holds a number that is none of the values above.
    return 0;
  }
};
REGISTER(GetUnitLife)

template <auto Value>
class GetInt : public UnitQuestion {
 public:
  Store<int> IntStore;
  FIELDS(UnitQuestion, IntStore)

 protected:
  void Ask(const UnitInstance& unit) override { IntStore = std::invoke(Value, unit); }
};
// Rarity lies behind Prototype, which a single member pointer can't reach, so this function takes
// both steps for GetInt.
int RarityOf(const UnitInstance& unit) {
  return unit.Prototype->Rarity;
}
using GetUnitLevel = GetInt<&UnitInstance::Level>;
using GetUnitRarity = GetInt<&RarityOf>;
REGISTER(GetUnitLevel)
REGISTER(GetUnitRarity)

class GetUnitEquipLevel : public UnitQuestion {
 public:
  Store<int> LevelStore;  // -1 without equipment
  FIELDS(UnitQuestion, LevelStore)

 protected:
  void Ask(const UnitInstance& unit) override {
    LevelStore = unit.m_EquipData ? unit.m_EquipData->Level : -1;
  }
};
REGISTER(GetUnitEquipLevel)

// --- Whose it is, and who ---

ENUM(Army, Player, Enemy);
class GetUnitArmy : public UnitQuestion {
 public:
  Store<engine::fsm::EnumValue> EnumStore;
  FIELDS(UnitQuestion, EnumStore)

 protected:
  void Ask(const UnitInstance& unit) override {
    // The enum's name travels as text beside the number. The compiler doesn't tie that text to the
    // ENUM above, so whoever renames one must rename the other.
    EnumStore = {"Army", static_cast<int>(unit.Army()->IsPlayer ? game::Army::Player : game::Army::Enemy)};
  }
};
REGISTER(GetUnitArmy)

class GetUnitIsInPlayerArmy : public UnitQuestion {
 public:
  Store<bool> BoolStore;
  FIELDS(UnitQuestion, BoolStore)

 protected:
  void Ask(const UnitInstance& unit) override { BoolStore = unit.Army()->IsPlayer; }
};
REGISTER(GetUnitIsInPlayerArmy)

class SetAuraTarget : public AbstractUnitAction {
 public:
  // The two are opposites: one run with an actor sets exactly one of them to true. Without an
  // actor neither is touched.
  Store<bool> IsPlayer, IsEnemy;
  FIELDS(AbstractUnitAction, IsPlayer, IsEnemy)

  void OnEnter() override {
    if (UnitInstance* actor = Actor()) {
      IsPlayer = actor->Army()->IsPlayer;
      IsEnemy = !actor->Army()->IsPlayer;
    }
    Finish();
  }
};
REGISTER(SetAuraTarget)

class GetUnitID : public UnitQuestion {
 public:
  Store<std::string> StoreID;
  Bool BaseId = true;  // of its kind, whatever its rarity
  FIELDS(UnitQuestion, StoreID, BaseId)

 protected:
  void Ask(const UnitInstance& unit) override {
    StoreID = BaseId ? unit.Prototype->BaseUnitId() : unit.Prototype->Id;
  }
};
using GetUnitBaseID = GetUnitID;
// Both names stand for one class, so GetUnitBaseID doesn't force the base id: BaseId decides under
// either name.
REGISTER(GetUnitID)
REGISTER(GetUnitBaseID)

class GetUnitSceneObject : public UnitQuestion {
 public:
  Store<engine::Ref<engine::SceneObject>> SceneObjectStore;
  FIELDS(UnitQuestion, SceneObjectStore)

 protected:
  void Ask(const UnitInstance& unit) override { SceneObjectStore = unit.View(); }
};
REGISTER(GetUnitSceneObject)

// --- Where it is ---

class GetUnitBaseHeightVector : public UnitQuestion {
 public:
  Store<engine::Vector3> VectorStore;
  FIELDS(UnitQuestion, VectorStore)

 protected:
  // Only the height is filled in, so adding the vector to a place lifts it without moving it
  // sideways.
  void Ask(const UnitInstance& unit) override { VectorStore = {0, unit.BaseHeight, 0}; }
};
REGISTER(GetUnitBaseHeightVector)

class GetUnitPosition : public UnitQuestion {
 public:
  // The type is spelled out in full because the member is itself called Store and hides the
  // template's name inside this class.
  engine::fsm::Store<engine::Vector2> Store;
  Bool UseSkeletonRef, LocalPosition;
  FIELDS(UnitQuestion, Store, UseSkeletonRef, LocalPosition)

 protected:
  void Ask(const UnitInstance& unit) override {
    const engine::SceneObject* body = UseSkeletonRef ? unit.SkeletonPoolRef.Get() : unit.View();
    // The skeleton or the view may be absent; then the variable keeps its old place rather than
    // jumping to zero.
    if (body) Store = engine::Vector2(LocalPosition ? body->LocalPosition() : body->Position());
  }
};
REGISTER(GetUnitPosition)

class SetUnitXPosition : public AbstractUnitAction {
 public:
  Float Offset = 0;  // forwards, from where it stands; with 0 it goes to XPosition
  Float XPosition = 0;
  Bool Caster;
  FIELDS(AbstractUnitAction, Offset, XPosition, Caster)

  void OnEnter() override {
    // A nonzero Offset wins and XPosition is ignored. An offset of 0 can't mean "stay": with both
    // fields at their defaults the unit is sent to x = 0.
    if (UnitInstance* unit = ActorOrTarget(Caster))
      Offset != 0 ? unit->TeleportOffset(Offset) : unit->TeleportToPosition(XPosition);
    Finish();
  }
};
REGISTER(SetUnitXPosition)

// --- Its life and its attacks ---

class GetLastHitDamage : public AbstractAbilityAction {
 public:
  Store<float> DamageStore;
  FIELDS(AbstractAbilityAction, DamageStore)

  void OnEnter() override {
    if (UnitInstance* actor = Actor()) DamageStore = actor->LastHitDamage;
    Finish();
  }
};
REGISTER(GetLastHitDamage)

ENUM(LifeType, SpecificValue, PercentMaxLife);
class SetUnitLife : public AbstractUnitAction {
 public:
  LifeType Type = LifeType::SpecificValue;
  Float LifeAmount = 0;
  Bool ApplyToCaster;
  FIELDS(AbstractUnitAction, Type, LifeAmount, ApplyToCaster)

  void OnEnter() override {
    // Sets life outright, it doesn't add to it. For PercentMaxLife the amount is a fraction: 0.25
    // on a unit with at most 200 life sets 50. For SpecificValue the factor is 1 and the amount is
    // taken as it is.
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      unit->SetLife(LifeAmount * (Type == LifeType::PercentMaxLife ? unit->MaxLife() : 1));
    Finish();
  }
};
REGISTER(SetUnitLife)

class SetUnitLastAttackTime : public AbstractUnitAction {
 public:
  Float SpecificTime = 0;
  Bool SetOnCaster = true, UseCurrentTime;
  FIELDS(AbstractUnitAction, SpecificTime, SetOnCaster, UseCurrentTime)

  void OnEnter() override {
    // UseCurrentTime makes it look as if the unit had struck just now, and SpecificTime is then
    // ignored. A specific time has to be given on the battle's clock, since that is what
    // LastAttack is compared with.
    if (UnitInstance* unit = ActorOrTarget(SetOnCaster))
      unit->LastAttack = UseCurrentTime ? engine::Battle::Time() : SpecificTime.Get();
    Finish();
  }
};
REGISTER(SetUnitLastAttackTime)

class OverrideUnitAttackRange : public AbstractUnitAction {
 public:
  Float OverrideValue = -1;  // below 0 its own counts again
  Bool FromCaster = true;
  FIELDS(AbstractUnitAction, OverrideValue, FromCaster)

  void OnEnter() override {
    // Nothing here takes the override back after a while. As OverrideValue starts at -1, running
    // the action without settings is the way to lift it.
    if (UnitInstance* unit = ActorOrTarget(FromCaster)) unit->AttackRangeOveride = OverrideValue;
    Finish();
  }
};
REGISTER(OverrideUnitAttackRange)

// A unit that could strike at once while it walks has to wait `DelayTime` first.
class ResetAttackTimerDuringMove : public AbstractUnitAction {
 public:
  Float DelayTime = 0, AttackRate = 0;
  FIELDS(AbstractUnitAction, DelayTime, AttackRate)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    double now = engine::Battle::Time();
    // True when more time has passed since the last blow than the unit's own rate asks for. With a
    // rate of 2, a last blow at 10 and now = 13 it is ready. With AttackRate 2 and DelayTime 0.5,
    // LastAttack becomes 11.5, and the 2 seconds are over at 13.5, half a second from now. The sum
    // comes out right only if the field AttackRate equals the unit's own rate.
    if (actor && actor->AttackRate() < now - actor->LastAttack)
      actor->LastAttack = now - (AttackRate - DelayTime);
    Finish();
  }
};
REGISTER(ResetAttackTimerDuringMove)

class SetTarget : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    UnitInstance* actor = Actor();
    // HasTargets has to be asked before front(), which needs a list with something in it. Only the
    // first target is taken, so the order in which the targeting logic leaves its list decides.
    // Without targets the old TargetUnit stays.
    if (actor && actor->TargetingLogic && actor->TargetingLogic->HasTargets())
      UnitRef()->TargetUnit = actor->TargetingLogic->Targets->front();
    Finish();
  }
};
REGISTER(SetTarget)

// --- Numbers ---

// Always 1, as the speed at which the player watches must not change a battle.
class GetGameTimeScale : public AbstractUnitAction {
 public:
  Store<float> TimeScaleStore;
  FIELDS(AbstractUnitAction, TimeScaleStore)

  void OnEnter() override {
    TimeScaleStore = 1;
    Finish();
  }
};
REGISTER(GetGameTimeScale)

// Reckons with a variable.
class ChangeFloat : public AbstractUnitAction {
 public:
  Float Value;
  Float Times = 1, Plus = 0;
  // The lowest float is -max(); min() would be the smallest positive one and would cut off
  // everything below it. With these defaults the clamp leaves finite results alone.
  Float Min = -std::numeric_limits<float>::max(), Max = std::numeric_limits<float>::max();
  FIELDS(AbstractUnitAction, Value, Times, Plus, Min, Max)

  void OnEnter() override {
    // Multiplies, then adds, then clamps: 3 with Times 2, Plus 1 and Max 5 gives 7 and ends as 5.
    // Value is both source and result, so each further run goes on from the last one.
    Value = engine::Clamp(Value * Times + Plus, Min, Max);
    Finish();
  }
};
REGISTER(ChangeFloat)

class SetFloatCeil : public AbstractUnitAction {
 public:
  Float floatValue;
  Store<int> intVariable;
  FIELDS(AbstractUnitAction, floatValue, intVariable)

  void OnEnter() override {
    // Rounds towards plus infinity, so 2.1 becomes 3 and -2.1 becomes -2.
    intVariable = engine::CeilToInt(floatValue);
    Finish();
  }
};
REGISTER(SetFloatCeil)

}  // namespace
}  // namespace game
