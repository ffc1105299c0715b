#pragma once

namespace engine::ui {

// Adds touches, layouts and the drawing of widgets to the frame. Call it after Input::Start and before the
// drawing's own start.
void Start();

}  // namespace engine::ui
