#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
struct EquipData;
struct HeroData;

// All about a piece of gear: for whom it is, what it adds, and its skills.
class EquipSheet final : public engine::Component {
 public:
  // With a wearer, it tells what he gains in numbers.
  void SetData(const EquipData& equip, const HeroData* wearer = nullptr);

  engine::Ref<BaseItemCell> Piece;
  engine::Ref<engine::Localizer> PieceName, Level, MadeFor, Description;
  engine::Ref<engine::ui::Grid> Attributes, Skills;
  engine::Ref<engine::SceneObject> AttributeTemplate, SkillTemplate;
  FIELDS(Component, Piece, PieceName, Level, MadeFor, Description, Attributes, Skills, AttributeTemplate,
         SkillTemplate)
};

}  // namespace game
