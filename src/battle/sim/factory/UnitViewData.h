#pragma once

#include "battle/actions/AbilityLogic.h"
#include "battle/actions/TargetingLogic.h"
#include "battle/sim/factory/ImpactTags.h"
#include "engine/fsm/Machine.h"

namespace game {

// What a unit consists of: its model, its machines, its abilities. The template has the name of the unit's
// row, or of its base row: CharTemplates/oda_01
//   { "UnitViewData": {
//       "SkeletonModelTemplate": "battle/figures/oda",
//       "LogicFSMTemplate": "battle/brains/Fighter", "AnimationFSMTemplate": "battle/brains/Animation",
//       "TargetLogicTemplate": "battle/targeting/Front", "OnAttackTemplates": ["battle/abilities/Hit"] } }
class UnitViewData : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> SkeletonModelTemplate;
  std::string Skin = "default";
  engine::Ref<engine::SceneObject> AlternateSkeletonModelTemplate;  // for actions that change the model
  std::string AlternateSkin = "default";
  game::AttackTag AttackTag = game::AttackTag::Unknown;
  game::MaterialTag MaterialTag = game::MaterialTag::Unknown;
  engine::Ref<engine::fsm::Machine> AnimationFSMTemplate, LogicFSMTemplate;
  engine::Ref<TargetingLogic> TargetLogicTemplate;
  using Abilities = std::vector<engine::Ref<AbilityLogic>>;
  Abilities OnAttackTemplates, OnHurtTemplates, OnSpawnTemplates, OnDeathTemplates;
  FIELDS(Component, SkeletonModelTemplate, Skin, MAYBE(AlternateSkeletonModelTemplate), AlternateSkin,
         AttackTag, MaterialTag, AnimationFSMTemplate, LogicFSMTemplate, TargetLogicTemplate,
         OnAttackTemplates, OnHurtTemplates, OnSpawnTemplates, OnDeathTemplates)
};

}  // namespace game
