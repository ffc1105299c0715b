#pragma once

#include <memory>

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "model/Refusal.h"
#include "ui/Refreshed.h"

namespace game {

class TollHero;
class UILoopTitleGrid;
struct HeroData;

// Heroes who could sit on a bench of the toll's ship, and what they would bring.
class CrewPicker final : public Refreshed {
 public:
  using Hero = std::shared_ptr<HeroData>;

  void Open(int bench);
  void OnClickUnitNode(const Hero& hero);

  engine::Ref<UILoopTitleGrid> Heroes;
  engine::Ref<engine::SceneObject> Empty, Details;
  engine::Ref<TollHero> Picked;
  engine::Ref<engine::Localizer> PickedName;
  engine::Ref<engine::ui::Label> Bonus;
  engine::Ref<engine::ui::Button> Place;
  FIELDS(Refreshed, Heroes, Empty, Details, Picked, PickedName, Bonus, Place)

  void OnPlace();
  void OnNotNow();
  METHODS(Refreshed, OnPlace, OnNotNow)

  void Refresh() override;

 private:
  int64_t WhoSitsHere() const;  // 0 for nobody
  Refusal WhyNotPlace() const;

  int m_Bench = 0;
  Hero m_Picked;
};

}  // namespace game
