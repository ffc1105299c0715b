#include "features/older/social/PlayerProfileDialog.h"

#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/social/FriendsManager.h"
#include "features/older/social/MailPlainTextDialog.h"
#include "features/older/social/MailboxManager.h"
#include "model/PlayerData.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/OpenPage.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

FriendsManager& Manager() {
  return PlayerData::Get().Record<FriendsManager>();
}

class FriendListWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> NameLabel, LevelLabel, PointsLabel, GiftCount;
  engine::Ref<engine::SceneObject> LevelRoot, ClaimGift;
  FIELDS(Component, NameLabel, LevelLabel, PointsLabel, GiftCount, LevelRoot, ClaimGift)

  void Init(const SocialNetworkFriend& shown, FriendSort sort) {
    m_Friend = shown;
    NameLabel->SetText(shown.Name);
    LevelRoot->SetActive(shown.PlayerLevel > 0);
    LevelLabel->SetText(engine::ToText(shown.PlayerLevel));
    PointsLabel->SetText(
        engine::Format("{0:N0}", sort == FriendSort::VP ? shown.LastKnownScore : shown.LastKnownSP));
    const int gifts = Manager().GetGiftCountFrom(shown);
    ClaimGift->SetActive(gifts > 0);
    GiftCount->SetText(engine::Format("× {0}", gifts));
  }

  void OnClaim() {
    Manager().ConsumeGiftsFrom(m_Friend);
    engine::PlaySound("reward.lands");
    Host()->FindInParents<PlayerProfileDialog>()->RefreshSoon();
  }
  METHODS(Component, OnClaim)

 private:
  SocialNetworkFriend m_Friend;
};

class MailListWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> TypeIcon;
  engine::Ref<engine::ui::Label> TitleLabel;
  FIELDS(Component, TypeIcon, TitleLabel)

  void Init(const MailboxMessage& message) {
    m_Id = message.Id;
    TitleLabel->SetText(TextOrTerm(message.Title));
    TypeIcon->SetSpriteName(message.Status == MailStatus::Unread ? "icon-mail" : "icon-mail-open");
  }

  void OpenMessage() {
    PlayerData::Get().Record<MailboxManager>().MarkRead(m_Id);
    DialogManager::PopDialog<MailPlainTextDialog>()->LoadMessage(m_Id);
    Host()->FindInParents<PlayerProfileDialog>()->RefreshSoon();
  }
  METHODS(Component, OpenMessage)

 private:
  std::string m_Id;
};

REGISTER(FriendListWidget)
REGISTER(MailListWidget)

}  // namespace

bool PlayerProfileDialog::DoShow() {
  const auto& messages = PlayerData::Get().Record<MailboxManager>().Messages;
  const bool isNews = std::ranges::any_of(messages, [](const MailboxMessage& message) {
    return message.IsReadable() && message.Status == MailStatus::Unread;
  });
  if (isNews) Tabs->Choose(static_cast<int>(ProfilePage::Mail));
  return AbstractDialog::DoShow();
}

void PlayerProfileDialog::PointAt(engine::Ref<engine::SceneObject> PlayerProfileDialog::*button) {
  Tabs->Choose(static_cast<int>(ProfilePage::Social));
  (this->*button)->Find("Hand")->SetActive(true);
}

void PlayerProfileDialog::OnTab(int page) {
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page);
}

void PlayerProfileDialog::OnSort(int) {
  Refresh();
}

void PlayerProfileDialog::Refresh() {
  const auto sort = static_cast<FriendSort>(Sort->Chosen());
  Friends->Show(Manager().SortedFriends(sort), FriendTemplate,
                [=](FriendListWidget& row, const SocialNetworkFriend& shown) { row.Init(shown, sort); });
  NotSignedIn->SetActive(Manager().CachedFriends.empty());

  std::vector<MailboxMessage> messages = PlayerData::Get().Record<MailboxManager>().Messages;
  std::erase_if(messages, [](const MailboxMessage& message) { return !message.IsReadable(); });
  Messages->Show(messages, MessageTemplate,
                 [](MailListWidget& row, const MailboxMessage& message) { row.Init(message); });
  NoMail->SetActive(messages.empty());

  const AccountInstance* account = AccountManager::CurrentAccount();
  Account->SetText(account ? account->Aid : "");
}

void PlayerProfileDialog::BTN_CollectAllGift() {
  for (const SocialNetworkFriend& sender : Manager().CachedFriends) Manager().ConsumeGiftsFrom(sender);
  TipDialog::Show("TOAST_ALL_GIFT_COLLECTED");
  RefreshSoon();
}

void PlayerProfileDialog::BTN_ManageSubscription() {
  FeatureDoor::Enter("MonthCard");
}

void PlayerProfileDialog::BTN_LinkForum() {
  OpenPage(GameConfig::Get().SupportForumLink);
}

REGISTER(PlayerProfileDialog)

}  // namespace game
