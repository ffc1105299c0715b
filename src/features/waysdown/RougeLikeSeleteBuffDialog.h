#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Blessings, of which the player takes one.
class RougeLikeSeleteBuffDialog final : public AbstractDialog {
 public:
  // Without an npc they make up for a defeat.
  void OnInit(int id, std::vector<int> buffIds, int npcId);

  engine::Ref<engine::SceneObject> Cards;  // one for each
  engine::Ref<engine::ui::Button> Take;
  FIELDS(AbstractDialog, Cards, Take)

  void OnTake();
  METHODS(AbstractDialog, OnTake)

 private:
  void Choose(int index);
  void GoOn();

  int m_Id = 0, m_NpcId = 0;
  std::vector<int> m_BuffIds;
  int m_Chosen = -1;  // none yet
};

}  // namespace game
