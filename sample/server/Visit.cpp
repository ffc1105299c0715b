/*
 * Collects the steps of Visit objects as they are constructed, and runs those that are due for a
 * player.
 */
#include "server/Visit.h"

#include "engine/core/Console.h"
#include "init.pb.h"

namespace server {

std::vector<Visit>& Visit::All() {
  // Made at first use, since Visit objects in other .cpp files may be constructed before the
  // statics of this one.
  static std::vector<Visit> all;
  return all;
}

Visit::Visit(When when, Steps steps) : m_Steps(steps), m_When(when) {
  All().push_back(*this);
}

void Visit::TakeAll(Player& player, When now) {
  const int64_t lastSeen = player.Kept<::Init>().onlineinfo().time();
  for (const Visit& visit : All())
    if (visit.m_When == When::AllTheTime || visit.m_When == now)
      engine::Guarded([&] { visit.m_Steps(player, lastSeen); });
}

}  // namespace server
