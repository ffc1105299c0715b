/*
 * Gives state machines the steps by which an army's mind decides when to think, call units and buy
 * mana. Questions look at the army and the mind and send a yes or a no event; moves try something
 * at each update until it is done or the wait is over. They work together through the mind: its
 * queue UnitsToSpawn is filled by one action, examined by others and emptied by SpawnArmyUnit,
 * while its time stamps are set when something is done and read by the questions that space it
 * out.
 */
#include "battle/actions/ArmyMove.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/EnemyAiPrototype.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"

// What the mind of an army is made of, and the script of a battle.
namespace game {
namespace {

double Now() {
  return engine::Battle::Time();
}
// Odds of 0.3 succeed in about 30 of 100 draws, and odds of 1 succeed each time. A draw of exactly
// 0 would also pass with odds of 0, which is why some callers ask for odds > 0 besides.
bool HasLuck(float odds) {
  return engine::Battle::Random().NextDouble() <= odds;
}

// --- Questions: they answer at once, or after a delay ---

class AbstractArmyQuestion : public AbstractArmyAction {
 public:
  Event YesEvent, NoEvent;
  Float Delay = 0;
  FIELDS(AbstractArmyAction, YesEvent, NoEvent, Delay)

  void OnEnter() override {
    // Ask gets references, so it runs only when the army, the mind and the mind's prototype exist.
    // If one is missing the answer is no, and the machine still moves on.
    ArmyInstance* army = Army();
    EnemyAiInstance* mind = Ai();
    Answer(army && mind && mind->Prototype && Ask(*army, *mind));
  }

 protected:
  virtual bool Ask(ArmyInstance& army, EnemyAiInstance& mind) = 0;
  void Answer(bool isYes) {
    Send(isYes ? YesEvent : NoEvent, Delay);
    Finish();
  }
};

// Yes at most once per ThinkRate, which is a span of time and not a frequency: with 0.5, half a
// second must pass since the last yes. The question is put in OnUpdate instead of OnEnter, so that
// with Wait it can stay open until the time has come; without Wait the first update answers.
class CheckWantThink : public AbstractArmyQuestion {
 public:
  Bool Wait;
  FIELDS(AbstractArmyQuestion, Wait)

  void OnEnter() override {
    // Finishes here when there is no mind, because OnUpdate uses the mind without a test.
    if (!Ai() || !Ai()->Prototype) Answer(false);
  }
  void OnUpdate() override {
    EnemyAiInstance& mind = *Ai();
    bool isTime = Now() - mind.ThinkTimeStamp >= mind.Prototype->ThinkRate;
    // Only a yes starts the span anew; a no leaves the stamp, or frequent asking would put off the
    // next thought for ever.
    if (isTime) mind.ThinkTimeStamp = Now();
    if (isTime || !Wait) Answer(isTime);
  }

 protected:
  // Needed only because the base declares it pure; the replaced OnEnter does not call it.
  bool Ask(ArmyInstance&, EnemyAiInstance&) override { return true; }
};
REGISTER(CheckWantThink)

class CheckWantSpawnUnit : public AbstractArmyQuestion {
 public:
  Bool CheckMaxOnly;
  FIELDS(AbstractArmyQuestion, CheckMaxOnly)

