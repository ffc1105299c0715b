#include "engine/core/Variant.h"

#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"

namespace engine {

Variant::Variant(std::string text)
    : m_Kind(Kind::Text), m_Type(&typeid(text)), m_Shared(std::make_shared<std::string>(std::move(text))) {}

void* Variant::Address() const {
  return m_Shared ? m_Shared.get() : const_cast<int64_t*>(&m_Int64);
}

void Variant::ThrowWrongType(const std::type_info& wanted) const {
  throw InvalidCast("a value of type " + ReadableTypeName(m_Type->name()) + " was read as " +
                    ReadableTypeName(wanted.name()));
}

std::string Variant::ToText() const {
  switch (m_Kind) {
    case Kind::None:
      return "";
    case Kind::Bool:
      return engine::ToText(m_Bool);
    case Kind::Int32:
      return engine::ToText(m_Int32);
    case Kind::Int64:
      return engine::ToText(m_Int64);
    case Kind::Float:
      return ToExactText(m_Float);
    case Kind::Double:
      return ToExactText(m_Double);
    case Kind::Text:
      return Get<std::string>();
    case Kind::Record:
    case Kind::Message:
    case Kind::List:
      break;
  }
  return ReadableTypeName(m_Type->name());
}

}  // namespace engine
