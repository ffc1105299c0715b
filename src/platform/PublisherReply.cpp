/*
 * Turns an HTTP answer into the publisher's JSON or an exception: InputOutputError when the
 * request failed, PublisherRefusal when the service said no, JsonError when the code or the data
 * makes no sense.
 */
#include "platform/PublisherReply.h"

#include "net/WWWLoader.h"

namespace game {

using engine::Json;

Json ReadPublisherReply(const WWWAnswer& answer) {
  if (!answer.Error().empty()) throw engine::InputOutputError(answer.Error());
  Json reply = Json::Parse(answer.Body());
  std::string code = reply.Text("code");
  if (code == "FAIL") throw PublisherRefusal(reply.Text("errorCode"));
  if (code != "SUCCESS") throw engine::JsonError("the answer makes no sense, code " + code);
  return reply;
}

Json ReadPublisherData(const WWWAnswer& answer) {
  Json data = ReadPublisherReply(answer)["responseData"];
  if (!data.IsObject()) throw engine::JsonError("the answer has no data");
  return data;
}

}  // namespace game
