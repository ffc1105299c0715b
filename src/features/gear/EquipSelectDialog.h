#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct HeroData;

// What a card may wear, to choose from.
class EquipSelectDialog final : public AbstractDialog {
 public:
  void SetData(const std::shared_ptr<HeroData>& card);
  void TryChangeEquip(int equipId);

  engine::Ref<engine::ui::Grid> Pieces;
  FIELDS(AbstractDialog, Pieces)

 private:
  std::shared_ptr<HeroData> m_Card;
};

}  // namespace game
