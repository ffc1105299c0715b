/*
 * Compares the bytes of session messages with frames built by hand, and feeds broken frames to the
 * reader, which must throw. A frame is a length of four bytes, a byte for the kind, and then for
 * each parameter its key with a length, a byte for the type and the value with a length.
 */
#include "engine/net/SessionMessage.h"

#include <gtest/gtest.h>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

using Kind = SessionMessage::Kind;

// Highest byte first, each cast keeping the lowest eight bits: 258 gives 0, 0, 1, 2.
std::string Length(size_t length) {
  std::string bytes;
  for (int shift = 24; shift >= 0; shift -= 8) bytes += static_cast<char>(length >> shift);
  return bytes;
}

std::string Message(const std::string& content) {
  return Length(content.size()) + content;
}

TEST(SessionMessageTest, WritesTheDocumentedBytes) {
  SessionMessage ping{Kind::Ping, {}};
  EXPECT_EQ(ping.ToFrame(), std::string("\0\0\0\1\4", 5));

  SessionMessage message{Kind::Extension, {}};
  message.Parameters.SetBool("b", true).SetText("t", "é").SetBytes("y", "\xff").SetObject("o", {});
  // The parameters come sorted by key, not in the order in which they were set. Lengths count
  // bytes, so "é" has 2.
  EXPECT_EQ(message.ToFrame(), Message("\3" + Length(1) + "b\1" + Length(1) + "\1" +  //
                                       Length(1) + "o\4" + Length(0) +                //
                                       Length(1) + "t\2" + Length(2) + "é" +          //
                                       Length(1) + "y\3" + Length(1) + "\xff"));
}

TEST(SessionMessageTest, RefusesWhatIsNoMessage) {
  std::string deep;
  // Each round wraps the last result in another object, which nests 17 of them.
  for (int i = 0; i < 17; ++i) deep = Length(1) + "o\4" + Message(deep);
  const std::string broken[] = {
      Length(0),                                      // no kind
      Message("\5"),                                  // an unknown one
      Length((16 << 20) + 1),                         // too large, and said so before it comes
      Message("\4" + Length(9) + "key"),              // a key beyond the end
      Message("\4" + Length(0xffffffff) + "key"),     //
      Message("\4" + Length(1) + "k"),                // no value
      Message("\4" + Length(1) + "k\7" + Length(0)),  // one of an unknown kind
      Message("\4" + Length(1) + "k\1" + Length(0)),  // a flag without its byte
      Message("\4" + deep),
  };
  for (const std::string& bytes : broken) {
    SessionMessageReader reader;
    SessionMessage message;
    reader.Add(bytes);
    EXPECT_THROW(reader.Next(message), InputOutputError) << testing::PrintToString(bytes);
  }

  // The bytes alone reach the limit of 16 MB; kind, key and lengths push the frame beyond it, so
  // it is refused before sending.
  SessionMessage large{Kind::Extension, ParameterObject().SetBytes("b", std::string(16 << 20, 'x'))};
  EXPECT_THROW(large.ToFrame(), ArgumentError);
}

}  // namespace

}  // namespace engine
