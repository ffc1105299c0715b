/*
 * Fills the dialog's pages from the records of PlayerData and passes the player's taps back to
 * them. Refresh rebuilds the rows of friends and of letters from templates; a friend's row keeps a
 * copy of its friend, a letter's row just the id, and with that they go back to the manager when
 * tapped. Whatever changes a record here then calls RefreshSoon, so that lists, counts and buttons
 * follow. DoShow and PointAt choose the tab, and OnTab shows the page that belongs to it.
 */
#include "features/older/social/PlayerProfileDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/chests/RewardRevealDialog.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/older/social/FriendsManager.h"
#include "features/older/social/MailPlainTextDialog.h"
#include "features/older/social/MailboxManager.h"
#include "features/older/social/SocialPointsWidget.h"
#include "features/profile/PlayerIconPrototype.h"
#include "model/PlayerData.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/OpenPage.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/Toast.h"

namespace game {

namespace {

FriendsManager& Manager() {
  return PlayerData::Get().Record<FriendsManager>();
}

class FriendListWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> NameLabel, LevelLabel, PointsLabel, GiftCount;
  engine::Ref<engine::ui::Sprite> Portrait, Trophy;
  engine::Ref<engine::SceneObject> LevelRoot, OwnRow, Badge;
  engine::Ref<engine::SceneObject> ClaimGift, ClaimInviteReward, Sent;  // one of them, or none in his own row
  FIELDS(Component, NameLabel, LevelLabel, PointsLabel, GiftCount, Portrait, Trophy, LevelRoot, OwnRow, Badge,
         ClaimGift, ClaimInviteReward, Sent)

  void Init(const SocialNetworkFriend& shown, FriendSort sort) {
    // A copy, because the list from SortedFriends is a temporary and the claim comes later.
    m_Friend = shown;
    NameLabel->SetText(shown.Name);
    LevelRoot->SetActive(shown.PlayerLevel > 0);
    LevelLabel->SetText(engine::ToText(shown.PlayerLevel));
    // Sorted by name, the row shows the social points too; only VP switches to the score.
    PointsLabel->SetText(
        engine::Format("{0:N0}", sort == FriendSort::VP ? shown.LastKnownScore : shown.LastKnownSP));
    OwnRow->SetActive(shown.IsSelf);
    // Only his own row looks up an icon. A friend, or an icon that isn't found, gets the common
    // picture.
    const auto* icon = shown.IsSelf ? PlayerIconDatas.Find(PlayerData::Get().PlayerIcon) : nullptr;
    Portrait->SetSpriteName(icon ? icon->Icon : "icon-friends");
    const DivisionPrototype* division = LeagueDivisions.Find(shown.DivisionId);
    // An empty or unknown division ends up here.
    if (!division) division = FindIntroLeague();
    Trophy->SetSpriteName(division ? division->Icon : "");

    const int gifts = Manager().GetGiftCountFrom(shown);
    const bool isInvited = Manager().HasInviteAcceptedReward(shown);
    // The reward for an invitation goes before gifts. With it and two gifts waiting,
    // ClaimInviteReward shows alone while the badge reads 2; once it is claimed, ClaimGift takes
    // its place. A single gift gets no badge.
    ClaimInviteReward->SetActive(isInvited);
    ClaimGift->SetActive(!isInvited && gifts > 0);
    Sent->SetActive(!isInvited && gifts == 0 && !shown.IsSelf);
    Badge->SetActive(gifts > 1);
    GiftCount->SetText(engine::ToText(gifts));
  }

  void OnClaim() { Take(Manager().ConsumeGiftFromFriend(m_Friend)); }
  void OnClaimInvite() { Take(Manager().ConsumeInviteAcceptedReward(m_Friend)); }
  METHODS(Component, OnClaim, OnClaimInvite)

 private:
  void Take(const std::vector<RewardUnitStackInfo>& cards) {
    DialogManager::PopDialog<RewardRevealDialog>()->SetRewards(cards);
    // Gifts and invitation rewards announce the same number of points.
    ToastUtils::SendSPReceived(GameConfig::Get().SocialPoints.SPForGiftReceived);
    Host()->FindInParents<PlayerProfileDialog>()->RefreshSoon();
  }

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
    auto& mailbox = PlayerData::Get().Record<MailboxManager>();
    // The letter counts as read even if its type opens no dialog.
    mailbox.MarkRead(m_Id);
    const MailType type = mailbox.GetMessage(m_Id)->MessageType;
    if (type != MailType::QuestReward && type != MailType::BattleReport)  // their titles say it all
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
  // Gifts, invitations and AutoConsume letters are no news even when unread, since the mail list
  // leaves them out as well.
  const bool isNews = std::ranges::any_of(messages, [](const MailboxMessage& message) {
    return message.IsReadable() && message.Status == MailStatus::Unread;
  });
  if (isNews) Tabs->Choose(static_cast<int>(ProfilePage::Mail));
  return AbstractDialog::DoShow();
}

// The caller names the button by a pointer to member, so one method serves InviteFriends and
// SendToAll alike. The button needs a child called Hand.
void PlayerProfileDialog::PointAt(engine::Ref<engine::SceneObject> PlayerProfileDialog::*button) {
  Tabs->Choose(static_cast<int>(ProfilePage::Social));
  (this->*button)->Find("Hand")->SetActive(true);
}

// So far nothing brings him any points.
void PlayerProfileDialog::OnTab(int page) {
  if (page == static_cast<int>(ProfilePage::Social)) Points->Show(0, 0);
  // The children of Pages must stand in the order of ProfilePage: page 2, Mail, turns on the third
  // child and turns the others off.
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page);
}

void PlayerProfileDialog::OnSort(int) {
  Refresh();
}

void PlayerProfileDialog::Refresh() {
  // The tabs of Sort must stand in the order SP, VP, AZ, as the chosen number is cast directly.
  const auto sort = static_cast<FriendSort>(Sort->Chosen());
  Friends->Show(Manager().SortedFriends(sort), FriendTemplate,
                [=](FriendListWidget& row, const SocialNetworkFriend& shown) { row.Init(shown, sort); });
  // The cache is asked rather than the sorted list, which holds the player himself as well.
  NotSignedIn->SetActive(Manager().CachedFriends.empty());
  const int gifts = Manager().TotalGiftCount();
  CollectAll->SetActive(gifts > 0);
  TotalGifts->SetText(engine::ToText(gifts));
  TotalFriends->SetText(engine::ToText(Manager().CachedFriends.size()));

  // A copy, as the filter would otherwise erase letters from the mailbox itself.
  std::vector<MailboxMessage> messages = PlayerData::Get().Record<MailboxManager>().Messages;
  std::erase_if(messages, [](const MailboxMessage& message) { return !message.IsReadable(); });
  Messages->Show(messages, MessageTemplate,
                 [](MailListWidget& row, const MailboxMessage& message) { row.Init(message); });
  NoMail->SetActive(messages.empty());

  const AccountInstance* account = AccountManager::CurrentAccount();
  Account->SetText(account ? account->Aid : "");
}

void PlayerProfileDialog::BTN_CollectAllGift() {
  Manager().CollectAll();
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
