/*
 * Finds a term's text in one of three languages, whose files are all read into memory at the first
 * request.
 */
#include "server/Texts.h"

#include <map>

#include "engine/io/Files.h"
#include "engine/io/Json.h"

namespace server {

using engine::Files;

static std::map<std::string, std::string> Load(const std::string& language) {
  std::map<std::string, std::string> texts;
  const std::string folder = "sample/content/resources/Languages/" + language + "/";
  // When two files have the same term, the one listed later wins.
  for (const std::string& file : Files::List(folder))
    for (const auto& [term, text] : engine::Json::Parse(Files::Read(folder + file)).Members())
      texts[term] = text.AsText();
  return texts;
}

std::string FindText(const std::string& term, int language) {
  static const std::map<std::string, std::string> languages[] = {Load("English"), Load("German"),
                                                                 Load("Spanish")};
  const int last = std::ssize(languages);
  // Languages count from 1: 2 is German, while 0 and 9 are clamped to English and Spanish.
  const auto& texts = languages[std::clamp(language, 1, last) - 1];
  auto found = texts.find(term);
  return found == texts.end() ? "" : found->second;
}

}  // namespace server
