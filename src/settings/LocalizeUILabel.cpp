/*
 * Puts the text for Key into the label when the component starts; without a label nothing happens.
 */
#include "settings/LocalizeUILabel.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "startup/GameManager.h"

namespace game {

void LocalizeUILabel::OnStart() {
  if (auto* label = Get<engine::ui::Label>()) label->SetText(GameManager::GetText(Key));
}

REGISTER(LocalizeUILabel)

}  // namespace game
