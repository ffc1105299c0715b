#include "features/bag/KnapsackDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/bag/BuyKnapsackCountDialog.h"
#include "features/bag/FragmentSynthesisDialog.h"
#include "features/bag/ItemNumberSelectDialog.h"
#include "features/bag/ItemUseDialog.h"
#include "features/campaign/MainStageManager.h"
#include "features/gear/EquipHandBookDialog.h"
#include "features/gear/EquipManager.h"
#include "features/gear/EquipPrototype.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/UnitCardPrototype.h"
#include "features/tutorials/TutorialsConditions.h"
#include "model/ChooseBoxData.h"
#include "model/EquipData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

using enum KnapsackButtonType;

namespace {

bool IsOwned(const UnitPrototype& unit) {
  return std::ranges::count(PlayerData::Get().HasHeroIdList(), unit.IntBaseUnitId) > 0;
}

// Whom nobody has met yet can't be looked at.
bool IsReachable(const HeroData& card) {
  return !card.IsTemp() || IsOwned(*card.UnitProto) ||
         UnLockManager::IsStageUnlock(card.UnitProto->UnlockStage);
}

// A card in the bag, or one that the player may get some day.
class KnapsackDialogUnitNode final : public LoopGridBaseItem<std::shared_ptr<HeroData>> {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Padlock, RedPoint, Shade, Unknown;
  engine::Ref<engine::Localizer> UnlockText;
  FIELDS(Component, Card, Padlock, RedPoint, Shade, Unknown, UnlockText)

  void FillItem(const std::vector<std::shared_ptr<HeroData>>& datas, int index) override {
    m_Card = datas[index];
    const UnitPrototype& unit = *m_Card->UnitProto;
    Card->SetData(*m_Card);
    Padlock->SetActive(m_Card->IsLock);
    RedPoint->SetActive(HasNews());
    Shade->SetActive(m_Card->IsTemp() && !IsOwned(unit));
    bool isKnown = IsReachable(*m_Card);
    Unknown->SetActive(!isKnown);
    const std::vector<int>& stage = unit.UnlockStage;
    if (isKnown || stage.size() < 3) return;
    UnlockText->SetParameter("Level",
                             MainStageManager::StageName({BattleType::Story, stage[0], stage[1], stage[2]}));
  }

  void OnClick() {
    if (!IsReachable(*m_Card)) return;
    RedPoint->SetActive(false);
    Host()->FindInParents<KnapsackDialog>()->OnClickHeroData(m_Card);
  }
  METHODS(Component, OnClick)

 private:
  bool HasNews() const {
    if (m_Card->IsTemp()) return KnapsackUnitDetailsDialog::HasGift(*m_Card);
    bool isInSquad = PlayerData::Get().GetSquadIndex(m_Card->Uuid) > 0;
    return (isInSquad && LevelUp::IsNews(*m_Card)) || EquipManager::UnitCanActiveEquip(*m_Card);
  }

  std::shared_ptr<HeroData> m_Card;
};

// Splinters, and how many it takes to call somebody.
class KnapsackUnitFragmentNode final : public engine::Component {
 public:
  engine::Ref<BaseItemCell> Item;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Label> CountText;
  FIELDS(Component, Item, Bar, CountText)

  void SetData(const std::shared_ptr<ItemData>& item) {
    m_Item = item->ConfigId;
    int needed = item->Proto->FragmentsNeeded();
    Item->SetData(*item);
    Item->Count->SetText("");
    Item->RedPoint->SetActive(item->Count >= needed);
    Bar->SetValue(static_cast<float>(item->Count) / static_cast<float>(needed));
    CountText->SetText(engine::Format("{0} / {1}", item->Count, needed));
    Item->SetClickCB([id = item->ConfigId](BaseItemCell*) {
      DialogManager::PopDialog<FragmentSynthesisDialog>()->OnInit(id);
    });
  }
  int ItemId() const { return m_Item; }

