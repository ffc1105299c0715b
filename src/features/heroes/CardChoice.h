#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace game {

class HeroIconItem;
struct HeroData;

// A card to choose from. While something else needs it, it is grey, and a tap tells what.
class CardChoice final : public engine::Component {
 public:
  void SetData(const std::shared_ptr<HeroData>& card, engine::Callback<> choose);
  // False when nothing else needs the card.
  static bool ExplainOccupation(const HeroData& card);

  engine::Ref<HeroIconItem> Icon;
  engine::Ref<engine::SceneObject> Padlock;
  FIELDS(Component, Icon, Padlock)

  void OnClick();
  METHODS(Component, OnClick)

 private:
  std::shared_ptr<HeroData> m_Card;
  engine::Callback<> m_Choose;
};

}  // namespace game
