#pragma once

#include "foundation/TimeUtils.h"

namespace server {

// Whether a day has begun since this was told. It is for today from now on:
//   if (BeginsNewDay(today)) today.set_battlecount(0);
template <class Info>
bool BeginsNewDay(Info& today) {
  constexpr int64_t day = int64_t{24} * 60 * 60 * 1000;
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < today.nextresettime()) return false;
  today.set_nextresettime((now / day + 1) * day);
  return true;
}

}  // namespace server
