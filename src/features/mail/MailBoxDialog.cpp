#include "features/mail/MailBoxDialog.h"

#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/bag/RoomInBag.h"
#include "features/mail/MailCommands.h"
#include "features/mail/MailTexts.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DateText.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

bool HasPresent(const MailManager::Mail& mail) {
  return !mail->isreceive() && mail->rewardlist().reward_size() > 0;
}

class MailTitleItem final : public LoopGridBaseItem<MailManager::Mail> {
 public:
  engine::Ref<engine::ui::Sprite> Background, Icon;
  engine::Ref<engine::ui::Label> MailTitle, SenderName, Day;
  engine::Ref<engine::SceneObject> Purse, RedPoint;
  FIELDS(Component, Background, Icon, MailTitle, SenderName, Day, Purse, RedPoint)

  void FillItem(const std::vector<MailManager::Mail>& datas, int index) override {
    const ::PlayerMail& mail = *datas[index];
    m_mailuuid = mail.uuid();
    const MailTexts texts(mail);
    texts.Show(*MailTitle, texts.Title);
    texts.Show(*SenderName, texts.Sender);
    Day->SetText(DayText(mail.sendtime()));
    const bool isNew = !mail.isreceive();
    const bool isOpen = m_mailuuid == Host()->FindInParents<MailBoxDialog>()->CurMailUuid();
    const bool isOnPaper = isNew || isOpen;
    Background->SetSpriteName(isOpen ? "row-own" : isNew ? "row-paper" : "row");
    MailTitle->SetColor(*engine::Style::FindColor(isOnPaper ? "OnPaper" : "Cream"));
    for (engine::ui::Label* label : {SenderName.Get(), Day.Get()})
      label->SetColor(*engine::Style::FindColor(isOnPaper ? "OnPaperQuiet" : "OnDarkQuiet"));
    const char* envelope = isNew && !isOpen ? "icon-mail" : "icon-mail-open";
    Icon->SetSpriteName(texts.Icon.empty() ? envelope : texts.Icon);
    Purse->SetActive(HasPresent(datas[index]));
    RedPoint->SetActive(isNew);
  }

  void OnClick() { Host()->FindInParents<MailBoxDialog>()->OnClickMailTitle(m_mailuuid); }
  METHODS(Component, OnClick)

 private:
  int64_t m_mailuuid = 0;
};

REGISTER(MailTitleItem)

MailManager& Mails() {
  return PlayerData::Get().Record<MailManager>();
}

const FeatureDoor door("Mail", [] { DialogManager::PopDialog<MailBoxDialog>()->SetData(); },
                       {.HasNews = [] { return std::ranges::any_of(Mails().AllMailList(), HasPresent); }});

void Receive(const ::PlayerMail& mail) {
  ::ReceiveMailRequest request;
  request.set_mailuuid(mail.uuid());
  ReceiveMailCommand.Send(request);
}

}  // namespace

void MailBoxDialog::SetData() {
  m_CurMailUuid = 0;
  Letters->CreateScrollView<MailTitleItem>(Mails().AllMailList());
  RefreshSoon();
}

void MailBoxDialog::Refresh() {
  const MailManager& mails = Mails();
  Letters->RefreshData<MailTitleItem>(mails.AllMailList());
  TakeAllBtn->SetActive(mails.IsPlayerHasReward());
  DeleteAllBtn->SetActive(!mails.IsPlayerHasReward() && !mails.AllMailList().empty());
  const MailManager::Mail mail = mails.GetPlayerMailByUuid(m_CurMailUuid);
  Letter->SetActive(mail != nullptr);
  TakeBtn->SetActive(mail && !mail->isreceive());
  DeleteBtn->SetActive(mail && mail->isreceive());
  NoLetter->Host()->SetActive(!mail);
  NoLetter->SetTerm(mails.AllMailList().empty() ? "UI/SuperUpgrade/Empty" : "Mail/MailUnselect");
  if (mail) ShowMail(*mail);
}

void MailBoxDialog::ShowMail(const ::PlayerMail& mail) {
  const MailTexts texts(mail);
  Sender->SetSpriteName(texts.Icon.empty() ? "icon-mail" : texts.Icon);
  texts.Show(*MailTitle, texts.Title);
  SenderName->SetMarkup(false);
  SenderName->SetText(texts.Sender + ", " + DateAndTimeText(mail.sendtime()));
  texts.Show(*Content, texts.Content);
  Rewards->Show(RewardManager::GetRewardData(mail.rewardlist()), RewardTemplate,
                [&](BaseItemCell& cell, const RewardData& reward) {
                  cell.SetData(reward);
                  cell.SetReceived(mail.isreceive());
                });
}

void MailBoxDialog::OnClickMailTitle(int64_t uuid) {
  if (uuid == m_CurMailUuid) return;
  m_CurMailUuid = uuid;
  Refresh();
  for (engine::ui::ScrollView* view : {ContentView.Get(), RewardsView.Get()}) view->ReturnToStart();
  const MailManager::Mail mail = Mails().GetPlayerMailByUuid(uuid);
  // One with nothing in it is done with as soon as it is read.
  if (mail && !mail->isreceive() && !HasPresent(mail)) Receive(*mail);
}

void MailBoxDialog::OnClickCurBtn() {
  const MailManager::Mail mail = Mails().GetPlayerMailByUuid(m_CurMailUuid);
  if (!mail) return;
  if (mail->isreceive()) {
    ::DeleteMailRequest request;
    request.set_mailuuid(mail->uuid());
    DeleteMailCommand.Send(request);
  } else if (!WhyNoRoomInBag(RewardManager::GetRewardData(mail->rewardlist())).Tell()) {
    Receive(*mail);
  }
}

void MailBoxDialog::OnClickAllBtn() {
  const MailManager& mails = Mails();
  if (!mails.IsPlayerHasReward()) {
    // Asks first, as the same button took rewards a moment ago.
    return DialogManager::PopDialog<TipManagerDialog>()->Show(
        MessageBoxShowBtnType::TWO, "Mail/DeleteAll", {engine::Nobody, [] { DeleteAllMailCommand.Send(); }});
  }
  ::RewardList all;
  for (const MailManager::Mail& mail : mails.AllMailList())
    if (HasPresent(mail)) all.MergeFrom(mail->rewardlist());
  if (all.reward().empty()) return TipDialog::Show("Mail/WantsToBeRead");
  if (WhyNoRoomInBag(RewardManager::GetRewardData(all)).Tell()) return;
  // Letters that only want to be read keep him here.
  const bool isAll = std::ranges::all_of(mails.AllMailList(), [](const MailManager::Mail& mail) {
    return mail->isreceive() || HasPresent(mail);
  });
  ReceiveAllMailCommand.Send({this, [this, isAll](const auto&) {
                                if (isAll) CloseDialog();
                              }});
}

REGISTER(MailBoxDialog)

}  // namespace game
