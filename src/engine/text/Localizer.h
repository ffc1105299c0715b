#pragma once

#include <map>
#include <string>

#include "engine/scene/Component.h"

namespace engine {

class Font;

// What a localizer writes to: a label.
class LocalizedText {
 public:
  virtual void SetText(std::string text) = 0;
  virtual void SetFont(Font* font) = 0;

 protected:
  ~LocalizedText() = default;
};

// Keeps the label on the same object showing the text of a term, in whatever language is current. A text
// that code writes to the label stays until the next term, parameter or language.
class Localizer : public Component {
 public:
  std::string Term;
  std::string FontTerm;                           // its text names the font for the language
  std::map<std::string, std::string> Parameters;  // "{[Value]}" in the text shows the parameter "Value"
  // The language that the label's text was last written in; empty when it is still to be written.
  std::string WrittenLanguage;

  void SetTerm(std::string term);
  void SetFontTerm(std::string term);
  enum class Refresh { Now, Later };
  void SetParameter(const std::string& name, std::string value, Refresh refresh = Refresh::Now);

  void OnCreate() override;
  void OnEnable() override;
  void OnDestroy() override;

 private:
  void Write();
};

}  // namespace engine
