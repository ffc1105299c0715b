#pragma once

#include <string>
#include <string_view>

#include "engine/core/Event.h"

namespace engine {

enum class DeviceLanguage {
  Unknown,
  Afrikaans,
  Arabic,
  Basque,
  Belarusian,
  Bulgarian,
  Catalan,
  Chinese,
  ChineseSimplified,
  ChineseTraditional,
  Czech,
  Danish,
  Dutch,
  English,
  Estonian,
  Faroese,
  Finnish,
  French,
  German,
  Greek,
  Hebrew,
  Hungarian,
  Icelandic,
  Indonesian,
  Italian,
  Japanese,
  Korean,
  Latvian,
  Lithuanian,
  Norwegian,
  Polish,
  Portuguese,
  Romanian,
  Russian,
  SerboCroatian,
  Slovak,
  Slovenian,
  Spanish,
  Swedish,
  Thai,
  Turkish,
  Ukrainian,
  Vietnamese,
};

// The texts of the game in the player's language. A language goes by its English name: "English".
class Language {
 public:
  static const std::string& Current();
  // Labels show the new language before the call returns.
  static void SetCurrent(const std::string& name);
  static Event<>& Changed();

  // The text of a term in the current language; none when it has none.
  static const std::string* FindText(std::string_view term);
  // The same, or an empty text.
  static const std::string& Text(std::string_view term);

  // Adds the terms of a JSON object from term to text, and replaces those that are there.
  static void AddTerms(const std::string& language, std::string_view json);
  // Gives the packaged JSON of a language when it is first needed; an empty text when there is none.
  static void SetPackage(Callback<std::string(const std::string& language)> read);

  // What the device is set to, and the name that a language has here.
  static DeviceLanguage OfDevice();
  static std::string NameOf(DeviceLanguage language);
};

}  // namespace engine
