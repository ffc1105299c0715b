/*
 * Hooks touches into the input stage of the frame loop, and layout followed by rebuilding into its
 * layout stage.
 */
#include "engine/ui/Start.h"

#include "engine/scene/FrameLoop.h"
#include "engine/ui/ScreenUpdate.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

void Start() {
  FrameLoop::Add(FrameLoop::Stage::Input, [] { TouchRouter::Get().Run(); });
  FrameLoop::Add(FrameLoop::Stage::Layout, [] {
    ScreenUpdate::Get().LayOut();
    ScreenUpdate::Get().Rebuild();
  });
}

}  // namespace engine::ui
