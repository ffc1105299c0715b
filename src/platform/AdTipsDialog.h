#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;

// Offers an advert, and tells what it is good for.
class AdTipsDialog final : public AbstractDialog {
 public:
  // The action runs when the player doesn't want it.
  void OnInit(int adId, const std::string& parameter = "", engine::Callback<> closeAction = {});

  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::Localizer> MainTips;
  engine::Ref<ADBtnItem> AdBtnItem;
  FIELDS(AbstractDialog, Picture, MainTips, AdBtnItem)

  void OnDecline();
  METHODS(AbstractDialog, OnDecline)

  void OnBackPressed() override { OnDecline(); }

 private:
  engine::Callback<> m_CloseAction;
};

}  // namespace game
