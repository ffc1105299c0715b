/*
 * Offers the present nickname for editing and sends the trimmed result to the server; the
 * command's callback closes the dialog, not the click.
 */
#include "features/profile/ChangePlayerNameDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "engine/ui/TextInput.h"
#include "features/profile/PlayerCommands.h"
#include "model/PlayerData.h"
#include "player.pb.h"

namespace game {

void ChangePlayerNameDialog::SetData() {
  NameInput->CharacterLimit = GameConfig::Get().PlayerNameMaxLength;
  NameInput->SetValue(PlayerData::Get().Nickname());
}

void ChangePlayerNameDialog::OnClickYes() {
  ModifyNameRequest request;
  request.set_playername(engine::Trim(NameInput->Value()));
  // A name of nothing but spaces is empty after trimming: nothing is sent and the dialog stays
  // open.
  if (request.playername().empty()) return;
  ModifyNameCommand.Send(request, engine::Bind<&ChangePlayerNameDialog::CloseDialog>(this));
}

REGISTER(ChangePlayerNameDialog)

}  // namespace game
