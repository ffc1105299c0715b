#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class Countdown;

// The button for an advert's reward, from the template "UI/ADBtnItem". It shows whether the advert is
// watched, free or skipped with a ticket, or when there is the next one.
class ADBtnItem final : public engine::Component {
 public:
  void SetData(int adId, const std::string& parameter = "");

  engine::Ref<engine::SceneObject> ADNode, FreeNode, TicketNode, CoolDown;
  engine::Ref<engine::ui::Label> SkipADTicketCount;
  engine::Ref<Countdown> CDTimeLb;
  FIELDS(Component, ADNode, FreeNode, TicketNode, CoolDown, SkipADTicketCount, CDTimeLb)

  void OnADBtnClick();
  METHODS(Component, OnADBtnClick)

  void OnCreate() override;

 private:
  void ShowState();

  int m_AdId = 0;
  std::string m_Parameter;
};

}  // namespace game
