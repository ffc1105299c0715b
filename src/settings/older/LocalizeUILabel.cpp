/*
 * Puts the text for Key on the label when the component starts, if there is a label.
 */
#include "settings/older/LocalizeUILabel.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "startup/GameManager.h"

namespace game {

void LocalizeUILabel::OnStart() {
  if (auto* label = Find<engine::ui::Label>()) label->SetText(GameManager::GetText(Key));
}

REGISTER(LocalizeUILabel)

}  // namespace game
