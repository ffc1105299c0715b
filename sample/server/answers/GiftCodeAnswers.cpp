#include "features/giftcodes/GiftCodeDialog.h"
#include "giftCode.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

// Everybody can use it once.
const Answer giftCode(game::GiftCodeCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int keyAndPurses = 1015;
  if (request.code() != "PELICAN") throw Refusal(UnknownCode);
  auto& used = player.Kept<ReceiveRewardRequest>();
  if (used.code() == request.code()) throw Refusal(AlreadyTaken);
  used = request;
  player.GiveReward(keyAndPurses, reply);
});

}  // namespace

}  // namespace server
