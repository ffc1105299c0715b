#include "features/mainscreen/ActivityButtons.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "settings/SettingUtil.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

static bool HasNews(const UnLockBtnItemComponent& button) {
  // A hidden red point isn't updated by itself; and one that has never been shown doesn't know its feature
  // yet, so the door is asked, too.
  button.RedPoint->Refresh();
  return button.IsNew() || button.RedPoint->IsShow() || FeatureDoor::HasNews(button.Type);
}

void ActivityButtons::Refresh() {
  const bool isFolded = SettingUtil::GetMainUIIsFold() != 0;
  const UnLockBtnItemComponent* first = nullptr;
  bool canFold = false;
  for (auto* button : Buttons->Host()->GetAllInTree<UnLockBtnItemComponent>(engine::Include::Inactive)) {
    const bool isOffered = FeatureDoor::IsOpen(button->Type);
    if (isOffered && !first) first = button;
    const bool folds = isOffered && button != first && !HasNews(*button);
    button->Host()->SetActive(isOffered && !(folds && isFolded));
    canFold |= folds;
  }
  Buttons->Reposition();
  Arrow->SetActive(canFold);
  Arrow->SetLocalScale({isFolded ? -1.f : 1.f, 1, 1});
}

void ActivityButtons::OnFoldBtnClick() {
  SettingUtil::SetMainUIIsFold(SettingUtil::GetMainUIIsFold() == 0);
  Refresh();
}

REGISTER(ActivityButtons)

}  // namespace game
