/*
 * Makes the shared event on the first call; ~State raises it for unhandled failures.
 */
#include "engine/core/Promise.h"

#include "engine/core/Static.h"

namespace engine {

Event<const std::exception_ptr&>& UnhandledRejections() {
  static Static<Event<const std::exception_ptr&>> handlers;
  return *handlers;
}

}  // namespace engine
