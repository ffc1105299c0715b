#include "features/toll/TollShip.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/PlayerOfflineReward.h"
#include "features/toll/TollYield.h"
#include "model/PlayerData.h"
#include "ui/Refreshed.h"

namespace game {

void TollShip::SetData(int level) {
  Picture->SetSpriteName("ship-" + std::to_string(level));
  const engine::Vector2 size = Picture->ImageSize();
  Picture->SetHeight(Picture->Width() * size.y / size.x);
}

REGISTER(TollShip)

namespace {

// On the main screen: the ship that the player has, with the gold that waits aboard, or a purse as long as he
// has none.
class OwnTollShip final : public Refreshed {
 public:
  engine::Ref<TollShip> Ship;
  engine::Ref<engine::SceneObject> Purse, Load;
  FIELDS(Refreshed, Ship, Purse, Load)

  void Refresh() override {
    const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
    Ship->Host()->SetActive(toll.IsLoaded);
    Purse->SetActive(!toll.IsLoaded);
    const int64_t gold = toll.IsLoaded ? toll.Collected().Gold : 0;
    Load->SetActive(gold > 0);
    Load->Child(0)->Get<engine::ui::Label>()->SetText(engine::Format("[icon-gold] {0:n0}", gold));
    if (toll.IsLoaded) Ship->SetData(toll.Ship->Id);
  }

  // It sails for a while, waits for whoever wants to cross, and sails back.
  void OnUpdate() override {
    constexpr float sailing = 5, waiting = 10, way = 140;
    m_Seconds = std::fmod(m_Seconds + engine::Clock::FrameTime(), 2 * (sailing + waiting));
    const bool isOnWayBack = m_Seconds >= sailing + waiting;
    const float since = isOnWayBack ? m_Seconds - sailing - waiting : m_Seconds;
    const float done = std::min(since / sailing, 1.f), place = done * done * (3 - 2 * done);
    Ship->Host()->SetLocalPosition({way * (isOnWayBack ? 0.5f - place : place - 0.5f), 0, 0});
    Ship->Host()->SetLocalScale({isOnWayBack ? -1 : 1, 1, 1});
  }

 private:
  float m_Seconds = 0;
};

REGISTER(OwnTollShip)

}  // namespace

}  // namespace game
