/*
 * Checks the services that the rest of the game reaches from anywhere: routines without a
 * component, singletons, fonts and tagged log lines. What they have in common is the Managers
 * object, where the tests add their own components and whose end takes the routine service with
 * it.
 */
#include "data/GameConfig.h"
#include "engine/scene/Battle.h"
#include "foundation/CacheCleaner.h"
#include "foundation/EventManager.h"
#include "foundation/FontManager.h"
#include "foundation/ServiceLocator.h"
#include "foundation/StepRoutineManager.h"
#include "foundation/older/TLog.h"
#include "testing/GameTest.h"

namespace game {

using engine::Nobody;

namespace {

using ServicesTest = GameTest;

engine::Routine SetNextFrame(bool* flag) {
  co_await engine::NextFrame();
  *flag = true;
}

TEST_F(ServicesTest, RoutinesRunWithoutAComponentOfTheirOwn) {
  bool isDone = false, isStopped = true;
  auto* service = ServiceLocator::GetService<IStepRoutineService>();
  service->Process(SetNextFrame(&isDone));
  // Stopped in its first wait, so the flag that is cleared here must never be set.
  service->Stop(service->Process(SetNextFrame(&(isStopped = false))));
  Frame();
  EXPECT_TRUE(isDone);
  EXPECT_FALSE(isStopped);

  bool isDoneInBattle = false;
  auto* battle = engine::Battle::Create(1);
  // A routine started inside a battle's command belongs to that battle: a frame does not move it
  // on, only the next step does.
  battle->Command({Nobody, [&] { service->Process(SetNextFrame(&isDoneInBattle)); }});
  battle->Step();
  Frame();
  EXPECT_FALSE(isDoneInBattle) << "it lives by the steps";
  battle->Step();
  EXPECT_TRUE(isDoneInBattle);
  engine::DestroyNow(Managers);
  EXPECT_THROW(ServiceLocator::GetService<IStepRoutineService>(), VexloException);
}

TEST_F(ServicesTest, TheLatestSingletonCounts) {
  struct Shop : Singleton<Shop> {};
  EXPECT_EQ(Shop::Instance(), nullptr);
  // Instance returns a handle that checks itself, so using an empty one throws instead of reaching
  // through a null pointer.
  EXPECT_THROW(Shop::Instance()->Host(), engine::NullReference) << "as happens while the game reloads";
  Shop *first = Managers->Add<Shop>(), *second = Managers->Add<Shop>();
  EXPECT_EQ(Shop::Instance(), second);
  // When the latest one ends, the earlier one takes its place again.
  engine::DestroyNow(second);
  EXPECT_EQ(Shop::Instance(), first);
}

TEST_F(ServicesTest, OnlyAChangedFontIsAnnounced) {
  struct Label : engine::Component {
    int Changes = 0;
    void OnFont(const FontUpdatedEvent& event) { Changes += event.Style == FontManager::Style::Title; }
  };
  FontManager* fonts = FontManager::Instance();
  auto* label = Managers->Add<Label>();
  EventManager::AddListener<&Label::OnFont>(label);
  engine::Font* font = engine::Font::Default();
  fonts->FallbackFont = font;
  EXPECT_EQ(fonts->GetFont(FontManager::Style::Title), font);
  // The first call is announced even though the fallback already gave the same font for this
  // style. The second changes nothing and stays silent.
  fonts->SetFont(FontManager::Style::Title, font);
  fonts->SetFont(FontManager::Style::Title, font);
  Frame();
  EXPECT_EQ(label->Changes, 1);
}

TEST_F(ServicesTest, TaggedLinesAreFiltered) {
  std::string lines;
  engine::Console::Listener listener = {
      Nobody, [&](const std::string& line, const std::string&, engine::LogType) { lines += line + "\n"; }};
  engine::Console::Subscribe(listener);
  GameConfig::Change().LogLevel = static_cast<int>(TLog::LogLevel::Verbose);
  // The tags hold back the info line of another tag, but not a warning.
  TLog::Listen({LogTag::Networking});
  TLog::InfoFormat(LogTag::Default, "unheard");
  TLog::InfoFormat(LogTag::Networking, "{0} bytes", 7);
  // Without arguments the text is not treated as a format, so the braces stay.
  TLog::WarningFormat(LogTag::Default, "{0}");
  // Takes back the level set above, after which even a warning is dropped.
  GameConfig::Reset();
  TLog::WarningFormat(LogTag::Default, "dropped");
  engine::Console::Unsubscribe(listener);
  EXPECT_EQ(lines, "[_networking Info] 7 bytes\n[_default Warning] {0}\n");
}

}  // namespace
}  // namespace game
