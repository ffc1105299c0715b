/*
 * Answers calls to static methods from a table of functions, looked up by class name and then by
 * method name, which the constructor fills. Both Get functions hand out the same object, so what a
 * test adds to the table is what the game's calls find.
 */
#include "engine/device/services/NativeObjects.h"

#include "engine/core/Exceptions.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

Static<FakeNativeObjects> fake;

auto Returns(const NativeValue& value) {
  return [value](const NativeArguments&) { return value; };
}

}  // namespace

FakeNativeObjects::FakeNativeObjects()
    : Classes{{"com.corvale.sdk.CorvaleGame", {{"getAaid", Returns("advertising-id")}}},
              {Activity,
               {{"getPPUrl", Returns("https://example.org/privacy")},
                {"getTOSUrl", Returns("https://example.org/terms")},
                {"OpenFacebookIntent", Returns({})},
                {"joinQQGroup", Returns(true)}}}} {}

FakeNativeObjects& FakeNativeObjects::Get() {
  return *fake;
}
NativeObjects& NativeObjects::Get() {
  return *fake;
}

NativeValue FakeNativeObjects::Call(const std::string& className, const std::string& method,
                                    const NativeArguments& arguments) {
  // An unknown class name adds an empty class here, so it ends in the same exception as an unknown
  // method.
  auto found = Classes[className].find(method);
  if (found == Classes[className].end())
    throw EngineException("there is no native method " + className + "." + method);
  // Comes after the check, so an unknown method leaves no record.
  Record(method, arguments);
  return found->second(arguments);
}

}  // namespace engine
