#include "features/older/chests/UnitStoreDialog.h"

#include "battle/sim/UnitEnums.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/RacePrototype.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/chests/GachaTracking.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "model/PlayerData.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// Of the filter for its first cards: "!+" and the like are no part of the value.
std::string FirstValue(const ChestPrototype& chest, std::string_view wanted) {
  for (const auto& [key, values] : chest.Args.front())
    if (engine::ToLower(key) == wanted && !values.empty())
      return values.front().substr(std::min(values.front().find_first_not_of("!+"), values.front().size()));
  return "";
}

// "all of one people: Orc"
std::string GetChestTypeDesc(const ChestPrototype& chest) {
  if (auto race = engine::FindEnum<Race>(FirstValue(chest, "race"))) {
    I18NManager::SetToken("race", engine::Language::Text(Races[*race].LocKeySingular));
    return GameManager::GetText("UI_CHEST_DESC_RACE_EXCLUSIVE");
  }
  const std::string quality = FirstValue(chest, "quality");
  if (quality.empty()) return GameManager::GetText("UI_CARDSHOP_TYPE_RANDOM");
  I18NManager::SetToken("qlty", GameManager::GetText("UNITQUALITY_" + engine::ToUpper(quality)));
  return GameManager::GetText("UI_CHEST_DESC_QUALITY_GUARANTEE");
}

// "10 to 40 cards, from anywhere": in tens, the lower end rounded down and the upper one up.
std::string GetChestFullDescription(const ChestPrototype& chest) {
  const int more = engine::RoundToInt(chest.IncrUnits * static_cast<float>(PlayerData::Get().PlayerLevel()));
  const int fewest = chest.MinUnits + more, most = chest.MaxUnits + more;
  if (fewest == 0 && most == 0) return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_NOCARD");
  I18NManager::SetToken("type", GetChestTypeDesc(chest));
  if (fewest == most) {
    I18NManager::SetToken("value", engine::Format("{0:N0}+", fewest / 10 * 10));
    return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_CARDS");
  }
  I18NManager::SetToken("min", engine::Format("{0:N0}", fewest / 10 * 10));
  I18NManager::SetToken("max", engine::Format("{0:N0}", (most + 9) / 10 * 10));
  return GameManager::GetText("UI_CARDSHOP_DESCRIPTION_CARDRANGE");
}

class StoreChestEntryTemplate final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Frame, ChestNode;
  engine::Ref<engine::Localizer> RibbonTitle;
  engine::Ref<engine::ui::Label> DescriptionLabel;
  engine::Ref<CostCell> Price;
  FIELDS(Component, Frame, ChestNode, RibbonTitle, DescriptionLabel, Price)

  void Init(ChestEntry& entry) {
    m_Entry = &entry;
    const ChestPrototype& chest = *entry.Chest;
    auto isTagged = [&](const char* tag) { return StringUtils::AnyMatching(chest.Tags, tag, false); };
    Frame->SetSpriteName(BaseItemCell::FrameOf(isTagged("huge") ? 3 : isTagged("big") ? 2 : 1));
    ChestNode->SetSpriteName(chest.Template);
    RibbonTitle->SetTerm(chest.LocKey);
    DescriptionLabel->SetText(GetChestFullDescription(chest));
    Price->SetData(entry.Price());
  }

  void OnPurchase() {
    if (!m_Entry->Price().CanPay(WhenShort::Tell)) return;
    const ChestPrototype& chest = *m_Entry->Chest;
    if (chest.GenerateRewardInfo(PlayerData::Get().PlayerLevel()).empty())
      return TipDialog::Refuse("UI_ERROR_NO_UNITS_TO_BUY");
    ++m_Entry->CostIndex;
    DialogManager::ForceDialog<RewardChestOpenDialog>()->CreateChest(chest);
  }
  METHODS(Component, OnPurchase)

 private:
  ChestEntry* m_Entry = nullptr;  // the player's
};

REGISTER(StoreChestEntryTemplate)

}  // namespace

void UnitStoreDialog::Refresh() {
  auto& tracking = PlayerData::Get().Record<GachaTracking>();
  tracking.Validate();
  std::vector<ChestEntry*> entries;
  for (ChestEntry& entry : tracking.Chests) entries.push_back(&entry);
  std::ranges::stable_sort(entries, {}, [](const ChestEntry* entry) { return entry->Chest->Order; });
  GachaChestGrid->Show(entries, StoreChestEntryTemplate,
                       [](game::StoreChestEntryTemplate& cell, ChestEntry* entry) { cell.Init(*entry); });
}

REGISTER(UnitStoreDialog)

}  // namespace game
