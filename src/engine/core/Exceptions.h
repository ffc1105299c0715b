#pragma once

#include <array>
#include <exception>
#include <string>

namespace engine {

// Base of every typed exception. It remembers where it was made and, if given, the failure behind it.
class Exception : public std::exception {
 public:
  explicit Exception(std::string message = "", std::exception_ptr inner = nullptr);

  const char* what() const noexcept override { return m_Message.c_str(); }
  const std::string& Message() const { return m_Message; }
  std::exception_ptr Inner() const { return m_Inner; }

  // The calls that led here, one on each line.
  std::string Stack() const;

 private:
  std::string m_Message;
  std::exception_ptr m_Inner;
  std::array<void*, 24> m_Frames;
  int m_FrameCount;
};

// What the engine itself refuses: a missing template, an unknown class, a scene call from a foreign thread.
struct EngineException : Exception {
  using Exception::Exception;
};

struct NullReference : Exception {
  using Exception::Exception;
};
struct ArgumentError : Exception {
  ArgumentError(const std::string& message, std::string parameter = "");
  std::string Parameter;
};
struct OutOfRange : ArgumentError {
  using ArgumentError::ArgumentError;
};
struct MissingKey : Exception {
  using Exception::Exception;
};
struct DuplicateKey : ArgumentError {
  using ArgumentError::ArgumentError;
};
struct InvalidCast : Exception {
  using Exception::Exception;
};
struct NumberFormatError : Exception {
  using Exception::Exception;
};
struct Overflow : Exception {
  using Exception::Exception;
};
struct NotSupported : Exception {
  using Exception::Exception;
};
struct InvalidOperation : Exception {
  using Exception::Exception;
};
struct InputOutputError : Exception {
  using Exception::Exception;
};

// "MissingKey: no row 17", then the failures behind it and the stack: what a log shows of an exception.
enum class Stacks { Shown, Hidden };
std::string Describe(const std::exception_ptr& failure, Stacks stacks = Stacks::Shown);
std::string Describe(const std::exception& failure, Stacks stacks = Stacks::Shown);

// A readable name for a compiler's type name: "game::TipDialog".
std::string ReadableTypeName(const char* compilerName);

}  // namespace engine
