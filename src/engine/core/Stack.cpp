/*
 * Turns return addresses into readable lines. DescribeStack picks the way: DescribeLastStack reads
 * debug information through libbacktrace and passes what it finds to Description::Add, which keeps
 * only lines of the project, while DescribeByNames needs just the dynamic symbols. After
 * ReadStacksInBackground, the atomic lookUp moves the next lookup to a thread of its own.
 */
#include "engine/core/Stack.h"

#include <backtrace.h>
#include <dlfcn.h>
#include <execinfo.h>

#include <thread>

#include "engine/core/Console.h"
#include "engine/core/Exceptions.h"

namespace engine {

namespace {

// What leads from one call of interest to the next, and tells nothing by itself.
constexpr std::string_view Plumbing[] = {
    "engine/core/Callback", "engine/core/Class",      "engine/core/Console", "engine/core/CrashReport",
    "engine/core/Event",    "engine/core/Exceptions", "engine/core/Stack",   "engine/testing/main"};

// None for a file that is not ours.
std::string PathInProject(std::string_view file) {
  constexpr std::string_view here = __FILE__, inProject = "src/engine/core/Stack.cpp";
  // Cutting the known tail off this file's own path leaves the project's folder:
  // /p/src/engine/core/Stack.cpp gives /p/.
  constexpr std::string_view project = here.substr(0, here.size() - inProject.size());
  if (!file.starts_with(project)) return "";
  file.remove_prefix(project.size());
  if (!file.starts_with("src/") && !file.starts_with("sample/")) return "";
  for (std::string_view plumbing : Plumbing)
    if (file.substr(4).starts_with(plumbing)) return "";
  return std::string(file);
}

// "bool game::(anonymous namespace)::Buy<int>(int)" is "game::Buy", and a lambda has no name.
std::string FunctionName(const char* compilerName) {
  std::string whole = ReadableTypeName(compilerName), name;
  if (whole.find("operator()") != whole.npos) return "";
  int depth = 0;
  for (char letter : whole) {
    // Raised before the test and lowered after it, so that the brackets drop out together with
    // their content.
    depth += letter == '(' || letter == '<';
    if (depth == 0) name += letter;
    depth -= letter == ')' || letter == '>';
  }
  // Dropping "(anonymous namespace)" has left "bool game::::Buy".
  for (size_t gap; (gap = name.find("::::")) != name.npos;) name.erase(gap, 2);
  // Otherwise the cut at the last space would leave just "const".
  if (name.ends_with(" const")) name.resize(name.size() - 6);
  // Without a space rfind gives npos, and npos + 1 is 0, so the whole name stays.
  return name.substr(name.rfind(' ') + 1);
}

struct Description {
  std::string Lines, Last;

  static int Add(void* description, uintptr_t, const char* file, int line, const char* function) {
    std::string path = file ? PathInProject(file) : "";
    if (path.empty()) return 0;
    path += ":" + std::to_string(line);
    auto& [lines, last] = *static_cast<Description*>(description);
    // Repeats in a row, as in a recursion, give one line. Returning 0 lets libbacktrace go on.
    if (path == last) return 0;
    std::string name = function ? FunctionName(function) : "";
    lines += "  " + path + (name.empty() ? "" : "  " + name) + "\n";
    last = path;
    return 0;
  }
};

enum class LookUp { AtOnce, InBackground, IsUnderWay };
std::atomic<LookUp> lookUp = LookUp::AtOnce;

// Of the functions that are exported, without files and lines.
std::string DescribeByNames(void* const* frames, int count) {
  std::string names;
  for (int i = 0; i < count; ++i)
    if (Dl_info info; dladdr(frames[i], &info) && info.dli_sname)
      names += "  " + FunctionName(info.dli_sname) + "\n";
  return names;
}

}  // namespace

// One is subtracted from each address so that it falls within the call and not on the code after
// it, which may belong to another line.
std::string DescribeLastStack(void* const* frames, int count) {
  auto ignore = [](void*, const char*, int) {};
  // Made once and kept; the 1 allows its use from several threads.
  static backtrace_state* state = backtrace_create_state(nullptr, 1, ignore, nullptr);
  Description description;
  // The addresses are those to which the calls return.
  for (int i = 0; i < count; ++i)
    backtrace_pcinfo(state, reinterpret_cast<uintptr_t>(frames[i]) - 1, &Description::Add, ignore,
                     &description);
  // Without debug information there is none.
  return description.Lines.empty() ? DescribeByNames(frames, count) : description.Lines;
}

void ReadStacksInBackground() {
  lookUp = LookUp::InBackground;
}

std::string DescribeStack(void* const* frames, int count) {
  auto wanted = LookUp::InBackground;
  // Only one caller can win this exchange, so a single thread starts. It copies the frames,
  // because the caller's array may be gone before it has read them.
  if (lookUp.compare_exchange_strong(wanted, LookUp::IsUnderWay))
    std::thread([stack = std::vector(frames, frames + count)] {
      std::string lines = DescribeLastStack(stack.data(), static_cast<int>(stack.size()));
      lookUp = LookUp::AtOnce;
      Console::Mistake("The first error came from\n" + lines);
    }).detach();
  // Nobody waits for the thread: while it reads, callers get exported names only, as a rule also
  // the one that started it.
  return lookUp == LookUp::IsUnderWay ? DescribeByNames(frames, count) : DescribeLastStack(frames, count);
}

std::string CurrentStack() {
  // Of deeper stacks the outermost calls are left out.
  std::array<void*, 48> frames;
  return DescribeStack(frames.data(), backtrace(frames.data(), static_cast<int>(frames.size())));
}

}  // namespace engine
