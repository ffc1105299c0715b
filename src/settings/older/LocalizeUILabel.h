#pragma once

#include "engine/scene/Component.h"

namespace game {

// Shows one of the older texts on the label of the same object.
class LocalizeUILabel final : public engine::Component {
 public:
  std::string Key;
  FIELDS(Component, Key)

  void OnStart() override;
};

}  // namespace game
