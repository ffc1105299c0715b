#pragma once

#include <memory>

namespace game {

// A message as a member of a class whose header knows only its name:
//   Kept<::GetAllShopInfoResponse> m_Shops;
// It is used like a pointer that is never none; at first the message is empty.
template <class Message>
class Kept {
 public:
  Kept() = default;
  Kept(const Kept& other) { *this = *other; }
  Kept& operator=(const Kept& other) { return *this = *other; }
  Kept& operator=(const Message& message) {
    m_Message = std::make_shared<Message>(message);
    return *this;
  }

  const Message& operator*() const { return m_Message ? *m_Message : Message::default_instance(); }
  const Message* operator->() const { return &**this; }
  Message& operator*() {
    if (!m_Message) m_Message = std::make_shared<Message>();
    return *m_Message;
  }
  Message* operator->() { return &**this; }

 private:
  // Knows how to end a message whose class is unknown here.
  std::shared_ptr<Message> m_Message;
};

}  // namespace game
