#include "features/mainscreen/ActivityButtons.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "settings/SettingUtil.h"
#include "ui/FeatureDoor.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

void ActivityButtons::Refresh() {
  const bool isFolded = SettingUtil::GetMainUIIsFold() != 0;
  int count = 0;
  for (auto* button : Buttons->Host()->GetAllInTree<UnLockBtnItemComponent>(engine::Include::Inactive)) {
    const bool isOffered = FeatureDoor::IsOpen(button->Type);
    button->Host()->SetActive(isOffered && (count == 0 || !isFolded));
    count += isOffered;
  }
  Buttons->Reposition();
  Arrow->SetActive(count > 1);
  Arrow->SetLocalScale({isFolded ? -1.f : 1.f, 1, 1});
}

void ActivityButtons::OnFoldBtnClick() {
  SettingUtil::SetMainUIIsFold(SettingUtil::GetMainUIIsFold() == 0);
  Refresh();
}

REGISTER(ActivityButtons)

}  // namespace game
