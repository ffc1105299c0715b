#include "app/Tour.h"

#include "app/MemoryReport.h"
#include "app/Showcase.h"
#include "app/TextCheck.h"
#include "battle/modes/BattleCommands.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/draw/Png.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "engine/io/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Root.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/tutorials/TutorialsManager.h"
#include "foundation/LoggerHelper.h"
#include "gallery/Belongings.h"
#include "gallery/DialogSample.h"
#include "gallery/Gallery.h"
#include "startup/TitleScreenView.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

constexpr int FramesToSettle = 100, FramesForPage = 40;
constexpr float SecondsOfBattle = 12;
constexpr int Columns = 5, Shrinks = 4;

Static<bool> isOver;

void SavePng(const std::string& path, const Picture& picture) {
  std::vector<uint8_t> file = WritePng(picture);
  Files::Write(path, {reinterpret_cast<const char*>(file.data()), file.size()});
}

// Small pictures, side by side.
class Sheet {
 public:
  void Add(const Picture& picture) {
    Picture small{picture.Width / Shrinks, picture.Height / Shrinks, {}};
    for (int y = 0; y < small.Height; ++y)
      for (int x = 0; x < small.Width; ++x)
        small.Pixels.push_back(Average(picture, x * Shrinks, y * Shrinks));
    m_Pictures.push_back(std::move(small));
  }
  void Save(const std::string& path) const {
    if (m_Pictures.empty()) return;
    int width = m_Pictures[0].Width, height = m_Pictures[0].Height;
    int rows = (static_cast<int>(m_Pictures.size()) + Columns - 1) / Columns;
    Picture all{width * Columns, height * rows, {}};
    all.Pixels.resize(static_cast<size_t>(all.Width) * all.Height);
    for (int i = 0; i < static_cast<int>(m_Pictures.size()); ++i)
      for (int y = 0; y < height; ++y) {
        const Color32* from = &m_Pictures[i].Pixels[static_cast<size_t>(y) * width];
        int line = (rows - 1 - i / Columns) * height + y;  // rows from the bottom up
        std::copy(from, from + width,
                  &all.Pixels[static_cast<size_t>(line) * all.Width + i % Columns * width]);
      }
    SavePng(path, all);
  }

 private:
  static Color32 Average(const Picture& picture, int left, int bottom) {
    int red = 0, green = 0, blue = 0;
    for (int y = bottom; y < bottom + Shrinks; ++y)
      for (int x = left; x < left + Shrinks; ++x) {
        const Color32& pixel = picture.Pixels[static_cast<size_t>(y) * picture.Width + x];
        red += pixel.R, green += pixel.G, blue += pixel.B;
      }
    constexpr int count = Shrinks * Shrinks;
    return Color32(static_cast<uint8_t>(red / count), static_cast<uint8_t>(green / count),
                   static_cast<uint8_t>(blue / count));
  }

  std::vector<Picture> m_Pictures;
};

// All that was seen, as files and on one sheet. It complains of texts that can't be read.
class Album {
 public:
  explicit Album(std::string folder) : m_Folder(std::move(folder)) {}
  void Add(const std::string& name) {
    Texture* seen = Screen::Capture();
    Picture picture = seen->ReadPixels();
    DestroyNow(seen);
    SavePng(m_Folder + "/" + name + ".png", picture);
    m_Sheet.Add(picture);
    for (const std::string& flaw : FindUnreadableTexts()) LoggerHelper::Error(name + ": " + flaw, false);
  }
  void SaveSheet() const { m_Sheet.Save(m_Folder + "/all.png"); }

 private:
  std::string m_Folder;
  Sheet m_Sheet;
};

Routine GoThroughGallery(std::string folder) {
  Album album(folder);
  for (const std::string& page : gallery::PageNames()) {
    gallery::OpenPage(page);
    for (int i = 0; i < FramesForPage; ++i) co_await NextFrame();
    album.Add(page);
  }
  album.SaveSheet();
  *isOver = true;
}

// What a window has asked the server for is there by then. Notes float by in real time, so each picture would
// show another moment of them.
Routine Settle(bool isNote = false) {
  for (int i = 0; i < FramesToSettle; ++i) co_await NextFrame();
  if (isNote) co_return;
  DialogManager::DestroyAll<TipDialog>();
  co_await NextFrame();
}

Routine GoThroughGame(std::string folder) {
  Album album(folder);
  for (const std::string& name : Tour::Screens()) {
    GameStateManager::SwitchToState(name);
    co_await Settle();
    album.Add(name);
  }
  GameStateManager::SwitchToState<MainScreenState>();
  co_await Settle();
  auto show = [&](std::string name, AbstractDialog* dialog) -> Routine {
    gallery::AnyDialogSample::Show(dialog);
    co_await Settle(dialog->IsFloating());
    album.Add(name);
    DialogManager::CloseAll();
    co_await NextFrame();
  };
  std::vector<std::string> ofBattles;
  for (const std::string& name : Tour::Dialogs())
    if (AbstractDialog* dialog = DialogManager::PopDialog(name); dialog->IsShowing())
      co_await show(name, dialog);
    else
      ofBattles.push_back(name);
  Showcase::Fight("1-1-5");
  while (Showcase::IsWaiting()) co_await NextFrame();
  co_await Seconds(SecondsOfBattle);
  album.Add("PlayStageState");
  for (const std::string& name : ofBattles) co_await show(name, DialogManager::PopDialog(name));
  album.SaveSheet();
}

Routine MakeRounds(std::string folder, int rounds) {
  while (!Showcase::IsInGame()) co_await NextFrame();
  gallery::OwnSomeOfEverything();
  TutorialsManager::MarkAllKnown();  // lessons would lie over the screens
  for (int round = 1; round <= rounds; ++round) {
    co_await GoThroughGame(folder);
    if (rounds == 1) break;
    LeaveBattle();
    while (!Showcase::IsOpen("MainScreenState")) co_await NextFrame();
    ReportMemory(Format("{0} rounds", round));
  }
  *isOver = true;
}

}  // namespace

std::vector<std::string> Tour::Dialogs() {
  std::vector<std::string> names;
  for (const Class* type : Class::All())
    if (DialogManager::HasTemplate(type->Name())) names.push_back(type->Name());
  return names;
}

std::vector<std::string> Tour::Screens() {
  std::vector<std::string> names;
  for (const Class* type : Class::All()) {
    auto* state = type->Name().ends_with("State") ? type->New<AbstractGameState>() : nullptr;
    if (!state) continue;
    // A battle has a way of its own, and the title begins anew.
    bool isShown = state->HasView() && type->Name() != "TitleScreenState" && type->Name() != "PlayStageState";
    if (isShown) names.push_back(type->Name());
    DestroyNow(state);
  }
  return names;
}

void Tour::Begin(const std::string& folder, int rounds) {
  DialogManager::Instance()->StartRoutine(MakeRounds(folder, rounds));
}

void Tour::BeginInGallery(const std::string& folder) {
  World::Find<ui::Root>()->StartRoutine(GoThroughGallery(folder));
}

bool Tour::IsOver() {
  return *isOver;
}

}  // namespace app
