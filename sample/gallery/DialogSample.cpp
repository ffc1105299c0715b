#include "gallery/DialogSample.h"

namespace gallery {

using Fill = engine::Callback<void(game::AbstractDialog*)>;

// Filled while the program starts.
static std::vector<Fill>& Samples() {
  static std::vector<Fill> samples;
  return samples;
}

void AnyDialogSample::Add(Fill fill) {
  Samples().push_back(std::move(fill));
}

void AnyDialogSample::Show(game::AbstractDialog* dialog) {
  for (const Fill& fill : Samples()) fill(dialog);
}

}  // namespace gallery
