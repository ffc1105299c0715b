#include "features/mail/MailManager.h"

#include <algorithm>

#include "features/mail/MailCommands.h"
#include "features/mail/MailPrototype.h"
#include "foundation/LoggerHelper.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "ui/RedPointSystem.h"

namespace game {

MailManager::Mail MailManager::GetPlayerMailByUuid(int64_t uuid) const {
  const auto found =
      std::ranges::find_if(m_AllMailList, [&](const Mail& mail) { return mail->uuid() == uuid; });
  return found == m_AllMailList.end() ? nullptr : *found;
}

bool MailManager::IsPlayerHasReward() const {
  return !std::ranges::all_of(m_AllMailList, [](const Mail& mail) { return mail->isreceive(); });
}

void MailManager::GetAllMail() {
  m_NewSinceAsked.clear();
  GetAllMailCommand.Fetch();
}

void MailManager::HandleGetAllMail(const Messages<::PlayerMail>& all) {
  std::erase_if(m_AllMailList, [&](const Mail& mail) { return !m_NewSinceAsked.contains(mail->uuid()); });
  Add(all);
}

void MailManager::HandleMailPush(const Messages<::PlayerMail>& mails) {
  for (const ::PlayerMail& mail : mails) m_NewSinceAsked.insert(mail.uuid());
  Add(mails);
}

void MailManager::Add(const Messages<::PlayerMail>& mails) {
  for (const ::PlayerMail& mail : mails) {
    if (mail.mailid() != 0 && !MailDatas.Find(mail.mailid()))
      LoggerHelper::Error("there is no letter " + std::to_string(mail.mailid()) + " in the table");
    OnDeleted(mail.uuid());  // the server may tell of it twice
    m_AllMailList.push_back(std::make_shared<::PlayerMail>(mail));
  }
  std::ranges::stable_sort(m_AllMailList, std::greater(), [](const Mail& mail) { return mail->sendtime(); });
}

void MailManager::OnReceived(int64_t uuid) {
  for (Mail& mail : m_AllMailList) {
    if (mail->uuid() != uuid) continue;
    auto received = std::make_shared<::PlayerMail>(*mail);
    received->set_isreceive(true);
    mail = received;
  }
}

void MailManager::OnDeleted(int64_t uuid) {
  std::erase_if(m_AllMailList, [&](const Mail& mail) { return mail->uuid() == uuid; });
}

namespace {

const RedPointCondition newMail(RedPointFunctionBranch::HasNewUnreadMail,
                                [] { return PlayerData::Get().Record<MailManager>().IsPlayerHasReward(); });

}  // namespace

}  // namespace game
