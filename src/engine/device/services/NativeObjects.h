#pragma once

#include <functional>
#include <map>
#include <optional>
#include <variant>

#include "engine/device/services/FakeService.h"

namespace engine {

class NativeObject;
class NativeListener;

// What travels to and from the phone's own objects; none is a monostate.
using NativeValue =
    std::variant<std::monostate, bool, int, std::string, Pin<NativeObject>, Pin<NativeListener>>;
using NativeValues = std::vector<NativeValue>;

// An object, or a class with its static methods, of the language that the phone's system is written in.
class NativeObject : public Counted {
 public:
  // Throws EngineException when there is no such method, or it fails.
  virtual NativeValue Call(const std::string& method, const NativeValues& arguments = {}) = 0;
};

// An object of ours that native objects call back, often on threads of their own.
class NativeListener : public Counted {
 public:
  virtual void OnCall(const std::string& method, const NativeValues& arguments) = 0;
};

// A component that native code sends messages to, by the name of its scene object.
class NativeMessageReceiver {
 public:
  // False when it has no method of that name.
  virtual bool ReceiveMessage(const std::string& method, const std::string* text) = 0;

 protected:
  ~NativeMessageReceiver() = default;
};

class NativeObjects {
 public:
  static NativeObjects& Get();

  // Throws EngineException for an unknown class.
  virtual Pin<NativeObject> FindClass(const std::string& name) = 0;
  virtual Pin<NativeObject> Create(const std::string& className, const NativeValues& arguments) = 0;
  // The phone's object for this program, the first argument of many calls.
  virtual Pin<NativeObject> Activity() = 0;

  // Delivers a message on the main thread, in a later frame.
  static void SendMessage(const std::string& sceneObject, const std::string& method,
                          std::optional<std::string> text = {});

 protected:
  ~NativeObjects() = default;
};

class FakeNativeObjects final : public NativeObjects, public FakeService {
 public:
  using Method = std::function<NativeValue(const NativeValues&)>;
  using Class = std::map<std::string, Method>;

  FakeNativeObjects();
  static FakeNativeObjects& Get();

  // The methods of each class, static and other. Tests and the sample game add to them:
  //   Classes["com.example.Share"]["isReady"] = [](const NativeValues&) { return true; };
  std::map<std::string, Class> Classes;
  static constexpr const char* ActivityClass = "Activity";

  Pin<NativeObject> FindClass(const std::string& name) override;
  Pin<NativeObject> Create(const std::string& className, const NativeValues& arguments) override;
  Pin<NativeObject> Activity() override { return FindClass(ActivityClass); }
  NativeValue Call(const std::string& className, const std::string& method, const NativeValues& arguments);

  // Calls a listener on a thread that is not ours.
  static void CallBack(const NativeValue& listener, const std::string& method,
                       const NativeValues& arguments = {});
};

}  // namespace engine
