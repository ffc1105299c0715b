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

// On the main screen's button: the gold that waits aboard.
class TollLoad final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Load;
  FIELDS(Refreshed, Load)

  void Refresh() override {
    const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
    const int64_t gold = toll.IsLoaded ? toll.Collected().Gold : 0;
    Load->SetActive(gold > 0);
    Load->Child(0)->Get<engine::ui::Label>()->SetText(engine::Format("[icon-gold] {0:n0}", gold));
  }
};

// Behind the main screen's buttons: the ship that the player has, on its way to and fro.
class SailingTollShip final : public Refreshed {
 public:
  engine::Ref<engine::ui::Sprite> Water;
  engine::Ref<TollShip> Ship;
  FIELDS(Refreshed, Water, Ship)

  void Refresh() override {
    const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
    for (engine::SceneObject* part : Host()->Children()) part->SetActive(toll.IsLoaded);
    if (toll.IsLoaded) Ship->SetData(toll.Ship->Id);
  }

  // It sails to the other shore, waits for whoever wants to cross, and sails back.
  void OnUpdate() override {
    constexpr float sailing = 5, waiting = 10, shore = 320;
    m_Seconds = std::fmod(m_Seconds + engine::Clock::FrameTime(), 2 * (sailing + waiting));
    const bool isOnWayBack = m_Seconds >= sailing + waiting;
    const float since = isOnWayBack ? m_Seconds - sailing - waiting : m_Seconds;
    const float done = std::min(since / sailing, 1.f), place = done * done * (3 - 2 * done) - 0.5f;
    const float ahead = isOnWayBack ? -1 : 1, size = Ship->Host()->LocalScale().y;
    Ship->Host()->SetLocalPosition({ahead * place * (Water->Width() - 2 * shore), 0, 0});
    Ship->Host()->SetLocalScale({ahead * size, size, 1});
  }

 private:
  float m_Seconds = 0;
};

REGISTER(TollLoad)
REGISTER(SailingTollShip)

}  // namespace

}  // namespace game