 private:
  int m_Item = 0;
};

const FeatureDoor heroes("Heroes", [] { DialogManager::PopDialog<KnapsackDialog>()->SetData(Knapsack); });
const FeatureDoor bag("BAG", [] { DialogManager::PopDialog<KnapsackDialog>()->SetData(Item); });

REGISTER(KnapsackDialogUnitNode)
REGISTER(KnapsackUnitFragmentNode)

CONDITION(10004, HasSplinters() && handler.Get<KnapsackUnitFragmentNode>()->ItemId() == Splinter)

auto OrderOf(KnapsackSortType order) {
  return [order](const std::shared_ptr<HeroData>& card) {
    const UnitPrototype& unit = *card->UnitProto;
    int key = order == KnapsackSortType::Cost   ? unit.BaseSpawnCost
              : order == KnapsackSortType::Star ? card->Star
                                                : card->Level;
    return std::pair(-key, unit.Sort);
  };
}

// How many stars the gallery shows a kind with, when the player's best card has so many.
int OnGetShowValueByIndexAndQuality(int bestStar, int quality) {
  constexpr int firstRow = 84;
  const auto& stars = SystemDatas[firstRow + quality].Para;
  return stars.empty() ? 1 : stars[std::clamp<size_t>(bestStar, 1, stars.size()) - 1];
}

}  // namespace

// --- What there is ---

KnapsackDialog::Cards KnapsackDialog::LoadKnapsackHeroData() const {
  auto race = static_cast<Race>(Races->Chosen());
  auto kind = static_cast<KnapsackShowType>(ShowTypes->Chosen());
  const PlayerData& player = PlayerData::Get();
  Cards cards = player.HeroDic().Values();
  std::erase_if(cards, [&](const auto& card) {
    bool isOfKind = kind == KnapsackShowType::All || (kind == KnapsackShowType::Tower && card->IsTower()) ||
                    (kind == KnapsackShowType::Hero && card->IsHero()) ||
                    (kind == KnapsackShowType::Unit && card->IsSolider());
    return !isOfKind || (race != Race::None && card->UnitProto->Race != race);
  });
  std::ranges::stable_sort(cards, {}, OrderOf(static_cast<KnapsackSortType>(SortTypes->Chosen())));
  std::ranges::stable_partition(cards,
                                [&](const auto& card) { return player.GetSquadIndex(card->Uuid) > 0; });
  return cards;
}

KnapsackDialog::Cards KnapsackDialog::LoadGalleryUnits() const {
  auto race = static_cast<Race>(Races->Chosen());
  const PlayerData& player = PlayerData::Get();
  int bestStar = 1;
  for (const auto& [uuid, card] : player.HeroDic()) bestStar = std::max(bestStar, card->Star);
  constexpr int collectable = 1, knownLevel = 100;
  auto units = Units.FindAll([&](const UnitPrototype& unit) {
    return unit.IndexShowType == collectable && (race == Race::None || unit.Race == race) &&
           unit.Rarity == OnGetShowValueByIndexAndQuality(bestStar, unit.Quality);
  });
  std::ranges::stable_sort(units, {}, &UnitPrototype::Sort);
  Cards cards;
  for (const UnitPrototype* unit : units) {
    int level = player.PlayerLevel() < knownLevel ? std::min(unit->MaxLevel, knownLevel) : unit->MaxLevel;
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = unit->BaseUnitId(), .Level = level, .Star = unit->Rarity}));
  }
  return cards;
}

// --- What is shown ---

// Whoever opens it may choose a tab first.
bool KnapsackDialog::DoShow() {
  ShowAnew();
  return AbstractDialog::DoShow();
}

void KnapsackDialog::SetData(KnapsackButtonType tab) {
  m_Tab = tab;
  Tabs->Show(Tabs->Tabs, static_cast<int>(tab));
  ShowAnew();
}

void KnapsackDialog::OnTab(int id) {
  auto tab = static_cast<KnapsackButtonType>(id);
  constexpr bool tellsWhy = true;
  bool isOpen = tab == Illustrated ? UnLockManager::IsFunctionOpen(FunctionType::HANDBOOK, tellsWhy)
                : tab == Equip     ? UnLockManager::IsFunctionOpen(FunctionType::EQUIP, tellsWhy)
                                   : true;
  if (!isOpen) return Tabs->Show(Tabs->Tabs, static_cast<int>(m_Tab));
  m_Tab = tab;
  ShowAnew();
}

void KnapsackDialog::OnChange(int) {
  ShowAnew();
}

void KnapsackDialog::OnAddCurRaceBtnClick() {
  BuyKnapsackCountDialog::Open();
}

void KnapsackDialog::ShowAnew() {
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
  CountLabel->SetText(engine::Format("{0} / {1}", player.HeroDic().Size(), player.MaxBagCount()));

  if (hasCards) return ShowCards(m_Tab == Knapsack ? LoadKnapsackHeroData() : LoadGalleryUnits());
  size_t count = m_Tab == Fragment ? OnUpdateFragment() : m_Tab == Item ? OnUpdateItem() : OnUpdateEquip();
  Empty->SetActive(count == 0);
  if (std::exchange(m_IsNewList, false)) ThingView->ReturnToStart();
}

