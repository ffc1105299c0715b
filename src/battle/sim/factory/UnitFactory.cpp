#include "battle/sim/factory/UnitFactory.h"

#include "battle/sim/AuraPrototype.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/EquipSkillPrototype.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/factory/UnitViewData.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "battle/sim/unit/UnitReference.h"
#include "data/AssetBundleManager.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/core/Static.h"
#include "engine/draw/Layers.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "engine/skeleton/SkeletonRenderer.h"
#include "foundation/LoggerHelper.h"
#include "model/UnitInventoryItem.h"
#include "model/UnitSkinPrototype.h"

namespace game {

REGISTER(UnitViewData)
REGISTER(UnitReference)

namespace {

using Templates = UnitViewData::Abilities;

int CharactersLayer() {
  static const int layer = engine::Layers::Number("Characters");
  return layer;
}

// The abilities of a unit, by the moment at which they are used.
struct AbilityTemplates {
  Templates OnAttack, OnHurt, OnSpawn, OnDeath;

  void Add(EAuraAffectType moment, const engine::SceneObject* ability) {
    Templates* list = moment == EAuraAffectType::onattack  ? &OnAttack
                      : moment == EAuraAffectType::onhurt  ? &OnHurt
                      : moment == EAuraAffectType::onspawn ? &OnSpawn
                      : moment == EAuraAffectType::ondeath ? &OnDeath
                                                           : nullptr;
    if (list && ability) list->push_back(ability->Get<AbilityLogic>());
  }
};

AbilityTemplates CollectAbilities(const UnitPrototype& row, const UnitViewData& view,
                                  const ArmyInstance* army) {
  AbilityTemplates abilities;
  if (army) {
    for (const ArmySupport::Help& aura : army->Support().Auras) {
      const AuraPrototype* auraRow = AuraDatas.Find(aura.Id);
      if (auraRow && aura.Number >= 1 && aura.Number <= static_cast<int>(auraRow->LevelTemplates.size()))
        abilities.Add(
            auraRow->AuraAffectType,
            engine::Resources::Find<engine::SceneObject>(
                "battle/abilities/" + auraRow->LevelTemplates[static_cast<size_t>(aura.Number) - 1]));
    }
    for (const EquipSkillPrototype* skill : army->GetUnitAllEquipSkills(row))
      abilities.Add(static_cast<EAuraAffectType>(skill->EffectTime),
                    AssetBundleManager::FindTemplate("extra_on_equip", skill->TemplateName()));
  }
  auto append = [](Templates& list, const Templates& more) {
    list.insert(list.end(), more.begin(), more.end());
  };
  append(abilities.OnAttack, view.OnAttackTemplates);
  append(abilities.OnHurt, view.OnHurtTemplates);
  append(abilities.OnSpawn, view.OnSpawnTemplates);
  append(abilities.OnDeath, view.OnDeathTemplates);
  return abilities;
}

UnitInstance::Abilities SpawnAbilities(const Templates& templates, UnitInstance* unit) {
  UnitInstance::Abilities abilities;
  for (const auto& original : templates) {
    AbilityLogic* ability = PoolHelper::Spawn(original.Get(), unit->View());
    ability->Host()->GetOrAdd<UnitReference>()->ActingUnit = unit;
    abilities.emplace_back(ability);
  }
  return abilities;
}

// They go again once they are done, or after a while.
engine::Routine ReturnWhenDone(UnitInstance::Abilities abilities, engine::Pin<CountDownLatch> latch) {
  co_await latch->Await(GameConfig::Get().AbilityTimeoutSecs);
  for (const auto& ability : abilities) PoolHelper::Despawn(ability);
}

void ApplySpawnAbilities(const Templates& templates, UnitInstance* unit,
                         const engine::fsm::VariableEntries* variables) {
  if (templates.empty()) return;
  UnitInstance::Abilities abilities = SpawnAbilities(templates, unit);
  auto latch = engine::Make<CountDownLatch>(static_cast<int>(abilities.size()));
  for (const auto& ability : abilities)
    ApplyAbility(ability, nullptr, latch, variables ? *variables : engine::fsm::VariableEntries());
  unit->View()->Get<UnitReference>()->StartRoutine(ReturnWhenDone(std::move(abilities), latch));
}

// Units of a kind don't stand in a line: some come a little higher or later, and lie behind or before others.
engine::Vector2 DrawOffset(const UnitPrototype& row) {
  if (row.UnitType == UnitType::Tower) return {0, 0};
  const GameConfig& config = GameConfig::Get();
  float height = row.UnitType == UnitType::Hero ? config.HeroSpawnHeightVariance : config.SpawnHeightVariance;
  engine::Random& random = engine::Battle::Random();
  return {random.Range(-config.SpawnXVariance, config.SpawnXVariance), random.Range(-height, height)};
}

// Who flies is drawn in the air, and behind those on the ground.
int SortOrderOf(const UnitPrototype& row, float height) {
  if (row.SortOverride > 0) return row.SortOverride;
  constexpr float FlyingHeight = 2;
  if (row.MovementType == MoveType::sky) height += FlyingHeight;
  return engine::FloorToInt(height * -100) + 1000;
}

// What its card wears. "" is the usual one.
std::string SkinOf(const UnitInstance& unit) {
  const UnitPrototype& row = *unit.Prototype;
  bool hasSkins = unit.InventoryItem && row.UnitType != UnitType::Tower;
  return hasSkins ? GetUnitSkin(row.BaseUnitId(), unit.InventoryItem->SkinID) : "";
}

void AddModel(UnitInstance* unit, const engine::SceneObject* original, const std::string& skin,
              engine::Vector2 offset) {
  const UnitPrototype& row = *unit->Prototype;
  engine::SceneObject* model = PoolHelper::Spawn(original, unit->View());
  model->SetLayer(CharactersLayer());
  model->SetLocalScale({row.VisualScale, row.VisualScale, 1});
  model->SetLocalPosition({offset, 0});
  auto* renderer = model->Get<engine::SkeletonRenderer>();
  renderer->SetSkin(skin);
  if (std::string worn = SkinOf(*unit); !worn.empty() && !renderer->SetSkin(worn))
    LoggerHelper::Error("skin is null  name ==" + worn);
  unit->SortOrder = SortOrderOf(row, offset.y);
  renderer->SortingOrder = unit->SortOrder;
  unit->SkeletonPoolRef = model;
  unit->SkeletonAnim = model->Get<engine::SkeletonAnimation>();
  unit->ForceFlip(unit->Army() && unit->Army()->Flip);

  auto* motion = model->GetOrAdd<SkeletonRootMotion>();
  motion->Unit = unit;
  motion->TransformNode = unit->View();
  unit->SkeletonMotion = motion;
}

}  // namespace

const UnitViewData* UnitFactory::GetViewData(const UnitPrototype& row) {
  // Each blow asks for it. For most rows the template is that of their base unit, and the disk would be asked
  // each time for one of their own.
  static engine::Static<std::map<std::pair<std::string, std::string>, std::string>> templates;
  std::string& known = (*templates)[{row.OverrideTemplateId, row.Id}];
  for (const std::string* id : {&std::as_const(known), &row.OverrideTemplateId, &row.Id, &row.BaseUnitId()}) {
    if (id->empty()) continue;
    if (auto* found = engine::Resources::Find<engine::SceneObject>("CharTemplates/" + *id)) {
      known = *id;
      return found->Get<UnitViewData>();
    }
  }
  LoggerHelper::Error("there is no template for the unit " + row.Id);
  return nullptr;
}

UnitInstance* UnitFactory::CreateUnit(const UnitPrototype& row, int level, ArmyInstance* army,
                                      const engine::fsm::VariableEntries* spawnVars) {
  const UnitViewData* view = GetViewData(row);
  if (!view) return nullptr;
  auto* unit = new UnitInstance(row, level, army);
  engine::SceneObject* body = engine::SceneObject::Create(
      row.Id, army && army->UnitParent ? army->UnitParent.Get() : engine::Battle::Current()->Host());
  body->SetLayer(CharactersLayer());
  body->Add<UnitReference>()->ActingUnit = unit;
  unit->SetView(body);
  AddModel(unit, view->SkeletonModelTemplate, view->Skin, DrawOffset(row));
  unit->SetView(body);  // now it has a size

  unit->LogicFSM = PoolHelper::Spawn(view->LogicFSMTemplate.Get(), body);
  unit->TargetingLogic = PoolHelper::Spawn(view->TargetLogicTemplate.Get(), body);
  unit->AnimFSM = PoolHelper::Spawn(view->AnimationFSMTemplate.Get(), body);
  AbilityTemplates abilities = CollectAbilities(row, *view, army);
  unit->OnAttackAbilities = SpawnAbilities(abilities.OnAttack, unit);
  unit->OnHurtAbilities = SpawnAbilities(abilities.OnHurt, unit);
  unit->OnDeathAbilities = SpawnAbilities(abilities.OnDeath, unit);
  ApplyBuffTable(unit, row.BuffTable);
  ApplySpawnAbilities(abilities.OnSpawn, unit, spawnVars);
  return unit;
}

bool UnitFactory::SwapModelForAltVersion(UnitInstance* unit) {
  const UnitViewData* view = GetViewData(*unit->Prototype);
  if (!view || !view->AlternateSkeletonModelTemplate || !unit->SkeletonPoolRef) return false;
  engine::Vector2 place = unit->SkeletonPoolRef->LocalPosition();
  PoolHelper::Despawn(unit->SkeletonPoolRef);
  AddModel(unit, view->AlternateSkeletonModelTemplate, view->AlternateSkin, place);
  unit->SetView(unit->View());  // which has another size now
  return true;
}

engine::SceneObject* UnitFactory::CreateModel(const UnitPrototype& row, const std::string& skin) {
  const UnitViewData* view = GetViewData(row);
  if (!view) return nullptr;
  engine::SceneObject* model = engine::Instantiate(view->SkeletonModelTemplate.Get());
  model->SetLocalScale({row.VisualScale, row.VisualScale, 1});
  model->Get<engine::SkeletonRenderer>()->SetSkin(skin.empty() ? view->Skin : skin);
  return model;
}

void UnitFactory::Precache(const UnitPrototype& row) {
  const UnitViewData* view = GetViewData(row);
  if (!view) return;
  PoolHelper::Preload(view->SkeletonModelTemplate);
  for (const engine::Component* machine : {static_cast<engine::Component*>(view->LogicFSMTemplate.Get()),
                                           static_cast<engine::Component*>(view->AnimationFSMTemplate.Get()),
                                           static_cast<engine::Component*>(view->TargetLogicTemplate.Get())})
    if (machine) PoolHelper::Preload(machine->Host());
}

void UnitFactory::ApplyBuffTable(UnitInstance* unit, const std::string& tableId) {
  if (const BuffTablePrototype* table = BuffTables.Find(tableId))
    for (const PassiveBuff& buff : table->Buffs) unit->Buffs.AddBuff(buff);
}

}  // namespace game
