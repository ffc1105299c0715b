#pragma once

namespace google::protobuf {
template <class Message>
class RepeatedPtrField;
}

namespace game {

// A list within a message, for headers: `void Load(const Messages<::Hero>& cards);`
template <class Message>
using Messages = google::protobuf::RepeatedPtrField<Message>;

}  // namespace game
