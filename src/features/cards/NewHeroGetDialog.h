#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class StarComponent;

// A new hero comes in by the back door.
class NewHeroGetDialog final : public AbstractDialog {
 public:
  // A card that the player owns by now.
  void SetDataByUUID(int64_t heroUUID);
  // When the dialog has gone, however it went.
  void SetCloseCallBack(engine::Callback<> callback) { m_closeCB = std::move(callback); }

  engine::Ref<engine::ui::Sprite> Portrait, RaceIcon;
  engine::Ref<engine::Localizer> HeroName, HeroDes, Rarity;
  engine::Ref<StarComponent> Stars;
  float DelayTime = 0.5f;  // seconds before which it can't be closed by mistake
  FIELDS(AbstractDialog, Portrait, RaceIcon, HeroName, HeroDes, Rarity, Stars, DelayTime)

  void OnBackClick();
  METHODS(AbstractDialog, OnBackClick)

  void OnBackPressed() override { OnBackClick(); }
  void DoHide() override;

 private:
  double m_MayCloseAt = 0;  // in real time
  engine::Callback<> m_closeCB;
};

}  // namespace game
