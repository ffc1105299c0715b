#pragma once

#include "engine/core/Event.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace engine {
class AudioClip;
class ClipPlayer;
}  // namespace engine

namespace game {

class StarComponent;
struct HeroData;

// A new card knocks at the back door, bursts in, and shows what it can do. A tap shows all of it at once.
class NewHeroGetDialog final : public AbstractDialog {
 public:
  // A card that the player owns by now.
  void SetDataByUUID(int64_t heroUUID);
  // When the dialog has gone, however it went.
  void SetCloseCallBack(engine::Callback<> callback) { m_closeCB = std::move(callback); }
  // For several cards: told when one comes in; and whether there is another one, instead of the end.
  engine::Event<> OnEntered;
  engine::Callback<bool()> CallNext;

  engine::Ref<engine::ClipPlayer> Motion;       // KnocksToMusic or Knocks, then Enters
  engine::Ref<engine::ui::Sprite> RarityLight;  // below the door
  engine::Ref<engine::ui::Sprite> Portrait, RaceIcon;
  engine::Ref<engine::Localizer> HeroName, HeroDes, Rarity;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::SceneObject> NewTag;  // for the first card of its kind
  engine::Ref<engine::SceneObject> Figure, VictimFigure;
  std::string Victim;                                // the unit on which he shows his skill
  engine::Ref<engine::SceneObject> ToSquad, ComeIn;  // one of them is the way on
  engine::Ref<engine::AudioClip> KnockMusic;
  float DelayTime = 0.5f;  // seconds before which it can't be closed by mistake
  FIELDS(AbstractDialog, Motion, RarityLight, Portrait, RaceIcon, HeroName, HeroDes, Rarity, Stars, NewTag,
         Figure, VictimFigure, Victim, ToSquad, ComeIn, KnockMusic, DelayTime)

  void OnBackClick();
  void OnToSquad();
  // For the clips.
  void PlayKnockMusic();
  void OpenDoor();
  void ShowSkill();
  void ShowVictim();
  METHODS(AbstractDialog, OnBackClick, OnToSquad, PlayKnockMusic, OpenDoor, ShowSkill, ShowVictim)

  // The last picture.
  void ShowAll();

  void OnBackPressed() override { OnBackClick(); }
  void DoHide() override;

 private:
  bool MayClose() const;
  void GoOn();

  std::shared_ptr<HeroData> m_Hero;
  bool m_HasShownSkill = false;
  double m_MayCloseAt = 0;  // in real time
  engine::Callback<> m_closeCB;
};

}  // namespace game
