#pragma once

#include <string>

#include "net/CommandType.h"

namespace game {

// What the server may send unasked.
class PushBase {
 public:
  // False when no push of this program has the name.
  static bool Handle(const std::string& name, std::string_view bytes);

 protected:
  explicit PushBase(const char* name);
  PushBase(const PushBase&) = delete;
  ~PushBase() = default;

 private:
  virtual void Apply(std::string_view bytes) const = 0;
};

// A push and what it does, in one entry of a .cpp file:
//   const Push<::LevelUpPush> levelUp("push.levelUp", [](const auto& push) { … });
// With Nothing its name says all, whatever else the server sends along.
template <class Message>
class Push final : public PushBase {
 public:
  using Steps = void (*)(const Message& message);

  Push(const char* name, Steps steps) : PushBase(name), m_Steps(steps) {}

 private:
  void Apply(std::string_view bytes) const override {
    if constexpr (std::is_same_v<Message, Nothing>)
      m_Steps({});
    else
      m_Steps(ReadMessage<Message>(bytes));
  }

  const Steps m_Steps;
};

}  // namespace game
