/*
 * Chooses the moves of a simulated player while a battle runs. `Play` does nothing until his next
 * turn is due, then builds a new `Sight`, a view of both armies at that moment. He takes a random
 * possible move by mistake or else what `Best` advises, which weighs danger at home, the tower's
 * trick, a larger pot and the worth of the cards. The move goes back to the stage as a kind and a
 * value.
 */
#include "simulator/Hands.h"

#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"

namespace simulator {

using namespace game;

namespace {

using Fighters = std::vector<UnitInstance*>;

// Towers are left out, so that the sums of life and the crowds below count units alone.
constexpr auto IsThere = [](const UnitInstance& unit) {
  return unit.IsAliveAndViewable() && unit.Prototype->UnitType != UnitType::Tower;
};

bool Heals(const UnitPrototype& card) {
  return card.DamageType == DamageType::heal;
}
bool IsInFront(const UnitPrototype& card) {
  return card.AttackRange == AttackRange::melee;
}
bool StrikesMany(const UnitPrototype& card) {
  return card.DamageType == DamageType::magic;
}
// Who strikes once and is gone.
bool Bursts(const UnitPrototype& card) {
  return card.BaseUnitId() == "cinderimp_01";
}
// A foe on the ground needs a card that aims at the ground or at all; a flying one is hit by
// whatever doesn't aim at the ground alone. Healers hit nobody, so they don't count as guards
// either.
bool CanHit(const UnitPrototype& card, const UnitPrototype& foe) {
  if (Heals(card)) return false;
  const bool isFlying = foe.MovementType == MoveType::sky;
  return card.AttackTarget == AttackTarget::all ||
         (isFlying ? card.AttackTarget != AttackTarget::ground : card.AttackTarget == AttackTarget::ground);
}

// What he sees when he looks.
class Sight {
 public:
  // The lists are made once and hold plain pointers to units, so a `Sight` serves for one decision
  // and isn't kept. `m_Army` has to be declared before `m_Friends`, which is filled from it.
  explicit Sight(StageManager& stage)
      : m_Army(*stage.PlayerArmy),
        m_Battle(*stage.CurrentBattle),
        m_EnemyTower(stage.EnemyArmy->TowerUnit()),
        m_Friends(m_Army.FindUnits(IsThere)),
        m_Foes(stage.EnemyArmy->FindUnits(IsThere)) {}

  struct Move {
    PlayerMoveKind Kind;
    float Value = 0;
  };

  // Everything that glows.
  std::vector<Move> Possible() const {
    std::vector<Move> moves;
    // The bound is included, so the place numbered `SlotCount()` is tried too. A place without a
    // card gives null and is passed over.
    for (int place = 0; place <= m_Army.SlotCount(); ++place)
      if (const UnitPrototype* card = m_Army.UnitPrototype(place); card && m_Army.CanSpawnUnit(card))
        moves.push_back({PlayerMoveKind::SpawnUnit, static_cast<float>(place)});
    if (CanEnlargePot()) moves.push_back({PlayerMoveKind::UpgradeMana});
    if (CanUseTrick()) moves.push_back({PlayerMoveKind::FireTower});
    return moves;
  }

  // Doesn't ask whether he can pay. The slow hand tries this before anything else, so he plays no
  // cards until the first pot is enlarged.
  bool HasFirstPot() const {
    return !m_Battle.HasFlag(BattleFlag::LockResourceUpgrade) && m_Army.CurrentResourceIndex == 0 &&
           m_Army.GetNextResourceIndexCost() >= 0;
  }

  // None when he waits.
  std::optional<Move> Best() const {
    // Danger means that foes near home have more life together than the friends close to them who
    // can hit them.
    const bool isHomeInDanger = !FoesAtHome().empty() && LifeOf(GuardsAtHome()) < LifeOf(FoesAtHome());
    // The trick waits for three foes together, for two in danger, and for one against somebody
    // large. Without foes the crowd is 0, so it isn't used.
    if (CanUseTrick())
      if (const auto [place, crowd] = Crowd(); crowd >= (IsAgainstOne() ? 1 : isHomeInDanger ? 2 : 3))
        return Move{PlayerMoveKind::FireTower, place};
    // Otherwise the pot goes before cards as long as his army isn't behind in life, which holds on
    // an empty field too, as 0 >= 0. Against somebody large that comparison would hardly ever
    // hold, so it is left out.
    if (!isHomeInDanger && CanEnlargePot() && (IsAgainstOne() || LifeOf(m_Friends) >= LifeOf(m_Foes)))
      return Move{PlayerMoveKind::UpgradeMana};
    constexpr float patience = 9;
    return BestCard(isHomeInDanger ? FoesAtHome() : m_Foes, isHomeInDanger || IsAtGuildBoss() ? 0 : patience);
  }

