/*
 * Checks how the game picks its language and texts: from a stored choice, from the device or from
 * a fallback. The fixture sets the device's language through LC_ALL and can write a language table
 * and load it before LanguageManager starts. A stored choice or device language has to be in place
 * before the call that reads it. Further tests cover the older language codes, token expansion,
 * locales and the words for the time left.
 */
#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/device/services/NativeObjects.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "foundation/older/OriginalTimeUtils.h"
#include "settings/I18NManager.h"
#include "settings/InitLocalTextDataManager.h"
#include "settings/LanguageManager.h"
#include "settings/LocKey.h"
#include "settings/SettingUtil.h"
#include "settings/older/GameLanguageManager.h"
#include "settings/older/Locale.h"
#include "settings/older/LocalizeUILabel.h"
#include "startup/GameManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Language;

// The languages of the sample content: English (1), German (2), Spanish (3).
class LanguagesTest : public GameTest {
 protected:
  // The variable belongs to the process, so it would reach the tests that follow.
  ~LanguagesTest() override { unsetenv("LC_ALL"); }
  void SetDeviceLanguage(const char* locale) { setenv("LC_ALL", locale, 1); }

  // With a fourth language that is not offered.
  LanguageManager* StartWithTables() {
    // The rows are not in the order of sort, and only id 4 is closed; the tests below rely on
    // both.
    engine::Files::Write(TestFolder() + "/data/td_languagekey_data.json", R"({"td_languagekey_data": [
      {"id": 3, "sort": 3, "isOpen": 1, "ShowText": "Español", "LanguageKey": "Spanish"},
      {"id": 4, "sort": 4, "isOpen": 0, "ShowText": "Altdeutsch", "LanguageKey": "German"},
      {"id": 1, "sort": 1, "isOpen": 1, "ShowText": "English", "LanguageKey": "English"}]
  })");
    // Has to come before LoadConfigData, and that before Init, so that the written table is the
    // one in use.
    AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_gamedata",
                                                          engine::Bundle::Load(TestFolder() + "/data"));
    DataTableManager::LoadConfigData();
    LanguageManager* languages = LanguageManager::Instance();
    languages->Init();
    return languages;
  }
};

// The language in es_MX leads to row 3. Two languages are offered, as row 4 is closed, and English
// comes first by its sort of 1 though it is last in the table. The closed row still has a name to
// find; id 9 has none.
TEST_F(LanguagesTest, TheFirstStartTakesTheDevicesLanguage) {
  SetDeviceLanguage("es_MX.UTF-8");
  auto* languages = StartWithTables();
  EXPECT_EQ(Language::Current(), "Spanish");
  EXPECT_EQ(languages->CurLangeageProto()->ShowText, "Español");
  EXPECT_EQ(SettingUtil::GetPlayerLanguage(), 3);
  ASSERT_EQ(languages->Languages().size(), 2u);
  languages->ChangeLanguage(*languages->Languages()[0]);
  EXPECT_EQ(Language::Current(), "English");
  EXPECT_EQ(SettingUtil::GetPlayerLanguage(), 1);
  EXPECT_EQ(LanguageManager::GetLanguageName(4), "Altdeutsch");
  EXPECT_EQ(LanguageManager::GetLanguageName(9), "");
}

// Id 4 is closed, yet its row still gives the language.
TEST_F(LanguagesTest, AChoiceStaysWhenItIsNoLongerOffered) {
  SettingUtil::SetPlayerLanguage(4);
  EXPECT_EQ(StartWithTables()->CurLanguageKeyID(), 4);
  EXPECT_EQ(Language::Current(), "German");
}

TEST_F(LanguagesTest, AChoiceThatIsGoneCountsAsNone) {
  SettingUtil::SetPlayerLanguage(77);
  SetDeviceLanguage("en_US.UTF-8");
  EXPECT_EQ(StartWithTables()->CurLanguageKeyID(), 1);
}

// No table is written here. The first reading takes German from the device and stores 2; after
// that the stored number decides, as long as there are texts for it.
TEST_F(LanguagesTest, StartUpTextsNeedNoData) {
  auto* texts = InitLocalTextDataManager::Instance().Get();
  SetDeviceLanguage("de_AT.UTF-8");
  EXPECT_EQ(texts->GetCurPrototype().EndGame, "Beenden");
  EXPECT_EQ(SettingUtil::GetPlayerLanguage(), 2);
  SettingUtil::SetPlayerLanguage(3);
  EXPECT_EQ(texts->GetCurPrototype().EndGame, "Salir");
  texts->ApplyLanguage();
  EXPECT_EQ(Language::Current(), "Spanish");
  SetDeviceLanguage("ja_JP.UTF-8");
  // 0 is no choice and 77 an unknown one; both lead to the device's Japanese and from there to
  // English.
  for (int gone : {0, 77}) {
    SettingUtil::SetPlayerLanguage(gone);
    EXPECT_EQ(texts->GetCurPrototype().EndGame, "Close game") << "there are no Japanese ones";
  }
}

