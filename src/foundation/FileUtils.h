#pragma once

#include <string>

#include "engine/io/Json.h"

namespace game {

// Text documents of the package ("GameData/td_languagekey_data"), of the data bundle, and of the cache
// folder. What is absent reads as "", or as none.
class FileUtils {
 public:
  static std::string ReadTextFromResource(const std::string& resourceName);
  // The text is the bundle's own.
  static const std::string& ReadTextFromExtraResource(const std::string& resourceName);
  static std::string ReadTextFromCacheOrResource(const std::string& resourceName);

  // False when the text is empty or the file can't be written; then the old one stays.
  static bool WriteStringToFile(const std::string& text, const std::string& filePath);

  // JSON objects. Only a damaged file throws.
  static engine::Json DeSerializeJsonDocFromFile(const std::string& filePath);
  static engine::Json DeSerializeJsonDocFromResource(const std::string& resourceName);
};

}  // namespace game