 private:
  bool CanEnlargePot() const {
    return !m_Battle.HasFlag(BattleFlag::LockResourceUpgrade) && m_Army.CanAffordResourceUpgrade();
  }
  bool CanUseTrick() const {
    return !m_Battle.HasFlag(BattleFlag::LockTowerAbility) && m_Army.CanFireTowerAbility();
  }

  // Somebody large never has company, and always more life than all others together. Who shoots at him
  // wants somebody in front.
  bool IsAgainstOne() const { return m_Battle.Id.Type == game::BattleType::Boss; }
  bool WaitsForFront(const UnitPrototype& card) const {
    return IsAgainstOne() && !IsInFront(card) &&
           std::ranges::none_of(m_Friends,
                                [](const UnitInstance* unit) { return IsInFront(*unit->Prototype); });
  }

  // The guild's boss sends those at her table home at fixed times, takes mana for each, and naps a little
  // later. It pays to arrive for the nap. With much mana for the time that is left, one may also come later.
  bool IsAtGuildBoss() const { return m_Battle.Id.Type == game::BattleType::GuildBoss; }
  // Say the way takes 10 seconds, the tower's cooldown has 4 left and its attack rate is 20. The
  // nap begins at 4 + 3 + 6 = 13, so he would be 3 early, which counts as 20 late for the nap
  // before. With 30 mana and 60 seconds left, 0.7 * 30 / 60 = 0.35 is allowed, so the card waits.
  // The floor of 10 seconds keeps the division sound at the end.
  bool MissesNap(const UnitPrototype& card) const {
    if (!IsAtGuildBoss()) return false;
    constexpr float warning = 3, untilNap = 6, thrift = 0.7f;
    const float way =
        std::abs(m_EnemyTower->PositionX() - m_Army.SpawnLocation.x) - AttackRanges[card.AttackRange].Range;
    const float napBegins = m_EnemyTower->GetAttackCooldownRemaining() + warning + untilNap;
    float late = way / MoveSpeeds[card.MoveSpeed].Speed - napBegins;
    if (late < 0) late += m_EnemyTower->AttackRate() + warning;  // for the nap before
    const float secondsLeft = std::max(TimeLimitOf(m_Battle) - m_Battle.GameDuration(), 10.f);
    return late > thrift * m_Army.CurrentResources / secondsLeft;
  }

  // How many stand together at most, and where.
  std::pair<float, int> Crowd() const {
    constexpr float together = 3;
    std::pair<float, int> best{0, 0};
    // Each foe is tried as the middle and counts himself. Of equal crowds the first is kept, and
    // the middle's position becomes the aim of the trick.
    for (const UnitInstance* middle : m_Foes) {
      const auto count = static_cast<int>(std::ranges::count_if(
          m_Foes, [middle](const UnitInstance* foe) { return foe->DistanceTo(*middle) <= together; }));
      if (count > best.second) best = {middle->PositionX(), count};
    }
    return best;
  }

  static float LifeOf(const Fighters& units) {
    float sum = 0;
    for (const UnitInstance* unit : units) sum += unit->Life();
    return sum;
  }

  Fighters FoesAtHome() const {
    constexpr float near = 5;
    Fighters foes = m_Foes;
    std::erase_if(foes, [this](const UnitInstance* foe) {
      return std::abs(foe->PositionX() - m_Army.SpawnLocation.x) > near;
    });
    return foes;
  }
  Fighters GuardsAtHome() const {
    constexpr float near = 5;
    Fighters guards = m_Friends;
    // The foes at home are found once, in the capture, and not again for each friend. Without such
    // foes there are no guards.
    std::erase_if(guards, [foes = FoesAtHome()](const UnitInstance* unit) {
      return std::ranges::none_of(foes, [unit](const UnitInstance* foe) {
        return unit->DistanceTo(*foe) < near && CanHit(*unit->Prototype, *foe->Prototype);
      });
    });
    return guards;
  }

