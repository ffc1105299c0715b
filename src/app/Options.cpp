/*
 * Turns the command line into an Options value in one pass from left to right. An option that
 * needs a value takes the next argument and moves the loop on past it; numbers go through one
 * strict reader. What isn't given keeps its default, and bad input ends the pass with an
 * ArgumentError, so the caller gets no half-read result.
 */
#include "app/Options.h"

#include <charconv>

#include "engine/core/Exceptions.h"

namespace app {

namespace {

int ReadNumber(std::string_view text, std::string_view option) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars stops at the first character that doesn't fit, so the test of the end refuses
  // "12x". An empty text, "0", "-5" and a number too large for an int are refused too.
  if (error != std::errc() || end != text.data() + text.size() || number < 1)
    throw engine::ArgumentError(std::string(option) + " needs a number above 0, not '" + std::string(text) +
                                "'.");
  return number;
}

}  // namespace

Options Options::Read(int count, const char* const* arguments) {
  Options options;
  // Argument 0 is the program itself.
  for (int i = 1; i < count; ++i) {
    std::string_view option = arguments[i];
    // Each call uses up an argument, so a branch may call it only once. With "--frames 90" at 1
    // and 2, it moves i to 2, and the loop goes on at 3.
    auto value = [&]() -> std::string_view {
      if (i + 1 == count) throw engine::ArgumentError(std::string(option) + " needs a value after it.");
      return arguments[++i];
    };
    if (option == "--headless") {
      options.IsHeadless = true;
    } else if (option == "--frames") {
      options.Frames = ReadNumber(value(), option);
    } else if (option == "--screenshot") {
      options.Screenshot = value();
    } else if (option == "--sound") {
      options.Sound = value();
    } else if (option == "--size") {
      std::string_view size = value();
      // In "1920x1080" the cross is at 4: the width is read from the first four characters, the
      // height from 5 on. A side left empty, or a second x, fails in ReadNumber.
      size_t cross = size.find('x');
      if (cross == std::string_view::npos)
        throw engine::ArgumentError("--size needs a size like 1920x1080, not '" + std::string(size) + "'.");
      options.Width = ReadNumber(size.substr(0, cross), option);
      options.Height = ReadNumber(size.substr(cross + 1), option);
    } else if (option == "--fail-on-error") {
      options.FailsOnError = true;
    } else if (option == "--gallery") {
      options.ShowsGallery = true;
      // The page may be left out, so the next argument is taken only if it doesn't begin with a
      // dash. After "--gallery --headless" the page stays empty, and the loop reads --headless as
      // an option of its own.
      if (i + 1 < count && arguments[i + 1][0] != '-') options.GalleryPage = arguments[++i];
    } else if (option == "--show") {
      // Adds to the list, where other options overwrite: "--show A --show B" keeps both, in this
      // order.
      options.Shown.emplace_back(value());
    } else if (option == "--until") {
      options.Until = value();
    } else if (option == "--battles") {
      options.Battles = ReadNumber(value(), option);
    } else if (option == "--fast-battles") {
      options.HasFastBattles = true;
    } else if (option == "--player") {
      options.Player = value();
    } else if (option == "--tour") {
      options.Tour = value();
    } else if (option == "--rounds") {
      options.Rounds = ReadNumber(value(), option);
    } else if (option == "--battle") {
      // Kept as text, since it may also be a path; Showcase::Fight tells the two apart.
      options.Battle = value();
    } else if (option == "--later") {
      options.HoursLater = ReadNumber(value(), option);
    } else if (option == "--developer") {
      options.IsDeveloper = true;
    } else if (option == "--help") {
      // Only noted: the pass goes on, and a wrong option after it still throws.
      options.ShowsHelp = true;
    } else {
      throw engine::ArgumentError("There is no option '" + std::string(option) + "'; see --help.");
    }
  }
  return options;
}

// The text is a literal that lives as long as the program, so nobody frees it. Nothing ties it to
// the branches in Read: a new option needs a change in both.
const char* Options::Help() {
  return R"(Bastionar

  --headless          runs without a display: draws off screen, as fast as possible
  --frames N          ends after N frames
  --screenshot FILE   saves what the last frame shows as a PNG; with a # in its name, one for each second
  --sound FILE        writes what would be heard as a WAV instead of playing it, at the pace of the clock
  --size WxH          the size of the window, 1280x720 if not given
  --gallery [PAGE]    shows the widgets in all their states; PAGE is the text of a tab, such as Figures
  --show NAME         opens a dialog, such as RewardDialog, or a screen, such as MainScreenState, with the
                      sample's player logged in, or in the --battle; or begins a scripted lesson, such as
                      "Show Intro Comic". Several come one after the other. With --screenshot it ends when
                      the last one has settled
  --until NAME        plays by itself, and ends when it has come to that dialog or screen
  --battles N         plays by itself, and ends after N battles
  --fast-battles      battles fight by themselves, eight times as fast, while you do all the rest
  --player NAME       plays as somebody else, who keeps his own progress and settings
  --tour FOLDER       opens every screen and every dialog, and saves a picture of each; then it ends.
                      With --gallery it opens the pages of that
  --rounds N          makes the tour N times, and tells after each what the game takes of memory
  --battle C-A-S      goes into a battle of the story at once: chapter, area and stage; Tower-7 and the like
                      into other kinds. The frames then count from its beginning. A file or folder of the
                      simulator, see tools/simulate --help, shows its battles: both sides play by themselves
  --later HOURS       plays as if it were so many hours later, for the server too; 24 is tomorrow
  --developer         each battle leaves a recording and a table of who did what, in the folder
                      BattleStatisticSave of the player's data, and the log tells each step; the key E
                      gives a battle up, and ` opens buttons that cheat
  --fail-on-error     ends with exit code 1 when an error was logged, or before its frames or what it
                      plays until
  --help              shows this text
)";
}

}  // namespace app
