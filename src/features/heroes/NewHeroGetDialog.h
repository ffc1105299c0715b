#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace engine {
class AudioClip;
}

namespace game {

class StarComponent;

// A new hero knocks at the back door, and comes in. A tap opens it at once.
class NewHeroGetDialog final : public AbstractDialog {
 public:
  // A card that the player owns by now.
  void SetDataByUUID(int64_t heroUUID);
  // When the dialog has gone, however it went.
  void SetCloseCallBack(engine::Callback<> callback) { m_closeCB = std::move(callback); }
  // For several cards: told when one is in; and whether there is another one, instead of the end.
  engine::Event<> OnEntered;
  engine::Callback<bool()> CallNext;

  engine::Ref<engine::SceneObject> ClosedDoor, Inside;
  engine::Ref<engine::ui::Sprite> RarityLight;  // below the door
  engine::Ref<engine::ui::Sprite> Portrait, RaceIcon;
  engine::Ref<engine::Localizer> HeroName, HeroDes, Rarity;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::SceneObject> NewTag;  // for the first card of its kind
  engine::Ref<engine::AudioClip> KnockMusic;
  float DelayTime = 0.5f;  // seconds before which it can't be closed by mistake
  FIELDS(AbstractDialog, ClosedDoor, Inside, RarityLight, Portrait, RaceIcon, HeroName, HeroDes, Rarity,
         Stars, NewTag, KnockMusic, DelayTime)

  void OnBackClick();
  METHODS(AbstractDialog, OnBackClick)

  void OnBackPressed() override { OnBackClick(); }
  void OpenDoor();
  void OnUpdate() override;
  void DoHide() override;

 private:
  void PlayKnockMusic();
  bool IsDoorOpen() const { return Inside->IsActiveSelf(); }

  float m_Seconds = 0;      // since he came to the door
  double m_MayCloseAt = 0;  // in real time
  engine::Callback<> m_closeCB;
};

}  // namespace game
