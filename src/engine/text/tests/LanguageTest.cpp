/*
 * Tests the look-up of terms in the current language, and the Localizer that writes them into a
 * label. Terms and the current language belong to Language and not to an object, so SetCurrent
 * reaches the labels by itself. The LanguageTest fixture sets up a label with a Localizer beside
 * it and terms in English and German, and its tests count on starting in English.
 */
#include "engine/text/Language.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"
#include "engine/text/ArabicText.h"
#include "engine/text/Font.h"
#include "engine/text/Localizer.h"

namespace engine {
namespace {

class TestLabel final : public Component, public LocalizedText {
 public:
  void SetText(const std::string& text) override { Text = text; }
  void SetFont(engine::Font* font) override { Font = font; }
  std::string Text;
  Ref<engine::Font> Font;
  FIELDS(Component, Text)
};
REGISTER(TestLabel)

class PackageTest : public EngineTest {};

TEST_F(PackageTest, HoldsTheTextsOfALanguage) {
  Files::UseFolders({TestFolder(), TestFolder(), TestFolder()});
  // No terms are added by code here, so the text can only come from this file.
  Files::Write(TestFolder() + "/resources/Languages/French/Common.json", R"({"Sure": "Bien"})");
  Language::SetCurrent("French");
  EXPECT_EQ(*Language::FindText("Sure"), "Bien");
}

class LanguageTest : public EngineTest {
 protected:
  // The members below are made before this body runs, so the label and its Localizer exist before
  // the terms do. German lacks "Null", which shows the fallback to English.
  LanguageTest() {
    Language::AddTerms(
        "English",
        R"({"Hi": "Hello {[Name]}, {[A1]}", "Sure": "OK", "Null": "never", "Empty": "", "Font": "NotoSans"})");
    Language::AddTerms("German", R"({"Hi": "Hallo {[Name]}, {[A1]}", "Sure": "Gut", "Font": "NotoSerif"})");
  }

