/*
 * Runs the bag dialog, whose tabs show own cards, the gallery, splinters, things and gear. SetData
 * and OnTab set m_Tab, and nearly every change goes through ShowAnew, which flags a new list and
 * asks for a refresh. Refresh then switches the widgets for the tab and either lets ShowCards fill
 * the card grid or one of the OnUpdate methods fill the grid of things. Helpers above the dialog
 * fill single cells and decide what a tap opens, and two feature doors lead to a fitting tab.
 */
#include "features/bag/KnapsackDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/GlowEffect.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/bag/BuyKnapsackCountDialog.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/bag/ItemUseDialog.h"
#include "features/gear/EquipHandBookDialog.h"
#include "features/gear/EquipManager.h"
#include "features/heroes/FragmentSynthesisDialog.h"
#include "features/tutorials/TutorialsConditions.h"
#include "features/tutorials/TutorialsManager.h"
#include "model/ChooseBoxData.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

using enum KnapsackButtonType;

namespace {

// Splinters, and how many it takes to call somebody.
class KnapsackUnitFragmentNode final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Item;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Label> CountText;
  FIELDS(Component, Item, Bar, CountText)

  void SetData(const std::shared_ptr<ItemData>& item) {
    // Kept for ItemId, by which the tutorial condition below recognises the cell of its splinter.
    m_Item = item->ConfigId;
    int needed = item->Proto->FragmentsNeeded();
    Item->SetData(*item);
    // CountText shows the number together with the goal, so the cell's own count is blanked.
    Item->Count->SetText("");
    Item->RedPoint->SetActive(item->Count >= needed);
    // Both sides are cast because a division of whole numbers would stay at 0 until the goal is
    // reached. With 30 of 60 the bar is half full and there is no mark; the mark comes at 60.
    Bar->SetValue(static_cast<float>(item->Count) / static_cast<float>(needed));
    CountText->SetText(engine::Format("{0:n0} / {1:n0}", item->Count, needed));
    Item->SetClickCB([id = item->ConfigId](BaseItemCell*) {
      DialogManager::PopDialog<FragmentSynthesisDialog>()->OnInit(id);
    });
  }
  int ItemId() const { return m_Item; }

 private:
  int m_Item = 0;
};

// Switches mark and glow off as well as on, so a cell that was new before loses both when it is
// shown again.
void MarkNew(BaseItemCell& cell, bool isNew) {
  cell.RedPoint->SetActive(isNew);
  auto* glow = cell.Frame->Get<engine::ui::GlowEffect>();
  glow->SetEnabled(isNew);
  if (isNew) glow->Blink(0.9f, 8, 18);
}

void ShowBox(BaseItemCell& cell, const ChooseBoxData& box) {
  cell.SetData(*box.Proto);
  MarkNew(cell, SettingUtil::GetNewGetChooseBox(box.ConfigId));
  cell.SetClickCB([id = box.ConfigId](BaseItemCell*) {
    // A tap is enough to take the mark from a box, even if none is opened afterwards.
    SettingUtil::SetNewGetChooseBox(id, false);
    DialogManager::PopDialog<ItemNumberSelectDialog>()->SetBox(id);
  });
}

// What it is good for, or at least what it is.
void OpenItem(const ItemPrototype& row) {
  constexpr float seconds = 3;
  SettingUtil::SetNewGetItem(row.Type, row.SubType, row.Id, false);
  // The order matters: an item with an open door goes there, even if its kind could also be used
  // by number. One whose door is closed falls through to the number dialog or, failing that, to
  // its description.
  if (ItemUseDialog::IsUsable(row.Id))
    DialogManager::PopDialog<ItemUseDialog>()->OnInit(row.Id);
  else if (ItemNumberSelectDialog::IsUsable(row))
    DialogManager::PopDialog<ItemNumberSelectDialog>()->SetData(row.Id);
  else
    DialogManager::NewDialog<TipDialog>()->ShowTerm(row.DescKey, seconds);
}

void ShowItem(BaseItemCell& cell, const ItemData& item) {
  const ItemPrototype* row = item.Proto;
  cell.SetData(item);
  MarkNew(cell, SettingUtil::GetNewGetItem(row->Type, row->SubType, row->Id));
  // The tap keeps a pointer to the table row and not the item, so the row has to outlive the cell.
  cell.SetClickCB({engine::Nobody, [row](BaseItemCell*) { OpenItem(*row); }});
}

// Presents for first meetings lie in the gallery. A lesson shows the way itself.
const FeatureDoor heroes("Heroes", [] {
  const bool hasGift = RedPointSystem::Holds(RedPointFunctionBranch::HasFirstNewHero);
  DialogManager::PopDialog<KnapsackDialog>()->SetData(hasGift && !TutorialsManager::Running() ? Illustrated
                                                                                              : Knapsack);
});
const FeatureDoor bag("BAG", [] { DialogManager::PopDialog<KnapsackDialog>()->SetData(Item); });

