#pragma once

#include "engine/io/Json.h"

namespace game {

class WWWAnswer;

// The publisher's service has refused, with its reason.
struct PublisherRefusal : engine::Exception {
  using Exception::Exception;
};

// What the publisher's service answers when it grants a request. Throws in all other cases.
engine::Json ReadPublisherReply(const WWWAnswer& answer);
// The data of an answer that has to bring some. Throws when it doesn't.
engine::Json ReadPublisherData(const WWWAnswer& answer);

}  // namespace game
