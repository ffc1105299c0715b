/*
 * Shows one letter, found by its id, and lets the player get rid of it. LoadMessage has to come
 * first: it keeps the id, fills the labels and chooses between the two buttons. Both handlers look
 * the letter up again by that id instead of holding a pointer, since the mailbox keeps its letters
 * in a vector.
 */
#include "features/older/social/MailPlainTextDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/social/MailboxManager.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/TipDialog.h"

namespace game {

// Text that is no known term comes back unchanged, so both kinds can share one field.
std::string TextOrTerm(const std::string& text) {
  return engine::Language::FindText(text) ? engine::Language::Text(text) : text;
}

namespace {

std::string Content(const MailboxMessage& message) {
  if (message.MessageType != MailType::SoulstoneConversion)
    return TextOrTerm(
        message.Payload.Text(message.MessageType == MailType::EscrowNotification ? "desc" : "content"));
  // The token is set before the text that uses it is fetched. A payload without a quantity counts
  // as 1.
  I18NManager::SetToken("quantity", std::to_string(message.Payload.Int("quantity", 1)));
  return GameManager::GetText("UI_MAIL_SOULSTONE_BODY");
}

}  // namespace

void MailPlainTextDialog::LoadMessage(const std::string& id) {
  m_MessageId = id;
  const MailboxMessage* message = PlayerData::Get().Record<MailboxManager>().GetMessage(id);
  // The letter may have been consumed already; then there is nothing to show.
  if (!message) return CloseDialog();
  TitleLabel->SetText(TextOrTerm(message->Title));
  DescriptionLabel->SetText(Content(*message));
  const bool hasStones = message->MessageType == MailType::SoulstoneConversion;
  // A Basic letter gets Delete, an EscrowNotification gets Collect but no gems icon, a
  // SoulstoneConversion gets both Collect and the icon.
  const bool hasReward = hasStones || message->MessageType == MailType::EscrowNotification;
  Reward->Host()->SetActive(hasStones);
  if (hasStones) Reward->Init("gems", message->Payload.Int("quantity", 1));
  Collect->SetActive(hasReward);
  Delete->SetActive(!hasReward);
}

// What somebody keeps for the player comes from the server, which doesn't know it.
void MailPlainTextDialog::CollectReward() {
  const MailboxMessage* message = PlayerData::Get().Record<MailboxManager>().GetMessage(m_MessageId);
  if (message && message->MessageType == MailType::EscrowNotification)
    return TipDialog::Refuse("UI_ERROR_FEATURE_UNAVAILABLE");
  DeleteMessage();
}

void MailPlainTextDialog::DeleteMessage() {
  PlayerData::Get().Record<MailboxManager>().ConsumeMessage(m_MessageId);
  CloseDialog();
}

REGISTER(MailPlainTextDialog)

}  // namespace game
