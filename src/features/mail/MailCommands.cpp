#include "features/mail/MailCommands.h"

#include "features/mail/MailManager.h"
#include "mail.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "net/Push.h"

namespace game {

static MailManager& Mails() {
  return PlayerData::Get().Record<MailManager>();
}

const Command<Nothing, GetAllMailResponse> GetAllMailCommand("mail.getAll", [](const auto& reply) {
  Mails().HandleGetAllMail(reply.mail());
});

const Command<ReceiveMailRequest, ReceiveMailResponse> ReceiveMailCommand(
    "mail.receiveMail", [](const auto& request, const auto& reply) {
      Mails().OnReceived(request.mailuuid());
      RewardManager::HandleRewardList(reply.rewardlist());
    });

// Letters may have come since it was asked to empty or delete all: only the server knows which ones it has.
static void OnAllReceived(const ::ReceiveAllMailResponse& reply) {
  RewardManager::HandleRewardList(reply.rewardlist());
  Mails().GetAllMail();
}

const Command<Nothing, ReceiveAllMailResponse> ReceiveAllMailCommand("mail.receiveAllMail", &OnAllReceived);

const Command<DeleteMailRequest> DeleteMailCommand("mail.deleteMail", [](const auto& request, const auto&) {
  Mails().OnDeleted(request.mailuuid());
});

const Command<Nothing> DeleteAllMailCommand("mail.deleteAllMail", [](const auto&) { Mails().GetAllMail(); });

namespace {

const Push<::MailPush> newMail("push.mail", [](const auto& push) { Mails().HandleMailPush(push.mail()); });

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { Mails().GetAllMail(); });

}  // namespace

}  // namespace game
