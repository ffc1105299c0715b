/*
 * Plays the arrival of a card: a closed door shakes with the knocks, a light in the colour of its
 * rarity goes on, and the door opens by itself or at a tap. SetDataByUUID fills the inside while
 * it is hidden and sets the time back to 0, from which OnUpdate drives the scene. Whether Inside
 * is active is the only record of the door being open, and OnUpdate and OnBackClick both go by it.
 */
#include "features/heroes/NewHeroGetDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Sprite.h"
#include "foundation/AudioManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"
#include "ui/HeroIconItem.h"
#include "ui/StarComponent.h"

namespace game {

namespace {

// As in the music that goes with it.
constexpr float Knocks[] = {0.51f, 0.68f}, LightAt = 1.6f, DoorOpensAt = 2;

// How far a knock shakes the door.
float ShakeAt(float seconds) {
  constexpr float most = 6, duration = 0.12f;
  for (float knock : Knocks) {
    // Runs from 0 to 1 within a knock, while one and a half waves fade out. At 0.53 seconds it is
    // 1/6, which gives 6 * 5/6 * sin(pi / 2) = 5. The knocks are 0.17 seconds apart, so they don't
    // overlap.
    float since = (seconds - knock) / duration;
    if (since >= 0 && since < 1) return most * (1 - since) * std::sin(since * 3 * std::numbers::pi_v<float>);
  }
  return 0;
}

const char* RarityTerm(int quality) {
  constexpr const char* Terms[] = {"UI/Common/Common", "UI/Common/Rare", "UI/Common/Legend",
                                   "UI/Common/Mascot"};
  return Terms[std::clamp(quality, 1, 4) - 1];
}

bool IsFirstOfKind(const HeroData& card) {
  // The card is among the owned ones already, but the strict comparison keeps it from counting
  // against itself. A lower Uuid is taken as the earlier card.
  return std::ranges::none_of(PlayerData::Get().HeroDic(), [&](const auto& owned) {
    return owned.second->UnitProto->IntBaseUnitId == card.UnitProto->IntBaseUnitId && owned.first < card.Uuid;
  });
}

}  // namespace

void NewHeroGetDialog::SetDataByUUID(int64_t heroUUID) {
  m_Seconds = 0;
  Inside->SetActive(false);
  ClosedDoor->SetActive(true);
  RarityLight->Host()->SetActive(false);
  auto hero = PlayerData::Get().GetPlayerHero(heroUUID);
  if (!hero) return;
  const UnitPrototype& unit = *hero->UnitProto;
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(*hero));
  RaceIcon->SetSpriteName(unit.RaceIcon());
  HeroName->SetTerm(unit.LocKey);
  HeroDes->SetTerm(unit.UnitDescription);
  Rarity->SetTerm(RarityTerm(unit.Quality));
  Stars->SetData(hero->Star);
  NewTag->SetActive(IsFirstOfKind(*hero));
  RarityLight->SetColor(engine::Color(unit.QualityLook().QualityFontColor));
}

void NewHeroGetDialog::OnUpdate() {
  if (IsDoorOpen()) return;
  // Zero marks the first frame after SetDataByUUID, so the music starts together with the knocks
  // that are timed to it.
  if (m_Seconds == 0) PlayKnockMusic();
  m_Seconds += engine::Clock::RealFrameTime();
  ClosedDoor->SetLocalPosition({ShakeAt(m_Seconds), 0, 0});
  RarityLight->Host()->SetActive(m_Seconds >= LightAt);
  if (m_Seconds >= DoorOpensAt) OpenDoor();
}

// The screen's own music follows, also when the dialog closes before.
void NewHeroGetDialog::PlayKnockMusic() {
  AbstractUIView* view = GameStateManager::GetCurrentView();
  if (!view || !view->MenuMusic()) return;
  AudioManager::Instance()->PlayMusic(KnockMusic, false);
  AudioManager::Instance()->QueueMusic(view->MenuMusic(), true);
}

void NewHeroGetDialog::OpenDoor() {
  ClosedDoor->SetActive(false);
  Inside->SetActive(true);
  m_MayCloseAt = engine::Clock::RealTime() + DelayTime;
  auto grow = [](engine::SceneObject* object, float seconds, engine::Vector3 from) {
    auto* tween = engine::TweenScale::Begin(object, seconds, engine::Vector3(1));
    tween->From = from;
    tween->Easing = engine::Easing::BackOut;
  };
  grow(Portrait->Host(), 0.2f, engine::Vector3(0.8f));
  grow(HeroName->Host()->Parent(), 0.26f, {0, 1, 1});
  // Comes last, so that whoever listens finds the card shown and the closing delay set.
  OnEntered();
}

void NewHeroGetDialog::OnBackClick() {
  // The first tap only opens the door. Later ones count after the delay, and CallNext isn't asked
  // before; if it answers true, the dialog stays for the next card.
  if (!IsDoorOpen())
    OpenDoor();
  else if (engine::Clock::RealTime() >= m_MayCloseAt && !(CallNext && CallNext()))
    DestroyDialog();
}

void NewHeroGetDialog::DoHide() {
  // The callback is taken out before it is called, so it runs once, and may itself set a new one.
  if (auto closed = std::exchange(m_closeCB, nullptr)) closed();
}

REGISTER(NewHeroGetDialog)

}  // namespace game
