#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

enum class Race : int;
struct HeroData;

// Stars for everybody of a people who needs only one helper, and has him.
class OneKeyUpgradeStarDialog final : public AbstractDialog {
 public:
  void OnInit(Race race);

  struct Pair {
    std::shared_ptr<HeroData> Raised, Helper;
    int Place;  // of the helper
  };
  // The best cards choose first.
  static std::vector<Pair> FindPairs(Race race);

  engine::Ref<engine::ui::Grid> Pairs;
  engine::Ref<engine::SceneObject> PairTemplate, Empty;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Button> StarUpButton;
  FIELDS(AbstractDialog, Pairs, PairTemplate, Empty, View, StarUpButton)

  void OnOneKeyUpgradeBtnClick();
  METHODS(AbstractDialog, OnOneKeyUpgradeBtnClick)

 private:
  std::vector<Pair> m_Pairs;
  Race m_Race{};
};

}  // namespace game
