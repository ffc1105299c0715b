/*
 * Gives touch tests a screen, a factory for widgets that can be hit, and a log which their clicks
 * fill.
 */
#pragma once

#include "engine/scene/BoxCollider.h"
#include "engine/testing/ScreenTest.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Root.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// Widgets that write down who was clicked.
class TouchTest : public ScreenTest {
 protected:
  Root* Screen = Root::Create("Screen");
  std::string Log;

  // The place is relative to the parent, or to the screen when there is none. The click listener
  // captures the test itself, so it writes into this test's Log.
  Widget* Make(const std::string& name, Vector2 place = {0, 0}, Vector2 size = {100, 100},
               SceneObject* parent = nullptr) {
    SceneObject* object = SceneObject::Create(name, parent ? parent : Screen->Host());
    object->SetLocalPosition({place, 0});
    auto* widget = object->Add<Widget>();
    widget->SetSize(size.x, size.y);
    object->Add<BoxCollider>();
    Listener::Of(object)->OnClick += {Nobody, [this](SceneObject* clicked) { Log += clicked->Name() + " "; }};
    return widget;
  }
  // Hands out the log and empties it, so the next check sees only what came after this call.
  std::string TakeLog() { return std::exchange(Log, ""); }
};

}  // namespace engine::ui