TEST_F(LanguagesTest, CodesOfTheConfigurationAndOfServices) {
  auto& languages = GameLanguageManager::Instance();
  struct Case {
    const char* Device;
    ELanguage Language;
    const char *Configuration, *AIHelper, *Translation;
  };
  // Dutch and Polish show that the three codes can differ for one language. A plain zh counts as
  // simplified, and cs_CZ and C end at English.
  for (const Case& expected : {Case{"zh_TW", ELanguage::ZH_TW, "tw", "zh_TW", "tw"},
                               {"zh", ELanguage::ZH_CN, "zh", "zh_CN", "cn"},
                               {"nl_NL", ELanguage::DU, "du", "af", "nl"},
                               {"pl_PL", ELanguage::PO, "po", "en", "pl"},
                               {"cs_CZ", ELanguage::EN, "en", "en", "en"},
                               {"C", ELanguage::EN, "en", "en", "en"}}) {
    SetDeviceLanguage(expected.Device);
    // Nothing is stored yet, so each Init asks the device anew; SetLan may only follow after the
    // loop.
    languages.Init();
    EXPECT_EQ(languages.CurLan(), expected.Language) << expected.Device;
    EXPECT_EQ(GameLanguageManager::GetLanShort(languages.CurLan(), false), expected.Configuration);
    EXPECT_EQ(GameLanguageManager::GetAIHelperLanShort(languages.CurLan()), expected.AIHelper);
    EXPECT_EQ(languages.GetTranslateLanShort(ELanguage::INVALID), expected.Translation);
  }
  EXPECT_EQ(GameLanguageManager::GetLanShort(ELanguage::INA, true), "id");
  languages.SetLan(ELanguage::KO);
  languages.Init();
  EXPECT_EQ(languages.CurLan(), ELanguage::KO) << "the stored one";
}

TEST_F(LanguagesTest, OlderTextsShowTheirTokens) {
  EXPECT_EQ(GameManager::GetText(LocKey::UI_ERROR_INSUFFICIENT_CARDS),
            "You need more copies of this card first.");
  EXPECT_EQ(GameManager::GetText("NO_SUCH_KEY"), "[NO_SUCH_KEY]");
  auto* label = engine::SceneObject::Create("Label")->Add<engine::ui::Label>();
  // Set before Frame, since the component reads Key when it starts.
  label->Host()->Add<LocalizeUILabel>()->Key = "NO_SUCH_KEY";
  Frame();
  EXPECT_EQ(label->Text(), "[NO_SUCH_KEY]");

  // Pins the numbering of LocKey: a key put in ahead of this one would shift its number.
  EXPECT_EQ(static_cast<int>(LocKey::UI_TIME_FORMAT), 1066);
  EXPECT_EQ(engine::ValuesOf<LocKey>().size(), 1423u);

  I18NManager::SetToken("amount", "5");
  I18NManager::SetToken("item", "${amount} eggs");
  // A token's value is expanded in turn, while an unknown token or an opening without its end
  // stays as it stands. In "${${amount}}" only the inner one is replaced.
  for (auto [text, expanded] : {std::pair("${amount} of ${amount}", "5 of 5"),
                                {"${unknown} ${item}", "${unknown} 5 eggs"},
                                {"open ${amount", "open ${amount"},
                                {"${${amount}}", "${5}"},
                                {"end ${", "end ${"}})
    EXPECT_EQ(I18NManager::ExpandTokens(text), expanded);
  // What a player may call himself.
  I18NManager::SetToken("name", "x${name}${name}");
  // The name holds itself twice and would keep growing with each pass, so expansion has to stop
  // early.
  EXPECT_LT(I18NManager::ExpandTokens("${name}").size(), 100u);
}

TEST_F(LanguagesTest, LocalesOfTheDevice) {
  auto text = [](const Locale& locale) { return locale.Language + " " + locale.Country; };
  EXPECT_EQ(text(Locale("pt-BR")), "pt br");
  EXPECT_EQ(text(Locale("zh-Hant-TW")), "zh tw");
  EXPECT_EQ(text(Locale("en")), "en ");
  EXPECT_EQ(text(Locale::FromJson(Locale("pt-BR").ToJson())), "pt br");
  // No plugin answers until the next lines supply one, so both parts are empty.
  EXPECT_EQ(text(Locale::GetNativeLocale()), " ");
  engine::FakeNativeObjects::Get().Classes["locale.LocalePlugin"]["GetLocale"] = [](const auto&) {
    return std::string("en_GB");
  };
  EXPECT_EQ(text(Locale::GetNativeLocale()), "en gb");
}

TEST_F(LanguagesTest, TimeLeftInWords) {
  using engine::TimeSpan;
  auto text = [](double minutes) {
    return OriginalTimeUtils::LocalizedRemainTime(TimeSpan::FromSeconds(minutes * 60), true, true, true);
  };
  // 1565 minutes are 1 day, 2 hours and 5 minutes; the text shows one minute more than the whole
  // ones left. In the same way 59.5 gives 60, and a time that is over gives 1.
  EXPECT_EQ(text(24 * 60 + 125), "1 day 2 hours 6 minutes");
  EXPECT_EQ(text(59.5), "60 minutes");
  // Without minutes nothing is rounded up: half a minute short of 2 days stays 1 day 23 hours.
  EXPECT_EQ(
      OriginalTimeUtils::LocalizedRemainTime(TimeSpan::FromSeconds((48 * 60 - 0.5) * 60), true, true, false),
      "1 day 23 hours");
  EXPECT_EQ(text(-5), "1 minute");
}

}  // namespace
}  // namespace game
