#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The blessings that the player has on a map, as often as he has them.
class RougeLikeAllBuffDialog final : public AbstractDialog {
 public:
  void OnInit(int id);
  // One card for each, the newest first.
  static std::vector<int> Held(int id);

  engine::Ref<engine::ui::Grid> Blessings;
  engine::Ref<engine::SceneObject> CardTemplate, Empty;
  FIELDS(AbstractDialog, Blessings, CardTemplate, Empty)

  void Refresh() override;

 private:
  int m_Id = 0;
};

}  // namespace game
