#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace game {

// How every screen writes a time: "3 d"; less than two days as 25:01:01, less than an hour as 05:12.
std::string DurationText(int64_t milliseconds);

// Beside a label: how much time is left, by the server's clock.
//   TimeLeft->ShowUntil(offer.endtime(), engine::Bind<&OfferDialog::Close>(this));
// With a Localizer that has a term it fills in the parameter, otherwise it writes the whole text.
class Countdown final : public engine::Component {
 public:
  std::string Parameter = "Value";
  FIELDS(Component, Parameter)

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
