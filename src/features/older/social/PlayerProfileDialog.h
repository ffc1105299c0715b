#pragma once

#include "engine/core/EnumTable.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class SocialPointsWidget;
class TabStrip;

// The tabs, and the pages below them.
ENUM(ProfilePage, Profile, Social, Mail, Subscription, Credits, Help);

// The player's squads, his friends from social networks, his older letters, and whom to ask. His name, his
// picture and the settings are in the PlayerInfoDialog.
class PlayerProfileDialog final : public AbstractDialog {
 public:
  // Shows him a button among his friends.
  void PointAt(engine::Ref<engine::SceneObject> PlayerProfileDialog::*button);

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Pages;
  engine::Ref<TabStrip> Sort;  // by the numbers of FriendSort
  engine::Ref<engine::ui::Grid> Friends, Messages;
  engine::Ref<engine::SceneObject> FriendTemplate, MessageTemplate, NotSignedIn, NoMail;
  engine::Ref<engine::SceneObject> InviteFriends, SendToAll, CollectAll;
  engine::Ref<engine::ui::Label> TotalGifts, TotalFriends;
  engine::Ref<SocialPointsWidget> Points;
  engine::Ref<engine::ui::Label> Account;  // its number, for whoever writes to us
  FIELDS(AbstractDialog, Tabs, Pages, Sort, Friends, Messages, FriendTemplate, MessageTemplate, NotSignedIn,
         NoMail, InviteFriends, SendToAll, CollectAll, TotalGifts, TotalFriends, Points, Account)

  void OnTab(int page);
  void OnSort(int sort);
  void BTN_CollectAllGift();
  void BTN_ManageSubscription();
  void BTN_LinkForum();
  METHODS(AbstractDialog, OnTab, OnSort, BTN_CollectAllGift, BTN_ManageSubscription, BTN_LinkForum)

  // Begins with his letters, if there is a new one.
  bool DoShow() override;
  void Refresh() override;
};

}  // namespace game
