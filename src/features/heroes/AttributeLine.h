#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct EquipData;
struct HeroData;

// One attribute with its value, as the ledgers of cards and gear list them.
class AttributeLine final : public engine::Component {
 public:
  struct Data {
    std::string NameTerm, Value;
    std::string ValueTerm;  // for a value in words
    std::string Icon;
  };
  void SetData(const Data& line);

  // What a piece of gear adds to its attributes, at its level or some levels on: in percent, and for a wearer
  // in numbers.
  static std::vector<Data> LinesOf(const EquipData& equip, const HeroData* wearer = nullptr,
                                   int levelOffset = 0);

  engine::Ref<engine::Localizer> AttributeName;
  engine::Ref<engine::ui::Label> Value;
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::ui::Sprite> Dots;  // lead from the name to the value
  FIELDS(Component, AttributeName, Value, Icon, Dots)
};

}  // namespace game
