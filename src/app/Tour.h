#pragma once

#include <string>
#include <vector>

namespace app {

// Goes through all screens and dialogs that exist, each by its name, and saves what it sees: a picture of
// each, and one sheet with all of them.
class Tour {
 public:
  static void Begin(const std::string& folder, int rounds);
  // Goes through the pages of the gallery, too, and only once.
  static void BeginInGallery(const std::string& folder);
  static bool IsOver();

  // The names of all that can be opened, but for the title and a battle.
  static std::vector<std::string> Dialogs();
  static std::vector<std::string> Screens();
};

}  // namespace app
