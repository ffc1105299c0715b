#pragma once

#include "engine/core/Callback.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class CountPicker;
struct Price;

// Asks how much of a material the player gives for the airship.
class GuildAirshipMaterialScienceDialog final : public GuildWindow {
 public:
  // As many units as he has, but not more than are missing.
  void OnInit(const Price& unit, int missing, engine::Callback<void(int units)> action);

  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<CountPicker> Picker;
  engine::Ref<engine::Localizer> Question;
  FIELDS(GuildWindow, Icon, Picker, Question)

  void OnCount(int count);
  void OnSure();
  METHODS(GuildWindow, OnCount, OnSure)

 private:
  engine::Callback<void(int units)> m_Action;
};

}  // namespace game
