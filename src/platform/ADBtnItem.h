#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class Countdown;

// The button for an advert's reward, from the template "UI/ADBtnItem". It shows whether the advert is
// watched, free or skipped with a ticket, or when there is the next one.
class ADBtnItem final : public Refreshed {
 public:
  void SetData(int adId, const std::string& parameter = "");

  engine::Ref<engine::SceneObject> ADNode, FreeNode, TicketNode, CoolDown;
  engine::Ref<engine::ui::Label> SkipADTicketCount;
  engine::Ref<Countdown> CDTimeLb;
  FIELDS(Refreshed, ADNode, FreeNode, TicketNode, CoolDown, SkipADTicketCount, CDTimeLb)

  void OnADBtnClick();
  void OnAsk();  // lets who has a ticket choose first whether he spends it
  METHODS(Refreshed, OnADBtnClick, OnAsk)

  void Refresh() override;

 private:
  int m_AdId = 0;
  std::string m_Parameter;
};

}  // namespace game
