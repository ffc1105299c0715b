#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;

// The player's friends from social networks, and his older letters. The rest of his profile is in the
// PlayerInfoDialog.
class PlayerProfileDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> Pages;  // one for each tab
  engine::Ref<TabStrip> Sort;              // by the numbers of FriendSort
  engine::Ref<engine::ui::Grid> Friends, Messages;
  engine::Ref<engine::SceneObject> FriendTemplate, MessageTemplate, NotSignedIn, NoMail;
  FIELDS(AbstractDialog, Pages, Sort, Friends, Messages, FriendTemplate, MessageTemplate, NotSignedIn, NoMail)

  void OnTab(int page);
  void OnSort(int sort);
  void BTN_CollectAllGift();
  void OnSignIn();
  METHODS(AbstractDialog, OnTab, OnSort, BTN_CollectAllGift, OnSignIn)

  void Refresh() override;
};

}  // namespace game
