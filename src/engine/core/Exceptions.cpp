/*
 * Records the call stack when an exception is made and turns exceptions into text for logs. Only
 * raw addresses are kept at first; Stack() describes them on demand. The two Describe functions
 * call each other to follow a chain of inner exceptions.
 */
#include "engine/core/Exceptions.h"

#include <cxxabi.h>
#include <execinfo.h>

#include "engine/core/Stack.h"

namespace engine {

std::string ReadableTypeName(const char* compilerName) {
  int status = 0;
  // __cxa_demangle allocates its result with malloc, so it must go back through free.
  std::unique_ptr<char, decltype(&free)> name(abi::__cxa_demangle(compilerName, nullptr, nullptr, &status),
                                              &free);
  return status == 0 ? name.get() : compilerName;
}

Exception::Exception(std::string message, std::exception_ptr inner)
    : m_Message(std::move(message)), m_Inner(std::move(inner)) {
  m_FrameCount = backtrace(m_Frames.data(), static_cast<int>(m_Frames.size()));
}

std::string Exception::Stack() const {
  return DescribeStack(m_Frames.data(), m_FrameCount);
}

// The base is initialised first, so the message is built before the parameter is moved away.
ArgumentError::ArgumentError(const std::string& message, std::string parameter)
    : Exception(parameter.empty() ? message : message + " (parameter '" + parameter + "')"),
      Parameter(std::move(parameter)) {}

std::string Describe(const std::exception& failure, Stacks stacks) {
  std::string text = ReadableTypeName(typeid(failure).name());
  if (text.starts_with("engine::")) text.erase(0, 8);
  if (*failure.what()) text += std::string(": ") + failure.what();
  if (auto* typed = dynamic_cast<const Exception*>(&failure)) {
    // The line break stays even with hidden stacks, to set off "caused by"; at the end of the text
    // it is stripped.
    text += "\n" + (stacks == Stacks::Shown ? typed->Stack() : "");
    if (typed->Inner()) text += "caused by " + Describe(typed->Inner(), stacks);
  }
  while (text.ends_with('\n')) text.pop_back();
  return text;
}

std::string Describe(const std::exception_ptr& failure, Stacks stacks) {
  if (!failure) return "";
  try {
    // An exception_ptr can't be looked into directly; throwing it again gives access to its type.
    std::rethrow_exception(failure);
  } catch (const std::exception& e) {
    return Describe(e, stacks);
  } catch (...) {
    return "an exception of unknown type";
  }
}

}  // namespace engine
