#pragma once

#include "simulator/Guest.h"

namespace simulator {

// How somebody plays: so many battles a day.
struct Habit {
  std::string Name;
  int Battles;
};

// What three months have brought him.
struct Diary {
  struct Part {
    int Days = 0;
    Guest::Changes Book;
  };
  static constexpr size_t MonthCount = 3;
  Part Campaign;
  std::array<Part, MonthCount> Months;  // as far as they come after the campaign
  // How far he had come.
  struct Evening {
    int Stage, PlayerLevel;
    double CardLevel, Stars;  // of his squad
    int Floor, Large, League, Bag;
  };
  std::vector<Evening> Evenings;
  std::map<Guest::Good, int64_t> Left;
  int DryDays = 0;   // on which his stamina was too little for one more battle in the end
  int FullDays = 0;  // on which there was no room for another card, though he uses up what he can
};

// A new player, from his first day on.
Diary PlayThreeMonths(const Habit& habit, uint64_t seed);

}  // namespace simulator
