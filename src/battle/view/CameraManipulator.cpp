/*
 * Turns the first touch into movement of the camera along x. Each frame OnUpdate asks Drag for the
 * way to go, and Drag also settles m_Hold, which decides whether the view follows the finger or
 * glides on with m_Velocity. LookAtRoad sets the limits MinX and MaxX, to which MoveBy and SlideTo
 * clamp. When both are equal, dragging sets Pointed and the camera stays.
 */
#include "battle/view/CameraManipulator.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Input.h"
#include "engine/draw/Screen.h"
#include "engine/tween/SpringPosition.h"
#include "ui/DialogManager.h"

namespace game {

REGISTER(CameraManipulator)

using engine::Screen;
using engine::Touch;

namespace {

// Lengths on the screen are meant for one that is 1920 wide.
float Pixels(float length) {
  return length * static_cast<float>(Screen::Width()) / 1920;
}

// What lies above belongs to the bars and buttons there.
bool IsInDragZone(float y) {
  return Pixels(1) < y && y < static_cast<float>(Screen::Height()) - Pixels(200);
}

}  // namespace

void CameraManipulator::LookAtRoad(float leftTower, float rightTower) {
  constexpr float towerToMiddle = 8;  // so far from it a tower is seen as a whole
  MinX = leftTower + towerToMiddle;
  MaxX = rightTower - towerToMiddle;
  // Towers at -10 and 10 give the limits -2 and 2. Towers at -7 and 7 would give 1 and -1, so both
  // become 0; SeesWholeRoad relies on their being exactly equal.
  if (MinX > MaxX) MinX = MaxX = (MinX + MaxX) / 2;
  Pointed.reset();
  const engine::Vector3 place = Host()->LocalPosition();
  Host()->SetLocalPosition({MinX, place.y, place.z});
}

void CameraManipulator::OnUpdate() {
  float seconds = engine::Clock::RealFrameTime();
  if (float way = Drag(); m_Hold == Hold::Dragging) {
    // Not each frame brings news of the finger: its last few count.
    float past = std::exp(-30 * seconds);
    // At 60 frames a second past is exp(-0.5), about 0.61, so the newest frame weighs 0.39. A
    // frame without length is left out, as it would divide by zero.
    if (seconds > 0) m_Velocity = glm::mix(way / seconds, m_Velocity, past);
    MoveBy(way);
  } else if (m_Velocity != 0) {
    MoveBy(m_Velocity * seconds);
    m_Velocity *= engine::SpringRest(DragCoefficient, seconds);
  }
}

float CameraManipulator::Drag() {
  const std::vector<Touch>& touches = engine::Input::Touches();
  // A dialog or a slide breaks the hold for good: the finger must be put down anew, since a press
  // starts with Began.
  if (touches.empty() || touches.front().IsOver() || IsSliding() || DialogManager::CurrentDialog()) {
    m_Hold = Hold::None;
    return 0;
  }
  const Touch& finger = touches.front();
  float x = finger.Position.x;
  if (finger.Phase == engine::TouchPhase::Began) {
    m_Hold = IsInDragZone(finger.Position.y) ? Hold::Pressed : Hold::None;
    m_LastX = x;
    m_Velocity = 0;
  }
  // A tap moves a little too.
  float deadZone = Pixels(30);
  if (m_Hold == Hold::Pressed && std::abs(x - m_LastX) >= deadZone) {
    m_Hold = Hold::Dragging;
    // The drag counts from the rim of the dead zone, so the view doesn't jump. On a screen 1920
    // wide, a press at 100 that reaches 140 has gone 10 pixels.
    m_LastX += x > m_LastX ? deadZone : -deadZone;
  }
  if (m_Hold != Hold::Dragging) return 0;
  auto* camera = Get<engine::Camera>();
  if (SeesWholeRoad()) {
    constexpr float halfARoad = 8;
    Pointed = std::clamp(camera->ScreenToWorld({x, 0, 0}).x, MinX - halfARoad, MaxX + halfARoad);
    return 0;
  }
  float unitsPerPixel = 2 * camera->OrthographicSize * camera->Aspect() / static_cast<float>(Screen::Width());
  // Old place minus new: the camera goes against the finger, as if the road were pulled along.
  return (std::exchange(m_LastX, x) - x) * unitsPerPixel * Momentum;
}

void CameraManipulator::MoveBy(float way) {
  engine::Vector3 place = Host()->LocalPosition();
  place.x += way;
  if (place.x < MinX || place.x > MaxX) {
    place.x = std::clamp(place.x, MinX, MaxX);
    // At an edge the glide ends at once.
    m_Velocity = 0;
  }
  Host()->SetLocalPosition(place);
}

void CameraManipulator::SlideTo(float x, float springStrength) {
  m_Velocity = 0;
  engine::Vector3 place = Host()->Position();
  m_Slide =
      engine::SpringPosition::Begin(Host(), {std::clamp(x, MinX, MaxX), place.y, place.z}, springStrength);
  m_Slide->IsWorldSpace = true;
}

bool CameraManipulator::IsSliding() const {
  return m_Slide && m_Slide->IsEnabled();
}

bool CameraManipulator::ContainsPosition(float x) const {
  const auto* camera = Get<engine::Camera>();
  return std::abs(Host()->Position().x - x) < camera->OrthographicSize * camera->Aspect();
}

}  // namespace game
