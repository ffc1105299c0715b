#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <vector>

namespace google::protobuf {
class MessageLite;
}

namespace engine {

enum class VariantKind : uint8_t { None, Bool, Int32, Int64, Float, Double, Text, Record, Message, List };

// A value of any kind that keeps exactly its type: an int32_t does not read as an int64_t.
//   Variant value = 5;
//   value.Get<int>()             5
//   value.Find<int64_t>()        none
// Texts, lists (any std::vector), records and messages (std::shared_ptr) are shared by the copies.
class Variant {
 public:
  Variant() = default;
  Variant(std::nullptr_t) {}
  template <std::same_as<bool> Bool>  // a pointer would turn into one
  Variant(Bool value) : m_Kind(VariantKind::Bool), m_Type(&typeid(bool)), m_Bool(value) {}
  Variant(int32_t value) : m_Kind(VariantKind::Int32), m_Type(&typeid(int32_t)), m_Int32(value) {}
  Variant(int64_t value) : m_Kind(VariantKind::Int64), m_Type(&typeid(int64_t)), m_Int64(value) {}
  Variant(float value) : m_Kind(VariantKind::Float), m_Type(&typeid(float)), m_Float(value) {}
  Variant(double value) : m_Kind(VariantKind::Double), m_Type(&typeid(double)), m_Double(value) {}
  Variant(std::string text);
  Variant(const char* text) : Variant(std::string(text)) {}
  template <class T>
  Variant(std::vector<T> list)
      : m_Kind(VariantKind::List),
        m_Type(&typeid(list)),
        m_Shared(std::make_shared<std::vector<T>>(std::move(list))) {}
  // None for an empty pointer.
  template <class T>
  Variant(std::shared_ptr<T> record) {
    if (!record) return;
    m_Kind = std::is_base_of_v<google::protobuf::MessageLite, T> ? VariantKind::Message : VariantKind::Record;
    m_Type = &typeid(T);
    m_Shared = std::move(record);
  }

  // Moving copies, too, so that no variant is left with a type but without its value.
  Variant(const Variant&) = default;
  Variant& operator=(const Variant&) = default;

  VariantKind Kind() const { return m_Kind; }
  explicit operator bool() const { return m_Kind != VariantKind::None; }

  // Lists, records and messages can be changed through a variant, plain values and texts can't.
  template <class T>
  using Held = std::conditional_t<std::is_arithmetic_v<T> || std::is_same_v<T, std::string>, const T, T>;

  // None unless the value is of exactly this type.
  template <class T>
  Held<T>* Find() const {
    return *m_Type == typeid(T) ? static_cast<Held<T>*>(Address()) : nullptr;
  }
  // Throws InvalidCast.
  template <class T>
  Held<T>& Get() const {
    if (Held<T>* value = Find<T>()) return *value;
    ThrowWrongType(typeid(T));
  }
  // A list, record or message to keep; an empty pointer if the value is something else.
  template <class T>
  std::shared_ptr<T> Share() const {
    return *m_Type == typeid(T) ? std::static_pointer_cast<T>(m_Shared) : nullptr;
  }

  // "5", "True", "0.1": floats so that they read back exactly. None gives "", the rest its type.
  std::string ToText() const;

 private:
  void* Address() const;
  [[noreturn]] void ThrowWrongType(const std::type_info& wanted) const;

  VariantKind m_Kind = VariantKind::None;
  const std::type_info* m_Type = &typeid(void);
  union {
    bool m_Bool;
    int32_t m_Int32;
    int64_t m_Int64 = 0;
    float m_Float;
    double m_Double;
  };
  std::shared_ptr<void> m_Shared;
};

}  // namespace engine
