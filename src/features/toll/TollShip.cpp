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
    Load->Child(0)->Get<engine::ui::Label>()->SetText(engine::Format("[icon-gold] {0}", gold));
  }
};

// Behind the main screen's buttons: the ship that the player has, on its way to and fro.
class SailingTollShip final : public Refreshed {
 public:
  engine::Ref<engine::ui::Sprite> Water;  // from shore to shore
  engine::Ref<TollShip> Ship;
  FIELDS(Refreshed, Water, Ship)

  void Refresh() override {
    const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
    for (engine::SceneObject* part : Host()->Children()) part->SetActive(toll.IsLoaded);
    if (toll.IsLoaded) Ship->SetData(toll.Ship->Id);
  }

  // It sails for a while, waits for whoever wants to cross, and sails on.
  void OnUpdate() override {
    constexpr float sailing = 5, waiting = 10, across = 12;
    m_Seconds += engine::Clock::FrameTime();
    const float rests = std::floor(m_Seconds / (sailing + waiting));
    const float done = std::min((m_Seconds - rests * (sailing + waiting)) / sailing, 1.f);
    const float sailed = sailing * (rests + done * done * (3 - 2 * done));
    const float way = std::fmod(sailed / across, 2.f);  // 1 is the other shore, 2 is home again
    const bool isOnWayBack = way > 1;
    const float place = (isOnWayBack ? 2 - way : way) - 0.5f;
    Ship->Host()->SetLocalPosition({place * Water->Width(), Ship->Host()->LocalPosition().y, 0});
    const engine::Vector3 size = Ship->Host()->LocalScale();
    Ship->Host()->SetLocalScale({isOnWayBack ? -size.y : size.y, size.y, 1});
  }

 private:
  float m_Seconds = 0;
};

REGISTER(TollLoad)
REGISTER(SailingTollShip)

}  // namespace

}  // namespace game
