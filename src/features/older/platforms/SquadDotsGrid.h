#pragma once

#include "ui/Refreshed.h"

namespace game {

// A dot for each squad; a large one for the current squad, and a lock for one whose place isn't open yet. Who
// has only a few cards needs none. It stands beside a Grid.
class SquadDotsGrid final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> DotTemplate;
  FIELDS(Refreshed, DotTemplate)

  void Refresh() override;
};

}  // namespace game
