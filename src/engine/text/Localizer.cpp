#include "engine/text/Localizer.h"

#include "engine/core/Class.h"
#include "engine/text/Font.h"
#include "engine/text/Language.h"

namespace engine {

REGISTER(Localizer)

void Localizer::SetTerm(std::string term) {
  Term = std::move(term);
  Write();
}

void Localizer::SetFontTerm(std::string term) {
  FontTerm = std::move(term);
  Write();
}

void Localizer::SetParameter(const std::string& name, std::string value, Refresh refresh) {
  if (TextParameter* present = FindParameter(name))
    present->Value = std::move(value);
  else
    Parameters.push_back({name, std::move(value)});
  if (refresh == Refresh::Now) Write();
}

TextParameter* Localizer::FindParameter(std::string_view name) {
  for (TextParameter& parameter : Parameters)
    if (parameter.Name == name) return &parameter;
  return nullptr;
}

void Localizer::CatchUp() {
  if (WrittenLanguage != Language::Current()) Write();
}

void Localizer::Write() {
  WrittenLanguage.clear();
  auto* label = Find<LocalizedText>();
  if (!IsEnabled() || !label || Host()->IsTemplate()) return;
  WrittenLanguage = Language::Current();
  if (const std::string* font = Language::FindText(FontTerm)) label->SetFont(Font::Find(*font));
  if (Term.empty() || Term == "Null") return;
  label->SetText(FillIn(Language::Text(Term)));
}

// In one pass: what a parameter says is not searched for placeholders.
std::string Localizer::FillIn(std::string_view text) {
  std::string filled;
  for (size_t open; (open = text.find("{[")) != text.npos;) {
    size_t close = text.find("]}", open);
    if (close == text.npos) break;
    if (const TextParameter* parameter = FindParameter(text.substr(open + 2, close - open - 2))) {
      filled.append(text, 0, open) += parameter->Value;
      text.remove_prefix(close + 2);
    } else {
      filled.append(text, 0, open + 2);
      text.remove_prefix(open + 2);
    }
  }
  return filled.append(text);
}

}  // namespace engine
