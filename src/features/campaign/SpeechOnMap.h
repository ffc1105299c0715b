#pragma once

#include "engine/ui/TouchRouter.h"

namespace game {

// A figure on the map says something now and then, but not while a lesson or the town crier speaks. Whoever
// comes back on another day is greeted before that, and hears on which button the "!" stands.
class SpeechOnMap final : public engine::Component {
 public:
  // Terms; of each list one for each day in turn.
  std::vector<std::string> Lines, Greetings, GreetingsAfterDays;
  FIELDS(Component, Lines, Greetings, GreetingsAfterDays)

  // Then others wait.
  static bool IsGreeting();

  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Say(const std::vector<std::string>& lines);
  void GreetIfDue();
  void EndGreeting();

  bool m_IsGreeting = false;
  double m_NextAt = 0;                               // when the greeting may begin, or ends
  engine::Pin<engine::ui::TouchRecord> m_LastTouch;  // before it: the next one ends it
};

}  // namespace game
