/*
 * Builds an army from a design or from a player's formation and answers which unit stands at which
 * place. Both constructors end in Init, which resolves ids to rows, reads the battle's flags and
 * then lets the bonuses change the result. Places 0 to SlotCount() - 1 are soldiers, and
 * SlotCount() itself is the hero; the tower has a row of its own. In some guild battles Init fills
 * the places anew from the cards, and with InitMinionRotation soldiers take turns through
 * GetOneNewMinion. Cleanup ends the units and the AI.
 */
#include "battle/sim/army/ArmyInstance.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/scene/Battle.h"
#include "model/EquipData.h"
#include "model/PlayerArmy.h"
#include "model/RelicSuitData.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

constexpr int UsualSlots = 4;

ArmyPrototype DesignOf(const PlayerArmy& formation) {
  ArmyPrototype design;
  // Places without a soldier keep an empty id and level 1: three soldiers still make four entries.
  // Units and UnitLevels must stay equally long, as one index serves both.
  design.Units.assign(std::max<size_t>(UsualSlots, formation.Soldiers.size()), "");
  design.UnitLevels.assign(design.Units.size(), 1);
  for (size_t i = 0; i < formation.Soldiers.size(); ++i) {
    design.Units[i] = formation.Soldiers[i]->Prototype()->Id;
    design.UnitLevels[i] = formation.Soldiers[i]->Level;
  }
  if (formation.Hero) {
    design.HeroUnit = formation.Hero->Prototype()->Id;
    design.HeroLevel = formation.Hero->Level;
  }
  if (formation.Tower) {
    design.TowerUnit = formation.Tower->Prototype()->Id;
    design.TowerLevel = formation.Tower->Level;
  }
  return design;
}

}  // namespace

// Such an army has no cards, equipment or bonuses, so its levels come from the design alone.
ArmyInstance::ArmyInstance(const ArmyPrototype& design, bool isPlayer)
    : IsPlayer(isPlayer), Flip(!isPlayer), Prototype(design), m_SlotRows(UsualSlots) {
  Init();
}

ArmyInstance::ArmyInstance(const PlayerArmy& formation, bool isPlayer, ArmySupport support, int maxCount)
    : IsPlayer(isPlayer),
      Flip(!isPlayer),
      Prototype(DesignOf(formation)),
      m_Soldiers(formation.Soldiers),
      m_SlotRows(static_cast<size_t>(maxCount)),
      m_Support(std::move(support)) {
  m_Cards = m_Soldiers;
  // A hero or tower that already stands among the soldiers is not added twice. Soldiers come
  // first, and searches through m_Cards take the first match, so this order counts.
  for (const Card& card : {formation.Hero, formation.Tower})
    if (card && std::ranges::count(m_Cards, card) == 0) m_Cards.push_back(card);
  // The bonuses must be there before Init, which calls ModifyArmyInitData on them. Their order
  // also decides whose skill a unit learns, as GetUnitAllEquipSkills stops at the first.
  AddRelics(m_Support, m_Bonuses);
  AddBattleBuffs(m_Support, isPlayer, m_Bonuses);
  AddGvGBuffs(m_Support, m_Bonuses);
  AddEnvironment(m_Support, m_Bonuses);
  Init();
}

// Stands here, where ArmyBonus is a complete type, because destroying m_Bonuses deletes its
// objects.
ArmyInstance::~ArmyInstance() = default;

