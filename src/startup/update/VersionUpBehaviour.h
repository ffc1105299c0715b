#pragma once

#include <deque>
#include <string_view>

#include "engine/scene/Component.h"

namespace engine {
class Localizer;
namespace ui {
class Label;
class ProgressBar;
}  // namespace ui
}  // namespace engine

namespace game {

// Shows what the update is doing, how much of how much, and something to read meanwhile.
class VersionUpBehaviour final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Speech, What, Files, Speed, TimeLeft;
  engine::Ref<engine::ui::Label> Bytes, Percent;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> Boat;
  FIELDS(Component, Speech, What, Files, Speed, TimeLeft, Bytes, Percent, Bar, Boat)

  void OnNextHint();
  METHODS(Component, OnNextHint)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void ShowProgress();
  void ShowSpeed(int64_t bytes, int64_t totalBytes);

  double m_NextHint = 0, m_NextLook = 0;  // in real time
  int m_Hint = 0;
  std::string_view m_Step;  // the term of what is being done
  struct Look {
    double Time;
    int64_t Bytes;
  };
  std::deque<Look> m_Looks;  // of the last seconds, the oldest first
};

}  // namespace game
