#pragma once

#include "engine/core/Math.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CrewPicker;
class TollShip;

// The ship that collects the toll, who sits aboard, and what there is so far.
class OnHookRewardMainDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<engine::SceneObject> Map;  // what the ship passes: each round is elsewhere
  engine::Ref<TollShip> Ship;
  engine::Ref<engine::ui::Grid> Crew;
  std::vector<engine::Vector3> Decks;  // where the crew stands on the ship of each level
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::Localizer> ShipName, Room;
  engine::Ref<engine::ui::Grid> Benches;
  engine::Ref<engine::SceneObject> HeadTemplate, BenchTemplate, Upgrade;

  engine::Ref<CrewPicker> Picker;              // one side of the board
  engine::Ref<engine::SceneObject> RoundSide;  // the other side
  engine::Ref<engine::Localizer> Title, Hours, GoldRate, DiamondRate, FindRate;
  engine::Ref<engine::ui::ProgressBar> Hold;
  engine::Ref<engine::ui::Label> Gold, Diamonds, Finds;
  engine::Ref<engine::ui::Grid> Conditions;
  engine::Ref<engine::SceneObject> ConditionTemplate, LastRound;
  engine::Ref<engine::ui::Button> NextRound, Claim;
  FIELDS(AbstractDialog, Map, Ship, Crew, Decks, Level, ShipName, Room, Benches, HeadTemplate, BenchTemplate,
         Upgrade, Picker, RoundSide, Title, Hours, GoldRate, DiamondRate, FindRate, Hold, Gold, Diamonds,
         Finds, Conditions, ConditionTemplate, LastRound, NextRound, Claim)

  void OnDetails();
  void OnUpgrade();
  void OnClaim();
  void OnNextChapter();
  METHODS(AbstractDialog, OnDetails, OnUpgrade, OnClaim, OnNextChapter)

  void OnFormationConsumeUnitClick(int bench);
  void ShowRoundSide();

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  void OnSetShipInfo();
  void OnSetChapterInfo();
  void ShowRates();
  void ShowHold();
  void ShowLookOfShip();
  // The old one sails away, and the new one comes.
  engine::Routine ChangeShip();

  int m_ShownLevel = 0;  // of the ship
  int m_Bench = -1;      // for which somebody is looked for
};

}  // namespace game
