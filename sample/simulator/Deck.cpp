/*
 * Looks after the cards of a simulated player: it chooses the squad, trains it, raises stars at
 * the cost of other cards and makes room in the bag. The state is read from the Init that m_Guest
 * keeps, and each change is a request of the game sent through Ask. One without an answer counts
 * as a failure, which is what ends the repeated attempts. Raising can use up cards, so Raise looks
 * its card up by uuid each time, and a list taken earlier may name some that are gone.
 */
#include "simulator/Deck.h"

#include "battle/sim/UnitPrototype.h"
#include "buy.pb.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/StarCommands.h"
#include "features/heroes/StarUp.h"
#include "formation.pb.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/FormationCommands.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UpgradeStarPrototype.h"

namespace simulator {

using game::HeroData;

// A star is worth four levels, and the first one nothing: level 20 with 3 stars is 20 + 4 * 2 =
// 28.
double StrengthOf(double level, double stars) {
  constexpr int levelsForAStar = 4;
  return level + levelsForAStar * (stars - 1);
}

// Favourites come first when the squad is chosen, and last when a helper is to be used up.
static bool IsFavourite(const HeroData& card) {
  static const std::set<std::string> favourites = {"lanternkeep_01", "gorrum_01",     "gatewarden_01",
                                                   "slinger_01",     "reedarcher_01", "lamplighter_01"};
  return favourites.contains(card.UnitProto->BaseUnitId());
}

std::vector<Deck::Card> Deck::All() {
  std::vector<Card> cards;
  for (const Hero& card : m_Guest.Kept<Init>().hero()) cards.push_back(std::make_shared<HeroData>(card));
  return cards;
}

std::vector<int64_t> Deck::Squad() {
  const auto& squad = m_Guest.Kept<Init>().formation(0).herouuid();
  // A copy, so that callers can go through it while their requests change what is kept.
  return {squad.begin(), squad.end()};
}

Deck::Mean Deck::MeanOfSquad() {
  Mean mean{};
  const std::vector<int64_t> squad = Squad();
  // Each card adds its part of the mean: levels 10 and 20 add 5 and 10. An empty squad gives
  // zeros, as nothing is divided.
  for (int64_t uuid : squad) {
    const Hero& card = m_Guest.Player().FindHero(uuid);
    mean.Level += static_cast<double>(card.herolevel()) / static_cast<double>(squad.size());
    mean.Stars += static_cast<double>(card.star()) / static_cast<double>(squad.size());
  }
  return mean;
}

double Deck::Strength() {
  const auto [level, stars] = MeanOfSquad();
  return StrengthOf(level, stars);
}

void Deck::ChooseSquad() {
  std::vector<Card> cards = All();
  // Being a favourite outweighs stars, and stars outweigh levels: a favourite with 1 star comes
  // before any other card with 5.
  std::ranges::stable_sort(cards, std::greater(), [](const Card& card) {
    return std::tuple(IsFavourite(*card), card->Star, card->Level);
  });
  SetAllFormationRequest request;
  HeroFormation& squad = *request.add_formation();
  squad.set_index(1);
  std::set<std::string> taken;
  using enum game::UnitType;
  // Adds the tower, then the hero, then up to four soldiers, the best first. The insert stands
  // last in the condition, so a kind is taken only by a card that gets a place, and a second card
  // of that kind is passed over.
  for (auto [type, places] : {std::pair(Tower, 1), std::pair(Hero, 1), std::pair(Unit, 4)})
    for (const Card& card : cards)
      if (card->UnitProto->UnitType == type && places > 0 &&
          taken.insert(card->UnitProto->BaseUnitId()).second) {
        --places;
        squad.add_herouuid(card->Uuid);
      }
  m_Guest.Ask(game::SetAllFormationCommand, request);
}

std::map<std::string, Deck::Card> Deck::BestOfEachKind() {
  std::map<std::string, Card> best;
  // A new kind gets an empty entry here, which the first card fills. Between equals the earlier
  // one stays.
  for (const Card& card : All())
    if (Card& known = best[card->UnitProto->BaseUnitId()];
        !known || std::tuple(known->Star, known->Level) < std::tuple(card->Star, card->Level))
      known = card;
  return best;
}

bool Deck::TrainOne(int64_t uuid) {
  if (m_Guest.Player().FindHero(uuid).herolevel() >= game::LevelUp::CapAt(m_Guest.Kept<Init>().playerlevel()))
    return false;
  UpgradeHeroLevelRequest request;
  request.set_herouuid(uuid);
  request.set_count(1);
  return m_Guest.Ask(game::HeroUpgradeLevelCommand, request).has_value();
}

void Deck::Train(bool isForAll) {
  std::vector<int64_t> squad = Squad();
  auto levelOf = [this](int64_t uuid) { return m_Guest.Player().FindHero(uuid).herolevel(); };
  // Sorted again after each level, so that the next goes to the lowest card that can still take
  // one. Levels 3 and 5 become 4, then 5, and then rise in turn. It ends when nobody in the squad
  // can be trained.
  do std::ranges::stable_sort(squad, {}, levelOf);
  while (std::ranges::any_of(squad, [this](int64_t uuid) { return TrainOne(uuid); }));
  if (!isForAll) return;
  for (const auto& [kind, card] : BestOfEachKind())
    while (TrainOne(card->Uuid)) continue;
}

// Gives a card one more star, and raises helpers first where none fits. The cards in busy may not
// be used up; the set is a copy, since it grows here with the card itself and the helpers chosen
// so far.
bool Deck::Raise(int64_t uuid, std::set<int64_t> busy) {
  const auto& state = m_Guest.Kept<Init>();
  const auto known = std::ranges::find(state.hero(), uuid, &::Hero::uuid);
  if (known == state.hero().end()) return false;  // he has helped somebody else
  const HeroData raised(*known);
  // No row means that there is no higher star.
  const auto* row = game::UpgradeStarDatas.Find(raised.Star + 1);
  if (!row || state.playerlevel() < row->NeedPlayerLevel) return false;
  const std::set<int64_t> before = busy;
  busy.insert(uuid);
  const game::StarUp rules(raised);
  int64_t helpers[game::StarUp::Places] = {};
  for (int place = 0; place < game::StarUp::Places; ++place) {
    if (rules.StarAt(place) == 0) continue;
    std::vector<Card> fitting = All();
    std::erase_if(fitting,
                  [&](const Card& card) { return busy.contains(card->Uuid) || !rules.Fits(*card, place); });
    // Once a lesser card has gained a star, all starts over with the caller's busy, since the
    // helpers chosen so far are free again and the cards have changed.
    if (fitting.empty()) return RaiseHelper(rules, place, busy) && Raise(uuid, before);
    // Takes the card that is missed least: one that is no favourite goes first, even at level 30
    // against a favourite at level 1.
    const Card helper = *std::ranges::min_element(
        fitting, {}, [](const Card& card) { return std::tuple(IsFavourite(*card), card->Level); });
    helpers[place] = helper->Uuid;
    busy.insert(helper->Uuid);
  }
  HeroSyntheticRequest request;
  request.set_herouuid(uuid);
  request.set_index1herouuid(helpers[0]);
  request.set_index2herouuid(helpers[1]);
  request.set_index3herouuid(helpers[2]);
  return m_Guest.Ask(game::HeroUpgradeStarCommand, request).has_value();
}

bool Deck::RaiseHelper(const game::StarUp& rules, int place, const std::set<int64_t>& busy) {
  // Begins with the cards closest to the star needed. One star is enough for a call: if 4 are
  // needed and the best has 2, it gets its third, and the new attempt in Raise comes back for the
  // fourth.
  for (int star = rules.StarAt(place) - 1; star > 0; --star)
    for (const Card& card : All()) {
      if (busy.contains(card->Uuid) || card->Star != star) continue;
      // A copy with the star it would have by then, to ask whether it would fit before anything is
      // spent on it.
      HeroData later = *card;
      later.Star = rules.StarAt(place);
      if (rules.Fits(later, place) && Raise(card->Uuid, busy)) return true;
    }
  return false;
}

void Deck::RaiseSquad() {
  const std::vector<int64_t> squad = Squad();
  for (int64_t uuid : squad)
    while (Raise(uuid, {squad.begin(), squad.end()})) continue;
}

bool Deck::MakeRoom(int count) {
  const auto& state = m_Guest.Kept<Init>();
  // Asked again before each attempt. With 98 cards, 100 places and a count of 5 the bag is full,
  // as 103 would not fit.
  auto isFull = [&] { return state.hero_size() + count > game::PlayerData::BagPlaces(state.buycount()); };
  const std::vector<int64_t> squad = Squad();
  std::vector<Card> bestFirst = All();
  std::ranges::stable_sort(bestFirst, std::greater(), &HeroData::Star);
  // Raising uses up helpers and so frees places. The squad is busy and never used up. Places are
  // bought only if this isn't enough.
  for (const Card& card : bestFirst)
    while (isFull() && Raise(card->Uuid, {squad.begin(), squad.end()})) continue;
  BuyHeroBagRequest request;
  request.set_buycount(1);
  while (isFull() && m_Guest.Ask(game::HeroBuyBagCommand, request)) continue;
  return !isFull();
}

}  // namespace simulator
