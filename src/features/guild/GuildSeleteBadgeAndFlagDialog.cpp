/*
 * Lets the player pick one drawing from the badges, their grounds or the flags, and hands its key
 * to a callback. OnInit stores the type, the current key and the callback, so it must run before
 * anything else. The cells reach the dialog through their parents: they read CurKey to mark
 * themselves and call Choose on a click, which leads to a refresh of preview and cells. Only
 * OnSureBtnClick calls the callback.
 */
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildBadgeBgPrototype.h"
#include "features/guild/GuildBadgePrototype.h"
#include "features/guild/GuildFlagPrototype.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// The common shape of the three tables' rows, so that one type of cell can show them all.
struct Drawing {
  int Key;
  std::string Icon;
};

// Works for any row type with an Id and an Icon, and keeps the order of the table.
template <class Row>
std::vector<Drawing> DrawingsOf(const Table<Row>& table) {
  std::vector<Drawing> drawings;
  for (const Row& row : table) drawings.push_back({row.Id, row.Icon});
  return drawings;
}

std::vector<Drawing> DrawingsOf(GuildChangeBadgeType type) {
  switch (type) {
    case GuildChangeBadgeType::BadgeBg:
      return DrawingsOf(GuildBadgeBgPrototypeDatas);
    case GuildChangeBadgeType::BadgeFg:
      return DrawingsOf(GuildBadgePrototypeDatas);
    case GuildChangeBadgeType::Flag:
      return DrawingsOf(GuildFlagPrototypeDatas);
    default:
      return {};
  }
}

class GuildSeleteBadgeAndFlagDialogCellItem final : public LoopGridBaseItem<Drawing> {
 public:
  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::SceneObject> Chosen;
  FIELDS(Component, Picture, Chosen)

  void FillItem(const std::vector<Drawing>& drawings, int index) override {
    m_Key = drawings[index].Key;
    Picture->SetSpriteName(drawings[index].Icon);
    // Compared with the dialog's key on each fill, so refreshing the cells also takes the mark off
    // the former choice.
    Chosen->SetActive(m_Key == Dialog().CurKey());
  }

  void OnClick() { Dialog().Choose(m_Key); }
  METHODS(Component, OnClick)

 private:
  GuildSeleteBadgeAndFlagDialog& Dialog() const {
    // Dereferenced without a test: a cell has to stand somewhere beneath the dialog.
    return *Host()->FindInParents<GuildSeleteBadgeAndFlagDialog>();
  }

  int m_Key = 0;
};

REGISTER(GuildSeleteBadgeAndFlagDialogCellItem)

}  // namespace

void GuildSeleteBadgeAndFlagDialog::OnInit(GuildChangeBadgeType type, int curKey,
                                           engine::Callback<void(int)> action) {
  using enum GuildChangeBadgeType;
  m_Type = type;
  m_CurKey = curKey;
  m_Action = std::move(action);
  Title->SetTerm(type == BadgeBg ? "Guild/SelectBadgeBg"
                 : type == Flag  ? "Guild/SelectFlag"
                                 : "Guild/SelectBadge");
  Drawings->CreateScrollView<GuildSeleteBadgeAndFlagDialogCellItem>(DrawingsOf(type));
  RefreshSoon();
}

void GuildSeleteBadgeAndFlagDialog::Choose(int key) {
  m_CurKey = key;
  RefreshSoon();
}

void GuildSeleteBadgeAndFlagDialog::Refresh() {
  const std::vector<Drawing> drawings = DrawingsOf(m_Type);
  const auto chosen = std::ranges::find(drawings, m_CurKey, &Drawing::Key);
  // The key may have no row in the table, and end() must not be dereferenced.
  Preview->SetSpriteName(chosen == drawings.end() ? "" : chosen->Icon);
  Drawings->RefreshData<GuildSeleteBadgeAndFlagDialogCellItem>(drawings);
}

void GuildSeleteBadgeAndFlagDialog::OnSureBtnClick() {
  // The callback runs after closing, and both members are still read then, so the dialog object
  // has to outlive CloseDialog.
  CloseDialog();
  m_Action(m_CurKey);
}

REGISTER(GuildSeleteBadgeAndFlagDialog)

}  // namespace game
