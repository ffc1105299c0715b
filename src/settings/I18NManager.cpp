/*
 * Finds texts by key and fills in their tokens. ProcessLocData replaces the texts and font names
 * with those of a document, GetText looks there first and then in engine::Language, and either
 * result passes through Expand. The tokens are shared by the whole program, whereas texts and
 * fonts belong to the manager. UpdateFont has something to hand over only after ProcessLocData.
 */
#include "settings/I18NManager.h"

#include "data/PatchUtils.h"
#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "engine/io/Resources.h"
#include "engine/text/Language.h"
#include "foundation/FileUtils.h"
#include "settings/LocKey.h"

namespace game {

using engine::Json;

namespace {

struct Tokens {
  std::map<std::string, std::string> Values{{"CR", "\n"}};
};
engine::Static<Tokens> tokens;

// Values may hold placeholders themselves. Some are what players typed, and could name their own token.
constexpr int MaxDepth = 3;

// Copies the text piece by piece; `done` marks the end of what has been copied or replaced. With
// amount = 5, "Pay ${amount} now" gives "Pay ", "5" and lastly " now".
std::string Expand(const std::string& text, int depth) {
  std::string expanded;
  size_t done = 0;
  for (size_t start = text.find("${"); start != std::string::npos; start = text.find("${", start + 1)) {
    size_t end = text.find('}', start);
    // Without a closing brace here there is none further on either, so the rest stays as it is.
    if (end == std::string::npos) break;
    auto token = tokens->Values.find(text.substr(start + 2, end - start - 2));
    // `done` stays, so the placeholder is copied later as plain text. The search goes on just
    // behind its "$" and still finds one nested inside.
    if (token == tokens->Values.end()) continue;
    expanded += text.substr(done, start - done);
    // The limit ends tokens that name themselves: with a = "x${a}", "${a}" becomes "xxx${a}" and
    // stops there.
    expanded += depth < MaxDepth ? Expand(token->second, depth + 1) : token->second;
    done = end + 1;
    start = end;
  }
  return expanded + text.substr(done);
}

}  // namespace

std::string I18NManager::GetLocAssetForLangCode(const std::string& code) {
  return FileUtils::ReadTextFromCacheOrResource("GameData/qm_loc_data_" + code);
}

void I18NManager::ProcessLocData(const std::string& locText) {
  m_LocKeys.clear();
  m_FontData.clear();
  Json document = Json::ParseOrEmpty(locText);
  // The patches change the document before it is read below, so their texts and fonts win.
  PatchUtils::ApplyPatches([&](const Json& patch) { PatchUtils::PatchLocData(document, patch); });
  for (const auto& [key, text] : document["Localization"].Members()) m_LocKeys[key] = text.AsText();
  // Names that are no known style are skipped.
  for (const auto& [name, font] : document["Fonts"].Members())
    if (auto style = engine::FindEnum<FontManager::Style>(name)) m_FontData[*style] = font.AsText();
}

std::string I18NManager::GetText(const std::string& key) const {
  auto own = m_LocKeys.find(key);
  // An empty text counts as missing and gives way to the one in engine::Language.
  if (own != m_LocKeys.end() && !own->second.empty()) return ExpandTokens(own->second);
  const std::string* text = engine::Language::FindText(key);
  return text ? ExpandTokens(*text) : "[" + key + "]";
}

std::string I18NManager::GetText(LocKey key) const {
  return GetText(engine::NameOf(key));
}

void I18NManager::SetToken(const std::string& textKey, const std::string& textValue) {
  tokens->Values[textKey] = textValue;
}

void I18NManager::ClearToken(const std::string& textKey) {
  tokens->Values.erase(textKey);
}

std::string I18NManager::ExpandTokens(const std::string& text) {
  return Expand(text, 1);
}

const engine::OrderedMap<std::string, std::string>& I18NManager::GetLanguageTable() {
  // Read at the first call and kept from then on.
  if (m_LanguageTable.IsEmpty()) {
    Json languages = FileUtils::DeSerializeJsonDocFromResource("GameData/qm_loc_languages");
    for (const auto& [code, name] : languages.Members()) m_LanguageTable.Set(code, name.AsText());
  }
  return m_LanguageTable;
}

void I18NManager::UpdateFont() const {
  FontManager* fonts = FontManager::Instance();
  if (!fonts) return;
  // A style whose font can't be found keeps the one it has.
  for (const auto& [style, name] : m_FontData)
    if (auto* font = engine::Resources::Find<engine::Font>("Fonts/" + name)) fonts->SetFont(style, font);
}

}  // namespace game
