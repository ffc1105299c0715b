/*
 * Turns the event that a resource is missing into a dialog with the title, text and icon for it.
 * OutOfXNotices listens from the start and opens the dialog; Init then shows either the energy
 * refill or the way to the shop. The refill works on the cards of the present squad.
 */
#include "features/older/notices/OutOfXDialog.h"

#include "data/GameConfig.h"
#include "data/ResourceType.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/OlderPrice.h"
#include "foundation/EventManager.h"
#include "foundation/Managers.h"
#include "foundation/Singleton.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/PlayerSquads.h"
#include "model/UnitInventory.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

namespace {

// Shown in the dialog and asked again at the press, so both go by the same settings. A currency
// name that ResourceType doesn't have counts as gems.
Price RefillPrice() {
  const GameConfig& settings = GameConfig::Get();
  const auto currency = engine::FindEnum<ResourceType>(settings.EnergyRefillCostType);
  return OlderPrice(currency.value_or(ResourceType::gem), settings.EnergyRefillCost);
}

// Opens the dialog, one for each resource, whenever one of the older purses lacks something.
class OutOfXNotices final : public Singleton<OutOfXNotices> {
 public:
  void OnStart() override { EventManager::AddListener<&OutOfXNotices::OnResourcesRequired>(this); }

 private:
  void OnResourcesRequired(const PlayerResourceRequiredEvent& missing) {
    // The name is part of the id: gems have "oox_gem" and energy "oox_energy", so one doesn't take
    // the other's place.
    DialogManager::ForceDialog<OutOfXDialog>("oox_" + engine::NameOf(missing.Type))
        ->Init(missing.Type, missing.Amount);
  }
};
MANAGER(OutOfXNotices)

}  // namespace

void OutOfXDialog::Init(ResourceType type, int missingAmount) {
  // The text keys end in the name in capitals: energy reads UI_OUT_OF_X_TITLE_ENERGY. A new
  // resource needs a title and a body under such keys.
  const std::string name = engine::ToUpper(std::string(engine::NameOf(type)));
  I18NManager::SetToken("need", engine::ToText(missingAmount, "N0"));
  TitleLabel->SetText(GameManager::GetText("UI_OUT_OF_X_TITLE_" + name));
  BodyLabel->SetText(GameManager::GetText("UI_OUT_OF_X_BODY_" + name));
  Icon->SetSpriteName(OlderPrice(type, missingAmount).Icon());
  EnergyRoot->SetActive(type == ResourceType::energy);
  StoreRoot->SetActive(type != ResourceType::energy);
  EnergyRefillCost->SetData(RefillPrice());
}

void OutOfXDialog::GoToStore() {
  DestroyDialog();
  FeatureDoor::Enter("SHOP");
}

// The present squad has slept well.
void OutOfXDialog::BuyEnergyRefill() {
  if (RefillPrice().WhyNotPay().Tell()) return;
  const auto squad = PlayerData::Get().Record<PlayerSquads>().CurrentPlayerSquad();
  // Fatigue is kept by each card, so all cards are gone through and those of the squad reset.
  // Without a present squad none is.
  for (const auto& [unit, card] : PlayerData::Get().Record<UnitInventory>().Inventory())
    if (squad && squad->ContainsUnit(*card->Prototype())) card->ResetFatigue();
  DestroyDialog();
}

REGISTER(OutOfXDialog)

}  // namespace game
