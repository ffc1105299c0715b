/*
 * Pins down how messages look on the wire and how game::Read, ReadMessage and TryReadMessage take
 * them in. The tables name a message type, build it through the generated descriptors and compare
 * its bytes as hex, so most cases need no code of their own. The later tests cover envelopes,
 * broken input, equality and removal from lists, and the last one checks the schema files
 * themselves.
 */
#include "protocol/Messages.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/text_format.h>

#include <filesystem>

#include "base.pb.h"
#include "battle.pb.h"
#include "guildModel.pb.h"
#include "login.pb.h"
#include "mail.pb.h"
#include "rank.pb.h"

using game::MessageError;
using game::ReadMessage;
using game::TryReadMessage;
using google::protobuf::DescriptorPool;
using google::protobuf::Message;
using google::protobuf::MessageFactory;
using google::protobuf::TextFormat;

namespace {

// Reads hex numbers parted by blanks, so "08 8A 27" gives three bytes and an empty text gives
// none. Reading ends at the first thing that is not a hex number.
std::string Bytes(std::string_view hex) {
  std::string bytes;
  std::istringstream digits{std::string(hex)};
  for (int byte; digits >> std::hex >> byte;) bytes += static_cast<char>(byte);
  return bytes;
}

std::string Hex(std::string_view bytes) {
  std::string hex;
  // The bytes must be unsigned here: a negative char would be widened to an int and printed as
  // FFFFFF8A instead of 8A. Two digits, the blank and the final zero just fill the four
  // characters.
  for (unsigned char byte : bytes) {
    char text[4];
    snprintf(text, sizeof text, "%02X ", byte);
    hex += text;
  }
  return hex.substr(0, hex.empty() ? 0 : hex.size() - 1);
}

// The type must be compiled into the test, since only generated messages are in this pool. Its
// bare name is enough because the schema has no packages. The caller owns the new message.
std::unique_ptr<Message> NewMessage(const std::string& type) {
  const auto* descriptor = DescriptorPool::generated_pool()->FindMessageTypeByName(type);
  return std::unique_ptr<Message>(MessageFactory::generated_factory()->GetPrototype(descriptor)->New());
}

}  // namespace

// Fields are written in the order of their numbers, whatever their order in the text, and a single
// number that is 0 is left out, as buyCount shows. 5002 is 39 * 128 + 10, so its low seven bits
// come first as 8A, with the top bit set for "more follows", and then 27. A rank of -1 is widened
// to 64 bits and takes ten bytes. Empty records and empty list entries are still written, with
// length 0.
TEST(Messages, AreWrittenAsTheServerReadsThem) {
  struct {
    const char *Type, *Fields, *Hex;
  } cases[] = {
      {"Request", "seqId: 1", "08 01"},
      {"Response", "seqId: 1 status: true", "08 01 10 01"},
      {"Error", "code: 5002", "08 8A 27"},
      {"GoodsInfo", "maxBuyCount: 5 shopId: 1 goodsId: 2 buyCount: 0", "08 01 10 02 20 05"},
      {"BuyGoodsRequest", "groupId: 3 goodsId: 12 count: 1", "08 03 18 0C 20 01"},
      {"PlayerResetResponse", "result: true", "10 01"},
      {"PlayerInfoResponse", "guildBackIconId: 7", "D0 01 07"},
      {"IconResponse", "icon: [1, 2, 300]", "0A 04 01 02 AC 02"},
      {"RankInfo", "rank: -1", "18 FF FF FF FF FF FF FF FF FF 01"},
      {"RankInfoRequest", "type: ENDLESS_LEVEL6", "08 13"},
      {"CardInfo", "endTime: 1700000000000 isReceive: true cardType: 1", "08 80 D0 95 FF BC 31 10 01 18 01"},
      {"ActivityFlowerSendFlowerRequest", "id: 2 count: 5", "08 05 10 02"},
      {"BuyGiftResponse", "giftBuyInfo { key: 13 value: 2 }", "1A 04 08 0D 10 02"},
      {"BattleUpdate", "monsterDeath { key: 'a' value: 2 }", "32 05 0A 01 61 10 02"},
      {"PlayerMail", "rewardList {}", "42 00"},
      {"RuneUpgradeResponse", "rune {}", "12 00"},
      {"GuildPvpRecord", "param: 'a' param: ''", "1A 01 61 1A 00"},
      {"SetFormationRequest", "formation { index: 1 } formationType: BOSS_FORMATION", "0A 02 10 01 10 04"},
      {"GuildPvpInfoRequest", "", ""},
  };
  for (const auto& [type, fields, hex] : cases) {
    SCOPED_TRACE(type);
    auto message = NewMessage(type), back = NewMessage(type);
    ASSERT_TRUE(TextFormat::ParseFromString(fields, message.get()));
    EXPECT_EQ(Hex(message->SerializeAsString()), hex);
    // Reading is checked as well as writing, into a fresh message, so that a mistake made in both
    // directions can't hide behind the hex.
    game::Read(*back, Bytes(hex));
    EXPECT_TRUE(*back == *message);
  }
}