// The order matters: rows and equipment first, then the battle's factors and its own way to fill
// the places, and the bonuses after that, so that they meet the army as it will fight.
void ArmyInstance::Init() {
  // The smaller count wins: with three slots and a design of four, the fourth soldier gets no
  // place, though its card stays in m_Cards.
  for (size_t i = 0; i < std::min(m_SlotRows.size(), Prototype.Units.size()); ++i)
    m_SlotRows[i] = game::Units.Find(Prototype.Units[i]);
  m_HeroRow = game::Units.Find(Prototype.HeroUnit);
  m_TowerRow = game::Units.Find(Prototype.TowerUnit);
  for (const Card& card : m_Cards)
    if (card->WearEquipId != 0)
      m_Equips.TryAdd(card->WearEquipId,
                      std::make_shared<EquipData>(card->WearEquipId, card->WearEquipLevel, true));

  const GameConfig& config = GameConfig::Get();
  ResourceRate = ResourceRates.Find(config.ResourceRateID);
  m_ManaHackFactor = config.HackResourceRateFactorStart;
  m_CooldownHackFactor = config.HackCooldownFactorStart;
  UpdateHacks(0);
  if (const BattleInstance* battle = StageManager::FindBattle()) {
    using enum BattleFlag;
    // The strongest flag is asked first, so if both increases are set the factor is 2, not 3 or
    // 1.5. NoManaIncrease counts just when neither of them is set.
    m_ManaBattleFactor = battle->HasFlag(ManaIncreaseUp2)   ? 2
                         : battle->HasFlag(ManaIncreaseUp1) ? 1.5f
                         : battle->HasFlag(NoManaIncrease)  ? 0
                                                            : 1;
    m_HeroCooldownBattleFactor = battle->HasFlag(UnitCoolDownSpeedUp2)     ? 2
                                 : battle->HasFlag(UnitCoolDownSpeedUp1)   ? 1.5f
                                 : battle->HasFlag(UnitCoolDownSpeedDown1) ? 0.5f
                                                                           : 1;
    if (IsPlayer && battle->Id.IsGuildVostrel()) InitMinionRotation();
    // Here heroes take the soldiers' places in the order of their cards. With four slots, heroes 0
    // to 3 fill them and hero 4 goes to the hero's place; if there are fewer, the rest becomes
    // null.
    if (IsPlayer && battle->Id.IsGuildHerosWar()) {
      for (int place = 0; place < SlotCount(); ++place)
        m_SlotRows[static_cast<size_t>(place)] = GetUnitPrototype(place);
      m_HeroRow = GetUnitPrototype(SlotCount());
    }
  }
  for (const auto& bonus : m_Bonuses) bonus->ModifyArmyInitData(*this);
  // The cheapest card besides towers sets the minimum. An army without cards keeps the starting
  // value.
  for (const Card& card : m_Cards)
    if (card->Prototype()->UnitType != UnitType::Tower)
      m_MinUnitCost = std::min(m_MinUnitCost, static_cast<float>(card->FinalCost));
}

ArmyInstance* ArmyInstance::OppositeArmy() const {
  return StageManager::Instance()->OpposingArmyFor(this);
}

void ArmyInstance::Cleanup() {
  // The list is emptied before the units are cleaned up, so whatever looks at m_Units meanwhile
  // finds none, and the loop runs over a list that nobody else changes.
  for (const auto& unit : std::exchange(m_Units, {}))
    if (unit) unit->Cleanup();
  m_UnitsByPlace.clear();
  OnSpawnAbilities.clear();
  if (Ai) Ai->Cleanup();
  Ai = nullptr;
}

// --- Cards ---

ArmyInstance::Row ArmyInstance::UnitPrototype(int index) const {
  // With four slots, 0 to 3 are soldiers and 4 is the hero; -1 and 5 give null, as does an empty
  // slot.
  if (index < 0 || index > SlotCount()) return nullptr;
  return index == SlotCount() ? m_HeroRow : m_SlotRows[static_cast<size_t>(index)];
}

int ArmyInstance::GetIndexOfUnit(Row unit) const {
  // A null unit must not enter the loop, or it would match the first empty slot.
  for (int index = 0; unit && index <= SlotCount(); ++index)
    if (UnitPrototype(index) == unit) return index;
  return -1;
}

int ArmyInstance::UnitLevel(int index) const {
  if (index < 0) return 1;
  const BattleInstance* battle = StageManager::FindBattle();
  // The level comes from the card that holds the place now; without such a card, the design's
  // level below still applies.
  if (battle && battle->Id.IsGuildRogulike())  // its places don't belong to the same cards for ever
    if (Card card = GetUnitInventoryItemByProto(UnitPrototype(index))) return card->Level;
  if (index == SlotCount()) return Prototype.HeroLevel;
  return index < static_cast<int>(Prototype.UnitLevels.size())
             ? Prototype.UnitLevels[static_cast<size_t>(index)]
             : 1;
}

