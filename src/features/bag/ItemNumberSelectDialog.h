#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CountPicker;
class ItemDetails;
struct ItemPrototype;
struct RewardData;
struct UnitCardPrototype;

// Asks how many of a thing in the bag the player wants to use, or how many boxes to open. A thing that offers
// a choice then shows what there is.
class ItemNumberSelectDialog final : public AbstractDialog {
 public:
  void SetData(int itemId);
  // Something else than the bag uses them, not more than so many. Its button says what it does: a term.
  void SetData(int itemId, int atMost, const char* verb, engine::Callback<void(int count)> use);
  void SetBox(int boxId);
  static bool IsUsable(const ItemPrototype& item);

  engine::Ref<engine::ui::Sprite> Board;
  engine::Ref<engine::Localizer> Title, Verb;
  engine::Ref<ItemDetails> Details;
  engine::Ref<CountPicker> Picker;
  FIELDS(AbstractDialog, Board, Title, Verb, Details, Picker)

  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickYesBtn)

 private:
  void Show(const std::string& name, const RewardData& owned, int step);
  void UseItem() const;
  void OpenBoxes() const;

  const ItemPrototype* m_Item = nullptr;  // or else
  const UnitCardPrototype* m_Box = nullptr;
  engine::Callback<void(int count)> m_Use;  // none for the bag's own use
};

}  // namespace game
