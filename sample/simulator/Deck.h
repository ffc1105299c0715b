#pragma once

#include <set>

#include "simulator/Guest.h"

namespace game {
class StarUp;
struct HeroData;
}  // namespace game

namespace simulator {

// Of cards: each star beyond the first is worth four levels.
double StrengthOf(double level, double stars);

// The cards of a simulated player (Guest), and how he improves them.
class Deck {
 public:
  explicit Deck(Guest& guest) : m_Guest(guest) {}

  using Card = std::shared_ptr<game::HeroData>;
  std::vector<Card> All();
  std::vector<int64_t> Squad();
  struct Mean {
    double Level, Stars;
  };
  Mean MeanOfSquad();
  double Strength();

  // Takes the best card of each hero on his list, and another card where he hasn't got that hero yet.
  void ChooseSquad();
  // Spends all gold on levels: the lowest of the squad first, then other cards if `isForAll`.
  void Train(bool isForAll);
  void RaiseSquad();
  // Makes room for so many new cards: uses up cards outside of the squad for stars, or else buys a larger
  // bag.
  bool MakeRoom(int count);

 private:
  std::map<std::string, Card> BestOfEachKind();
  bool TrainOne(int64_t uuid);
  // With the lowest helpers that nobody needs.
  bool Raise(int64_t uuid, std::set<int64_t> busy);
  // Somebody who would fit if he had more stars.
  bool RaiseHelper(const game::StarUp& rules, int place, const std::set<int64_t>& busy);

  Guest& m_Guest;
};

}  // namespace simulator
