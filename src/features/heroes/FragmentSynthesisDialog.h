/*
 * Declares the window that turns splinters into heroes. OnInit must run before the handlers, which
 * work on the item it has chosen.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class BaseItemCell;
class CountPicker;
struct ItemPrototype;

// Calls a hero with his splinters.
class FragmentSynthesisDialog final : public AbstractDialog {
 public:
  void OnInit(int itemId);
  const ItemPrototype* Item() const { return m_Item; }

  engine::Ref<BaseItemCell> Piece;
  engine::Ref<engine::Localizer> ItemName, Description, Rarity, People, HaveCount, From;
  engine::Ref<engine::ui::Label> Cost;
  engine::Ref<engine::SceneObject> HeroLines;  // what only splinters of a hero have
  engine::Ref<CountPicker> Picker;
  engine::Ref<engine::ui::Button> Call;  // while there are enough
  FIELDS(AbstractDialog, Piece, ItemName, Description, Rarity, People, HaveCount, From, Cost, HeroLines,
         Picker, Call)

  void OnCount(int count);
  // Sends the request for the picker's count once price and room allow it.
  void OnSynthesisBtnClick();
  METHODS(AbstractDialog, OnCount, OnSynthesisBtnClick)

 private:
  void ShowHero(const std::string& unitId);
  void ShowSources();

  // Points into the ItemDatas table and isn't owned here; null until OnInit.
  const ItemPrototype* m_Item = nullptr;
};

}  // namespace game
