#pragma once

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace game {

// A board falls on its ropes and swings; a question pops up.
ENUM(WindowEntry, Falls, Pops);

// How a window comes and goes. It is usable at once: it stands still under a finger, and is in its place
// afterwards.
class WindowMotion final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Curtain;  // dims and blocks what lies below
  engine::Ref<engine::SceneObject> Board;    // all that moves
  WindowEntry Entry = WindowEntry::Falls;
  // The moments that are heard: see engine::PlaySound. If not set, a question opens with a sound of its own.
  std::string OpenSound, CloseSound = "window.close";
  FIELDS(Component, MAYBE(Curtain), Board, Entry, OpenSound, CloseSound)

  void Enter();
  // A picture of the window leaves; the window itself may be switched off or destroyed at once.
  void Leave();

  void OnUpdate() override;

 private:
  void Show(float seconds);
  float Duration() const;

  float m_Seconds = -1;        // since it began to come; -1 at rest
  bool m_IsTouched = false;    // so the tap meets what the player saw
  engine::Vector3 m_Place{0};  // where the board rests
  float m_CurtainAlpha = -1;   // once it is closed; -1 until the window first came
};

}  // namespace game
