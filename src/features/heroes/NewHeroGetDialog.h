#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace engine {
class AudioClip;
}

namespace game {

class StarComponent;
struct HeroData;

// New cards knock at the back door, and come in one after the other. A tap opens it at once, and calls the
// next.
class NewHeroGetDialog final : public AbstractDialog {
 public:
  // Cards that the player owns by now.
  void SetData(const std::vector<int64_t>& heroUUIDs);
  void SetDataByUUID(int64_t heroUUID) { SetData({heroUUID}); }
  // When the dialog has gone, however it went.
  void SetCloseCallBack(engine::Callback<> callback) { m_closeCB = std::move(callback); }

  engine::Ref<engine::SceneObject> ClosedDoor, Inside;
  engine::Ref<engine::ui::Sprite> RarityLight;  // below the door
  engine::Ref<engine::ui::Sprite> Portrait, RaceIcon;
  engine::Ref<engine::Localizer> HeroName, HeroDes, Rarity;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::SceneObject> NewTag;  // for the first card of its kind
  engine::Ref<engine::ui::Grid> Queue;      // of several: who is in, and how many still wait
  engine::Ref<engine::SceneObject> AllAtOnce;
  engine::Ref<engine::AudioClip> KnockMusic;
  float DelayTime = 0.5f;  // seconds before which it can't be closed by mistake
  FIELDS(AbstractDialog, ClosedDoor, Inside, RarityLight, Portrait, RaceIcon, HeroName, HeroDes, Rarity,
         Stars, NewTag, Queue, AllAtOnce, KnockMusic, DelayTime)

  void OnBackClick();
  METHODS(AbstractDialog, OnBackClick)

  void OnBackPressed() override { OnBackClick(); }
  void OpenDoor();
  void OnUpdate() override;
  void DoHide() override;

 private:
  void PlayKnockMusic();
  bool IsDoorOpen() const { return Inside->IsActiveSelf(); }
  void CloseDoor(float seconds);
  void ShowCard();
  void ShowQueue();
  bool IsLast() const { return m_Place + 1 >= m_Cards.size(); }
  void CallNext();

  std::vector<std::shared_ptr<HeroData>> m_Cards;
  size_t m_Place = 0;     // of the one who comes in
  float m_Seconds = 0;    // since he came to the door
  double m_CameInAt = 0;  // in real time
  engine::Callback<> m_closeCB;
};

}  // namespace game
