#pragma once

#include <algorithm>
#include <optional>
#include <string_view>

#include "engine/core/Exceptions.h"

namespace google::protobuf {
class Any;
class Descriptor;
class FieldDescriptor;
class Message;
}  // namespace google::protobuf

// By value: the same type with the same fields, those unknown to the schema included.
bool operator==(const google::protobuf::Message& left, const google::protobuf::Message& right);

namespace game {

// What arrived is not the message that belongs there.
struct MessageError : engine::Exception {
  using Exception::Exception;
};

bool TryRead(google::protobuf::Message& message, std::string_view bytes);
bool TryRead(google::protobuf::Message& message, const google::protobuf::Any& packed);
void Read(google::protobuf::Message& message, std::string_view bytes);
void Read(google::protobuf::Message& message, const google::protobuf::Any& packed);

// Reads a push or an envelope from its bytes, or a reply from the envelope that carries it:
//   auto mail = ReadMessage<::MailPush>(bytes);
//   auto reply = ReadMessage<::ReceiveMailResponse>(response.detail());
// Packing needs no help: request.mutable_param()->PackFrom(message).
template <class Message, class Source>
Message ReadMessage(const Source& source) {
  Message message;
  Read(message, source);
  return message;
}

template <class Message, class Source>
std::optional<Message> TryReadMessage(const Source& source) {
  std::optional<Message> message(std::in_place);
  if (!TryRead(*message, source)) message.reset();
  return message;
}

// The message's field of that type, whatever its name; none when there is no such field.
const google::protobuf::FieldDescriptor* FindField(const google::protobuf::Message& message,
                                                   const google::protobuf::Descriptor& type);

// Removes the first message equal to the given one from a repeated field or another list.
template <class List, class Message>
bool RemoveFirst(List& list, const Message& message) {
  auto found = std::find(list.begin(), list.end(), message);
  if (found == list.end()) return false;
  list.erase(found);
  return true;
}

}  // namespace game
