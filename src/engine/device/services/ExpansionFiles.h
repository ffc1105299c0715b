#pragma once

#include <optional>

#include "engine/device/services/FakeService.h"

namespace engine {

// Parts of a large game that a store delivers beside the package.
class ExpansionFiles {
 public:
  static ExpansionFiles& Get();

  // Where they lie; none without external storage.
  virtual std::optional<std::string> Folder() = 0;
  // Paths; none while a file is missing.
  virtual std::optional<std::string> MainFile() = 0;
  virtual std::optional<std::string> PatchFile() = 0;
  // Has the store load what is missing.
  virtual void Fetch() = 0;

 protected:
  ~ExpansionFiles() = default;
};

class FakeExpansionFiles final : public ExpansionFiles, public FakeService {
 public:
  static FakeExpansionFiles& Get();

  std::optional<std::string> PresentFolder, PresentMain, PresentPatch;
  Answers<std::string> Fetches;  // the path at which the main file then lies

  std::optional<std::string> Folder() override { return PresentFolder; }
  std::optional<std::string> MainFile() override { return PresentMain; }
  std::optional<std::string> PatchFile() override { return PresentPatch; }
  void Fetch() override;
};

}  // namespace engine
