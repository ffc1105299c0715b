#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class BaseItemCell;
class CountPicker;
struct ItemPrototype;
struct UnitCardPrototype;

// Asks how many of a thing in the bag the player wants to use, or how many boxes to open. A thing that offers
// a choice then shows what there is.
class ItemNumberSelectDialog final : public AbstractDialog {
 public:
  void SetData(int itemId);
  // Something else than the bag uses them, not more than so many.
  void SetData(int itemId, int atMost, engine::Callback<void(int count)> use);
  void SetBox(int boxId);
  static bool IsUsable(const ItemPrototype& item);

  engine::Ref<engine::ui::Sprite> Board;
  engine::Ref<BaseItemCell> Thing;
  engine::Ref<engine::Localizer> ThingName, Description, HaveCount;
  engine::Ref<CountPicker> Picker;
  FIELDS(AbstractDialog, Board, Thing, ThingName, Description, HaveCount, Picker)

  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickYesBtn)

 private:
  void Show(const std::string& name, const std::string& description, int64_t owned, int step);
  void UseItem() const;
  void OpenBoxes() const;

  const ItemPrototype* m_Item = nullptr;  // or else
  const UnitCardPrototype* m_Box = nullptr;
  engine::Callback<void(int count)> m_Use;  // none for the bag's own use
};

}  // namespace game
