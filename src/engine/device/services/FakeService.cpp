/*
 * Writes a call as text and appends it to Calls.
 */
#include "engine/device/services/FakeService.h"

namespace engine {

void FakeService::Record(const std::string& method, const std::vector<std::string>& arguments) {
  std::string call = method + '(';
  // The first argument is known by its address and gets no comma before it.
  for (const std::string& argument : arguments)
    call += (&argument == arguments.data() ? "" : ", ") + argument;
  Calls.push_back(call + ')');
}

}  // namespace engine