 protected:
  // With a minimum of 2, a maximum of 5 and odds of 0.3, the answer is no 1 second after the last
  // call, yes in about 30 of 100 cases after 3 seconds, and surely yes after 5. CheckMaxOnly
  // leaves just the last of these.
  bool Ask(ArmyInstance&, EnemyAiInstance& mind) override {
    double since = Now() - mind.SpawnUnitTimeStamp;
    if (since >= mind.Prototype->SpawnUnitRateMax) return true;
    float odds = mind.Prototype->SpawnUnitOdds;
    // Drawn before the other conditions are looked at, so a number is used up even if they already
    // say no. Moving the draw into the condition below would shift the battle's later random
    // numbers.
    bool isLucky = HasLuck(odds);
    return !CheckMaxOnly && since >= mind.Prototype->SpawnUnitRateMin && odds > 0 && isLucky;
  }
};
REGISTER(CheckWantSpawnUnit)

class CheckWantSpawnMoreUnit : public AbstractArmyQuestion {
  bool Ask(ArmyInstance&, EnemyAiInstance& mind) override {
    return HasLuck(mind.Prototype->SpawnMoreUnitsOdds);
  }
};
REGISTER(CheckWantSpawnMoreUnit)

// Whether to buy the next pot of mana. The lists have a value for each pot; a pot beyond their end is bought
// at once.
class CheckWantUpgradeMana : public AbstractArmyQuestion {
 public:
  Bool CheckMinOnly, CheckMaxOnly;
  std::vector<float> TimeMinOverride, TimeMaxOverride, OddsOverride;
  FIELDS(AbstractArmyQuestion, CheckMinOnly, CheckMaxOnly, TimeMinOverride, TimeMaxOverride, OddsOverride)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    if (army.IsResourceFullyUpgraded()) return false;
    // The value for the current pot. An entry below 0 counts as missing, just like a pot beyond
    // the end of the list.
    auto at = [&army](const std::vector<float>& values, float otherwise) {
      auto tier = static_cast<size_t>(army.CurrentResourceIndex);
      return tier < values.size() && values[tier] >= 0 ? values[tier] : otherwise;
    };
    float odds = at(OddsOverride, 1);
    bool isLucky = HasLuck(odds);
    double since = Now() - mind.UpgradeManaTimeStamp;
    // A missing maximum is -1, which any time since the last purchase reaches, so the answer is
    // yes. For example, with the list {10, 20} and CurrentResourceIndex 2 there is no wait at all.
    if (since >= at(TimeMaxOverride, -1)) return true;
    // A missing minimum is -1 too and holds nothing back. From here on the time lies between
    // minimum and maximum, where CheckMinOnly is content and otherwise luck decides.
    if (CheckMaxOnly || since < at(TimeMinOverride, -1)) return false;
    return CheckMinOnly || (odds > 0 && isLucky);
  }
};
REGISTER(CheckWantUpgradeMana)

class CheckUnitSpawnable : public AbstractArmyQuestion {
 public:
  // Below 0 the mind's own SpawnUnitLookAhead is used; 0 is a real value.
  Float LookAheadOverwrite = -1;
  FIELDS(AbstractArmyQuestion, LookAheadOverwrite)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    return army.CanAffordAnyUnit(
        true, LookAheadOverwrite >= 0 ? LookAheadOverwrite.Get() : mind.Prototype->SpawnUnitLookAhead);
  }
};
REGISTER(CheckUnitSpawnable)

class HaveSpawnUnitQueued : public AbstractArmyQuestion {
  bool Ask(ArmyInstance&, EnemyAiInstance& mind) override { return !mind.UnitsToSpawn.empty(); }
};
REGISTER(HaveSpawnUnitQueued)

class DoSpawnUnitNeedResourceUpgrade : public AbstractArmyQuestion {
  // Compares the price of the whole queue with the most mana the army can hold now: units for 3, 4
  // and 5 need 12, so a cap of 10 gives yes, while a cap of 12 gives no.
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    int cost = 0;
    for (const UnitPrototype* unit : mind.UnitsToSpawn) cost += unit->BaseSpawnCost;
    return cost > army.CurrentResourceCap();
  }
};
REGISTER(DoSpawnUnitNeedResourceUpgrade)

// Whether the queue, or one place in it, can be paid for soon.
class CanSpawnUnit : public AbstractArmyQuestion {
 public:
  Float LookAheadOverwrite = -1;
  Int MaxUnits = -1, UnitIndex = -1;
  Bool CheckCooldown = true, CheckMana = true, ShareMana = true;
  Float ManaPenalty = 0;
  FIELDS(AbstractArmyQuestion, LookAheadOverwrite, MaxUnits, UnitIndex, CheckCooldown, CheckMana, ShareMana,
         ManaPenalty)

