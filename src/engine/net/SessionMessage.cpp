/*
 * Turns session messages into frames and back. A frame is a length of four bytes, a byte for the
 * message's kind, and the parameters as a row of key, value kind and value, where keys and values
 * carry their own lengths. ToFrame writes it; SessionMessageReader gathers bytes and reads the
 * frames out of them. Nested objects recurse on both ways, down to the same MaxDepth. Bad input
 * throws ArgumentError when writing and InputOutputError when reading.
 */
#include "engine/net/SessionMessage.h"

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

// These numbers travel in the frames, so both ends must agree on them.
enum ValueKind : uint8_t { BoolValue = 1, TextValue = 2, BytesValue = 3, ObjectValue = 4 };

constexpr size_t LengthBytes = 4;

// Highest byte first: 300 becomes 0, 0, 1, 44. The four rounds must match LengthBytes.
void PutLength(std::string& out, size_t length) {
  for (int shift = 24; shift >= 0; shift -= 8) out += static_cast<char>(length >> shift);
}

void PutText(std::string& out, std::string_view text) {
  PutLength(out, text.size());
  out += text;
}

void PutObject(std::string& out, const ParameterObject& object, int depth);

struct ValueWriter {
  std::string& Out;
  int Depth;

  void operator()(bool value) const {
    Out += BoolValue;
    // The length 1 is given since "\0" would otherwise count as an empty text.
    PutText(Out, std::string_view(value ? "\1" : "\0", 1));
  }
  void operator()(const std::string& value) const {
    Out += TextValue;
    PutText(Out, value);
  }
  void operator()(const ParameterObject::Bytes& value) const {
    Out += BytesValue;
    PutText(Out, value.Content);
  }
  void operator()(const std::shared_ptr<const ParameterObject>& value) const {
    Out += ObjectValue;
    // Written apart first, because its length goes before it.
    std::string content;
    PutObject(content, *value, Depth + 1);
    PutText(Out, content);
  }
};

void PutObject(std::string& out, const ParameterObject& object, int depth) {
  // ToFrame starts at 1, so 16 levels pass, the outermost included, and the 17th throws.
  if (depth > SessionMessage::MaxDepth) throw ArgumentError("a session message with too many levels");
  for (const auto& [key, value] : object.Values()) {
    PutText(out, key);
    std::visit(ValueWriter{out, depth}, value);
  }
}

size_t LengthAt(std::string_view bytes) {
  size_t length = 0;
  // Without the cast, a byte from 128 up could turn negative and spoil the upper bits.
  for (size_t i = 0; i < LengthBytes; ++i) length = length << 8 | static_cast<uint8_t>(bytes[i]);
  return length;
}

// Moves the caller's view past what it takes. The result points into the same bytes and lives no
// longer than they do.
std::string_view Take(std::string_view& bytes, size_t count) {
  if (count > bytes.size()) throw InputOutputError("a session message ends inside a value");
  std::string_view taken = bytes.substr(0, count);
  bytes.remove_prefix(count);
  return taken;
}

std::string_view TakeText(std::string_view& bytes) {
  return Take(bytes, LengthAt(Take(bytes, LengthBytes)));
}

// The bytes must end exactly where a value ends; none at all give an empty object.
ParameterObject ReadObject(std::string_view bytes, int depth) {
  if (depth > SessionMessage::MaxDepth) throw InputOutputError("a session message with too many levels");
  ParameterObject object;
  while (!bytes.empty()) {
    std::string key(TakeText(bytes));
    auto kind = static_cast<uint8_t>(Take(bytes, 1)[0]);
    std::string_view value = TakeText(bytes);
    switch (kind) {
      case BoolValue:
        object.SetBool(std::move(key), Take(value, 1)[0] != 0);
        break;
      case TextValue:
        object.SetText(std::move(key), std::string(value));
        break;
      case BytesValue:
        object.SetBytes(std::move(key), std::string(value));
        break;
      case ObjectValue:
        object.SetObject(std::move(key), ReadObject(value, depth + 1));
        break;
      default:
        throw InputOutputError("a session message with a value of the unknown kind " + std::to_string(kind));
    }
  }
  return object;
}

SessionMessage ReadMessage(std::string_view bytes) {
  auto kind = static_cast<uint8_t>(Take(bytes, 1)[0]);
  if (kind < 1 || kind > static_cast<uint8_t>(SessionMessage::Kind::Ping))
    throw InputOutputError("a session message of the unknown kind " + std::to_string(kind));
  return {static_cast<SessionMessage::Kind>(kind), ReadObject(bytes, 1)};
}

}  // namespace

std::string SessionMessage::ToFrame() const {
  std::string content(1, static_cast<char>(Type));
  PutObject(content, Parameters, 1);
  // Measured without the four length bytes, just as Next does.
  if (content.size() > MaxBytes) throw ArgumentError("a session message that is too large");
  std::string frame;
  frame.reserve(LengthBytes + content.size());
  PutText(frame, content);
  return frame;
}

// To be called until it answers false: only then are the bytes already read erased, once for many
// messages instead of once for each.
bool SessionMessageReader::Next(SessionMessage& message) {
  std::string_view bytes = std::string_view(m_Bytes).substr(m_Read);
  if (bytes.size() >= LengthBytes) {
    size_t length = LengthAt(Take(bytes, LengthBytes));
    // Checked as soon as the length is there, without waiting for the content to pile up.
    if (length > SessionMessage::MaxBytes) throw InputOutputError("a session message that is too large");
    if (bytes.size() >= length) {
      message = ReadMessage(bytes.substr(0, length));
      m_Read += LengthBytes + length;
      return true;
    }
  }
  m_Bytes.erase(0, m_Read);
  m_Read = 0;
  return false;
}

}  // namespace engine