int ArmyInstance::UnitLevel(Row unit) const {
  const BattleInstance* battle = StageManager::FindBattle();
  Card card = battle && battle->Id.IsGuildRogulike() ? GetUnitInventoryItemByProto(unit) : nullptr;
  // A unit that stands nowhere has index -1, for which the other UnitLevel gives 1.
  return card ? card->Level : UnitLevel(GetIndexOfUnit(unit));
}

// Compares the row itself, so unlike GetEquipData it does not find the card of the same unit at
// another rarity.
ArmyInstance::Card ArmyInstance::GetUnitInventoryItemByProto(Row unit) const {
  for (const Card& card : m_Cards)
    if (card->Prototype() == unit) return card;
  return nullptr;
}

int64_t ArmyInstance::UnitUuid(Row unit) const {
  Card card = GetUnitInventoryItemByProto(unit);
  return card ? card->Uuid : 0;
}

ArmyInstance::Row ArmyInstance::GetUnitPrototype(int heroNumber) const {
  // The number counts from 0 and goes down just at heroes, since the type is tested first: 1
  // passes the first hero and gives the second.
  for (const Card& card : m_Cards)
    if (card->Prototype()->UnitType == UnitType::Hero && heroNumber-- == 0) return card->Prototype();
  return nullptr;
}

engine::Routine ArmyInstance::PrecacheVisuals() {
  // The routine goes on over several frames; the pin keeps the army alive until it ends.
  engine::Pin<ArmyInstance> keep = this;
  if (m_TowerRow) {
    UnitFactory::Precache(*m_TowerRow);
    co_await engine::NextFrame();
  }
  for (int index = 0; index <= SlotCount(); ++index) {
    if (!UnitPrototype(index)) continue;
    UnitFactory::Precache(*UnitPrototype(index));
    co_await engine::NextFrame();
  }
  // Soldiers in the reserve have no place yet but may come later, so they are prepared, too.
  for (const Card& card : m_RotatingSoldiers) {
    UnitFactory::Precache(*card->Prototype());
    co_await engine::NextFrame();
  }
}

// --- Soldiers that take turns ---

void ArmyInstance::InitMinionRotation() {
  for (const Card& card : m_Cards)
    if (card->Prototype()->UnitType == UnitType::Unit) m_RotatingSoldiers.push_back(card);
  // The reserve holds indices into m_RotatingSoldiers, not cards. From here on a number is either
  // in the reserve or in m_InUseIDs, so no soldier holds two places.
  for (size_t i = 0; i < m_RotatingSoldiers.size(); ++i) m_Reserve.push_back(static_cast<int>(i));
  for (int place = 0; place < UsualSlots && !m_Reserve.empty(); ++place) {
    auto drawn = m_Reserve.begin() + engine::Battle::Random().Next(static_cast<int>(m_Reserve.size()));
    m_InUseIDs.Set(place, *drawn);
    m_SlotRows[static_cast<size_t>(place)] = m_RotatingSoldiers[static_cast<size_t>(*drawn)]->Prototype();
    // Erasing comes last, because it makes the iterator invalid. Six soldiers leave two in the
    // reserve after four draws.
    m_Reserve.erase(drawn);
  }
}

// The new one is drawn before the old one joins the reserve, so nobody comes twice in a row.
ArmyInstance::Card ArmyInstance::GetOneNewMinion(const UnitInventoryItem& oldUnit, int oldIndex) {
  const int* old = m_InUseIDs.Find(oldIndex);
  // A place that takes no part in the rotation, such as the hero's, gives null.
  if (!old) return nullptr;
  // With nobody in reserve the same soldier comes again, and the place stays as it is.
  if (m_Reserve.empty()) return GetUnitInventoryItemByProto(oldUnit.Prototype());
  auto drawn = m_Reserve.begin() + engine::Battle::Random().Next(static_cast<int>(m_Reserve.size()));
  // The old number moves into the gap of the drawn one, so the reserve keeps its size: from {4, 5}
  // with 1 in use, drawing 4 leaves {1, 5}. This must happen before Set overwrites the place's old
  // number.
  int number = std::exchange(*drawn, *old);
  m_InUseIDs.Set(oldIndex, number);
  const Card& next = m_RotatingSoldiers[static_cast<size_t>(number)];
  m_SlotRows[static_cast<size_t>(oldIndex)] = next->Prototype();
  return next;
}

}  // namespace game