  SceneObject* m_Object = SceneObject::Create("Label");
  TestLabel* m_Label = m_Object->Add<TestLabel>();
  Localizer* m_Localizer = m_Object->Add<Localizer>();
};

TEST_F(LanguageTest, GivesTheTextsOfTheCurrentLanguage) {
  EXPECT_EQ(*Language::FindText("Sure"), "OK");
  EXPECT_EQ(Language::FindText("Empty"), nullptr);
  EXPECT_EQ(Language::FindText("Missing"), nullptr);
  Language::SetCurrent("Klingon");
  EXPECT_EQ(Language::Current(), "English") << "a language without texts would empty every screen";
  // Later terms win over earlier ones of the same name, also when added before the language is
  // chosen.
  Language::AddTerms("German", R"({"Sure": "Klar", "New": "Neu"})");
  Language::SetCurrent("German");
  EXPECT_EQ(*Language::FindText("Sure"), "Klar");
  EXPECT_EQ(*Language::FindText("New"), "Neu");
  EXPECT_EQ(*Language::FindText("Null"), "never") << "better English than nothing";
  // The error is announced before the call that causes it; terms read earlier must survive it.
  ExpectError("the texts in German are damaged");
  Language::AddTerms("German", R"({"Last": "Ende", )");
  EXPECT_EQ(*Language::FindText("New"), "Neu");
}

TEST_F(LanguageTest, BringsTheSignsOfNumbers) {
  Language::AddTerms("English", R"({"NumberSigns": ".,%"})");
  Language::AddTerms("German", R"({"NumberSigns": ",. %"})");
  Language::SetCurrent("German");
  // The signs stand in the order decimal point, thousands, percent, the last with its space.
  // Without a format, {0} keeps the point in German too.
  EXPECT_EQ(Format("{0:n1} {0:0.#} {0} {1:0%}", 1234.5, 0.2), "1.234,5 1234,5 1234.5 20 %");
  Language::SetCurrent("English");
  EXPECT_EQ(ToText(1234567, "n0"), "1,234,567");
}

TEST_F(LanguageTest, NamesTheDeviceLanguage) {
  const std::tuple<const char*, DeviceLanguage, const char*> cases[] = {
      {"de_DE.UTF-8", DeviceLanguage::German, "German"},
      {"zh_TW.UTF-8", DeviceLanguage::ChineseTraditional, "Chinese (Traditional)"},
      {"zh_CN", DeviceLanguage::ChineseSimplified, "Chinese (Simplified)"},
      {"zh", DeviceLanguage::Chinese, "Chinese (Simplified)"},
      {"nb_NO", DeviceLanguage::Norwegian, "Norwegian"},
      {"C.UTF-8", DeviceLanguage::Unknown, "English"},
  };
  const char* previous = std::getenv("LC_ALL");
  // Copied, since setenv may overwrite what getenv points to. The variable belongs to the whole
  // process, so it is put back at the end.
  std::string restored = previous ? previous : "";
  for (const auto& [locale, language, name] : cases) {
    setenv("LC_ALL", locale, 1);
    EXPECT_EQ(Language::OfDevice(), language) << locale;
    EXPECT_EQ(Language::NameOf(language), name);
  }
  setenv("LC_ALL", restored.c_str(), 1);
}

TEST_F(LanguageTest, LabelsFollowTermParametersAndLanguage) {
  // Later only stores the parameter; SetTerm then writes the label. A1 has no value yet, so its
  // place stays as it is.
  m_Localizer->SetParameter("Name", "{[A1]}", Localizer::Refresh::Later);
  EXPECT_EQ(m_Label->Text, "");
  m_Localizer->SetTerm("Hi");
  EXPECT_EQ(m_Label->Text, "Hello {[A1]}, {[A1]}");
  // Written at once. Only the term's own place is filled, not the one that came in with the name,
  // and "Sure" isn't looked up as a term.
  m_Localizer->SetParameter("A1", "Sure");
  EXPECT_EQ(m_Label->Text, "Hello {[A1]}, Sure") << "filled in one pass; a player may be called like a term";
  m_Localizer->SetFontTerm("Font");
  Language::SetCurrent("German");
  EXPECT_EQ(m_Label->Text, "Hallo {[A1]}, Sure");
  EXPECT_EQ(m_Label->Font, Font::Find("NotoSerif"));
  // "Null" has an English text, yet as a term it leaves the label alone. An unknown term, below,
  // is shown by its name.
  for (const char* term : {"Null", ""}) {
    m_Localizer->SetTerm(term);
    EXPECT_EQ(m_Label->Text, "Hallo {[A1]}, Sure") << term;
  }
  m_Localizer->SetTerm("Shop/Missing");
  EXPECT_EQ(m_Label->Text, "Shop/Missing");
}

TEST_F(LanguageTest, TextsWrittenByCodeStay) {
  m_Localizer->SetTerm("Sure");
  m_Label->SetText("from code");
  m_Object->SetActive(false);
  m_Object->SetActive(true);
  EXPECT_EQ(m_Label->Text, "from code");

  // A change of language missed while inactive is made up for on activation, and then replaces
  // even a text set by code.
  m_Object->SetActive(false);
  Language::SetCurrent("German");
  EXPECT_EQ(m_Label->Text, "from code");
  m_Object->SetActive(true);
  EXPECT_EQ(m_Label->Text, "Gut") << "caught up with the language";

  m_Localizer->SetEnabled(false);
  // Term and parameter are still stored, and take effect together when the Localizer is switched
  // on.
  m_Localizer->SetTerm("Hi");
  m_Localizer->SetParameter("Name", "Ada");
  Language::SetCurrent("English");
  EXPECT_EQ(m_Label->Text, "Gut") << "switched off, it writes nothing";
  m_Localizer->SetEnabled(true);
  EXPECT_EQ(m_Label->Text, "Hello Ada, {[A1]}");
}

TEST_F(LanguageTest, CopiesShowWhatTheOriginalShows) {
  SceneObject* original = ReadTemplate("Row", R"({
    "name": "Row", "active": false,
    "Localizer": { "Term": "Sure" }, "TestLabel": { "Text": "placeholder" } })");
  // The copy has its text before it is active, in place of the placeholder. After that neither
  // activation nor another copy undoes a text set by code.
  SceneObject* row = Instantiate(original);
  auto* label = row->Get<TestLabel>();
  EXPECT_EQ(label->Text, "OK") << "before it is active";
  label->SetText("from code");
  row->SetActive(true);
  EXPECT_EQ(label->Text, "from code");
  EXPECT_EQ(Instantiate(row)->Get<TestLabel>()->Text, "from code");
  DestroyNow(original);
}

TEST_F(LanguageTest, SimplifiesStoredArabic) {
  // Vowel marks go, and both sets of Arabic digits become 0 to 9.
  EXPECT_EQ(SimplifyArabic("مُحَمَّد ٣٤ ۵ [x]"), "محمد 34 5 [x]");
}

}  // namespace
}  // namespace engine
