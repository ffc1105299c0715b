/*
 * Counts starts and stops, and switches the device's indicator by whether that count is 0.
 */
#include "foundation/InterfaceUtils.h"

#include "engine/core/Static.h"
#include "engine/device/Device.h"

namespace game {

namespace {
engine::Static<int> starts;
}

void InterfaceUtils::StartActivityIndicator() {
  if (*starts == 0) engine::Device::ShowBusyIndicator(true);
  ++*starts;
}

// The count never falls below 0, so a surplus stop can't swallow a later start.
void InterfaceUtils::StopActivityIndicator(bool forceStop) {
  *starts = forceStop ? 0 : std::max(0, *starts - 1);
  if (*starts == 0) engine::Device::ShowBusyIndicator(false);
}

bool InterfaceUtils::IsActivityIndicatorShowing() {
  return *starts > 0;
}

}  // namespace game
