#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace app {

// "Window/Row/Button"
std::string PathOf(const engine::SceneObject* object);

// What a player can't read of the texts on the screen: one that is cut or tiny, that stands out of the
// screen or of the picture that it is written on, that lies under a button, or that covers another text or a
// button's nails.
std::vector<std::string> FindUnreadableTexts();

}  // namespace app
