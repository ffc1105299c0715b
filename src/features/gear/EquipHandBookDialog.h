#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class EquipSheet;

// A page of the book of all gear: a piece at its best, with a gift for who has found it.
class EquipHandBookDialog final : public AbstractDialog {
 public:
  void InitEquipNode(int equipId);

  engine::Ref<EquipSheet> Sheet;
  engine::Ref<engine::SceneObject> NotYet;  // nobody can find it for now
  engine::Ref<engine::SceneObject> Receive;
  FIELDS(AbstractDialog, Sheet, NotYet, Receive)

  void OnReceive();
  METHODS(AbstractDialog, OnReceive)

 private:
  int m_EquipId = 0;
};

}  // namespace game
