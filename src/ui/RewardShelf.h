#pragma once

#include "engine/ui/Layout.h"

namespace game {

// Places rewards around its middle: up to five in one row, the fewer the larger, then two rows, then more
// below.
class RewardShelf final : public engine::ui::Layout {
 public:
  // Of the first two rows.
  engine::Vector2 Size() const { return m_Size; }
  float CellScale() const { return m_CellScale; }
  // So many that they have to be scrolled.
  bool IsOverfull() const { return m_IsOverfull; }

 private:
  void Place(const std::vector<engine::SceneObject*>& children) override;

  engine::Vector2 m_Size{0};
  float m_CellScale = 1;
  bool m_IsOverfull = false;
};

}  // namespace game
