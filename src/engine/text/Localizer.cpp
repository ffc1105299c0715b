#include "engine/text/Localizer.h"

#include "engine/text/Font.h"
#include "engine/text/Language.h"

namespace engine {

void Localizer::SetTerm(std::string term) {
  Term = std::move(term);
  Write();
}

void Localizer::SetFontTerm(std::string term) {
  FontTerm = std::move(term);
  Write();
}

void Localizer::SetParameter(const std::string& name, std::string value, Refresh refresh) {
  Parameters[name] = std::move(value);
  if (refresh == Refresh::Now) Write();
}

void Localizer::CatchUp() {
  if (WrittenLanguage != Language::Current()) Write();
}

void Localizer::Write() {
  WrittenLanguage.clear();
  auto* label = Get<LocalizedText>();
  if (!IsEnabled() || !label || Host()->IsTemplate()) return;
  WrittenLanguage = Language::Current();
  if (const std::string* font = Language::FindText(FontTerm)) label->SetFont(Font::Find(*font));
  const std::string* text = Language::FindText(Term);
  if (text && Term != "Null") label->SetText(FillIn(*text));
}

// In one pass: what a parameter says is not searched for placeholders.
std::string Localizer::FillIn(const std::string& text) const {
  std::string filled;
  size_t copied = 0;
  for (size_t open = text.find("{["); open != text.npos; open = text.find("{[", open + 2)) {
    size_t close = text.find("]}", open);
    if (close == text.npos) break;
    auto parameter = Parameters.find(text.substr(open + 2, close - open - 2));
    if (parameter == Parameters.end()) continue;
    const std::string* translation = Language::FindText(parameter->second);
    filled.append(text, copied, open - copied);
    filled += translation ? *translation : parameter->second;
    copied = close + 2;
  }
  return filled.append(text, copied);
}

}  // namespace engine