  // How much more the army could do with this card: life times blows, as those behind strike as long as those
  // in front stand.
  float Worth(const UnitPrototype& card, const Fighters& foes) const {
    // Without this start an empty field would make both sums 0, and just the card's own product
    // would count. A card with 500 life and 50 blows is then worth 500 * 20 + 50 * 800 + 500 * 50
    // = 75,000, which is 1300 * 70 less the 800 * 20 from before.
    float life = 800, blows = 20;  // of the tower, as it were
    for (const UnitInstance* unit : m_Friends) {
      life += unit->Life();
      if (!Heals(*unit->Prototype)) blows += unit->Prototype->BaseDPS;
    }
    float ownLife = static_cast<float>(card.BaseLife), ownBlows = card.BaseDPS;
    if (Heals(card)) {
      constexpr float secondsOfHealing = 8;
      // Healing counts as added life, and only with at least three friends there: 40 a second then
      // adds 320.
      ownLife += ownBlows * secondsOfHealing * (m_Friends.size() > 2 ? 1 : 0);
      ownBlows = 0;
    } else if (!foes.empty()) {
      const auto hit = std::ranges::count_if(
          foes, [&card](const UnitInstance* foe) { return CanHit(card, *foe->Prototype); });
      // A card that can hit two of four foes keeps half of its blows. One that strikes many is
      // then multiplied by the largest crowd, by at least 1.
      ownBlows *= static_cast<float>(hit) / static_cast<float>(foes.size());
      if (StrikesMany(card)) ownBlows *= static_cast<float>(std::max(Crowd().second, 1));
    }
    if (Bursts(card)) {
      constexpr float secondsOfOthers = 8;
      // One blow is spread over the time in which others go on striking: 100 at an attack rate of
      // 2 counts as 25. Its life counts as nothing, since it doesn't stay to hold the front.
      ownBlows *= card.BaseAttackRate / secondsOfOthers;
      ownLife = 0;
    }
    return ownLife * blows + ownBlows * life + ownLife * ownBlows;
  }

  // The best of those that come soon enough; none as long as he waits for it.
  std::optional<Move> BestCard(const Fighters& foes, float patience) const {
    std::optional<Move> best;
    float most = 0;
    for (int place = 0; place <= m_Army.SlotCount(); ++place) {
      const UnitPrototype* card = m_Army.UnitPrototype(place);
      if (!card || WaitsForFront(*card) || MissesNap(*card) || !m_Army.CanSpawnUnit(card, patience)) continue;
      const float worth = Worth(*card, foes);
      if (worth <= most) continue;
      most = worth;
      // A better card that he can't pay yet clears the earlier choice, so he saves for it and
      // doesn't spend on a lesser one. A later card that is better still may fill the choice
      // again. Of equal cards the first stays.
      best.reset();
      if (m_Army.CanSpawnUnit(card)) best = Move{PlayerMoveKind::SpawnUnit, static_cast<float>(place)};
    }
    return best;
  }

  const ArmyInstance& m_Army;
  const BattleInstance& m_Battle;
  const UnitInstance* m_EnemyTower;
  const Fighters m_Friends, m_Foes;
};

}  // namespace

// With `Hand::Auto` the stage plays by itself from here on, and `Play` returns at once.
Player::Player(Hand hand, StageManager& stage, uint64_t seed) : m_Hand(hand), m_Stage(stage), m_Random(seed) {
  if (hand == Hand::Auto) stage.Play(PlayerMoveKind::AutoPlayOn);
}

void Player::Play() {
  const float now = m_Stage.CurrentBattle->GameDuration();
  if (m_Hand == Hand::Auto || now < m_Next) return;
  const bool isSlow = m_Hand == Hand::Slow;
  // Set before he decides, so a turn in which he waits or finds nothing to do also costs the full
  // pause.
  m_Next = now + (isSlow ? 6 : m_Random.Range(2, 3));
  const double mistakes = isSlow ? 0.5 : 0.1;
  const Sight sight(m_Stage);
  if (isSlow && sight.HasFirstPot()) {
    m_Stage.Play(PlayerMoveKind::UpgradeMana);
  } else if (m_Random.NextDouble() < mistakes) {
    // A mistake is any possible move, on half of the slow hand's turns and a tenth of the other's.
    // If nothing is possible, the turn passes.
    if (const auto glowing = sight.Possible(); !glowing.empty()) {
      const auto& [kind, value] = m_Random.Pick(glowing);
      m_Stage.Play(kind, value);
    }
  } else if (const auto move = sight.Best()) {
    m_Stage.Play(move->Kind, move->Value);
  }
}

}  // namespace simulator