 protected:
  // All times are measured against the same moment, so mana is what the army will have then, less
  // ManaPenalty, and a cooldown may last until then. An empty queue gives no.
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    if (mind.UnitsToSpawn.empty()) return false;
    float ahead = LookAheadOverwrite >= 0 ? LookAheadOverwrite.Get() : mind.Prototype->SpawnUnitLookAhead;
    float mana = army.CalcFutureResourceValue(ahead) - ManaPenalty;
    auto isPossible = [&](const UnitPrototype* unit) {
      return mind.CanSpawnUnit(unit) && (!CheckMana || mana >= static_cast<float>(unit->BaseSpawnCost)) &&
             (!CheckCooldown || army.GetCooldownRemaining(unit) <= ahead);
    };
    // A single place is judged as if it had all the mana; what stands before it in the queue is
    // not subtracted.
    if (UnitIndex >= 0) {
      auto index = static_cast<size_t>(UnitIndex.Get());
      return index < mind.UnitsToSpawn.size() && isPossible(mind.UnitsToSpawn[index]);
    }
    bool areAllPossible = true;
    int count = 0;
    // One impossible unit makes the answer no. With ShareMana and 6 mana, prices of 3 and 4 fail,
    // since 3 is left for the second; without it each is held against the full 6. MaxUnits ends
    // the loop after so many possible units, so later ones cannot spoil the answer.
    for (const UnitPrototype* unit : mind.UnitsToSpawn) {
      if (MaxUnits >= 0 && count >= MaxUnits) break;
      if (!isPossible(unit)) {
        areAllPossible = false;
        continue;
      }
      ++count;
      if (ShareMana) mana -= static_cast<float>(unit->BaseSpawnCost);
    }
    return areAllPossible;
  }
};
REGISTER(CanSpawnUnit)

// Answers after a moment, so that a machine may ask again and again until the answer is yes.
class CheckResourceFillRatio : public AbstractArmyQuestion {
 public:
  // Delay belongs to the base class, so its other default has to be set in a constructor.
  CheckResourceFillRatio() { Delay = 0.001f; }
  Float Threshold = 1;
  FIELDS(AbstractArmyQuestion, Threshold)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance&) override {
    return army.CurrentResourceFillRatio() >= Threshold;
  }
};
REGISTER(CheckResourceFillRatio)

class CheckResourceUpgradable : public AbstractArmyQuestion {
 public:
  Float CostOverwrite = -1, LookAheadOverwrite = -1;
  FIELDS(AbstractArmyQuestion, CostOverwrite, LookAheadOverwrite)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    return army.CanAffordResourceUpgrade(CostOverwrite, LookAheadOverwrite >= 0
                                                            ? LookAheadOverwrite.Get()
                                                            : mind.Prototype->UpgradeManaLookAhead);
  }
};
REGISTER(CheckResourceUpgradable)

class CheckMoreUnitsThanEnemy : public AbstractArmyQuestion {
 public:
  Int DeltaUnit = 1;
  FIELDS(AbstractArmyQuestion, DeltaUnit)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance&) override {
    // The sizes are unsigned, so they are cast before subtracting: 3 against 5 must give -2 and
    // not a huge number.
    return static_cast<int>(army.Units().size()) - static_cast<int>(army.OppositeArmy()->Units().size()) >=
           DeltaUnit;
  }
};
REGISTER(CheckMoreUnitsThanEnemy)

// Chooses the player's hero, if the battle has lasted so many seconds without him.
class PickMissingHero : public AbstractArmyQuestion {
 public:
  Float After = 60;
  FIELDS(AbstractArmyQuestion, After)

 protected:
  bool Ask(ArmyInstance& army, EnemyAiInstance& mind) override {
    const UnitPrototype* hero = army.HeroPrototype();
    if (Now() < After || !mind.CanSpawnUnit(hero) || mind.Battle->PlayerUnitSpwanMap.ValueOr(hero, 0) > 0)
      return false;
    // Replaces the whole queue, so a yes also drops whatever was waiting in it. A no leaves the
    // queue alone.
    mind.UnitsToSpawn = {hero};
    return true;
  }
};
REGISTER(PickMissingHero)

// Of the army itself, which in a script is the enemy: only its tower is left.
class CheckAllEnemiesDead : public AbstractArmyQuestion {
  bool Ask(ArmyInstance& army, EnemyAiInstance&) override { return army.Units().size() < 2; }
};
REGISTER(CheckAllEnemiesDead)

// --- What it does ---

// Calls units by their places in the army; the place behind the soldiers is the hero's.
class SetArmyUnitToSpawn : public AbstractArmyAction {
 public:
  std::vector<int> UnitIndexList = {0};
  Event YesEvent, NoEvent;
  FIELDS(AbstractArmyAction, UnitIndexList, YesEvent, NoEvent)

  void OnEnter() override {
    EnemyAiInstance* mind = Ai();
    if (mind) {
      // The old queue is dropped, and places where the army has no unit are skipped. The queue may
      // therefore end up empty although the answer is yes, which only says that there is a mind.
      mind->UnitsToSpawn.clear();
      for (int index : UnitIndexList)
        if (const UnitPrototype* unit = mind->Army->UnitPrototype(index)) mind->UnitsToSpawn.push_back(unit);
      StageManager& stage = *StageManager::Instance();
      // Only the stage's own enemy mind counts waves; a call for another army leaves the number as
      // it is.
      if (mind == stage.EnemyAi.Get()) ++stage.CurWave;
    }
    Send(mind ? YesEvent : NoEvent);
    Finish();
  }
};
REGISTER(SetArmyUnitToSpawn)

