/*
 * Writes the text and font of a term to the label on the same object. The setters write at once,
 * except for a parameter set with Refresh::Later, while CatchUp writes only if WrittenLanguage is
 * not the current language.
 */
#include "engine/text/Localizer.h"

#include "engine/core/Class.h"
#include "engine/text/Font.h"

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
  auto present = std::ranges::find(Parameters, name, &TextParameter::Name);
  if (present == Parameters.end()) present = Parameters.insert(present, {name, ""});
  present->Value = std::move(value);
  if (refresh == Refresh::Now) Write();
}

void Localizer::CatchUp() {
  if (WrittenLanguage != Language::Current()) Write();
}

void Localizer::Write() {
  // Cleared before the checks, so a write that is skipped here is made up for by the next CatchUp,
  // for example when the component is enabled.
  WrittenLanguage.clear();
  auto* label = Find<LocalizedText>();
  if (!IsEnabled() || !label || Host()->IsTemplate()) return;
  WrittenLanguage = Language::Current();
  if (const std::string* font = Language::FindText(FontTerm)) label->SetFont(Font::Find(*font));
  if (Term.empty() || Term == "Null") return;
  label->SetText(Language::Text(Term, Parameters));
}

}  // namespace engine
