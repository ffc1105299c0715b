#pragma once

namespace engine {

// Scene, widgets and machines belong to the thread that first used them. A call from another one is reported,
// with its stack. Two loads and a comparison: SetPosition can afford it.
class SceneThread {
 public:
  static void Check() {
    if (__builtin_thread_pointer() != s_Thread) Report();
  }
  // The calling thread is the one from now on.
  static void Choose() { s_Thread = __builtin_thread_pointer(); }

 private:
  static void Report();
  static const void* s_Thread;  // none before the first scene
};

}  // namespace engine
