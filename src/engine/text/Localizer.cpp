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
  auto isNamed = [&](const TextParameter& parameter) { return parameter.Name == name; };
  auto present = std::find_if(Parameters.begin(), Parameters.end(), isNamed);
  if (present == Parameters.end())
    Parameters.push_back({name, std::move(value)});
  else
    present->Value = std::move(value);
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
std::string Localizer::FillIn(std::string_view text) const {
  std::string filled;
  while (!text.empty()) {
    size_t length = std::max<size_t>(std::min(text.find("{["), text.size()), 1);
    for (const TextParameter& parameter : Parameters) {
      std::string placeholder = "{[" + parameter.Name + "]}";
      if (!text.starts_with(placeholder)) continue;
      const std::string* translation = Language::FindText(parameter.Value);
      filled += translation ? *translation : parameter.Value;
      text.remove_prefix(placeholder.size());
      length = 0;
      break;
    }
    filled += text.substr(0, length);
    text.remove_prefix(length);
  }
  return filled;
}

}  // namespace engine
