#pragma once

#include <vector>

#include "engine/ui/WrapContent.h"

namespace game {

// A cell of a long list, which shows one entry after another while the list scrolls:
//   class RankItem final : public LoopGridBaseItem<RankData> { … };
template <class T>
class LoopGridBaseItem : public engine::Component {
 public:
  using Data = T;
  // The cell may have shown another entry before. Its listeners of touches were taken away.
  virtual void FillItem(const std::vector<T>& datas, int index) = 0;
};

// A list of any length below a ScrollView, with only as many cells as the view has room for:
//   m_Grid->CreateScrollView<RankItem>(ranks);
class UILoopTitleGrid final : public engine::ui::WrapContent {
 public:
  // From the beginning …
  template <class Item>
  void CreateScrollView(std::vector<typename Item::Data> datas) {
    Show<Item>(std::move(datas), Place::Beginning);
  }
  // … or where the player has scrolled to: the entries have changed while he looks at them.
  template <class Item>
  void RefreshData(std::vector<typename Item::Data> datas) {
    Show<Item>(std::move(datas), Place::AsBefore);
  }
  // Of an entry that is not the first in its line, the next line comes to the beginning of the view.
  void MoveToIndex(int index) { MoveToLine((index + ItemsInLine - 1) / ItemsInLine); }

 private:
  template <class Item>
  void Show(std::vector<typename Item::Data> datas, Place place) {
    auto count = static_cast<int>(datas.size());
    OnItem.Set({this, [datas = std::move(datas)](engine::SceneObject* cell, int index) {
                  ForgetTouches(cell);
                  cell->Get<Item>()->FillItem(datas, index);
                }});
    ShowItems(count, place);
  }
  static void ForgetTouches(engine::SceneObject* cell);
};

}  // namespace game
