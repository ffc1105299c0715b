#pragma once

#include "engine/core/DateTime.h"
#include "engine/io/Json.h"

namespace server {

// An inhabitant: somebody whom the server plays, so that players have company. He has a Player like everybody
// else, which holds his name, his cards and what else others see of him; how he behaves stands in
// people.json.
class Inhabitant {
 public:
  explicit Inhabitant(const engine::Json& row) : Row(row) {}

  const engine::Json Row;
  // By the clock of this machine.
  bool IsAwake() const { return IsAwake(engine::DateTime::Now()); }
  bool IsAwake(const engine::DateTime& time) const;
  // What he says at such a moment, as "Hello" or "Any2"; none when he has nothing to say.
  std::string Line(const std::string& moment, int language) const;

  // By the number that one types to find him.
  static const Inhabitant* Find(int64_t aid);
  static const std::map<int64_t, Inhabitant>& All();
  // Who has arrived on the same day as the player, and learns beside him.
  static int64_t Newcomer();
  // How often a friend among them sends a bag of oats, and the row of what is in it.
  static int DaysBetweenOats();
  static int OatsReward();
};

}  // namespace server
