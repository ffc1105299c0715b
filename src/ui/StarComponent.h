#pragma once

#include "engine/scene/Component.h"

namespace game {

// The stars of a card, from 1 to 15: after five, all are lit anew in another metal. Its children are the
// five.
class StarComponent final : public engine::Component {
 public:
  bool ShowsUnlit = true;
  FIELDS(Component, ShowsUnlit)

  // 0 hides them all.
  void SetData(int stars);
};

}  // namespace game
