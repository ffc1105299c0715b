#pragma once

#include <functional>
#include <map>
#include <variant>

#include "engine/device/services/FakeService.h"

namespace engine {

// What the phone's own objects answer; a monostate is nothing.
using NativeValue = std::variant<std::monostate, bool, std::string>;
using NativeArguments = std::vector<std::string>;

// The classes of the language that the phone's system is written in, and their static methods.
class NativeObjects {
 public:
  static NativeObjects& Get();

  // The phone's object for this program.
  static constexpr const char* Activity = "Activity";

  // Throws EngineException when there is no such method, or it fails.
  virtual NativeValue Call(const std::string& className, const std::string& method,
                           const NativeArguments& arguments = {}) = 0;

 protected:
  ~NativeObjects() = default;
};

class FakeNativeObjects final : public NativeObjects, public FakeService {
 public:
  using Class = std::map<std::string, std::function<NativeValue(const NativeArguments&)>>;

  FakeNativeObjects();
  static FakeNativeObjects& Get();

  // Tests add to them:
  //   Classes["com.example.Share"]["isReady"] = [](const NativeArguments&) { return true; };
  std::map<std::string, Class> Classes;

  NativeValue Call(const std::string& className, const std::string& method,
                   const NativeArguments& arguments) override;
};

}  // namespace engine
