#pragma once

#include <string>

#include "protocol/MessageNames.h"
#include "protocol/Messages.h"

namespace game {

// What the server may send unasked.
class PushBase {
 public:
  // False when no push of this program has the name.
  static bool Handle(const std::string& name, std::string_view bytes);

 protected:
  using Apply = void (*)(const PushBase& push, std::string_view bytes);
  PushBase(const char* name, Apply apply);
  PushBase(const PushBase&) = delete;

 private:
  const Apply m_Apply;
};

// A push and what it does, in one entry of a .cpp file:
//   const Push<::LevelUpPush> levelUp("push.levelUp", [](const ::LevelUpPush& push) { … });
template <class Message>
class Push final : public PushBase {
 public:
  using Steps = void (*)(const Message& message);

  Push(const char* name, Steps steps)
      : PushBase(name,
                 [](const PushBase& push, std::string_view bytes) {
                   static_cast<const Push&>(push).m_Steps(ReadMessage<Message>(bytes));
                 }),
        m_Steps(steps) {}

 private:
  const Steps m_Steps;
};

}  // namespace game
