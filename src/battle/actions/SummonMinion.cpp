/*
 * Spawns a number of minions for an ability and fits each one to its caster. On entry the action
 * checks that the units its options refer to exist, settles prototype, army, level and place once
 * for the whole group, then runs each minion through spawning, inheriting, recalculating and
 * placing. If a template is set, one ability is spawned from it, applied to each minion in turn
 * and kept until the action returns to its pool. The action finishes in the same call, whether or
 * not anything was summoned.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "engine/core/Class.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Battle.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/LoggerHelper.h"
#include "model/UnitInventoryItem.h"
#include "model/UnitSkinPrototype.h"

// A unit calls others into the battle.
namespace game {
namespace {

ENUM(MinionAttributeOption, Caster, Target, Specified);
ENUM(SpawnLocationOption, Caster, Target, Tower, Absolute);
ENUM(MinionArmy, Player, Enemy);

class SummonMinion : public AbstractAbilityAction {
 public:
  Text MinionId = "Undead_Sm_PiranhaSkeleton";  // without its rarity
  MinionAttributeOption UseRarityFrom = MinionAttributeOption::Caster;
  Int SpecifiedMinionRarity = 1;  // 0: the id is the whole one
  MinionAttributeOption UseLevelFrom = MinionAttributeOption::Caster;
  Int SpecifiedMinionLevel = 1;
  MinionAttributeOption UseArmyFrom = MinionAttributeOption::Caster;
  MinionArmy SpecifiedMinionArmy = MinionArmy::Player;
  Int Quantity = 1;
  SpawnLocationOption SpawnLocation = SpawnLocationOption::Caster;
  Vector Offset;
  Float RandomSpawnOffsetSize = 0, RandomSpawnYOffsetSize = 0;
  Bool CopySortOrderToUnit;
  VariableEntries CopyVars;
  engine::Ref<AbilityLogic> SummonAbilityTemplate;  // used on each of them
  VariableEntries AbilityCopyVars;
  FIELDS(AbstractAbilityAction, MinionId, UseRarityFrom, SpecifiedMinionRarity, UseLevelFrom,
         SpecifiedMinionLevel, UseArmyFrom, SpecifiedMinionArmy, Quantity, SpawnLocation, Offset,
         RandomSpawnOffsetSize, RandomSpawnYOffsetSize, CopySortOrderToUnit, CopyVars, SummonAbilityTemplate,
         AbilityCopyVars)

  void OnEnter() override {
    if (HasNeededUnits()) Summon();
    Finish();
  }
  void OnReturnToPool() override {
    // The ability is held past Finish and given back only here. Clearing the pointer makes the
    // next use spawn a new one.
    PoolHelper::Despawn(m_Ability);
    m_Ability = nullptr;
    AbstractAbilityAction::OnReturnToPool();
  }

 private:
  using From = MinionAttributeOption;
  using Location = SpawnLocationOption;

  // Options set to Specified, Tower or Absolute need no unit, so a summon with only such options
  // goes ahead without caster or target. Row, ArmyOfMinions and Summon use what Source returns
  // unchecked and rely on this test.
  bool HasNeededUnits() {
    auto isUsed = [this](From attribute, Location place) {
      return UseRarityFrom == attribute || UseLevelFrom == attribute || UseArmyFrom == attribute ||
             SpawnLocation == place;
    };
    return (!isUsed(From::Caster, Location::Caster) || Actor()) &&
           (!isUsed(From::Target, Location::Target) || Target());
  }

  UnitInstance* Source(From attribute) { return ActorOrTarget(attribute == From::Caster); }

  const UnitPrototype* Row() {
    int rarity = UseRarityFrom == From::Specified ? SpecifiedMinionRarity.Get()
                                                  : Source(UseRarityFrom)->Prototype->Rarity;
    // Rarity 3 turns the default id into Undead_Sm_PiranhaSkeleton_03, rarity 12 into one ending
    // in _12.
    if (rarity <= 0) return Units.Find(MinionId.Get());
    return Units.Find(MinionId.Get() + (rarity < 10 ? "_0" : "_") + std::to_string(rarity));
  }

  ArmyInstance* ArmyOfMinions() {
    if (UseArmyFrom != From::Specified) return Source(UseArmyFrom)->Army();
    const StageManager& stage = *StageManager::Instance();
    return (SpecifiedMinionArmy == MinionArmy::Player ? stage.PlayerArmy : stage.EnemyArmy).Get();
  }

  UnitInstance* Anchor() {
    switch (SpawnLocation) {
      case Location::Tower:
        // Without a caster there is no tower to start from, and Offset alone gives the place, as
        // with Absolute.
        return Actor() ? Actor()->Army()->TowerUnit() : nullptr;
      case Location::Absolute:
        return nullptr;
      default:
        return ActorOrTarget(SpawnLocation == Location::Caster);
    }
  }

  void Summon() {
    const UnitPrototype* row = Row();
    ArmyInstance* army = ArmyOfMinions();
    if (!row || !army) return;
    int level = UseLevelFrom == From::Specified ? SpecifiedMinionLevel.Get() : Source(UseLevelFrom)->Level;
    engine::Random& random = engine::Battle::Random();
    const UnitInstance* anchor = Anchor();
    engine::Vector3 place = Offset.Get() + (anchor ? anchor->View()->Position() : engine::Vector3(0));
    // Drawn once before the loop, so all minions of one call share the same place.
    place.x += random.Range(-1, 1) * RandomSpawnOffsetSize;
    place.y += random.Range(-1, 1) * RandomSpawnYOffsetSize;
    for (int i = 0; i < Quantity; ++i) {
      UnitInstance* minion =
          army->SpawnUnit(row, level, {.IgnoreCost = true, .ResetCooldown = false, .SpawnVars = &CopyVars});
      // A failed spawn ends the whole call; minions already made stay.
      if (!minion) return;
      if (const UnitInstance* caster = Actor()) Inherit(*minion, *caster);
      // Follows Inherit, so that equipment taken from the caster is in place when the attributes
      // are worked out.
      minion->ReCalculateBattleAttr();
      minion->View()->SetPosition(place);
      if (CopySortOrderToUnit && anchor) CopySortOrder(*minion, *anchor);
      // Each plays at 0.9 to 1.1 of the normal speed, so a group need not move in step.
      minion->AnimModifier.PlaybackSpeedMultiplier = 1 + 0.1f * random.Range(-1, 1);
      UseAbilityOn(minion);
    }
  }

  // Equipment and skins of the first one who called.
  static void Inherit(UnitInstance& minion, const UnitInstance& caster) {
    if (auto equipment = caster.Army()->GetEquipData(*caster.Prototype)) minion.m_EquipData = equipment;
    if (!caster.SkinIdList.empty()) minion.SkinIdList = caster.SkinIdList;
    // A summoned unit that summons in turn passes on the id it was given, so a whole chain names
    // the first unit.
    minion.SummonParentProtoID =
        caster.SummonParentProtoID.empty() ? caster.Prototype->BaseUnitId() : caster.SummonParentProtoID;
    minion.SummonParentSkinID = SkinNumberOf(caster);
    SetSkin(minion);
  }
  // Skins of a kind end with their number.
  static int SkinNumberOf(const UnitInstance& caster) {
    if (!caster.InventoryItem) return caster.SummonParentSkinID;
    int number = caster.InventoryItem->SkinID;
    const std::string* name = FindSkinName(caster, number);
    // The last character is read as a digit: a name ending in 3 gives 3. Without a name the item's
    // own number serves.
    return name && !name->empty() ? name->back() - '0' : number;
  }
  static const std::string* FindSkinName(const UnitInstance& unit, int number) {
    const UnitSkinPrototype* skins = UnitSkinDatas.Find(unit.Prototype->BaseUnitId());
    if (!skins || number < 1 || number > static_cast<int>(skins->SkinResNameList.size())) return nullptr;
    // Numbers start at 1, so number 1 is entry 0. The pointer leads into the skin table and is not
    // the caller's to free.
    return &skins->SkinResNameList[static_cast<size_t>(number) - 1];
  }
  static void SetSkin(UnitInstance& minion) {
    // The number is looked up among the minion's own skins, not the caster's. If there is none,
    // the skin stays as it is.
    const std::string* name = FindSkinName(minion, minion.SummonParentSkinID);
    if (name && minion.SkeletonAnim && !minion.SkeletonAnim->Renderer()->SetSkin(*name))
      LoggerHelper::Error("skin is null  name ==" + *name);
  }

  static void CopySortOrder(UnitInstance& minion, const UnitInstance& anchor) {
    minion.SortOrder = anchor.SortOrder;
    // Inactive renderers are included, so that parts switched on later have the right order too.
    for (auto* renderer : minion.SkeletonPoolRef->GetAllInTree<engine::Renderer>(engine::Include::Inactive))
      renderer->SortingOrder = anchor.SortOrder;
  }

  void UseAbilityOn(UnitInstance* minion) {
    if (!SummonAbilityTemplate) return;
    if (!m_Ability) {
      m_Ability = PoolHelper::Spawn(SummonAbilityTemplate.Get(), Owner());
      m_Ability->Host()->GetOrAdd<UnitReference>()->ActingUnit = Actor();
    }
    ApplyAbility(m_Ability, minion, engine::Make<CountDownLatch>(1), AbilityCopyVars);
  }

  engine::Ref<AbilityLogic> m_Ability;
};
REGISTER(SummonMinion)

}  // namespace
}  // namespace game
