#pragma once

#include "engine/core/Callback.h"

namespace engine {

// Runs the frames. One frame: input; the steps of the battle that are due; start of new components; fixed
// steps; update; routines; late pass; routines that wait for the end of the frame; layouts; destruction;
// drawing. Components take their turn in the order in which they were switched on.
class FrameLoop {
 public:
  // The places in a frame where an engine module can add its work, in its explicit start call.
  enum class Stage { Input, Layout, Draw };
  static void Add(Stage stage, Callback<> work);

  // One frame that takes so many seconds of real time.
  static void Advance(float realSeconds);

  // Notices of the device, passed on to every active component.
  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();
};

}  // namespace engine
