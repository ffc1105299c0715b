/*
 * One fake stands behind both Get methods, recording fetches and taking their outcome from a
 * script.
 */
#include "engine/device/services/ExpansionFiles.h"

#include "engine/core/Static.h"

namespace engine {

static Static<FakeExpansionFiles> fake;

FakeExpansionFiles& FakeExpansionFiles::Get() {
  return *fake;
}
ExpansionFiles& ExpansionFiles::Get() {
  return *fake;
}

void FakeExpansionFiles::Fetch() {
  Record("Fetch");
  // PresentMain changes in a later frame, or not at all after NextSilence.
  Fetches.Deliver({Nobody, [this](const std::string& path) { PresentMain = path; }});
}

}  // namespace engine
