#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/text/Language.h"

namespace engine {

class Font;

// What a localizer writes to: a label.
class LocalizedText {
 public:
  virtual void SetText(const std::string& text) = 0;
  virtual void SetFont(Font* font) = 0;

 protected:
  ~LocalizedText() = default;
};

// Keeps the label on the same object showing the text of a term, in whatever language is current. What code
// writes to the label stays until the next term, parameter or language. While it is switched off it writes
// nothing.
class Localizer : public Component {
 public:
  std::string Term;      // "Null" or "" leaves the label alone; one without a text shows itself
  std::string FontTerm;  // its text names the font for the language
  std::vector<TextParameter> Parameters;
  // The language of what the label shows; empty when it has yet to be written.
  std::string WrittenLanguage;
  FIELDS(Component, Term, FontTerm, Parameters, WrittenLanguage)

  void SetTerm(std::string term);
  void SetFontTerm(std::string term);
  enum class Refresh { Now, Later };
  void SetParameter(const std::string& name, std::string value, Refresh refresh = Refresh::Now);

  // Writes the text if it has not been written in the current language.
  void CatchUp();

  void OnAfterLoad() override { CatchUp(); }
  void OnEnable() override { CatchUp(); }

 private:
  void Write();
};

}  // namespace engine
