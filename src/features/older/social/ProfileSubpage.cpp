/*
 * Draws the page with the player's level, victories, gate and squads. Nothing is kept between
 * calls: Refresh reads everything from PlayerData and its records and writes it straight into the
 * widgets. Each squad becomes a SquadPreview, which in turn fills one HeroIconItem for each
 * member. The classes stand in an unnamed namespace, so code elsewhere can't name them.
 */
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widgets.h"
#include "features/oldmaps/MapTracking.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/Refreshed.h"
#include "ui/ToolTipHandler.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

class SquadPreview final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Letter;
  engine::Ref<engine::ui::Grid> Cards;
  engine::Ref<engine::SceneObject> CardTemplate;
  FIELDS(Component, Letter, Cards, CardTemplate)

  void Init(const FormationData& squad) {
    // Squad 2 asks for the term SQUAD_ID_2, so a new squad id needs a term of that form.
    Letter->SetTerm("SQUAD_ID_" + engine::ToText(squad.FormationId()));
    Cards->Show(squad.AllMembers(), CardTemplate,
                [](HeroIconItem& item, const auto& card) { item.SetData(*card); });
  }
};

// How far the player has come, and who fights for him.
class ProfileSubpage final : public Refreshed {
 public:
  engine::Ref<engine::ui::Sprite> Emblem;  // of his hero's people
  engine::Ref<engine::ui::Label> NameLabel, LevelLabel, XPLabel, TotalWinLabel, GateNumberLabel;
  engine::Ref<engine::ui::ProgressBar> XPSlider;
  engine::Ref<engine::ui::Grid> Squads;
  engine::Ref<engine::SceneObject> SquadTemplate;
  FIELDS(Refreshed, Emblem, NameLabel, LevelLabel, XPLabel, TotalWinLabel, GateNumberLabel, XPSlider, Squads,
         SquadTemplate)

  void ShowOptionPage() { FeatureDoor::Enter("Settings"); }
  METHODS(Refreshed, ShowOptionPage)

  void Refresh() override {
    PlayerData& player = PlayerData::Get();
    NameLabel->SetText(player.Nickname());
    LevelLabel->SetText(engine::ToText(player.PlayerLevel()));
    XPSlider->SetValue(player.PlayerLevelProgress());
    // The second number is asked for the level he has now, so it changes when he rises.
    XPLabel->SetText(engine::Format("{0:N0} / {1:N0}", player.PlayerExp(),
                                    PlayerData::GetXPToLevelAt(player.PlayerLevel())));
    TotalWinLabel->SetText(engine::ToText(
        player.Record<PlayerHistoryTracking>().GetTrackedInfo(TrackedInfoKey::TotalBattleWon), "N0"));
    const GateSave* gate = player.Record<MapTracking>().CurrentGate();
    // Without a current gate the label shows 1.
    GateNumberLabel->SetText(engine::ToText(gate ? gate->Number : 1));
    // The emblem follows the squad under key 1. That squad may be missing or may have no hero;
    // both end as a null hero, which hides the emblem.
    const auto squad = player.Formation().ValueOr(1, nullptr);
    const auto hero = squad ? squad->Hero() : nullptr;
    Emblem->Host()->SetActive(hero != nullptr);
    if (hero) {
      Emblem->SetSpriteName(hero->UnitProto->RaceIcon());
      // The handler has to sit on the same object as the emblem. It is given the key of a text,
      // not the text.
      Emblem->Get<ToolTipHandler>()->ToolTipKeyText = UIUtils::GetTermByRace(hero->UnitProto->Race);
    }
    // An entry pairs a key with a pointer to its squad, which must not be null here.
    Squads->Show(player.Formation(), SquadTemplate,
                 [](SquadPreview& preview, const auto& squad) { preview.Init(*squad.second); });
  }
};

REGISTER(SquadPreview)
REGISTER(ProfileSubpage)

}  // namespace

}  // namespace game
