#include "server/Player.h"

#include <google/protobuf/util/json_util.h>

#include "engine/core/Hash.h"
#include "init.pb.h"

namespace server {

using engine::Json;
using google::protobuf::Message;

namespace {

constexpr size_t AnswersKept = 200;

Json ToJson(const Message& message) {
  std::string text;
  google::protobuf::util::MessageToJsonString(message, &text);
  return Json::Parse(text);
}

void FromJson(Message& message, const Json& json) {
  auto status = google::protobuf::util::JsonStringToMessage(json.Write(), &message);
  if (!status.ok()) throw engine::JsonError(message.GetTypeName() + ": " + std::string(status.message()));
}

const Message* FindType(const std::string& name) {
  auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
  return type ? google::protobuf::MessageFactory::generated_factory()->GetPrototype(type) : nullptr;
}

}  // namespace

Player::Player(int64_t aid, const Json& saved)
    : DeviceId(saved.Text("device")), m_Aid(aid), m_TokenHash(saved.Text("token")) {
  for (const auto& [name, json] : saved["kept"].Members()) {
    const Message* type = FindType(name);
    if (!type) throw engine::JsonError("there is no message " + name);
    FromJson(Kept(*type), json);
  }
  for (const Json& answer : saved["answers"]) FromJson(m_Answers.emplace_back(), answer);
  for (const auto& [order, product] : saved["orders"].Members()) Orders[order] = product.AsInt();

  auto& state = Kept<::Init>();
  state.set_aid(aid);
  if (state.uid() == 0) state.set_uid(1'000'000 + aid);
}

Json Player::Save() const {
  Json kept = Json::NewObject(), answers = Json::NewList();
  for (const auto& [name, message] : m_Kept) kept.Set(name, ToJson(*message));
  for (const ::Response& answer : m_Answers) answers.Add(ToJson(answer));
  Json orders = Json::NewObject();
  for (const auto& [order, product] : Orders) orders.Set(order, product);
  return Json::NewObject({{"device", DeviceId},
                          {"token", m_TokenHash},
                          {"kept", kept},
                          {"answers", answers},
                          {"orders", orders}});
}

Message& Player::Kept(const Message& type) {
  auto& kept = m_Kept[type.GetTypeName()];
  if (!kept) kept.reset(type.New());
  return *kept;
}

void Player::Push(std::string name, const Message& message) {
  m_Pushes.push_back({std::move(name), message.SerializeAsString()});
}

std::string Player::NewToken() {
  std::string token = engine::NewUuid();
  m_TokenHash = engine::Sha1(token);
  m_Answers.clear();
  return token;
}

bool Player::HasToken(const std::string& token) const {
  return m_TokenHash == engine::Sha1(token);
}

bool Player::HasOtherToken(const std::string& token) const {
  return !m_TokenHash.empty() && !HasToken(token);
}

const ::Response* Player::FindAnswer(int seqId) const {
  for (const ::Response& answer : m_Answers)
    if (answer.seqid() == seqId) return &answer;
  return nullptr;
}

void Player::RememberAnswer(const ::Response& answer) {
  m_Answers.push_back(answer);
  if (m_Answers.size() > AnswersKept) m_Answers.pop_front();
}

}  // namespace server
