/*
 * Pairs up cards of one race so that many can gain a star with a single request. FindPairs takes
 * the cards from the best down and gives each one that needs a single helper the least valuable
 * card that fits. OnInit shows a cell for each pair, with a tick that the player can remove. The
 * button collects the ticked pairs, asks for confirmation and sends them; the cells must therefore
 * stay in the order of m_Pairs.
 */
#include "features/heroes/OneKeyUpgradeStarDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "features/heroes/StarCommands.h"
#include "features/heroes/StarUp.h"
#include "features/heroes/UpgradeStarDialog.h"
#include "hero.pb.h"
#include "model/HeroData.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"
#include "ui/TipManagerDialog.h"

namespace game {

using Pair = OneKeyUpgradeStarDialog::Pair;

namespace {

// Who rises, who helps, and what comes of it. The player may leave it out.
class OneKeyUpgradeStarDialogUpgradeCell final : public engine::Component {
 public:
  engine::Ref<HeroIconItem> Raised, Helper, Result;
  engine::Ref<engine::ui::Toggle> Check;
  FIELDS(Component, Raised, Helper, Result, Check)

  void SetData(const Pair& pair) {
    const HeroData& card = *pair.Raised;
    Raised->SetData(card);
    Helper->SetData(*pair.Helper);
    // The result is a made-up card for display only: the same unit, level and skin with one star
    // more.
    Result->SetData(*HeroData::CreateALocalHeroDataByConfigId(
        {.HeroId = card.HeroId, .Level = card.Level, .Star = card.Star + 1, .WearSkin = card.WearSkin}));
    Check->SetValue(true);
  }
};

REGISTER(OneKeyUpgradeStarDialogUpgradeCell)

// The place of the only helper that it needs; -1 when it needs several.
int OnlyPlaceOf(const HeroData& card) {
  StarUp next(card);
  int only = -1, needed = 0;
  for (int place = 0; place < StarUp::Places; ++place)
    if (next.StarAt(place) > 0) {
      only = place;
      ++needed;
    }
  return needed == 1 ? only : -1;
}

// Whether a helper is too good to be used up: copies of rare cards are kept for their own stars.
bool IsKept(const HeroData& helper, const HeroData& raised, int place) {
  constexpr int rare = 3;
  const UnitPrototype &own = *raised.UnitProto, &other = *helper.UnitProto;
  // Place 0 is exempt, so a copy may be used up there. At other places a card of quality 3 or more
  // never takes a copy of itself.
  return place > 0 && own.Quality >= rare && other.BaseUnitId() == own.BaseUnitId();
}

bool IsFree(const HeroData& card) {
  return !StarUp::IsBusy(card) && card.GetHeroAllOccupyType() == HeroOccupyType::None;
}

// Whoever is missed least.
std::shared_ptr<HeroData> FindHelper(const std::vector<std::shared_ptr<HeroData>>& cards,
                                     const HeroData& raised, int place) {
  const StarUp next(raised);
  // Quality decides before level, so a card of quality 1 at level 30 is given away before one of
  // quality 2 at level 1.
  auto worth = [](const HeroData& card) { return std::pair(card.UnitProto->Quality, card.Level); };
  std::shared_ptr<HeroData> best;
  for (const auto& card : cards)
    if (next.Fits(*card, place) && !IsKept(*card, raised, place) && IsFree(*card) &&
        (!best || worth(*card) < worth(*best)))
      best = card;
  return best;
}

}  // namespace

std::vector<Pair> OneKeyUpgradeStarDialog::FindPairs(Race race) {
  constexpr int highestStar = 8;
  auto cards = PlayerData::Get().HeroDic().Values();
  // Whoever is dropped here can't be a helper either, as helpers are sought in the same list.
  // Cards with 8 stars are the highest that can still gain one.
  std::erase_if(cards, [&](const auto& card) {
    return card->UnitProto->Race != race || card->Star > highestStar || !StarUp::CanRise(*card);
  });
  // The best cards first. Of equal ones those that are in use come first, as they can't be helpers, then
  // those with the higher level.
  std::ranges::stable_sort(cards, {}, [&](const auto& card) {
    const UnitPrototype& unit = *card->UnitProto;
    // The minus signs put high values first. IsFree is false for cards in use, and false sorts
    // before true.
    return std::tuple(-card->Star, -unit.Quality, unit.Sort, IsFree(*card), -card->Level);
  });

  std::vector<Pair> pairs;
  while (!cards.empty()) {
    auto raised = cards.front();
    // The card leaves the list whether it finds a helper or not. So it can't help itself, a better
    // card is never used up for one further down, and the loop comes to an end.
    cards.erase(cards.begin());
    const int place = OnlyPlaceOf(*raised);
    const auto helper = place < 0 ? nullptr : FindHelper(cards, *raised, place);
    if (!helper) continue;
    // Without this the same helper could be promised to two cards.
    std::erase(cards, helper);
    pairs.push_back({raised, helper, place});
  }
  return pairs;
}

void OneKeyUpgradeStarDialog::OnInit(Race race) {
  m_Race = race;
  m_Pairs = FindPairs(race);
  Pairs->Show(m_Pairs, PairTemplate,
              [](OneKeyUpgradeStarDialogUpgradeCell& cell, const Pair& pair) { cell.SetData(pair); });
  Empty->SetActive(m_Pairs.empty());
  // This changes only the look of the button. With no pairs a click ends at the empty request
  // below.
  engine::ApplyStyle(*StarUpButton, m_Pairs.empty() ? "button-not-yet" : "button-main");
  View->ReturnToStart();
}

void OneKeyUpgradeStarDialog::OnOneKeyUpgradeBtnClick() {
  HeroAutoSyntheticRequest request;
  for (size_t i = 0; i < m_Pairs.size(); ++i) {
    // Cell i belongs to pair i, which holds because the grid was filled from m_Pairs in OnInit.
    auto* cell = Pairs->Host()->Child(static_cast<int>(i))->Get<OneKeyUpgradeStarDialogUpgradeCell>();
    if (!cell->Check->Value()) continue;
    auto& info = *request.add_syntheticinfo();
    info.set_herouuid(m_Pairs[i].Raised->Uuid);
    int64_t helper = m_Pairs[i].Helper->Uuid;
    // The message has a field for each place of a helper: place 0 goes into the first, any other
    // into the second.
    if (m_Pairs[i].Place == 0)
      info.set_index1herouuid(helper);
    else
      info.set_index2herouuid(helper);
  }
  if (request.syntheticinfo_size() == 0) return;
  auto onDone = [this](const auto&) {
    // If the star dialog is there, it is filled anew for the same race, since the cards it shows
    // have risen or gone.
    if (auto* stars = DialogManager::FindDialog<UpgradeStarDialog>()) stars->OnInit(m_Race);
    CloseDialog();
  };
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "UI/Knapsack/Info/UpgradeStarTotal/Tips3",
      {this, [this, request, onDone] {
         // The request is captured by value, as the player may answer after this function has
         // returned.
         OneKeyUpgradeStarCommand.Send(request, {this, onDone});
       }});
}

REGISTER(OneKeyUpgradeStarDialog)

}  // namespace game
