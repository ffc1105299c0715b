#pragma once

#include "simulator/Guest.h"

namespace simulator {

// How somebody plays: so many battles a day.
struct Habit {
  std::string Name;
  int Battles;
};

// What two months have brought him.
struct Diary {
  struct Part {
    int Days = 0;
    Guest::Changes Book;
  };
  Part Campaign, FirstMonth, SecondMonth;  // the first month, as far as it comes after the campaign
  // How far he had come.
  struct Evening {
    int Stage, PlayerLevel;
    double CardLevel, Stars;  // of his squad
    int Floor, Large, League, Bag;
  };
  std::vector<Evening> Evenings;
  std::map<Guest::Good, int64_t> Left;
  int DryDays = 0;  // on which his stamina was too little for one more battle in the end
};

// A new player, from his first day on.
Diary PlayTwoMonths(const Habit& habit, uint64_t seed);

}  // namespace simulator
