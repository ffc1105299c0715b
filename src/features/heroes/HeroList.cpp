/*
 * Builds the two lists of cards that the player can look through, his own and one of each kind,
 * and shows them in a grid. Both builders filter, sort, and then move the important cards to the
 * front with a stable partition, which keeps the sorted order within both parts. ShowHeroList
 * relies on that order for its headings. A tapped cell hands the whole list to the details dialog,
 * so that leafing there follows the order seen here.
 */
#include "features/heroes/HeroList.h"

#include "battle/sim/UnitPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/campaign/MainStageManager.h"
#include "features/gear/EquipManager.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/LevelUp.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

bool IsOwned(const UnitPrototype& unit) {
  return std::ranges::count(PlayerData::Get().HasHeroIdList(), unit.IntBaseUnitId) > 0;
}

// Whether the player owns the unit or has come to the stage where he meets it. Other cards tell which stage
// that is.
bool IsKnown(const HeroData& card) {
  return !card.IsTemp() || IsOwned(*card.UnitProto) ||
         UnLockManager::IsStageUnlock(card.UnitProto->UnlockStage);
}

// A card of the player, or one that he may get some day.
class KnapsackDialogUnitNode final : public LoopGridBaseItem<std::shared_ptr<HeroData>> {
 public:
  engine::Ref<HeroIconItem> Card;
  engine::Ref<engine::SceneObject> Padlock, RedPoint, Shade, Unknown;
  engine::Ref<engine::Localizer> UnlockText;
  FIELDS(Component, Card, Padlock, RedPoint, Shade, Unknown, UnlockText)

  void FillItem(const HeroCards& datas, int index) override {
    // The cell keeps the list as well as its own card, because OnClick passes the list on to the
    // dialog.
    m_Cards = datas;
    m_Card = datas[index];
    const UnitPrototype& unit = *m_Card->UnitProto;
    Card->SetData(*m_Card);
    Padlock->SetActive(m_Card->IsLock);
    RedPoint->SetActive(HasNews());
    // A kind that the player owns stays bright in the gallery, although the card shown there is a
    // temporary one.
    Shade->SetActive(m_Card->IsTemp() && !IsOwned(unit));
    const bool isKnown = IsKnown(*m_Card);
    Unknown->SetActive(!isKnown);
    if (!isKnown) UnlockText->SetParameter("Level", MainStageManager::StageName(unit.UnlockStage));
  }

  void OnClick() {
    RedPoint->SetActive(KnapsackUnitDetailsDialog::HasGift(*m_Card));  // the rest he has seen now
    // Compares pointers. The card was taken from this same list, so it is found and the place is a
    // valid index.
    auto place = std::ranges::find(m_Cards, m_Card) - m_Cards.begin();
    DialogManager::PopDialog<KnapsackUnitDetailsDialog>()->OnInit(m_Cards, static_cast<int>(place));
  }
  METHODS(Component, OnClick)

 private:
  // A temporary card can have no news but its gift. An own card reports a level-up just while it
  // is in a squad, but gear that it could put on wherever it is.
  bool HasNews() const {
    if (m_Card->IsTemp()) return KnapsackUnitDetailsDialog::HasGift(*m_Card);
    bool isInSquad = PlayerData::Get().GetSquadIndex(m_Card->Uuid) > 0;
    return (isInSquad && LevelUp::IsNews(*m_Card)) || EquipManager::UnitCanActiveEquip(*m_Card);
  }

  HeroCards m_Cards;  // of the whole list
  std::shared_ptr<HeroData> m_Card;
};

REGISTER(KnapsackDialogUnitNode)

auto OrderOf(KnapsackSortType order) {
  // The key is negated so that an ascending sort puts the highest value first, and equal values go
  // by Sort. Level 30 with Sort 5 gives (-30, 5), which comes before (-30, 9) and before (-20, 1).
  return [order](const std::shared_ptr<HeroData>& card) {
    int key = order == KnapsackSortType::Cost   ? card->SpawnCost()
              : order == KnapsackSortType::Star ? card->Star
                                                : card->Level;
    return std::pair(-key, card->UnitProto->Sort);
  };
}

