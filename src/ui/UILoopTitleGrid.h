#pragma once

#include <string>
#include <vector>

#include "engine/ui/Widgets.h"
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
  // Entries that begin a new line, below a title. Only for lists that run down.
  struct Group {
    std::string Term;
    int Count;
  };
  engine::Ref<engine::SceneObject> TitleTemplate;      // with a Localizer; for lists with groups
  engine::Ref<engine::ui::Button> UpArrow, DownArrow;  // to the next line; there while there is more
  FIELDS(WrapContent, MAYBE(TitleTemplate), MAYBE(UpArrow), MAYBE(DownArrow))

  // From the beginning.
  template <class Item>
  void CreateScrollView(std::vector<typename Item::Data> datas, const std::vector<Group>& groups = {}) {
    Show<Item>(std::move(datas), groups, Place::Beginning);
  }
  // Where the player has scrolled to: the entries have changed while he looks at them.
  template <class Item>
  void RefreshData(std::vector<typename Item::Data> datas, const std::vector<Group>& groups = {}) {
    Show<Item>(std::move(datas), groups, Place::AsBefore);
  }
  // Of an entry that is not the first in its line, the next line comes to the beginning of the view.
  void MoveToIndex(int index);

  void OnStart() override;
  void OnDisable() override;

 private:
  template <class Item>
  void Show(std::vector<typename Item::Data> datas, const std::vector<Group>& groups, Place place) {
    ShowGroups(groups, static_cast<int>(datas.size()));
    OnItem.Set({this, [this, datas = std::move(datas)](engine::SceneObject* cell, int index) {
                  const int entry = m_Entries[index];
                  cell->SetActive(entry >= 0);
                  if (entry < 0) return;
                  ForgetTouches(cell);
                  cell->Get<Item>()->FillItem(datas, entry);
                }});
    ShowItems(static_cast<int>(m_Entries.size()), place);
    ShowArrows();
  }
  void ShowGroups(const std::vector<Group>& groups, int count);
  void ShowTitle(size_t place, const std::string& term, int line);
  void ShowArrows();
  void Step(int lines) const;
  static void ForgetTouches(engine::SceneObject* cell);

  std::vector<int> m_Entries;  // of each cell; -1 at the end of a group's last line
  std::vector<engine::Ref<engine::SceneObject>> m_Titles;
};

}  // namespace game
