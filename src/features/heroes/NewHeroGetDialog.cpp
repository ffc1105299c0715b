#include "features/heroes/NewHeroGetDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "foundation/AudioManager.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "ui/AbstractUIView.h"
#include "ui/BaseItemCell.h"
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
  return std::ranges::none_of(PlayerData::Get().HeroDic(), [&](const auto& owned) {
    return owned.second->UnitProto->IntBaseUnitId == card.UnitProto->IntBaseUnitId && owned.first < card.Uuid;
  });
}

}  // namespace

void NewHeroGetDialog::SetData(const std::vector<int64_t>& heroUUIDs) {
  m_Cards.clear();
  for (int64_t uuid : heroUUIDs)
    if (auto card = PlayerData::Get().GetPlayerHero(uuid)) m_Cards.push_back(std::move(card));
  m_Place = 0;
  const bool areSeveral = m_Cards.size() > 1;
  Queue->Host()->SetActive(areSeveral);
  AllAtOnce->SetActive(areSeveral);
  ShowCard();
  CloseDoor(0);
}

void NewHeroGetDialog::CloseDoor(float seconds) {
  m_Seconds = seconds;
  Inside->SetActive(false);
  ClosedDoor->SetActive(true);
  RarityLight->Host()->SetActive(false);
  ShowQueue();
}

void NewHeroGetDialog::ShowCard() {
  if (m_Cards.empty()) return;
  const HeroData& card = *m_Cards[m_Place];
  const UnitPrototype& unit = *card.UnitProto;
  Portrait->SetSpriteName(HeroIconItem::LargePortraitOf(card));
  RaceIcon->SetSpriteName(unit.RaceIcon());
  HeroName->SetTerm(unit.LocKey);
  HeroDes->SetTerm(unit.UnitDescription);
  Rarity->SetTerm(RarityTerm(unit.Quality));
  Stars->SetData(card.Star);
  RarityLight->SetColor(engine::Color(unit.QualityLook().QualityFontColor));
  NewTag->SetActive(IsFirstOfKind(card));
}

void NewHeroGetDialog::ShowQueue() {
  size_t place = 0;
  Queue->Show(m_Cards, Queue->Host()->Child(0), [&](engine::SceneObject& cell, const auto& card) {
    const bool isIn = place < m_Place || (place == m_Place && IsDoorOpen());
    cell.Get<engine::ui::Sprite>()->SetSpriteName(BaseItemCell::FrameOf(isIn ? card->UnitProto->Quality : 1));
    cell.Find("Portrait")
        ->Get<engine::ui::Sprite>()
        ->SetSpriteName(isIn ? card->UnitProto->HeadIcon : "hero-unknown");
    cell.Find("Chosen")->SetActive(place == m_Place);
    ++place;
  });
}

void NewHeroGetDialog::OnUpdate() {
  if (IsDoorOpen()) {
    // Soldiers don't wait to be greeted.
    constexpr double passes = 0.7;
    const bool isWaiting = IsLast() || m_Cards[m_Place]->IsHero();
    if (!isWaiting && engine::Clock::RealTime() >= m_CameInAt + passes) CallNext();
    return;
  }
  if (m_Seconds == 0) PlayKnockMusic();
  m_Seconds += engine::Clock::RealFrameTime();
  ClosedDoor->SetLocalPosition({ShakeAt(m_Seconds), 0, 0});
  RarityLight->Host()->SetActive(m_Seconds >= LightAt);
  if (m_Seconds >= DoorOpensAt) OpenDoor();
}

// The door closes again for whoever is worth a look at the light below it.
void NewHeroGetDialog::CallNext() {
  ++m_Place;
  ShowCard();
  if (m_Cards[m_Place]->IsHero())
    CloseDoor(LightAt);
  else
    OpenDoor();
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
  ShowQueue();
  m_CameInAt = engine::Clock::RealTime();
  auto grow = [](engine::SceneObject* object, float seconds, engine::Vector3 from) {
    auto* tween = engine::TweenScale::Begin(object, seconds, engine::Vector3(1));
    tween->From = from;
    tween->Easing = engine::Easing::BackOut;
  };
  grow(Portrait->Host(), 0.2f, engine::Vector3(0.8f));
  grow(HeroName->Host()->Parent(), 0.26f, {0, 1, 1});
}

void NewHeroGetDialog::OnBackClick() {
  if (!IsDoorOpen())
    OpenDoor();
  else if (!IsLast())
    CallNext();
  else if (engine::Clock::RealTime() >= m_CameInAt + DelayTime)
    DestroyDialog();
}

void NewHeroGetDialog::DoHide() {
  if (auto closed = std::exchange(m_closeCB, nullptr)) closed();
}

REGISTER(NewHeroGetDialog)

}  // namespace game
