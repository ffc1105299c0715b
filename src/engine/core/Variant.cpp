/*
 * Gives out what a variant holds, as an address for the typed readers in the header or as text.
 * Kind and type are set together, so ToText can choose by the kind and still read through Get,
 * which checks the type.
 */
#include "engine/core/Variant.h"

#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"

namespace engine {

Variant::Variant(std::string text)
    : m_Kind(VariantKind::Text),
      m_Type(&typeid(text)),
      m_Shared(std::make_shared<std::string>(std::move(text))) {}

void* Variant::Address() const {
  // The plain values share one union, so the address of m_Int64 serves for each of them.
  return m_Shared ? m_Shared.get() : const_cast<int64_t*>(&m_Int64);
}

void Variant::ThrowWrongType(const std::type_info& wanted) const {
  throw InvalidCast("a value of type " + ReadableTypeName(m_Type->name()) + " was read as " +
                    ReadableTypeName(wanted.name()));
}

std::string Variant::ToText() const {
  switch (m_Kind) {
    case VariantKind::None:
      return "";
    case VariantKind::Bool:
      return engine::ToText(m_Bool);
    case VariantKind::Int32:
      return engine::ToText(m_Int32);
    case VariantKind::Int64:
      return engine::ToText(m_Int64);
    case VariantKind::Float:
      return ToExactText(m_Float);
    case VariantKind::Double:
      return ToExactText(m_Double);
    case VariantKind::Text:
      return Get<std::string>();
    case VariantKind::Record:
    case VariantKind::Message:
    case VariantKind::List:
      break;
  }
  return ReadableTypeName(m_Type->name());
}

}  // namespace engine
