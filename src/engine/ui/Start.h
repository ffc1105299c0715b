#pragma once

namespace engine::ui {

// Adds touches, layouts and the building of widgets to the frames. Call it after Window::Start or
// Input::Start, which give it its touches.
void Start();

}  // namespace engine::ui
