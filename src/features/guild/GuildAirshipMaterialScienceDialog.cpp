/*
 * Lets the player pick an amount of one material and hands it back as a number of units. OnInit
 * has to come first, since it stores the action that OnSure calls and sets the range of the
 * picker.
 */
#include "features/guild/GuildAirshipMaterialScienceDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Sprite.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "ui/CountPicker.h"

namespace game {

void GuildAirshipMaterialScienceDialog::OnInit(const Price& unit, int missing,
                                               engine::Callback<void(int units)> action) {
  m_Action = std::move(action);
  const RewardLook look = RewardHandler::LookOf({unit.Kind, unit.Id, unit.Amount});
  Icon->SetSpriteName(look.Icon);
  Question->SetParameter("Value1", engine::Language::Text(look.Name));
  // The range is in pieces, in steps of one unit. With 10 pieces a unit, 3 units missing and 45
  // owned, the most is min(45, 30) = 30.
  Picker->SetRange(std::min(unit.Owned(), missing * unit.Amount), static_cast<int>(unit.Amount));
}

void GuildAirshipMaterialScienceDialog::OnCount(int count) {
  Question->SetParameter("Value", engine::ToText(count));
}

void GuildAirshipMaterialScienceDialog::OnSure() {
  CloseDialog();
  // Units, not pieces: 30 pieces at 10 a unit are 3.
  m_Action(Picker->Steps());
}

REGISTER(GuildAirshipMaterialScienceDialog)

}  // namespace game
