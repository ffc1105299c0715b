#include "engine/device/services/NativeObjects.h"

#include "engine/core/Console.h"
#include "engine/core/Routine.h"
#include "engine/core/Static.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/device/Timer.h"
#include "engine/device/services/StoreBilling.h"
#include "engine/io/Json.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

Static<FakeNativeObjects> fake;

class FakeObject final : public NativeObject {
 public:
  explicit FakeObject(std::string className) : m_Class(std::move(className)) {}
  NativeValue Call(const std::string& method, const NativeValues& arguments) override {
    return fake->Call(m_Class, method, arguments);
  }

 private:
  std::string m_Class;
};

const std::string& Text(const NativeValues& arguments, size_t index) {
  return std::get<std::string>(arguments.at(index));
}

FakeNativeObjects::Method Returns(const NativeValue& value) {
  return [value](const NativeValues&) { return value; };
}

FakeNativeObjects::Method ReturnsNew(const std::string& className) {
  return [className](const NativeValues&) { return fake->Create(className, {}); };
}

NativeValue Pay(const NativeValues& arguments) {
  StoreBilling::Get().Pay(Text(arguments, 1), Text(arguments, 2),
                          {Nobody, [listener = arguments.at(3)](const StoreBilling::Payment& payment) {
                             if (payment.ErrorCode == 0)
                               FakeNativeObjects::CallBack(listener, "onSuccess");
                             else
                               FakeNativeObjects::CallBack(listener, "onFaild", {payment.ErrorCode});
                           }});
  return {};
}

// What was paid comes by a message, whoever has paid and in which run.
void ProvideContent(const StoreBilling::Delivery& delivery) {
  Json notice = Json::NewObject({{"orderkey", delivery.OrderKey},
                                 {"orderId", delivery.OrderId},
                                 {"signature", delivery.Signature},
                                 {"orijson", delivery.Receipt}});
  NativeObjects::SendMessage("NativeAndroidBridge", "ProvideContentWithOrder", notice.Write());
}

// The publisher's library; its store is the StoreBilling service.
FakeNativeObjects::Class PublisherLibrary(const std::string& name) {
  StoreBilling& store = StoreBilling::Get();
  return {
      {"getInstance", ReturnsNew(name)},
      {"getAaid", Returns("advertising-id")},
      {"initPayment",
       [&](const NativeValues& arguments) -> NativeValue {
         store.Start(Text(arguments, 1), Text(arguments, 2));
         return {};
       }},
      {"paymentAvailable", [&](const NativeValues&) { return store.Availability(); }},
      {"getPriceFloat", [&](const NativeValues& arguments) { return store.Price(Text(arguments, 0)); }},
      {"getCurrencyCode",
       [&](const NativeValues& arguments) { return store.CurrencyCode(Text(arguments, 0)); }},
      {"pay", &Pay},
      {"consumeById",
       [&](const NativeValues& arguments) -> NativeValue {
         store.Consume(Text(arguments, 1));
         return {};
       }},
  };
}

FakeNativeObjects::Class VideoLibrary(const std::string& name) {
  return {
      {"newInstance", ReturnsNew(name)},
      {"createRewardAd", Returns({})},
      {"adReady", Returns(true)},
      {"rewardAdShow",
       [](const NativeValues& arguments) -> NativeValue {
         FakeNativeObjects::CallBack(arguments.at(1), "onRewarded");
         return {};
       }},
  };
}

}  // namespace

FakeNativeObjects::FakeNativeObjects() {
  constexpr const char* Publisher = "com.corvale.sdk.CorvaleGame";
  constexpr const char* Video = "com.corvale.sdk.module.ad.RewardedVideo";
  constexpr const char* Array = "java.lang.reflect.Array";
  Classes[Publisher] = PublisherLibrary(Publisher);
  StoreBilling::Get().Delivered += &ProvideContent;
  Classes[Video] = VideoLibrary(Video);
  Classes[Array] = {{"newInstance", ReturnsNew(Array)}, {"set", Returns({})}};
  Classes[ActivityClass] = {{"getPPUrl", Returns("https://example.org/privacy")},
                            {"getTOSUrl", Returns("https://example.org/terms")},
                            {"OpenFacebookIntent", Returns({})},
                            {"joinQQGroup", Returns(true)}};
}

FakeNativeObjects& FakeNativeObjects::Get() {
  return *fake;
}
NativeObjects& NativeObjects::Get() {
  return *fake;
}

void NativeObjects::SendMessage(const std::string& sceneObject, const std::string& method,
                                std::optional<std::string> text) {
  MainThreadQueue::Add({Nobody, [=] {
                          if (SceneObject* object = World::FindObject(sceneObject))
                            for (auto* receiver : object->GetAll<NativeMessageReceiver>())
                              if (receiver->ReceiveMessage(method, text ? &*text : nullptr)) return;
                          Console::Warning("nobody receives the message " + method + " to " + sceneObject);
                        }});
}

Pin<NativeObject> FakeNativeObjects::FindClass(const std::string& name) {
  if (!Classes.contains(name)) throw EngineException("there is no native class " + name);
  return Make<FakeObject>(name);
}

Pin<NativeObject> FakeNativeObjects::Create(const std::string& className, const NativeValues&) {
  return FindClass(className);
}

NativeValue FakeNativeObjects::Call(const std::string& className, const std::string& method,
                                    const NativeValues& arguments) {
  const Class& methods = Classes[className];
  auto found = methods.find(method);
  if (found == methods.end())
    throw EngineException("the native class " + className + " has no method " + method);
  std::vector<std::string> words;
  for (const NativeValue& argument : arguments) {
    if (auto* text = std::get_if<std::string>(&argument)) words.push_back(*text);
    if (auto* number = std::get_if<int>(&argument)) words.push_back(std::to_string(*number));
    if (auto* flag = std::get_if<bool>(&argument)) words.push_back(*flag ? "true" : "false");
  }
  Record(method, words);
  return found->second(arguments);
}

void FakeNativeObjects::CallBack(const NativeValue& listener, const std::string& method,
                                 const NativeValues& arguments) {
  Timer::Start(0, {Nobody, [listener = std::get<Pin<NativeListener>>(listener), method, arguments] {
                     if (listener) listener->OnCall(method, arguments);
                   }});
}

}  // namespace engine