// Calls the next one of the queue as soon as it can be paid.
class SpawnArmyUnit : public ArmyMove {
 public:
  bool Forced = false;  // at no cost, at once
  bool RemoveUnspawnable = false;
  Float CooldownIncrement = 0;
  FIELDS(ArmyMove, Forced, RemoveUnspawnable, CooldownIncrement)

  void OnUpdate() override {
    ArmyInstance* army = Army();
    EnemyAiInstance* mind = Ai();
    if (!army || !mind || mind->UnitsToSpawn.empty()) return Answer(false);
    const UnitPrototype* unit = mind->UnitsToSpawn.front();
    if (Forced || army->CanSpawnUnit(unit)) {
      mind->UnitsToSpawn.erase(mind->UnitsToSpawn.begin());
      army->SpawnUnit(unit, army->UnitLevel(unit), {.IgnoreCost = Forced});
      // CheckWantSpawnUnit measures its minimum and maximum from this stamp.
      mind->SpawnUnitTimeStamp = Now();
      if (CooldownIncrement != 0) army->AddCooldownPenalty(unit, CooldownIncrement);
      return Answer(true);
    }
    bool isComing = army->CanSpawnUnit(unit, TimeLeft());
    if (isComing && TimeLeft() > 0) return;
    // Without RemoveUnspawnable the unit stays in front after a no, and the next SpawnArmyUnit
    // tries the same one again.
    if (!isComing && RemoveUnspawnable) mind->UnitsToSpawn.erase(mind->UnitsToSpawn.begin());
    Answer(false);
  }
};
REGISTER(SpawnArmyUnit)

class DoResourceUpgrade : public ArmyMove {
 public:
  Float CostScaleOverride = -1;
  FIELDS(ArmyMove, CostScaleOverride)

  void OnUpdate() override {
    ArmyInstance* army = Army();
    EnemyAiInstance* mind = Ai();
    // UpgradeResourceTier does the buying itself and tells whether it worked, so it stands last:
    // nothing is bought without a mind to take the stamp that CheckWantUpgradeMana reads.
    bool isDone = army && mind && army->UpgradeResourceTier(CostScaleOverride);
    if (isDone) mind->UpgradeManaTimeStamp = Now();
    float left = TimeLeft();
    // Waits on only while the upgrade can still be paid within the time left; otherwise the no
    // comes early.
    if (!isDone && army && left >= 0 && army->CanAffordResourceUpgrade(CostScaleOverride, left)) return;
    Answer(isDone);
  }
};
REGISTER(DoResourceUpgrade)

class PauseEnemyAi : public AbstractArmyAction {
 public:
  void OnEnter() override {
    // Finished before the mind is paused, so that no step of this action is left to run
    // afterwards.
    Finish();
    if (EnemyAiInstance* mind = Ai()) mind->Pause();
  }
};
REGISTER(PauseEnemyAi)

class ResumeEnemyAi : public AbstractArmyAction {
 public:
  void OnEnter() override {
    Finish();
    // A mind whose prototype has ShouldLogicRun off stays as it is, whoever asks for it to be
    // resumed.
    if (EnemyAiInstance* mind = Ai(); mind && mind->Prototype && mind->Prototype->ShouldLogicRun)
      mind->Resume();
  }
};
REGISTER(ResumeEnemyAi)

// What the mind may call, by place in the army.
class EnableSpawnUnit : public AbstractArmyAction {
 public:
  Int UnitIndex = -1;
  FIELDS(AbstractArmyAction, UnitIndex)

  void OnEnter() override {
    if (EnemyAiInstance* mind = Ai()) mind->EnableSpawnUnit(UnitIndex);
    Finish();
  }
};
REGISTER(EnableSpawnUnit)

class DisableSpawnUnit : public AbstractArmyAction {
 public:
  Int UnitIndex = -1;
  FIELDS(AbstractArmyAction, UnitIndex)

  void OnEnter() override {
    if (EnemyAiInstance* mind = Ai()) mind->DisableSpawnUnit(UnitIndex);
    Finish();
  }
};
REGISTER(DisableSpawnUnit)

}  // namespace
}  // namespace game
