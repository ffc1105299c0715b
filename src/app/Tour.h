#pragma once

#include <string>

namespace app {

// Goes through all screens and dialogs that exist, each by its name, and saves what it sees: a picture of
// each, and one sheet with all of them.
class Tour {
 public:
  static void Begin(const std::string& folder, int rounds);
  // The same once, with the pages of the gallery.
  static void BeginInGallery(const std::string& folder);
  static bool IsOver();
};

}  // namespace app
