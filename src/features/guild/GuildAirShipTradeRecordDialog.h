#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

class GuildAirshipRecordListResponse;

namespace game {

class UILoopTitleGrid;

// The logbook: what the airship has brought home, and who had fuelled it.
class GuildAirShipTradeRecordDialog final : public GuildWindow {
 public:
  void OnInit(const ::GuildAirshipRecordListResponse& info);

  engine::Ref<engine::Localizer> TradeTip;
  engine::Ref<engine::ui::Grid> Totals;
  engine::Ref<UILoopTitleGrid> Records;
  engine::Ref<engine::SceneObject> Empty;
  FIELDS(GuildWindow, TradeTip, Totals, Records, Empty)
};

}  // namespace game
