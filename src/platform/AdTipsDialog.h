#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "platform/ADManager.h"
#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;

// Offers an advert, and tells what it is good for. Who has asked for it and has a ticket chooses whether he
// spends that or watches.
class AdTipsDialog final : public AbstractDialog {
 public:
  // For who wants the reward: it opens if that would cost him a ticket.
  static void Ask(int adId, const std::string& parameter);
  // The action runs when the player doesn't want it.
  void OnInit(int adId, const std::string& parameter = "", engine::Callback<> closeAction = {});

  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::Localizer> MainTips;
  engine::Ref<ADBtnItem> AdBtnItem;
  engine::Ref<engine::SceneObject> Decline, Watch;  // one of them
  FIELDS(AbstractDialog, Picture, MainTips, AdBtnItem, Decline, Watch)

  void OnDecline();
  void OnWatch() { ADManager::Watch(m_AdId, m_Parameter); }
  METHODS(AbstractDialog, OnDecline, OnWatch)

  void OnBackPressed() override { OnDecline(); }

 private:
  int m_AdId = 0;
  std::string m_Parameter;
  engine::Callback<> m_CloseAction;
};

}  // namespace game
