#include "engine/core/Callback.h"

#include "engine/core/Event.h"

namespace engine {

namespace {

// The compiler's text of a bound callback ends with "[with auto Method = &game::TipDialog::OnClose; T = …".
std::string MethodText(const char* signature) {
  std::string text = signature ? signature : "";
  size_t start = text.find("Method = ");
  if (start == std::string::npos) return "";
  start = text.find_first_not_of("(&", start + 9);
  return text.substr(start, text.find_first_of(";,])(", start) - start);
}

// The captures of a lambda lie behind it.
struct Lambda final : Counted {
  static void* operator new(size_t own, size_t captures) { return ::operator new(own + captures); }
  static void operator delete(void* memory) { ::operator delete(memory); }
  ~Lambda() override {
    if (End) End(Function());
  }
  void* Function() { return this + 1; }

  Pin<const Counted> Owner;  // one that no scene object stands for
  void (*End)(void* function) = nullptr;
};
static_assert(sizeof(Lambda) % alignof(std::max_align_t) == 0);

}  // namespace

// Not in the header, where they would be compiled for each lambda.
CallbackBase::CallbackBase(const CallbackBase&) = default;
CallbackBase::CallbackBase(CallbackBase&&) noexcept = default;
CallbackBase& CallbackBase::operator=(const CallbackBase&) = default;
CallbackBase& CallbackBase::operator=(CallbackBase&&) noexcept = default;
CallbackBase::~CallbackBase() = default;

std::string CallbackBase::FunctionName() const {
  std::string method = MethodText(m_Signature);
  return method.empty() ? "lambda" : method.substr(method.rfind(':') + 1);
}

std::string CallbackBase::ClassName() const {
  std::string method = MethodText(m_Signature);
  size_t end = method.rfind("::");
  return end == std::string::npos ? "" : method.substr(0, end);
}

std::string CallbackBase::TargetText() const {
  return m_Owner ? m_Owner->LogName() : ClassName();
}

void CallbackBase::ThrowEmpty() {
  throw NullReference("an empty callback was called");
}

namespace detail {

Captures* Captures::New(size_t size, DestroyFunction destroy) {
  static_assert(sizeof(Captures) % alignof(std::max_align_t) == 0 || sizeof(Captures) % 8 == 0);
  return new (::operator new(sizeof(Captures) + size)) Captures(destroy);
}

std::vector<CallbackBase>& HandlerList::Own() {
  if (m_Shared && m_Shared->IsPinnedOnce()) return m_Shared->Handlers;
  auto* own = new Block;
  if (m_Shared) own->Handlers = m_Shared->Handlers;
  m_Shared = own;
  return own->Handlers;
}

bool HandlerList::IsEmpty() const {
  if (m_Shared)
    for (const CallbackBase& handler : m_Shared->Handlers)
      if (!handler.IsOwnerGone()) return false;
  return true;
}

// Nobody has to unsubscribe from what outlives him: instead of growing, the list first forgets those.
void HandlerList::MakeRoom() {
  auto& handlers = Own();
  // Those who are gone make room for others.
  if (handlers.size() == handlers.capacity()) {
    auto isGone = [](const CallbackBase& present) { return present.IsOwnerGone(); };
    index -= std::min<size_t>(index, std::erase_if(handlers, isGone));
  }
  handlers.insert(handlers.begin() + static_cast<ptrdiff_t>(index), std::move(handler));
}

void HandlerList::RemoveLast(const CallbackBase& handler) {
  if (!m_Shared) return;
  const auto& present = m_Shared->Handlers;
  for (size_t i = present.size(); i-- > 0;) {
    if (!(present[i] == handler)) continue;
    auto& handlers = Own();
    handlers.erase(handlers.begin() + static_cast<ptrdiff_t>(i));
    return;
  }
}

}  // namespace detail

}  // namespace engine
