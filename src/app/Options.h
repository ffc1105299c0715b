#pragma once

#include <string>

namespace app {

// What the command line asks for.
struct Options {
  bool IsHeadless = false;
  int Frames = -1;  // then it ends; -1 runs until the player leaves
  std::string Screenshot;
  std::string Sound;  // a file for what would be heard
  int Width = 1280, Height = 720;
  bool FailsOnError = false;
  bool ShowsGallery = false;
  std::string GalleryPage;         // "" is the first
  std::vector<std::string> Shown;  // dialogs, screens and lessons
  std::string Until;               // the same, to be reached by playing
  int Battles = 0;                 // to be played one after the other
  bool HasFastBattles = false;
  std::string Player;              // another one than the usual
  std::string Tour;                // a folder for pictures of all screens and dialogs
  int Rounds = 1;                  // of the tour
  std::string Battle;              // to fight: "1-1-2"
  int HoursLater = 0;
  bool IsDeveloper = false;
  bool ShowsHelp = false;

  // An argument that it doesn't know throws ArgumentError with a sentence for the player.
  static Options Read(int count, const char* const* arguments);
  static const char* Help();
};

}  // namespace app
