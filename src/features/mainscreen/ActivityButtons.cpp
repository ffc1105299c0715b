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
  return button.RedPoint->IsShow() || FeatureDoor::HasNews(button.Type);
}

void ActivityButtons::Refresh() {
  const bool isFolded = SettingUtil::GetMainUIIsFold() != 0;
  int count = 0;
  bool hasFoldedNews = false;
  for (auto* button : Buttons->Host()->GetAllInTree<UnLockBtnItemComponent>(engine::Include::Inactive)) {
    const bool isOffered = FeatureDoor::IsOpen(button->Type);
    const bool isFoldedAway = isOffered && isFolded && count > 0;
    button->Host()->SetActive(isOffered && !isFoldedAway);
    hasFoldedNews |= isFoldedAway && HasNews(*button);
    count += isOffered;
  }
  Buttons->Reposition();
  Arrow->SetActive(count > 1);
  Arrow->SetLocalScale({isFolded ? -1.f : 1.f, 1, 1});
  FoldedNews->SetActive(hasFoldedNews);
}

void ActivityButtons::OnFoldBtnClick() {
  SettingUtil::SetMainUIIsFold(SettingUtil::GetMainUIIsFold() == 0);
  Refresh();
}

REGISTER(ActivityButtons)

}  // namespace game