REGISTER(KnapsackUnitFragmentNode)

CONDITION(10004, HasSplinters() && handler.Find<KnapsackUnitFragmentNode>() &&
                     handler.Find<KnapsackUnitFragmentNode>()->ItemId() == Splinter)

}  // namespace

// The tab is that of SetData, which may be called before.
bool KnapsackDialog::DoShow() {
  // Each showing counts as a new list, so old card places and the old scroll position don't carry
  // over.
  ShowAnew();
  return AbstractDialog::DoShow();
}

// Whoever leaves the things has seen what was new among them.
void KnapsackDialog::MarkThingsSeen() {
  // Looks at the tab being left. Only items lose their marks here; boxes keep theirs until they
  // are tapped.
  if (m_Tab != Item) return;
  for (const auto& item : PlayerData::Get().ItemList()) {
    const ItemPrototype& row = *item->Proto;
    if (SettingUtil::GetNewGetItem(row.Type, row.SubType, row.Id))
      SettingUtil::SetNewGetItem(row.Type, row.SubType, row.Id, false);
  }
}

void KnapsackDialog::SetData(KnapsackButtonType tab) {
  m_Tab = tab;
  Tabs->Show(Tabs->Tabs, static_cast<int>(tab));
  ShowAnew();
}

void KnapsackDialog::OnTab(int id) {
  auto tab = static_cast<KnapsackButtonType>(id);
  const Refusal whyNot = tab == Illustrated ? UnLockManager::WhyNotOpen(FunctionType::HANDBOOK)
                         : tab == Equip     ? UnLockManager::WhyNotOpen(FunctionType::EQUIP)
                                            : Refusal();
  // m_Tab hasn't changed yet, so this puts the strip back on the tab whose list is still on view.
  if (whyNot.Tell()) return Tabs->Show(Tabs->Tabs, static_cast<int>(m_Tab));
  // Must come before m_Tab is set: going from Item to Fragment clears the marks, and the other way
  // round it does nothing.
  MarkThingsSeen();
  m_Tab = tab;
  ShowAnew();
}

// The number isn't needed, since the refresh reads the chosen race, show type and sort type from
// their widgets.
void KnapsackDialog::OnChange(int) {
  ShowAnew();
}

void KnapsackDialog::OnAddCurRaceBtnClick() {
  BuyKnapsackCountDialog::Open();
}

void KnapsackDialog::ShowAnew() {
  // Stays set until the next Refresh takes it. A refresh that comes without it, say after a change
  // of data, keeps the order of the cards and the scroll position.
  m_IsNewList = true;
  RefreshSoon();
}

void KnapsackDialog::Refresh() {
  bool hasCards = m_Tab == Knapsack || m_Tab == Illustrated;
  CardBar->SetActive(m_Tab == Knapsack);
  Grown->SetActive(m_Tab == Illustrated);
  Races->Host()->SetActive(hasCards || m_Tab == Equip);
  CardView->Host()->SetActive(hasCards);
  ThingView->Host()->SetActive(!hasCards);
  TypeLabel->SetTerm(TitleTerm());
  const PlayerData& player = PlayerData::Get();
  CountLabel->SetText(engine::Format("{0:n0} / {1:n0}", player.HeroDic().Size(), player.MaxBagCount()));

  // Read and cleared in one step, so only the first refresh after ShowAnew starts the list over.
  const bool isNewList = std::exchange(m_IsNewList, false);
  if (hasCards) return ShowCards(isNewList);
  // Whatever is neither cards, Fragment nor Item is handled as gear here.
  size_t count = m_Tab == Fragment ? OnUpdateFragment() : m_Tab == Item ? OnUpdateItem() : OnUpdateEquip();
  Empty->SetActive(count == 0);
  if (isNewList) ThingView->ReturnToStart();
}

// While the player looks at the list, cards keep their places although they may have risen, or given their
// present: his next tap shall meet the card that he means.
void KnapsackDialog::ShowCards(bool isNewList) {
  HeroCards cards = Cards();
  // Those of the gallery belong to nobody, and there is one of each kind.
  auto identity = [](const auto& card) { return std::pair(card->Uuid, card->UnitProto->IntBaseUnitId); };
  if (!isNewList)
    std::ranges::stable_sort(cards, {}, [&](const auto& card) {
      // Sorts by the place a card had last time. If A, B, C were shown and the fresh order is C,
      // D, A, B, their places are 2, 3, 0, 1 and the result is A, B, C, D. A card not shown before
      // gets the end place, and as the sort is stable, several such cards keep their fresh order.
      return std::ranges::find(m_Shown, identity(card), identity) - m_Shown.begin();
    });
  // Remembered after sorting, so the next refresh compares with what the player really sees.
  m_Shown = cards;
  Empty->SetActive(cards.empty());
  ShowHeroList(*CardGrid, cards, isNewList);
}

