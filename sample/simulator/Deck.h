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

// The cards of a guest, and what he makes of them.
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

  // The best card of each favourite. Somebody else stands in for who has not come yet.
  void ChooseSquad();
  // Spends all gold: the lowest of the squad first, then the others if they may have any.
  void Train(bool isForAll);
  void RaiseSquad();
  // For so many more. Others than the squad rise when the bag is full; if that doesn't help, it grows.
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
