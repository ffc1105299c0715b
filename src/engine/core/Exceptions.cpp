#include "engine/core/Exceptions.h"

#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>

namespace engine {

namespace {

std::string StackText(void* const* frames, int count, int skip) {
  std::string text;
  for (int i = skip; i < count; ++i) {
    Dl_info info;
    if (!dladdr(frames[i], &info) || !info.dli_sname) continue;
    text += "  at " + ReadableTypeName(info.dli_sname) + "\n";
  }
  return text;
}

}  // namespace

std::string ReadableTypeName(const char* compilerName) {
  int status = 0;
  std::unique_ptr<char, decltype(&free)> name(abi::__cxa_demangle(compilerName, nullptr, nullptr, &status),
                                              &free);
  return status == 0 ? name.get() : compilerName;
}

Exception::Exception(std::string message, std::exception_ptr inner)
    : m_Message(std::move(message)), m_Inner(std::move(inner)) {
  m_FrameCount = backtrace(m_Frames.data(), static_cast<int>(m_Frames.size()));
}

std::string Exception::Stack() const {
  return StackText(m_Frames.data(), m_FrameCount, 1);
}

ArgumentError::ArgumentError(const std::string& message, std::string parameter)
    : Exception(parameter.empty() ? message : message + " (parameter '" + parameter + "')"),
      Parameter(std::move(parameter)) {}

std::string Describe(const std::exception& failure) {
  std::string text = ReadableTypeName(typeid(failure).name());
  if (text.starts_with("engine::")) text.erase(0, 8);
  if (*failure.what()) text += std::string(": ") + failure.what();
  if (auto* typed = dynamic_cast<const Exception*>(&failure)) {
    text += "\n" + typed->Stack();
    if (typed->Inner()) text += "caused by " + Describe(typed->Inner());
  }
  while (text.ends_with('\n')) text.pop_back();
  return text;
}

std::string Describe(const std::exception_ptr& failure) {
  if (!failure) return "";
  try {
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    return Describe(e);
  } catch (...) {
    return "an exception of unknown type";
  }
}

std::string CurrentStack() {
  std::array<void*, 48> frames;
  int count = backtrace(frames.data(), static_cast<int>(frames.size()));
  return StackText(frames.data(), count, 1);
}

}  // namespace engine
