#pragma once

#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widgets.h"

namespace game {

class HeroIconItem;
struct HeroData;

// A card that the player carries across the screen. Its place stays empty meanwhile.
class HeldCard final : public engine::Component {
 public:
  // With the finger of this touch.
  void Lift(const HeroData& hero, HeroIconItem& card, engine::Pin<engine::ui::TouchRecord> touch);
  void FlyHome();
  // Its place shows what is in it again.
  void PutDown();

  engine::Ref<HeroIconItem> Card;
  FIELDS(Component, Card)

  void OnUpdate() override;
  void OnDisable() override { PutDown(); }

 private:
  engine::Vector3 FingerPlace() const;
  engine::Routine Fly();

  engine::Pin<engine::ui::TouchRecord> m_Touch;  // none while it flies
  engine::Ref<engine::ui::Widget> m_Home;
  engine::Vector3 m_Grip{0};  // from the finger to the middle of the card
  float m_Tilt = 0;
};

}  // namespace game
