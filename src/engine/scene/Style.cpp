/*
 * Answers lookups of styles, sounds and colours from the asset "UI/Style". Definitions parses it
 * in its constructor, keeping styles and sounds as JSON but turning colours into values at once;
 * the functions of Style only look things up there.
 */
#include "engine/scene/Style.h"

#include "engine/core/Console.h"
#include "engine/core/FieldType.h"
#include "engine/core/Static.h"
#include "engine/io/Asset.h"
#include "engine/io/Resources.h"

namespace engine {

namespace {

struct Definitions final : FieldReader {
  Json Styles, Sounds;
  std::map<std::string, Color> Colors;

  Definitions() {
    auto* file = Resources::Find<TextAsset>("UI/Style");
    // Without the asset everything stays empty, and each lookup simply finds nothing.
    if (!file) return;
    Json style = Json::Parse(file->Text());
    Styles = style["styles"];
    Sounds = style["sounds"];
    for (const auto& [name, color] : style["colors"].Members()) ReadField(Colors[name], color, *this);
  }
  Object* FindObject(const std::string&, const std::type_info&) override { return nullptr; }
  void Report(const std::string& problem) override { Console::Mistake("UI/Style: " + problem); }
};
Static<Definitions> definitions;

}  // namespace

Json Style::Find(const std::string& name) {
  return definitions->Styles[name];
}

Json Style::Sounds() {
  return definitions->Sounds;
}

std::optional<Color> Style::FindColor(const std::string& name) {
  auto found = definitions->Colors.find(name);
  return found == definitions->Colors.end() ? std::nullopt : std::optional(found->second);
}

}  // namespace engine
