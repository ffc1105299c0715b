/*
 * Builds the lobby with a platform for each squad member and ties the camera to the current squad.
 * Activate creates the lobby and finds its camera, and Refresh fills the grid of squads. From then
 * on the camera leads: OnUpdate writes the squad nearest to it into the player's record and passes
 * it on to the slot widget and the dots. Buttons and dots therefore only send the camera
 * somewhere.
 */
#include "features/older/platforms/SquadPlatformsView.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/album/UnitDetailsDialog.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "features/older/platforms/SnappingCameraManipulator.h"
#include "features/older/platforms/SquadDotsGrid.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "ui/DialogManager.h"
#include "ui/ToolTipHandler.h"

namespace game {

namespace {

// Goes through the base unit, so all ids with the same base find the same card. The result can be
// null, and the callers check for that.
std::shared_ptr<UnitInventoryItem> CardOf(const std::string& unitId) {
  return PlayerData::Get().Record<UnitInventory>().FindUnit(Units[unitId].BaseUnitId());
}

// Where one of a squad stands. It tells whether his card can be improved; a tap opens the card, and a finger
// that rests on him learns who he is.
class UnitPlatform final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> UpgradeableRoot, EvolvableRoot;
  engine::Ref<engine::ui::Sprite> Portrait;
  FIELDS(Component, UpgradeableRoot, EvolvableRoot, Portrait)

  void SetUnit(const std::string& id, const std::vector<std::string>& squad) {
    const UnitPrototype& unit = Units[id];
    m_Id = id;
    m_Squad = squad;
    // The platform's object needs a ToolTipHandler beside this component.
    auto* tip = Get<ToolTipHandler>();
    tip->ToolTipKeyTitle = unit.LocKey;
    tip->ToolTipKeyText = unit.UnitDescription;
    Portrait->SetSpriteName(unit.HeadIcon);
    const auto card = CardOf(id);
    const bool canEvolve = card && card->CanEvolve(false);
    EvolvableRoot->SetActive(canEvolve);
    // Evolving goes first, so at most one of the two signs is on; without a card both are off.
    UpgradeableRoot->SetActive(!canEvolve && card && card->CanUpgrade(false));
  }

  void OnClick() {
    const auto card = CardOf(m_Id);
    // Locked cards, and units the player has no card of, don't react to a tap.
    if (DialogManager::CurrentDialog() || !card || card->CardLocked || card->StarLocked) return;
    // The dialog gets the tapped card and those of the whole squad, in the squad's order; members
    // without a card are left out.
    std::vector<std::shared_ptr<UnitInventoryItem>> cards;
    for (const std::string& id : m_Squad)
      if (auto other = CardOf(id)) cards.push_back(other);
    DialogManager::PopDialog<UnitDetailsDialog>()->Init(card, cards);
  }
  // The finger moves the camera, and him with it: that is no tap.
  void OnDrag(engine::Vector2) { Get<ToolTipHandler>()->DestroyToolTip(); }
  METHODS(Component, OnClick, OnDrag)

 private:
  std::string m_Id;
  std::vector<std::string> m_Squad;  // all of them
};

class SquadPlatforms final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Letter;
  // Inside this class the name hides the table Units that the code above reads.
  engine::Ref<engine::ui::Grid> Units;
  engine::Ref<engine::SceneObject> PlatformTemplate;
  FIELDS(Component, Letter, Units, PlatformTemplate)

  void SetSquad(const PlayerArmy& squad) {
    // Tower and hero come first, then the others.
    std::vector<std::string> ids{squad.TowerBaseUnitId, squad.HeroBaseUnitId};
    ids.insert(ids.end(), squad.BaseUnitIds.begin(), squad.BaseUnitIds.end());
    // An unfilled place has an empty id. It must go before the grid is shown, or it would get a
    // platform and be looked up as a unit.
    std::erase(ids, "");
    Letter->SetTerm("SQUAD_ID_" + engine::ToText(squad.Index));
    Units->Show(ids, PlatformTemplate,
                [&](UnitPlatform& platform, const std::string& id) { platform.SetUnit(id, ids); });
  }
};

REGISTER(UnitPlatform)
REGISTER(SquadPlatforms)

PlayerSquads& Squads() {
  return PlayerData::Get().Record<PlayerSquads>();
}

}  // namespace

void SquadPlatformsView::Activate(AbstractGameState*) {
  m_Lobby = engine::Instantiate("Older/Lobby");
  m_Camera = m_Lobby->FindInTree<SnappingCameraManipulator>();
  // Comes before SnapTo, which would otherwise clamp to the old MaxIndex of 0. Without any squad
  // the count less one would be -1, and the camera needs 0 at least.
  m_Camera->MaxIndex = std::max(PlayerSquads::SquadCount() - 1, 0);
  m_Camera->SnapTo(Squads().CurrentPlayerSquadIndex);
  EventManager::AddListener<&SquadPlatformsView::RecenterArmy>(this);
}

void SquadPlatformsView::Cleanup(AbstractGameState*) {
  Destroy(m_Lobby);
}

void SquadPlatformsView::Refresh() {
  if (!m_Lobby) return;
  std::vector<std::shared_ptr<PlayerArmy>> squads;
  for (int i = 0; i < PlayerSquads::SquadCount(); ++i) squads.push_back(PlayerSquads::GetSquad(i));
  m_Lobby->Find("World/Squads")
      ->Get<engine::ui::Grid>()
      ->Show(squads, SquadTemplate,
             [](SquadPlatforms& platforms, const auto& squad) { platforms.SetSquad(*squad); });
}

void SquadPlatformsView::OnUpdate() {
  const int squad = m_Camera->GetClosestIndex();
  // The dots are refreshed only when the camera has come nearer to another squad.
  if (std::exchange(Squads().CurrentPlayerSquadIndex, squad) != squad) Dots->RefreshSoon();
  Slot->Init(squad);
  // CanScroll looks at the place the camera is heading for, so a button goes as soon as the way to
  // the last place begins.
  Left->SetActive(m_Camera->CanScroll(true));
  Right->SetActive(m_Camera->CanScroll(false));
}

// Scroll counts from the target and not from where the camera is, so two quick taps go two places.
void SquadPlatformsView::OnLeft() {
  m_Camera->Scroll(true);
}

void SquadPlatformsView::OnRight() {
  m_Camera->Scroll(false);
}

void SquadPlatformsView::RecenterArmy(const CurrentArmySwitchedEvent& event) {
  m_Camera->SnapTo(event.ArmyIndex);
}

REGISTER(SquadPlatformsState)
REGISTER(SquadPlatformsView)

}  // namespace game
