#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct SocialRewardPrototype;

// How many social points the player has on his way to the next chest.
class SocialPointsWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> Claim;  // in place of the bar, once he has reached it
  FIELDS(Component, Count, Bar, Claim)

  // Counts up from what he had to what he has.
  void Show(int before, int points);

  void BTN_ClaimReward();
  METHODS(Component, BTN_ClaimReward)

 private:
  engine::Routine CountUp(int before, int points);
  void ShowPoints(float points);

  const SocialRewardPrototype* m_Next = nullptr;  // none after the last one
  std::vector<std::string> m_Claimed;
};

}  // namespace game