// The stars with which the tab of all cards shows a kind, by those of the player's best card.
int OnGetShowValueByIndexAndQuality(int bestStar, int quality) {
  constexpr int firstRow = 84;
  // Each quality has its own row: quality 2 reads row 86. The best star is clamped to the length
  // of that row before 1 is taken off, so with five entries a best star of 7 reads the fifth and 0
  // reads the first.
  const auto& stars = SystemDatas[firstRow + quality].Para;
  return stars.empty() ? 1 : stars[std::clamp<size_t>(bestStar, 1, stars.size()) - 1];
}

}  // namespace

HeroCards OwnCards(Race race, KnapsackShowType kind, KnapsackSortType order) {
  const PlayerData& player = PlayerData::Get();
  HeroCards cards = player.HeroDic().Values();
  std::erase_if(cards, [&](const auto& card) {
    bool isOfKind = kind == KnapsackShowType::All || (kind == KnapsackShowType::Tower && card->IsTower()) ||
                    (kind == KnapsackShowType::Hero && card->IsHero()) ||
                    (kind == KnapsackShowType::Unit && card->IsSolider());
    return !isOfKind || (race != Race::None && card->UnitProto->Race != race);
  });
  // Has to come before the partition, which would otherwise be undone by the sorting.
  std::ranges::stable_sort(cards, {}, OrderOf(order));
  std::ranges::stable_partition(cards,
                                [&](const auto& card) { return player.GetSquadIndex(card->Uuid) > 0; });
  return cards;
}

HeroCards GalleryCards(Race race) {
  const PlayerData& player = PlayerData::Get();
  // Starts at 1, so a player without cards gets the values for one star.
  int bestStar = 1;
  for (const auto& [uuid, card] : player.HeroDic()) bestStar = std::max(bestStar, card->Star);
  constexpr int knownLevel = 100;
  auto units = Units.FindAll([&](const UnitPrototype& unit) {
    // A kind has a row in Units for its different stars. Matching Rarity with the value for its
    // quality picks the row to show: if that value is 3, the row with Rarity 3 passes and its
    // siblings do not.
    return unit.IsInGallery() && (race == Race::None || unit.Race == race) &&
           unit.Rarity == OnGetShowValueByIndexAndQuality(bestStar, unit.Quality);
  });
  std::ranges::stable_sort(units, {}, &UnitPrototype::Sort);
  HeroCards cards;
  for (const UnitPrototype* unit : units) {
    // Below player level 100 the cards stop at 100: a MaxLevel of 120 shows as 100, one of 80
    // stays 80. From player level 100 on, MaxLevel itself is shown.
    int level = player.PlayerLevel() < knownLevel ? std::min(unit->MaxLevel, knownLevel) : unit->MaxLevel;
    cards.push_back(HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = unit->BaseUnitId(), .Level = level, .Star = unit->Rarity}));
  }
  std::ranges::stable_partition(cards,
                                [](const auto& card) { return KnapsackUnitDetailsDialog::HasGift(*card); });
  return cards;
}

void ShowHeroList(UILoopTitleGrid& grid, const HeroCards& cards, bool isNewList) {
  // Just a count, so the squad's cards must already be at the front, as OwnCards leaves them. With
  // 5 of 12 in squads the groups hold 5 and 7. With none in a squad, groups stays empty and the
  // list has no headings.
  const auto inSquad = static_cast<int>(std::ranges::count_if(
      cards, [](const auto& card) { return PlayerData::Get().GetSquadIndex(card->Uuid) > 0; }));
  std::vector<UILoopTitleGrid::Group> groups;
  if (inSquad > 0)
    groups = {{"Heroes/InSquads", inSquad}, {"Heroes/AtHome", static_cast<int>(cards.size()) - inSquad}};
  if (isNewList)
    grid.CreateScrollView<KnapsackDialogUnitNode>(cards, groups);
  else
    grid.RefreshData<KnapsackDialogUnitNode>(cards, groups);
}

}  // namespace game
