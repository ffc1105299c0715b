#include "server/KeptRecords.h"

#include <google/protobuf/util/json_util.h>

namespace server {

using engine::Json;
using google::protobuf::Message;

Json ToJson(const Message& message) {
  std::string text;
  google::protobuf::util::MessageToJsonString(message, &text);
  return Json::Parse(text);
}

void FromJson(Message& message, const Json& json) {
  auto status = google::protobuf::util::JsonStringToMessage(json.Write(), &message);
  if (!status.ok()) throw engine::JsonError(message.GetTypeName() + ": " + std::string(status.message()));
}

Message& KeptRecords::Of(const Message& type) {
  auto& kept = m_Records[type.GetTypeName()];
  if (!kept) kept.reset(type.New());
  return *kept;
}

Json KeptRecords::Save() const {
  Json saved = Json::NewObject();
  for (const auto& [name, message] : m_Records) saved.Set(name, ToJson(*message));
  return saved;
}

void KeptRecords::Load(const Json& saved) {
  for (const auto& [name, json] : saved.Members()) {
    auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(name);
    if (!type) throw engine::JsonError("there is no message " + name);
    FromJson(Of(*google::protobuf::MessageFactory::generated_factory()->GetPrototype(type)), json);
  }
}

KeptRecords::Snapshot KeptRecords::Remember() const {
  Snapshot now;
  for (const auto& [name, message] : m_Records) now[name] = message->SerializeAsString();
  return now;
}

void KeptRecords::GoBackTo(const Snapshot& before) {
  for (const auto& [name, message] : m_Records) {
    auto known = before.find(name);
    message->ParseFromString(known == before.end() ? std::string() : known->second);
  }
}

}  // namespace server