// What was received is written again, but not always byte for byte. Unknown fields move behind the
// known ones, as "08 07" does in BattleBuffInfo. The icons 1, then 2 and 3 packed, then 4 come out
// as one packed list of four. For a key sent twice the last value wins, whereas the two pieces of
// a record are merged.
TEST(Messages, KeepWhatTheSchemaDoesNotKnow) {
  struct {
    const char *Type, *Received, *Written;
  } cases[] = {
      {"RankInfoRequest", "08 19", "08 19"},                             // a number outside the enum
      {"BattleBuffInfo", "08 07 10 01 18 02", "10 01 18 02 08 07"},      // a field number left out
      {"ReceiveMailRequest", "0A 01 61", "0A 01 61"},                    // another wire type
      {"IconResponse", "08 01 0A 02 02 03 08 04", "0A 04 01 02 03 04"},  // a list partly packed
      {"BuyGiftResponse", "1A 04 08 07 10 02 1A 04 08 07 10 03", "1A 04 08 07 10 03"},  // a key sent twice
      {"GuildCity", "1A 02 08 02 1A 02 18 05", "1A 04 08 02 18 05"},  // a record sent in two pieces
  };
  for (const auto& [type, received, written] : cases) {
    SCOPED_TRACE(type);
    auto message = NewMessage(type);
    game::Read(*message, Bytes(received));
    EXPECT_EQ(Hex(message->SerializeAsString()), written);
  }
}

TEST(Messages, TravelInAnEnvelopeUnderTheirBareName) {
  ::Error error;
  error.set_code(5002);
  ::Response response;
  // PackFrom puts its default prefix before the full name of the type, which is the bare name as
  // there is no package.
  response.mutable_detail()->PackFrom(error);
  EXPECT_EQ(response.detail().type_url(), "type.googleapis.com/Error");

  auto received = ReadMessage<::Response>(response.SerializeAsString());
  EXPECT_EQ(ReadMessage<::Error>(received.detail()), error);
  // The envelope holds an Error, so asking for another type must fail: ReadMessage throws, and
  // TryReadMessage gives an empty result.
  EXPECT_THROW(ReadMessage<::LoginResponse>(received.detail()), MessageError);
  EXPECT_FALSE(TryReadMessage<::LoginResponse>(received.detail()));
  EXPECT_FALSE(TryReadMessage<::Error>(::Response().detail()));

  // The type still fits, but 08 announces field 1 and no value follows.
  received.mutable_detail()->set_value(Bytes("08"));
  EXPECT_THROW(ReadMessage<::Error>(received.detail()), MessageError);
  EXPECT_FALSE(TryReadMessage<::Error>(received.detail()));
}

TEST(Messages, RefuseBrokenBytes) {
  // In turn: a field without its value, a length of five with one byte left, the field number 0,
  // which the format forbids, and a lone FF, which is not valid UTF-8.
  for (const char* hex : {"08", "0A 05 61", "00 01", "1A 01 FF"}) {
    SCOPED_TRACE(hex);
    EXPECT_THROW(ReadMessage<::PlayerMail>(Bytes(hex)), MessageError);
    EXPECT_FALSE(TryReadMessage<::PlayerMail>(Bytes(hex)));
  }
}

TEST(Messages, CompareByValue) {
  ::BattleUpdate battle, same;
  // The same entries go in in another order, which must not matter to equality.
  for (int unit : {1, 2, 3, 40, 500}) (*battle.mutable_monsterdebris())[unit] = 1;
  for (int unit : {500, 3, 40, 2, 1}) (*same.mutable_monsterdebris())[unit] = 1;
  // As plain numbers NAN differs from itself and -0.0 equals 0.0. Messages must do the opposite in
  // both cases.
  battle.set_towerhp(NAN);
  same.set_towerhp(NAN);
  EXPECT_EQ(battle, same);
  same.set_towertotalhp(-0.0);
  EXPECT_FALSE(battle == same);

  ::ReceiveMailRequest receive;
  ::DeleteMailRequest remove;
  // Both are empty, yet messages of different types are never equal.
  EXPECT_FALSE(receive == remove);
  // 78 01 is field 15 with the value 1. It has to count in the comparison and survive a copy.
  auto unknown = ReadMessage<::ReceiveMailRequest>(Bytes("78 01"));
  EXPECT_FALSE(receive == unknown);
  EXPECT_EQ(unknown, ::ReceiveMailRequest(unknown));
}

TEST(Messages, LeaveAListByValue) {
  ::MailPush push;
  for (int uuid : {1, 2, 1}) push.add_mail()->set_uuid(uuid);
  ::PlayerMail last = push.mail(2);
  EXPECT_TRUE(game::RemoveFirst(*push.mutable_mail(), last));
  EXPECT_EQ(push.mail(0).uuid(), 2);
  EXPECT_TRUE(game::RemoveFirst(*push.mutable_mail(), last));
  EXPECT_FALSE(game::RemoveFirst(*push.mutable_mail(), last));

  std::vector<::PlayerMail> box(push.mail().begin(), push.mail().end());
  EXPECT_TRUE(game::RemoveFirst(box, push.mail(0)));
  EXPECT_TRUE(box.empty());
}

// A package or an `optional` field would change what the server reads, and no other test would notice.
TEST(Schema, FollowsTheServersConventions) {
  // The path is relative, so the tests have to run from the root of the project.
  for (const auto& entry : std::filesystem::directory_iterator("src/protocol/schema")) {
    SCOPED_TRACE(entry.path());
    const auto* file = DescriptorPool::generated_pool()->FindFileByName(entry.path().filename());
    // Fails for a schema file that is in the folder but not compiled into the test.
    ASSERT_TRUE(file);
    EXPECT_EQ(file->syntax(), google::protobuf::FileDescriptor::SYNTAX_PROTO3);
    EXPECT_EQ(file->package(), "");
    EXPECT_EQ(file->options().java_package(), "com.quendar.tower.protocol");
    EXPECT_TRUE(file->options().java_outer_classname().ends_with("Protocol"));
    // An `optional` field in proto3 counts as a oneof of its own, so a count of 0 rules out both.
    for (int i = 0; i < file->message_type_count(); ++i)
      EXPECT_EQ(file->message_type(i)->oneof_decl_count(), 0) << file->message_type(i)->name();
  }
}
