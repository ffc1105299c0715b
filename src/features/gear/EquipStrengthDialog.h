#pragma once

#include "engine/ui/Widgets.h"
#include "model/Refusal.h"
#include "ui/AbstractDialog.h"

class UpgradeEquipLevelResponse;

namespace game {

class BaseItemCell;
enum class UnitType : int;
struct CommonParam;
struct EquipData;

// Sharpens a piece of gear, level by level. The price depends on who wears it.
class EquipStrengthDialog final : public AbstractDialog {
 public:
  void SetData(const std::shared_ptr<EquipData>& equip, UnitType wearer);

  engine::Ref<BaseItemCell> Piece;
  engine::Ref<engine::Localizer> Level, NextSkill;
  engine::Ref<engine::ui::Grid> Attributes, Costs;
  engine::Ref<engine::SceneObject> AttributeTemplate, CostTemplate;
  FIELDS(AbstractDialog, Piece, Level, NextSkill, Attributes, Costs, AttributeTemplate, CostTemplate)

  void OnStrength();
  METHODS(AbstractDialog, OnStrength)

  std::string HudTemplateName() const override { return "CommonTopHud"; }

  // Of the next level; empty when it has no price.
  static std::vector<CommonParam> PriceOf(int nextLevel, UnitType wearer);
  static Refusal WhyNoNextLevel(const EquipData& equip);

 private:
  void UpDateEquip(const ::UpgradeEquipLevelResponse&);

  std::shared_ptr<EquipData> m_Equip;
  UnitType m_Wearer{};
};

}  // namespace game
