#pragma once

#include <string>

namespace engine {

// Where the player's passwords lie, encrypted. What is set is written at once.
class SecureStore {
 public:
  // "" when there is none.
  static std::string Text(const std::string& key);
  static void Set(const std::string& key, const std::string& value);
  static void Delete(const std::string& key);
};

}  // namespace engine
