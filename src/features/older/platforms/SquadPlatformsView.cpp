#include "features/older/platforms/SquadPlatformsView.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/older/platforms/PurchaseSquadSlotWidget.h"
#include "features/older/platforms/SnappingCameraManipulator.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

// Where one of a squad stands. It tells whether his card can be improved.
class UnitPlatform final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> UpgradeableRoot, EvolvableRoot;
  engine::Ref<engine::ui::Sprite> Portrait;
  FIELDS(Component, UpgradeableRoot, EvolvableRoot, Portrait)

  void SetUnit(const UnitPrototype& unit) {
    Portrait->SetSpriteName(unit.HeadIcon);
    const auto card = PlayerData::Get().Record<UnitInventory>().FindUnit(unit.BaseUnitId());
    const bool canEvolve = card && card->CanEvolve(false);
    EvolvableRoot->SetActive(canEvolve);
    UpgradeableRoot->SetActive(!canEvolve && card && card->CanUpgrade(false));
  }
};

class SquadPlatforms final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Letter;
  engine::Ref<engine::ui::Grid> Units;
  engine::Ref<engine::SceneObject> PlatformTemplate;
  FIELDS(Component, Letter, Units, PlatformTemplate)

  void SetSquad(const PlayerArmy& squad) {
    std::vector<std::string> ids{squad.TowerBaseUnitId, squad.HeroBaseUnitId};
    ids.insert(ids.end(), squad.BaseUnitIds.begin(), squad.BaseUnitIds.end());
    std::erase(ids, "");
    Letter->SetTerm("SQUAD_ID_" + engine::ToText(squad.Index));
    Units->Show(ids, PlatformTemplate,
                [](UnitPlatform& platform, const std::string& id) { platform.SetUnit(game::Units[id]); });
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
  Squads().CurrentPlayerSquadIndex = m_Camera->GetClosestIndex();
  Slot->Init(Squads().CurrentPlayerSquadIndex);
  Left->SetActive(m_Camera->CanScroll(true));
  Right->SetActive(m_Camera->CanScroll(false));
}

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
