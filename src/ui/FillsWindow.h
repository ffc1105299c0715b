#pragma once

#include "engine/scene/Component.h"

namespace game {

// A board that is as large as the window allows: who has a wide or a tall screen sees more on it. What lies
// on it is tied to its edges.
class FillsWindow final : public engine::Component {
 public:
  void OnCreate() override;

 private:
  void Fit();
};

}  // namespace game
