/*
 * Sets up an engine whose clock, files, console and device are under the test's control, and takes
 * it all down again afterwards. Console messages arrive in OnConsole, which checks them against
 * the announced errors; what is still announced at the end fails the test. The list of announced
 * errors is guarded by m_Lock.
 */
#include "engine/testing/EngineTest.h"

#include <filesystem>

#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "engine/device/Timer.h"
#include "engine/draw/Png.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/io/Files.h"
#include "engine/net/Transport.h"

namespace engine {

EngineTest::EngineTest() {
  Clock::StopForTest();
  Console::SetExpectationForTest(Bind<&EngineTest::IsExpected>(this));
  Console::Subscribe(Bind<&EngineTest::OnConsole>(this));
  Files::UseFolders({Files::PackageFolder(), TestFolder() + "/persistent", TestFolder() + "/cache"});
  MainThreadQueue::Start();
  Device::RecordForTest();
}

// The order matters: objects and statics go while the console is still heard, so an error in their
// destruction counts too. Only then are the announced errors that never came reported.
EngineTest::~EngineTest() {
  Timer::CancelAllForTest();
  // Walks a copy of the roots, since destroying one may change the world's own list.
  for (SceneObject* root : std::vector(World::Roots())) DestroyNow(root);
  StaticBase::ResetAll();
  Console::Unsubscribe(Bind<&EngineTest::OnConsole>(this));
  Console::SetExpectationForTest(nullptr);
  for (const std::string& text : m_ExpectedErrors) ADD_FAILURE() << "no error came that contains: " << text;
  std::filesystem::remove_all(m_Folder);
}

// The clock moves before the timers catch up and the frame loop runs, so both see the new time.
void EngineTest::Frame(float seconds) {
  LetNetworkWorkForTest();
  Clock::AdvanceForTest(seconds);
  Timer::CatchUpForTest();
  FrameLoop::Advance(seconds);
}

void EngineTest::Frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) Frame(seconds);
}

void EngineTest::RunSeconds(float seconds) {
  // Rounds up to whole frames: 0.51 s is 30.6 frames and runs 31.
  Frames(static_cast<int>(std::ceil(seconds * 60)));
}

void EngineTest::ExpectError(std::string text) {
  std::lock_guard lock(m_Lock);
  m_ExpectedErrors.push_back(std::move(text));
}

Color32 EngineTest::Pixel(int x, int y) {
  Texture* texture = Screen::Capture();
  Picture picture = texture->ReadPixels();
  DestroyNow(texture);
  // Rows follow one another from the bottom: in a picture 100 wide, (5, 2) is index 205. An index
  // past the end throws.
  return picture.Pixels.at(static_cast<size_t>(y) * picture.Width + x);
}

std::string EngineTest::TestFolder() {
  // Made at the first call, which the constructor makes; mkdtemp writes the final name over the
  // X's in m_Folder itself.
  if (m_Folder.empty()) {
    m_Folder = std::filesystem::temp_directory_path() / "bastionar-test-XXXXXX";
    if (!mkdtemp(m_Folder.data())) throw InputOutputError("can't make the folder " + m_Folder);
  }
  return m_Folder;
}

// The caller must hold m_Lock, also for as long as it uses the iterator.
std::vector<std::string>::iterator EngineTest::FindExpected(const std::string& message) {
  return std::find_if(m_ExpectedErrors.begin(), m_ExpectedErrors.end(),
                      [&](const std::string& expected) { return message.find(expected) != message.npos; });
}

bool EngineTest::IsExpected(const std::string& message) {
  std::lock_guard lock(m_Lock);
  return m_AreErrorsAllowed || FindExpected(message) != m_ExpectedErrors.end();
}

void EngineTest::OnConsole(const std::string& message, const std::string&, LogType type) {
  if (type == LogType::Log || type == LogType::Warning) return;
  std::lock_guard lock(m_Lock);
  // One error uses up one announcement, the first that matches, so a text expected twice must be
  // announced twice. This holds even when all errors are allowed.
  if (auto expected = FindExpected(message); expected != m_ExpectedErrors.end())
    m_ExpectedErrors.erase(expected);
  else if (!m_AreErrorsAllowed)
    ADD_FAILURE() << "in the console: " << message;  // where its stack is
}

}  // namespace engine
