#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace server {

// Somebody who lives here, besides the players: people.json tells who they are.
struct Person {
  int64_t Uid;
  std::string Name;
  int Icon, Frame;
  int Stars;                       // of his cards
  std::vector<std::string> Squad;  // his tower comes first
};

const std::vector<Person>& People();
// None for a player, and for whoever has left.
const Person* FindPerson(int64_t uid);

}  // namespace server