void KnapsackDialog::ShowCards(Cards cards) {
  m_Cards = std::move(cards);
  Empty->SetActive(m_Cards.empty());
  if (std::exchange(m_IsNewList, false))
    CardGrid->CreateScrollView<KnapsackDialogUnitNode>(m_Cards);
  else
    CardGrid->RefreshData<KnapsackDialogUnitNode>(m_Cards);
}

const char* KnapsackDialog::TitleTerm() const {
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
  auto pieces = PlayerData::Get().ItemList();
  std::erase_if(pieces, [](const auto& item) { return !item->Proto->IsFragment() || item->Count <= 0; });
  std::ranges::stable_sort(pieces, std::greater(), &ItemData::Count);
  Things->Show(pieces, FragmentTemplate,
               [](KnapsackUnitFragmentNode& cell, const auto& item) { cell.SetData(item); });
  return pieces.size();
}

size_t KnapsackDialog::OnUpdateItem() {
  const PlayerData& player = PlayerData::Get();
  // Boxes first.
  std::vector<std::pair<std::shared_ptr<ChooseBoxData>, std::shared_ptr<ItemData>>> things;
  for (auto& box : player.GetAllChooseBoxData()) things.emplace_back(box, nullptr);
  for (auto& item : player.ItemList())
    if (item->Proto->IsThing() && item->Count > 0) things.emplace_back(nullptr, item);

  Things->Show(things, ThingTemplate, [](BaseItemCell& cell, const auto& thing) {
    const auto& [box, item] = thing;
    if (box) {
      cell.SetData(*box->Proto);
      cell.RedPoint->SetActive(SettingUtil::GetNewGetChooseBox(box->ConfigId));
      cell.SetClickCB({engine::Nobody, [id = box->ConfigId](BaseItemCell*) {
                         SettingUtil::SetNewGetChooseBox(id, false);
                         DialogManager::PopDialog<ItemNumberSelectDialog>()->SetBox(id);
                       }});
    } else {
      const ItemPrototype* row = item->Proto;
      cell.SetData(*item);
      cell.RedPoint->SetActive(SettingUtil::GetNewGetItem(row->Type, row->SubType, row->Id));
      cell.SetClickCB({engine::Nobody, [row](BaseItemCell*) {
                         SettingUtil::SetNewGetItem(row->Type, row->SubType, row->Id, false);
                         if (ItemNumberSelectDialog::IsUsable(*row))
                           DialogManager::PopDialog<ItemNumberSelectDialog>()->SetData(row->Id);
                         else if (ItemUseDialog::IsUsable(row->Id))
                           DialogManager::PopDialog<ItemUseDialog>()->OnInit(row->Id);
                         else
                           DialogManager::NewDialog<TipDialog>()->ShowTerm(row->DescKey, 3);
                       }});
    }
  });
  return things.size();
}

// A book of all gear there is, at its best.
size_t KnapsackDialog::OnUpdateEquip() {
  constexpr int bestLevel = 30;
  auto race = static_cast<Race>(Races->Chosen());
  std::vector<EquipData> pieces;
  for (const EquipPrototype& row : EquipDatas) {
    EquipData piece(row.Id, bestLevel, true);
    Race wearer = piece.EquipUnitRace();  // none when all peoples wear it
    if (race == Race::None || wearer == Race::None || wearer == race) pieces.push_back(piece);
  }
  Things->Show(pieces, EquipTemplate, [](BaseItemCell& cell, const EquipData& piece) {
    cell.SetData(piece);
    bool isOwned = PlayerData::Get().GetEquipData(piece.ConfigId) != nullptr;
    cell.Icon->SetColor(isOwned ? engine::Color() : engine::Color(0.4f, 0.4f, 0.4f));
    cell.RedPoint->SetActive(EquipManager::IsEquipCanReceive(piece.ConfigId));
    cell.SetClickCB([id = piece.ConfigId](BaseItemCell*) {
      DialogManager::PopDialog<EquipHandBookDialog>()->InitEquipNode(id);
    });
  });
  return pieces.size();
}

void KnapsackDialog::OnClickHeroData(const std::shared_ptr<HeroData>& card) {
  Cards cards = m_Cards;
  std::erase_if(cards, [](const auto& other) { return !IsReachable(*other); });
  auto place = std::ranges::find(cards, card) - cards.begin();
  DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(std::move(cards), static_cast<int>(place));
}

REGISTER(KnapsackDialog)

}  // namespace game
