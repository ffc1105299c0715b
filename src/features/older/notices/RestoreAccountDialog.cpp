/*
 * Sets the game on this device beside the one of the connected account, by name and level, and
 * passes on which one the player picks. It changes neither game itself: that is up to the caller's
 * promise.
 */
#include "features/older/notices/RestoreAccountDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "features/older/social/FriendsManager.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"

namespace game {

void RestoreAccountDialog::Init(SocialNetworkType type, const Progress& previous, LinkPromise linkPromise) {
  m_LinkPromise = std::move(linkPromise);
  I18NManager::SetToken("network", std::string(engine::NameOf(type)));
  BodyText->SetText(GameManager::GetText(LocKey::UI_DIALOG_RESTORE_BODYTEXT));
  const PlayerData& player = PlayerData::Get();
  CurrentPlayerNameText->SetText(player.Nickname());
  CurrentLevelText->SetText(engine::ToText(player.PlayerLevel()));
  PreviousPlayerNameText->SetText(previous.Name);
  PreviousLevelText->SetText(engine::ToText(previous.Level));
}

void RestoreAccountDialog::Choose(bool isRestored) {
  CloseDialog();
  // Only the two buttons lead here, so a dialog closed in another way leaves the promise without
  // an answer.
  if (m_LinkPromise) m_LinkPromise(isRestored);
}

REGISTER(RestoreAccountDialog)

}  // namespace game
