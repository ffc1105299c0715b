#pragma once

#include <atomic>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/core/Exceptions.h"

namespace engine {

class Object;

// Memory that stays while a Pin holds it.
class Counted {
 public:
  Counted() = default;
  Counted(const Counted&) = delete;
  Counted& operator=(const Counted&) = delete;

  void Retain() const { m_Pins.fetch_add(1, std::memory_order_relaxed); }
  void Release() const {
    if (m_Pins.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
  }
  bool IsPinnedOnce() const { return m_Pins.load(std::memory_order_acquire) == 1; }

  // The object with which callbacks to this one end. None: they keep this one's memory instead.
  virtual const Object* CallbackOwner() const { return nullptr; }

  // Where the lists of FIELDS and METHODS end (engine/core/Fields.h).
  template <class Visitor>
  void VisitFields(Visitor&) {}
  template <class Visitor>
  void VisitMethods(Visitor&) {}

 protected:
  virtual ~Counted() = default;

 private:
  mutable std::atomic<int> m_Pins = 0;
};

// Keeps the memory of a counted object. It does not keep a scene object alive: see Ref.
template <class T>
class Pin {
 public:
  Pin() = default;
  Pin(std::nullptr_t) {}
  Pin(T* object) : m_Object(object) {
    if (m_Object) m_Object->Retain();
  }
  Pin(const Pin& other) : Pin(other.m_Object) {}
  Pin(Pin&& other) noexcept : m_Object(std::exchange(other.m_Object, nullptr)) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Pin(const Pin<U>& other) : Pin(other.Get()) {}
  ~Pin() {
    if (m_Object) m_Object->Release();
  }
  Pin& operator=(Pin other) noexcept {
    std::swap(m_Object, other.m_Object);
    return *this;
  }

  T* Get() const { return m_Object; }
  T* operator->() const { return m_Object; }
  T& operator*() const { return *m_Object; }
  explicit operator bool() const { return m_Object != nullptr; }
  bool operator==(const Pin& other) const { return m_Object == other.m_Object; }

 private:
  T* m_Object = nullptr;
};

namespace detail {

// What the references to an object share. It outlives the object.
struct Handle {
  enum class State : uint8_t {
    Alive,
    Ending,  // Destroy was called: references read none, but those in the middle of a handler still reach it
    Gone,
  };
  std::atomic<int> References = 0;
  State ObjectState = State::Alive;

  void Retain() { References.fetch_add(1, std::memory_order_relaxed); }
  void Release() {
    if (References.fetch_sub(1, std::memory_order_acq_rel) == 1) delete this;
  }
};

}  // namespace detail

// Base of scene objects, components and assets. Whoever refers to one, it ends only by Destroy or DestroyNow.
class Object : public Counted {
 public:
  // Different for every object of this run; the key for maps by identity.
  int ObjectId() const { return m_Id; }

  virtual const std::string& Name() const { return m_Name; }
  virtual void SetName(std::string name) { m_Name = std::move(name); }

  // True from the call of Destroy on.
  bool IsDestroyed() const { return m_Handle->ObjectState != detail::Handle::State::Alive; }
  // True once its hooks have run, too.
  bool IsGone() const { return m_Handle->ObjectState == detail::Handle::State::Gone; }

  // How many Refs lead to this object, or to one that lives and ends with it.
  virtual int ReferenceCount() const { return m_Handle->References.load(std::memory_order_relaxed) - 1; }

  // For log lines: "Soldier(Clone) (game::UnitView)".
  std::string LogName() const;

  const Object* CallbackOwner() const final { return this; }

  // At the end of each frame, for those without hooks: ends what Destroy was called for.
  static void EndPending();

 protected:
  // A new object pins itself until it is destroyed.
  Object();
  ~Object() override;

  enum class When { EndOfFrame, Now };
  // What Destroy and DestroyNow do. An object without hooks just ends, and its memory with it.
  virtual void End(When when);

  // From now on references read none.
  void MarkEnding() { m_Handle->ObjectState = detail::Handle::State::Ending; }
  void MarkAlive() { m_Handle->ObjectState = detail::Handle::State::Alive; }
  // Nothing reaches the object any more; its memory goes with the last pin, perhaps at once.
  void MarkGone();

 private:
  friend void Destroy(Object* object);
  friend void DestroyNow(Object* object);
  template <class T>
  friend class Ref;

  detail::Handle* m_Handle;
  int m_Id;
  std::string m_Name;
};

// A field that refers to an object without owning it. It reads as none as soon as the object is destroyed.
// `->` on none throws NullReference; between Destroy and the end of the frame it still reaches the object, as
// does a copy of the reference, so that a handler which closes its own dialog can run on.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : m_Pointer(object) {
    if (!object) return;
    if constexpr (std::is_base_of_v<Object, T>)
      m_Handle = static_cast<const Object*>(object)->m_Handle;
    else
      m_Handle = dynamic_cast<const Object&>(*object).m_Handle;
    m_Handle->Retain();
  }
  Ref(const Ref& other) : m_Handle(other.m_Handle), m_Pointer(other.m_Pointer) {
    if (m_Handle) m_Handle->Retain();
  }
  Ref(Ref&& other) noexcept
      : m_Handle(std::exchange(other.m_Handle, nullptr)),
        m_Pointer(std::exchange(other.m_Pointer, nullptr)) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
      : Ref(other.Reach()) {}
  ~Ref() {
    if (m_Handle) m_Handle->Release();
  }
  Ref& operator=(Ref other) noexcept {
    std::swap(m_Handle, other.m_Handle);
    std::swap(m_Pointer, other.m_Pointer);
    return *this;
  }

  // None when unset or destroyed.
  T* Get() const {
    return m_Handle && m_Handle->ObjectState == detail::Handle::State::Alive ? m_Pointer : nullptr;
  }
  operator T*() const { return Get(); }

  // Also between Destroy and the end of the frame: for those who serve a request that was made before, such
  // as the sound of the button that closes its dialog.
  T* Reach() const {
    return m_Handle && m_Handle->ObjectState != detail::Handle::State::Gone ? m_Pointer : nullptr;
  }
  T* operator->() const {
    if (!Reach()) ThrowNone();
    return m_Pointer;
  }
  T& operator*() const { return *operator->(); }

  // Whether there ever was an object, gone or not.
  bool IsSet() const { return m_Handle != nullptr; }
  // Also tells apart two that were at the same address one after the other.
  bool IsSameAs(const Ref& other) const { return m_Handle == other.m_Handle; }

 private:
  [[noreturn]] void ThrowNone() const {
    throw NullReference(ReadableTypeName(typeid(Ref).name()) + (m_Handle ? " is destroyed" : " is not set"));
  }

  detail::Handle* m_Handle = nullptr;
  T* m_Pointer = nullptr;
};

// Ends an object: a scene object with all below it, one component, or an asset. Its disabled and destroyed
// hooks run at the end of the frame (Destroy) or inside the call (DestroyNow). None or twice does nothing.
void Destroy(Object* object);
void DestroyNow(Object* object);

}  // namespace engine
