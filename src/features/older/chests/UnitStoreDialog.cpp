/*
 * Lists the player's chests in the store and lets him open one by a tap. Refresh hands each cell a
 * pointer to a ChestEntry in the GachaTracking record; the cell reads chest and price from it, and
 * a purchase writes back into that same entry. The two other components work on their own: one
 * explains the gem tower, the other shows what an advert would bring. The dialog refuses to show
 * while the config has the gacha switched off.
 */
#include "features/older/chests/UnitStoreDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/older/chests/ChestDisplay.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/chests/GachaTracking.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "features/older/notices/InfoDialog.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class StoreChestEntryTemplate final : public engine::Component {
 public:
  engine::Ref<ChestDisplay> Chest;
  engine::Ref<CostCell> Price;
  FIELDS(Component, Chest, Price)

  void Init(ChestEntry& entry) {
    // Points into the record's own Chests, so a cell is good only as long as the entries stay
    // where they are.
    m_Entry = &entry;
    Chest->Init(*entry.Chest);
    Price->SetData(entry.Price());
  }

  // Both refusals come before the first change, so a refused tap leaves entry and record as they
  // were.
  void OnPurchase() {
    if (m_Entry->Price().WhyNotPay().Tell()) return;
    const ChestPrototype& chest = *m_Entry->Chest;
    // A trial draw: only whether it is empty counts, and what it drew is dropped. CreateChest gets
    // the prototype, not this result.
    if (chest.GenerateRewardInfo(PlayerData::Get().PlayerLevel()).empty())
      return TipDialog::Refuse("UI_ERROR_NO_UNITS_TO_BUY");
    ++m_Entry->CostIndex;
    PlayerData::Get().Record<GachaTracking>().HadBoughtRecently = true;
    DialogManager::ForceDialog<RewardChestOpenDialog>()->CreateChest(chest);
  }
  METHODS(Component, OnPurchase)

 private:
  ChestEntry* m_Entry = nullptr;  // the player's
};

// Diamonds every day, for as long as they are paid for. Nobody sells it; but what it is, everybody may ask.
class GemTowerTemplate final : public engine::Component {
 public:
  void InfoButtonOnTap() {
    auto info = DialogManager::PopDialog<InfoDialog>();
    info->Init(GameManager::GetText("UI_GEMTOWER_INFO"));
    info->ShowOkButton();
  }
  METHODS(Component, InfoButtonOnTap)
};

ENUM(VideoReward, Gold, Stamina);

// What an advert would bring. No advert is offered for it.
class StoreVideoComponent final : public engine::Component {
 public:
  VideoReward RewardType = VideoReward::Gold;
  engine::Ref<engine::SceneObject> GoldNode, EnergyNode;
  engine::Ref<engine::ui::Label> RewardLabel;
  FIELDS(Component, RewardType, GoldNode, EnergyNode, RewardLabel)

  void OnStart() override {
    const bool isGold = RewardType == VideoReward::Gold;
    GoldNode->SetActive(isGold);
    EnergyNode->SetActive(!isGold);
    // Set before the text is fetched, so that the token is there for it.
    I18NManager::SetToken("amount", "?");
    RewardLabel->SetText(GameManager::GetText(isGold ? "IAP_RSRC_GOLD" : "IAP_RSRC_ENERGY"));
  }

  void PlayVideo() { TipDialog::Refuse("UI_ERROR_FEATURE_UNAVAILABLE"); }
  METHODS(Component, PlayVideo)
};

REGISTER(StoreChestEntryTemplate)
REGISTER(GemTowerTemplate)
REGISTER(StoreVideoComponent)

}  // namespace

// The chests first, whenever they came.
void UnitStoreDialog::OnCreate() {
  // Within the dialog the bare name means its field, the template object; game:: reaches the
  // component's class.
  auto isChest = [](const engine::SceneObject* cell) { return cell->Find<game::StoreChestEntryTemplate>(); };
  // Two chests, or two other cells, count as equal here; only a chest against another cell
  // decides.
  GachaChestGrid->Comparison = {engine::Nobody, [=](engine::SceneObject* a, engine::SceneObject* b) {
                                  return isChest(a) && !isChest(b);
                                }};
}

// The check comes before OnVisited, so a store that is switched off doesn't count as visited.
bool UnitStoreDialog::DoShow() {
  if (!GameConfig::Get().Gacha.Enabled) return false;
  PlayerData::Get().Record<GachaTracking>().OnVisited();
  GachaChestGrid->Host()->SetLocalScale(engine::Vector3(GameConfig::Get().Gacha.ChestVisualScale));
  View->ReturnToStart();
  return AbstractDialog::DoShow();
}

void UnitStoreDialog::Refresh() {
  auto& tracking = PlayerData::Get().Record<GachaTracking>();
  // Pointers are sorted, not the entries, so the record keeps its order and the cells change the
  // originals. Equal Order keeps the record's order: 2, 1, 2 gives the second, the first, the
  // third.
  std::vector<ChestEntry*> entries;
  for (ChestEntry& entry : tracking.Chests) entries.push_back(&entry);
  std::ranges::stable_sort(entries, {}, [](const ChestEntry* entry) { return entry->Chest->Order; });
  GachaChestGrid->Show(entries, StoreChestEntryTemplate,
                       [](game::StoreChestEntryTemplate& cell, ChestEntry* entry) { cell.Init(*entry); });
}

REGISTER(UnitStoreDialog)

}  // namespace game
