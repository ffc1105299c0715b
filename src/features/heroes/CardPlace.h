#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class HeroIconItem;
class StarComponent;
struct HeroData;

// A place for a card: who stands there, or who is looked for.
class CardPlace final : public engine::Component {
 public:
  // With 0 stars nobody is looked for, and the place hides.
  void SetData(const std::shared_ptr<HeroData>& card, const std::string& wantedIcon, int wantedStars);
  void SetClickCB(engine::Callback<> callback) { m_clickCb = std::move(callback); }

  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Wanted;
  engine::Ref<engine::ui::Sprite> WantedIcon;
  engine::Ref<StarComponent> WantedStars;
  FIELDS(Component, Card, Wanted, WantedIcon, WantedStars)

  void OnTap();
  METHODS(Component, OnTap)

 private:
  engine::Callback<> m_clickCb;
};

}  // namespace game
