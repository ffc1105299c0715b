#pragma once

#include <string>
#include <string_view>
#include <typeindex>
#include <variant>
#include <vector>

#include "engine/core/FieldType.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"

namespace engine {

// What a message or a widget hands to a method that it calls by name.
using MessageArgument = std::variant<std::monostate, bool, int, float, std::string, Vector2, Object*>;

// A class that content can name: it makes objects, and knows their fields and methods. Classes join with
// REGISTER(TipDialog) in their .cpp file.
class Class {
 public:
  // By short name ("TipDialog") or qualified name ("game::TipDialog"); none when unknown.
  static const Class* Find(std::string_view name);
  static std::vector<const Class*> All();  // by name
  // None for an object whose exact class is not registered.
  static const Class* Of(const Counted& object);

  const std::string& Name() const { return m_Name; }
  const std::string& QualifiedName() const { return m_QualifiedName; }

  // A new object; null when its class is not a T.
  template <class T>
  T* New() const {
    Counted* object = m_Make();
    T* typed = dynamic_cast<T*>(object);
    if (!typed) DropUnused(object);
    return typed;
  }

  bool IsExactly(const Counted& object) const { return typeid(object) == m_Type; }

  struct Field {
    std::string Name;
    ptrdiff_t Offset;
    const FieldType* Type;
    bool MayBeUnset;
    void* In(const Counted& object) const {
      return static_cast<char*>(const_cast<void*>(dynamic_cast<const void*>(&object))) + Offset;
    }
  };
  // Base classes' fields first, then in the order of the FIELDS line.
  const std::vector<Field>& Fields() const;
  const Field* FindField(std::string_view name) const;

  bool HasMethod(std::string_view name) const { return FindMethod(name) != nullptr; }
  // Calls a method that METHODS names. False when there is none, or its parameter is of another kind.
  bool Call(Counted& object, std::string_view method, const MessageArgument& argument) const;

  // For engine parts that keep something about a class; components keep their frame hooks here.
  uint8_t ComponentHooks() const { return m_ComponentHooks; }

  template <class T>
  static bool Register(const char* name, uint8_t componentHooks);

 private:
  using Invoke = bool (*)(Counted& object, const MessageArgument& argument);
  struct Method {
    std::string Name;
    Invoke Function;
  };

  struct FieldCollector {
    const char* Start;
    std::vector<Field>& Found;
    template <class... F>
    void operator()(const char* names, F&... fields) {
      (Add(names, reinterpret_cast<char*>(&fields) - Start, FieldTypeOf<F>(), Found), ...);
    }
  };
  template <class T>
  struct MethodCollector {
    std::vector<Method>& Found;
    template <auto Function>
    void Add(const char* name) {
      Found.push_back({name, &InvokeMethod<T, Function>});
    }
  };
  template <class T, auto Function>
  static bool InvokeMethod(Counted& object, const MessageArgument& argument) {
    return InvokeWith(dynamic_cast<T&>(object), Function, argument);
  }
  template <class T, class C, class R>
  static bool InvokeWith(T& object, R (C::*function)(), const MessageArgument&) {
    (object.*function)();
    return true;
  }
  template <class T, class C, class R, class A>
  static bool InvokeWith(T& object, R (C::*function)(A), const MessageArgument& argument) {
    const auto* value = std::get_if<std::remove_cvref_t<A>>(&argument);
    if (value) (object.*function)(*value);
    return value != nullptr;
  }

  const Method* FindMethod(std::string_view name) const;
  static void Add(const char*& names, ptrdiff_t offset, const FieldType& type, std::vector<Field>& found);
  static void DropUnused(Counted* object);
  static void Join(Class* joining);

  std::string m_Name, m_QualifiedName;
  std::type_index m_Type = typeid(void);
  Counted* (*m_Make)() = nullptr;
  void (*m_Collect)(Counted& object, std::vector<Field>& fields, std::vector<Method>& methods) = nullptr;
  uint8_t m_ComponentHooks = 0;

  // Found out from the first object that is asked for.
  void EnsureCollected() const;
  mutable bool m_IsCollected = false;
  mutable std::vector<Field> m_Fields;
  mutable std::vector<Method> m_Methods;
};

template <class T>
bool Class::Register(const char* name, uint8_t componentHooks) {
  auto* joining = new Class;  // as long as the program
  joining->m_Name = name;
  joining->m_QualifiedName = ReadableTypeName(typeid(T).name());
  joining->m_Type = typeid(T);
  joining->m_ComponentHooks = componentHooks;
  joining->m_Make = []() -> Counted* { return new T; };
  joining->m_Collect = [](Counted& object, std::vector<Field>& fields, std::vector<Method>& methods) {
    T& typed = dynamic_cast<T&>(object);
    FieldCollector fieldCollector{static_cast<char*>(dynamic_cast<void*>(&object)), fields};
    typed.VisitFields(fieldCollector);
    MethodCollector<T> methodCollector{methods};
    typed.VisitMethods(methodCollector);
  };
  Join(joining);
  return true;
}

namespace detail {

template <class T>
constexpr uint8_t ComponentHooksOf() {
  if constexpr (requires { T::template FrameHooksOf<T>(); })
    return T::template FrameHooksOf<T>();
  else
    return 0;
}

}  // namespace detail

}  // namespace engine

// Makes a class known by its name: REGISTER(TipDialog) in TipDialog.cpp, inside its namespace.
#define REGISTER(Type)                                      \
  [[maybe_unused]] static const bool Is##Type##Registered = \
      ::engine::Class::Register<Type>(#Type, ::engine::detail::ComponentHooksOf<Type>());
