#include "engine/testing/EngineTest.h"

#include <filesystem>

#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "engine/device/Timer.h"
#include "engine/draw/Png.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/io/Files.h"

namespace engine {

EngineTest::EngineTest() {
  Clock::StopForTest();
  Console::Subscribe(Bind<&EngineTest::OnConsole>(this));
  Files::UseFolders({Files::PackageFolder(), TestFolder() + "/persistent", TestFolder() + "/cache"});
  MainThreadQueue::Start();
  Device::RecordForTest();
}

EngineTest::~EngineTest() {
  Timer::CancelAllForTest();
  for (SceneObject* root : std::vector(World::Roots())) DestroyNow(root);
  StaticBase::ResetAll();
  Console::Unsubscribe(Bind<&EngineTest::OnConsole>(this));
  for (const std::string& text : m_ExpectedErrors) ADD_FAILURE() << "no error came that contains: " << text;
  std::filesystem::remove_all(m_Folder);
}

void EngineTest::Frame(float seconds) {
  Clock::AdvanceForTest(seconds);
  Timer::CatchUpForTest();
  FrameLoop::Advance(seconds);
}

void EngineTest::Frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) Frame(seconds);
}

void EngineTest::RunSeconds(float seconds) {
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
  return picture.Pixels.at(static_cast<size_t>(y) * picture.Width + x);
}

std::string EngineTest::TestFolder() {
  if (m_Folder.empty()) {
    m_Folder = std::filesystem::temp_directory_path() / "bastionar-test-XXXXXX";
    if (!mkdtemp(m_Folder.data())) throw InputOutputError("can't make the folder " + m_Folder);
  }
  return m_Folder;
}

void EngineTest::OnConsole(const std::string& message, const std::string& stack, LogType type) {
  if (type == LogType::Log || type == LogType::Warning) return;
  std::lock_guard lock(m_Lock);
  for (auto expected = m_ExpectedErrors.begin(); expected != m_ExpectedErrors.end(); ++expected) {
    if (message.find(*expected) == std::string::npos) continue;
    m_ExpectedErrors.erase(expected);
    return;
  }
  ADD_FAILURE() << "in the console: " << message << "\n" << stack;
}

}  // namespace engine
