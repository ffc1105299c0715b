/*
 * Steps a wrapped routine from inside another one, DoWork, which looks at the job's flags between
 * steps. Start and RunAll both run DoWork on the JobManager, so KillAllJobs reaches either. Once
 * the routine has ended, the children run, and then OnJobComplete is raised.
 */
#include "foundation/older/Job.h"

#include "engine/core/Format.h"
#include "foundation/older/Dispatcher.h"
#include "foundation/older/JobManager.h"
#include "foundation/older/OlderUtils.h"

namespace game {

using engine::Pin;
using engine::Routine;

Pin<Job> Job::Create(Routine routine) {
  auto job = engine::Make<Job>(std::move(routine));
  job->Start();
  return job;
}

void Job::Start() {
  m_IsRunning = true;
  JobManager::Instance()->StartRoutine(DoWork(this));
}

Routine Job::RunAll(Pin<Job> job) {
  job->m_IsRunning = true;
  co_await JobManager::Instance()->StartRoutine(DoWork(job));
}

Routine Job::DoWork(Pin<Job> job) {
  // This frame lets the caller of Create add handlers and children before the first step.
  co_await engine::NextFrame();
  while (job->m_IsRunning) {
    if (job->m_IsPaused) {
      co_await engine::NextFrame();
    } else if (job->m_Routine.Advance()) {
      co_await job->m_Routine.Current();
    } else {
      while (!job->m_Children.empty()) {
        Pin<Job> child = job->m_Children.back();
        // The child leaves the list before it runs, so children added meanwhile are taken next.
        job->m_Children.pop_back();
        co_await child->StartAsStepRoutine();
      }
      job->m_IsRunning = false;
    }
  }
  job->OnJobComplete(job->m_IsKilled);
}

void Job::Kill() {
  // Only flags change here: DoWork notices them after the step it is waiting for, and then reports
  // the end.
  m_IsKilled = true;
  m_IsRunning = false;
  m_IsPaused = false;
}

void Job::Kill(float delayInSeconds) {
  // Not on the job manager, where KillAllJobs would end it too.
  JobManager::Instance();
  // The call above also matters for the Dispatcher, which is initialized when the manager is
  // created and whose Instance would throw without that.
  OlderGameUtils::DelayCallSceneRealTime(Dispatcher::Instance(), delayInSeconds, {this, [this] { Kill(); }});
}

Pin<Job> Job::CreateAndAddChildJob(Routine routine) {
  auto job = engine::Make<Job>(std::move(routine));
  AddChildJob(job);
  return job;
}

std::string Job::ToText() const {
  return engine::Format("[Job: IsRunning={0}, IsPaused={1}]", m_IsRunning, m_IsPaused);
}

}  // namespace game
