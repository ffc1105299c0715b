/*
 * Holds the parts of callbacks and handler lists that need no signature. A callback stores a
 * target, a function and an owner; the captures of a lambda lie in a counted block that copies of
 * the callback share. Handler lists share their block too, and copy it only before a change.
 */
#include "engine/core/Callback.h"

#include "engine/core/Event.h"

namespace engine {

namespace {

// The compiler's text of a bound callback ends with "[with auto Method = &game::TipDialog::OnClose; T = …".
std::string MethodText(const char* signature) {
  std::string text = signature ? signature : "";
  size_t start = text.find("Method = ");
  if (start == std::string::npos) return "";
  // Skips the 9 characters of "Method = " and the "(&" that may follow, which leaves
  // "game::TipDialog::OnClose" in the example above.
  start = text.find_first_not_of("(&", start + 9);
  return text.substr(start, text.find_first_of(";,])(", start) - start);
}

// The captures of a lambda lie behind it.
struct Lambda final : Counted {
  static void* operator new(size_t own, size_t captures) { return ::operator new(own + captures); }
  static void operator delete(void* memory) { ::operator delete(memory); }
  ~Lambda() override {
    // Captures that were copied as bytes have no End, for they need no destructor.
    if (End) End(Function());
  }
  void* Function() { return this + 1; }

  Pin<const Counted> Owner;  // one that no scene object stands for
  void (*End)(void* function) = nullptr;
};
// Keeps the place behind the header aligned for whatever the captures contain.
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
  // Without a colon, rfind gives npos, and adding 1 wraps to 0: the whole name stays.
  return method.empty() ? "lambda" : method.substr(method.rfind(':') + 1);
}

std::string CallbackBase::ClassName() const {
  std::string method = MethodText(m_Signature);
  size_t end = method.rfind("::");
  return end == std::string::npos ? "" : method.substr(0, end);
}

std::string CallbackBase::TargetText() const {
  return Owner() ? Owner()->LogName() : ClassName();
}

void CallbackBase::SetOwner(const Counted* owner) {
  if (owner) m_Owner = owner->CallbackOwner();
}

void CallbackBase::SetMethod(const void* target, const Counted* owner, Function invoke,
                             const char* signature) {
  SetOwner(owner);
  // Where no scene object stands for the owner, the callback itself has to keep it alive. A null
  // owner pins nothing.
  if (!m_Owner.IsSet()) m_Memory = owner;
  m_Target = target;
  m_Invoke = invoke;
  m_Signature = signature;
}

void* CallbackBase::SetLambda(const Counted* owner, size_t size, Function invoke, void (*end)(void*)) {
  SetOwner(owner);
  auto* lambda = new (size) Lambda;
  m_Memory = lambda;
  // m_Memory is taken by the lambda here, so the lambda's block pins the owner in its place.
  if (!m_Owner.IsSet()) lambda->Owner = owner;
  lambda->End = end;
  m_Target = lambda->Function();
  m_Invoke = invoke;
  return lambda->Function();
}

void CallbackBase::SetLambda(const Counted* owner, const void* lambda, size_t size, Function invoke) {
  std::memcpy(SetLambda(owner, size, invoke, nullptr), lambda, size);
}

void CallbackBase::ThrowEmpty() {
  throw NullReference("an empty callback was called");
}

namespace detail {

std::vector<CallbackBase>& HandlerList::Own() {
  // A block that is pinned elsewhere is left as it is, so whoever still reads it sees no change.
  // Call this before each change, and take references into the handlers only afterwards.
  if (m_Shared && m_Shared->IsPinnedOnce()) return m_Shared->Handlers;
  auto* own = new Block;
  if (m_Shared) own->Handlers = m_Shared->Handlers;
  m_Shared = own;
  return own->Handlers;
}

bool HandlerList::IsEmpty() const {
  // Handlers whose owner is gone may still be listed, but don't count.
  if (m_Shared)
    for (const CallbackBase& handler : m_Shared->Handlers)
      if (!handler.IsOwnerGone()) return false;
  return true;
}

// Nobody has to unsubscribe from what outlives him: instead of growing, the list first forgets those.
void HandlerList::MakeRoom() {
  auto& handlers = Own();
  if (handlers.size() == handlers.capacity())
    std::erase_if(handlers, [](const CallbackBase& handler) { return handler.IsOwnerGone(); });
}

void HandlerList::AddInFront(CallbackBase handler) {
  MakeRoom();
  // MakeRoom has made sure that the block exists and belongs to this list alone.
  m_Shared->Handlers.insert(m_Shared->Handlers.begin(), std::move(handler));
}

void HandlerList::AddBehind(CallbackBase handler) {
  MakeRoom();
  m_Shared->Handlers.push_back(std::move(handler));
}

void HandlerList::RemoveLast(const CallbackBase& handler) {
  if (!m_Shared) return;
  const auto& present = m_Shared->Handlers;
  // Of equal handlers, the one nearest the end goes.
  for (size_t i = present.size(); i-- > 0;) {
    if (!(present[i] == handler)) continue;
    // Only a match is worth a copy. Own may switch to a new block, so the index is carried over,
    // not the reference; the order is the same in both.
    auto& handlers = Own();
    handlers.erase(handlers.begin() + static_cast<ptrdiff_t>(i));
    return;
  }
}

}  // namespace detail

}  // namespace engine
