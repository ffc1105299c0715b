#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class StarComponent;
struct HeroData;

// The card of a hero, a tower or a soldier, whoever owns it. A tap is the click of the button on its object.
class HeroIconItem final : public engine::Component {
 public:
  void SetData(const HeroData& hero);
  // For a card that does not fit where one is looked for.
  void SetGrey(bool isGrey);
  bool IsGrey() const { return m_IsGrey; }
  int64_t Uuid() const { return m_Uuid; }  // of the card
  int Kind() const { return m_Kind; }      // its IntBaseUnitId

  // Heroes have a finer drawing for large sizes.
  static std::string LargePortraitOf(const HeroData& hero);

  engine::Ref<engine::ui::Sprite> Frame, Portrait, Race, Class;
  engine::Ref<engine::Localizer> HeroName;
  engine::Ref<engine::ui::Label> Level, CostText;
  engine::Ref<StarComponent> Stars;
  engine::Ref<engine::SceneObject> Cost;   // of mana
  engine::Ref<engine::SceneObject> Shine;  // of the best cards
  FIELDS(Component, Frame, Portrait, Race, Class, HeroName, Level, CostText, Stars, Cost, Shine)

 private:
  int64_t m_Uuid = 0;
  int m_Kind = 0;
  bool m_IsGrey = false;
};

}  // namespace game
