#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace game {

// Stands elsewhere, or is smaller, in a slim window such as that of a tablet.
class WhenSlim final : public engine::Component {
 public:
  engine::Vector2 Move{0};
  float Wider = 0, Scale = 1;
  int ItemsInLine = -1;  // of its grid
  FIELDS(Component, Move, Wider, Scale, ItemsInLine)

  void OnCreate() override;

 private:
  void Fit();

  bool m_IsSlim = false;
};

}  // namespace game
