/*
 * Prints messages, counts failures and hands messages to the subscribed listeners. The public
 * methods differ in how they get a message and its stack; they meet in Write, which prints first
 * and then calls the listeners on the writing thread. One lock guards both the listeners and the
 * test's expectation, another the mistakes already reported.
 */
#include "engine/core/Console.h"

#include <cstdio>

#include "engine/core/Event.h"
#include "engine/core/Stack.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

std::mutex listenersLock, mistakesLock;
std::atomic<int> errorCount = 0;
thread_local bool insideListener = false;

// Never freed: programs write to the console until their very end.
detail::HandlerList& Listeners() {
  static auto* listeners = new detail::HandlerList;
  return *listeners;
}

// Never freed either.
Callback<bool(const std::string&)>& Expectation() {
  static auto* expectation = new Callback<bool(const std::string&)>;
  return *expectation;
}

bool IsExpected(const std::string& message) {
  // The expectation runs under this lock, so it must not write an error or subscribe: one thread
  // cannot take the mutex twice.
  std::lock_guard lock(listenersLock);
  return Expectation() && Expectation()(message);
}

const char* Tag(LogType type) {
  switch (type) {
    case LogType::Error:
      return "error: ";
    case LogType::Assert:
      return "assert: ";
    case LogType::Warning:
      return "warning: ";
    case LogType::Exception:
      return "exception: ";
    case LogType::Log:
      return "";
  }
  return "";
}

}  // namespace

void Console::Log(const std::string& message) {
  Write(LogType::Log, message, "");
}
void Console::Warning(const std::string& message) {
  Write(LogType::Warning, message, "");
}
void Console::Error(const std::string& message) {
  // An expected error is spared the work of collecting a stack.
  Write(LogType::Error, message, IsExpected(message) ? "" : CurrentStack());
}

void Console::Mistake(const std::string& message) {
  static Static<std::set<std::string>> known;
  {
    // Released before Write, since a listener may report a mistake of its own and would need this
    // lock.
    std::lock_guard lock(mistakesLock);
    if (!known->insert(message).second) return;
  }
  Write(LogType::Error, message, "");
}

void Console::Exception(const std::exception_ptr& failure, const Object* in) {
  std::string place = in ? "in " + in->LogName() + ": " : "";
  // The expectation is asked about the text with its stacks hidden; an unexpected failure is
  // described again without hiding them. The first line then becomes the message and the rest the
  // stack.
  std::string text = place + Describe(failure, Stacks::Hidden);
  if (!IsExpected(text)) text = place + Describe(failure);
  size_t end = text.find('\n');
  Write(LogType::Exception, text.substr(0, end), end == std::string::npos ? "" : text.substr(end + 1));
}

void Console::SetExpectationForTest(Callback<bool(const std::string&)> isExpected) {
  std::lock_guard lock(listenersLock);
  Expectation() = std::move(isExpected);
}

void Console::Subscribe(Listener listener) {
  std::lock_guard lock(listenersLock);
  Listeners().AddBehind(std::move(listener));
}

void Console::Unsubscribe(const Listener& listener) {
  std::lock_guard lock(listenersLock);
  Listeners().RemoveLast(listener);
}

int Console::ErrorCount() {
  return errorCount;
}

void Console::Write(LogType type, const std::string& message, const std::string& stack) {
  bool isFailure = type == LogType::Error || type == LogType::Exception || type == LogType::Assert;
  if (isFailure) ++errorCount;
  if (!isFailure || !IsExpected(message))
    std::fprintf(isFailure ? stderr : stdout, "%s%s\n%s%s", Tag(type), message.c_str(), stack.c_str(),
                 stack.empty() || stack.ends_with('\n') ? "" : "\n");
  // A listener's own message ends here, after the counting and printing; otherwise it would call
  // the listeners again without end.
  if (insideListener) return;
  Pin<detail::HandlerList::Block> snapshot;
  {
    // Held only for the snapshot, so a listener can subscribe or unsubscribe while it runs.
    std::lock_guard lock(listenersLock);
    snapshot = Listeners().Snapshot();
  }
  if (!snapshot) return;
  insideListener = true;
  for (const CallbackBase& listener : snapshot->Handlers) {
    try {
      static_cast<const Listener&>(listener)(message, stack, type);
    } catch (const std::exception& e) {
      std::fprintf(stderr, "error: a console listener failed: %s\n", e.what());
    }
  }
  insideListener = false;
}

}  // namespace engine
