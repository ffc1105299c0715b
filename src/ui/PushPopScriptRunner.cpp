/*
 * Keeps a script on the glass pane for as long as its coroutine runs. A local guard pushes it on
 * construction and pops it on destruction, so an exception or a routine destroyed midway also
 * takes it off.
 */
#include "ui/PushPopScriptRunner.h"

#include "ui/GlassPaneManager.h"

namespace game {

namespace {

// However the script ends, others go on.
class RunningScript {
 public:
  explicit RunningScript(engine::Pin<AbstractOBTaskScript> script) : m_Script(std::move(script)) {
    GlassPaneManager::Instance()->PushState(m_Script);
  }
  ~RunningScript() {
    if (GlassPaneManager* pane = GlassPaneManager::Instance()) pane->PopState(m_Script);
  }

 private:
  engine::Pin<AbstractOBTaskScript> m_Script;
};

}  // namespace

engine::Routine PushPopScriptRunner::Execute(engine::Pin<AbstractOBTaskScript> script) {
  if (!GlassPaneManager::Instance()) co_return;
  RunningScript running(script);
  co_await script->Execute();
}

}  // namespace game
