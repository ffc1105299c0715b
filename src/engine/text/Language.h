#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {

ENUM(DeviceLanguage, Unknown, Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese,
     ChineseSimplified, ChineseTraditional, Czech, Danish, Dutch, English, Estonian, Faroese, Finnish, French,
     German, Greek, Hebrew, Hindi, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian,
     Lithuanian, Malay, Norwegian, Polish, Portuguese, Romanian, Russian, Serbian, Slovak, Slovenian, Spanish,
     Swedish, Thai, Turkish, Ukrainian, Vietnamese);

// What a text says in a place that it keeps for it: "{[Value]}" shows the parameter "Value" as it is.
struct TextParameter {
  std::string Name, Value;
  RECORD(Name, Value)
};

// The texts of the game in the player's language. A language goes by its English name: "English",
// "Chinese (Simplified)". Its texts lie in the package in the folder "Languages/English": one file for each
// feature, an object from term to text. "NumberSigns" are those of decimals, thousands and percent: ".,%".
class Language {
 public:
  static const std::string& Current();
  // Labels show the new language before the call returns. A language without texts changes nothing.
  static void SetCurrent(const std::string& name);
  static Event<>& Changed();
  // Of the current language: "en", "zh-Hans".
  static const std::string& Tag();

  // The text of a term in the current language, or else in English; none for a term without one.
  static const std::string* FindText(const std::string& term);
  // What labels show for a term: itself when it has no text.
  static std::string Text(const std::string& term);
  //   Language::Text("Common/Days", {{"Value", engine::ToText(days)}})
  static std::string Text(const std::string& term, const std::vector<TextParameter>& parameters);

  // Adds the terms of a JSON object from term to text, in place of those that are there.
  static void AddTerms(const std::string& language, std::string json);

  static DeviceLanguage OfDevice();
  // The name that a language goes by here. Plain Chinese is the simplified one, an unknown language English.
  static std::string NameOf(DeviceLanguage language);
};

}  // namespace engine
