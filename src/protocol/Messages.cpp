/*
 * Compares protobuf messages by their bytes and reads them from raw bytes or from an Any. Each
 * TryRead reports failure by its result, and the Read built on it throws a MessageError instead.
 */
#include "protocol/Messages.h"

#include <google/protobuf/any.pb.h>
#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include <climits>

using google::protobuf::Any;
using google::protobuf::Message;

namespace {

// Maps are written in the order of their keys, so that equal messages give equal bytes.
std::string OrderedBytes(const Message& message) {
  std::string bytes;
  google::protobuf::io::StringOutputStream text(&bytes);
  google::protobuf::io::CodedOutputStream stream(&text);
  stream.SetSerializationDeterministic(true);
  message.SerializeToCodedStream(&stream);
  // Gives back the unused part of the buffer. Without it the string could be returned with extra
  // bytes at its end, as the streams are destroyed only afterwards.
  stream.Trim();
  return bytes;
}

}  // namespace

bool operator==(const Message& left, const Message& right) {
  if (&left == &right) return true;
  // The cheap checks come first; only messages of equal type and size are serialized.
  return left.GetDescriptor() == right.GetDescriptor() && left.ByteSizeLong() == right.ByteSizeLong() &&
         OrderedBytes(left) == OrderedBytes(right);
}

namespace game {

bool TryRead(Message& message, std::string_view bytes) {
  // ParseFromArray takes an int, so a larger size has to be refused before the cast. Parsing
  // clears the message first: after a failure its old content is gone.
  return bytes.size() <= INT_MAX && message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
}

bool TryRead(Message& message, const Any& packed) {
  return packed.UnpackTo(&message);
}

void Read(Message& message, std::string_view bytes) {
  if (!TryRead(message, bytes))
    throw MessageError("No readable " + message.GetTypeName() + " in " + std::to_string(bytes.size()) +
                       " bytes");
}

void Read(Message& message, const Any& packed) {
  if (!TryRead(message, packed))
    throw MessageError("No readable " + message.GetTypeName() + " in '" + packed.type_url() + "'");
}

const google::protobuf::FieldDescriptor* FindField(const Message& message,
                                                   const google::protobuf::Descriptor& type) {
  const auto* fields = message.GetDescriptor();
  for (int i = 0; i < fields->field_count(); ++i) {
    const auto* field = fields->field(i);
    // Scalar fields have a null message_type and never match. If several fields fit, the first
    // declared wins.
    if (field->message_type() == &type && !field->is_repeated()) return field;
  }
  return nullptr;
}

}  // namespace game
