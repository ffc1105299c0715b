#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class EquipSheet;

// A page of the book of all gear, with a gift for who has found the piece. Until then it is at its best.
class EquipHandBookDialog final : public AbstractDialog {
 public:
  void InitEquipNode(int equipId);

  engine::Ref<EquipSheet> Sheet;
  engine::Ref<engine::SceneObject> NotYet;  // nobody can find it for now
  engine::Ref<engine::SceneObject> Receive;
  FIELDS(AbstractDialog, Sheet, NotYet, Receive)

  void OnReceive();
  METHODS(AbstractDialog, OnReceive)

  void Refresh() override;

 private:
  int m_EquipId = 0;
};

}  // namespace game
