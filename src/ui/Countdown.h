#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"

namespace game {

// 25:01:01; 62:05 in the last hour; 1d:1h:1m; two parameters, "Day" and "Timer", 1 and 01:01:01; or only the
// largest unit, as "3 d".
ENUM(CountdownFormat, Clock, Short, Days, DayAndTimer, Rough);
std::string RoughTime(int64_t milliseconds);

// Beside a label: how much time is left, by the server's clock.
//   TimeLeft->ShowUntil(offer.endtime(), engine::Bind<&OfferDialog::Close>(this));
// With a Localizer that has a term it fills in the parameter, otherwise it writes the whole text.
class Countdown final : public engine::Component {
 public:
  CountdownFormat Format = CountdownFormat::Clock;
  std::string Parameter = "Value";
  FIELDS(Component, Format, Parameter)

  // A time that has already passed shows as 0, and nobody is called: a server that is late with news would be
  // asked again and again.
  void ShowUntil(int64_t serverTime, engine::Callback<> whenOver = {});

  void OnUpdate() override;

 private:
  void Write();

  int64_t m_End = 0;
  bool m_IsRunning = false;
  int m_SecondsLeft = -1;  // as shown
  engine::Callback<> m_WhenOver;
};

}  // namespace game
