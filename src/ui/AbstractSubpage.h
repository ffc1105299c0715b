#pragma once

#include <string>

#include "ui/Refreshed.h"

namespace game {

class AbstractDialog;
enum class LocKey : int;

// One page of a dialog with tabs.
class AbstractSubpage : public Refreshed {
 public:
  engine::Ref<AbstractDialog> ParentDialog;
  LocKey TitleLocKey{};
  std::string PageId;

  // Sets the two above.
  virtual void Init() = 0;
  virtual void OnPageOpen() {}
  virtual void OnPageClose() {}
};

}  // namespace game