HeroCards KnapsackDialog::Cards() const {
  // The choice is cast straight to Race, so the entries of the strip must stand in the order of
  // that enum.
  auto race = static_cast<Race>(Races->Chosen());
  if (m_Tab == Illustrated) return GalleryCards(race);
  return OwnCards(race, static_cast<KnapsackShowType>(ShowTypes->Chosen()),
                  static_cast<KnapsackSortType>(SortTypes->Chosen()));
}

const char* KnapsackDialog::TitleTerm() const {
  // Both lists are indexed by the chosen race and hold six terms, so the choice must lie between 0
  // and 5. Another race needs a term in each list, at the same place.
  constexpr const char* Own[] = {"UI/Knapsack/BagType8", "UI/Knapsack/BagType1", "UI/Knapsack/BagType4",
                                 "UI/Knapsack/BagType3", "UI/Knapsack/BagType2", "UI/Knapsack/BagType5"};
  constexpr const char* All[] = {"UI/Knapsack/BagType7",  "UI/Knapsack/BagType9",  "UI/Knapsack/BagType12",
                                 "UI/Knapsack/BagType11", "UI/Knapsack/BagType10", "UI/Knapsack/BagType13"};
  switch (m_Tab) {
    case Knapsack:
      return Own[Races->Chosen()];
    case Illustrated:
      return All[Races->Chosen()];
    case Fragment:
      return "UI/Knapsack/BagType6";
    case Item:
      return "UI/Knapsack/BagType15";
    default:
      return "UI/Equip";
  }
}

size_t KnapsackDialog::OnUpdateFragment() {
  // Works on a copy of the list, so that erasing and sorting leave the player's own order alone.
  auto pieces = PlayerData::Get().ItemList();
  std::erase_if(pieces, [](const auto& item) { return !item->Proto->IsFragment() || item->Count <= 0; });
  // Largest stock first; equal counts stay in the order of the bag.
  std::ranges::stable_sort(pieces, std::greater(), &ItemData::Count);
  Things->Show(pieces, FragmentTemplate,
               [](KnapsackUnitFragmentNode& cell, const auto& item) { cell.SetData(item); });
  return pieces.size();
}

size_t KnapsackDialog::OnUpdateItem() {
  const PlayerData& player = PlayerData::Get();
  // Boxes first.
  std::vector<std::pair<std::shared_ptr<ChooseBoxData>, std::shared_ptr<ItemData>>> things;
  // In each pair exactly one side is set, and the cell callback below tells a box from an item by
  // that.
  for (auto& box : player.GetAllChooseBoxData()) things.emplace_back(box, nullptr);
  for (auto& item : player.ItemList())
    if (item->Proto->IsThing() && item->Count > 0) things.emplace_back(nullptr, item);

  Things->Show(things, ThingTemplate, [](BaseItemCell& cell, const auto& thing) {
    const auto& [box, item] = thing;
    box ? ShowBox(cell, *box) : ShowItem(cell, *item);
  });
  return things.size();
}

// All gear that there is, at its highest level.
size_t KnapsackDialog::OnUpdateEquip() {
  auto race = static_cast<Race>(Races->Chosen());
  std::vector<EquipData> pieces;
  for (const EquipPrototype& row : EquipDatas) {
    EquipData piece(row.Id, row.MaxLevel, true);
    Race wearer = piece.EquipUnitRace();  // none when all peoples wear it
    // With no race chosen everything passes. With one chosen, its own gear passes together with
    // the pieces that anybody can wear.
    if (race == Race::None || wearer == Race::None || wearer == race) pieces.push_back(piece);
  }
  Things->Show(pieces, EquipTemplate, [](BaseItemCell& cell, const EquipData& piece) {
    cell.SetData(piece);
    // The pieces are built from the table and not from the player's gear, so ownership is asked
    // for each one. Those he lacks are darkened but can still be tapped.
    bool isOwned = PlayerData::Get().GetEquipData(piece.ConfigId) != nullptr;
    cell.Icon->SetColor(isOwned ? engine::Color() : engine::Color(0.4f, 0.4f, 0.4f));
    cell.RedPoint->SetActive(EquipManager::IsEquipCanReceive(piece.ConfigId));
    cell.SetClickCB([id = piece.ConfigId](BaseItemCell*) {
      DialogManager::PopDialog<EquipHandBookDialog>()->InitEquipNode(id);
    });
  });
  return pieces.size();
}

REGISTER(KnapsackDialog)

}  // namespace game
