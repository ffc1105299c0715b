#pragma once

#include "engine/draw/Atlas.h"

namespace gallery {

// Draws the images of the gallery when first asked for: "Panel", "Button", "Gold", "Check" …
// Grey ones are made to be tinted.
engine::Atlas* Art();

}  // namespace gallery
