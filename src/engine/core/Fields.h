#pragma once

// What content may set on a class: plain members, named once more in one line.
//
//   class TipDialog : public AbstractDialog {
//    public:
//     engine::Ref<engine::ui::Label> BodyText;
//     float Duration = 2.0f;
//     FIELDS(AbstractDialog, BodyText, Duration)
//   };
//
// A reference that a template does not set takes the child of its name, here "BodyText", which a template
// must have; MAYBE(BodyText) says that it need not.
//
// In the .cpp stands `REGISTER(TipDialog)` (engine/core/Class.h). Reading from templates and copying follow
// from it. Content knows a private member m_Color as "Color". The line costs nothing where the header is
// included: only REGISTER makes code of it.
#define MAYBE(field) field
#define FIELDS(Base, ...)                             \
  template <class Visitor>                            \
  void VisitFields(Visitor& visitor) {                \
    Base::VisitFields(visitor);                       \
    visitor(#__VA_ARGS__ __VA_OPT__(, ) __VA_ARGS__); \
  }

// Names the fields of a plain struct, so that it can be the type of a field or of the entries of a list.
#define RECORD(...)                     \
  template <class Visitor>              \
  void VisitFields(Visitor& visitor) {  \
    visitor(#__VA_ARGS__, __VA_ARGS__); \
  }

// Methods that content and messages call by name: `METHODS(AbstractDialog, OnClose, OnToggle)`. They take
// nothing or one argument of a kind that engine::MessageArgument has.
#define METHODS(Base, ...)                                 \
  template <class Visitor>                                 \
  void VisitMethods(Visitor& visitor) {                    \
    Base::VisitMethods(visitor);                           \
    using Self = std::remove_reference_t<decltype(*this)>; \
    ENGINE_REPEAT(ENGINE_METHOD(__VA_ARGS__))              \
  }
#define ENGINE_METHOD(name, ...)            \
  visitor.template Add<&Self::name>(#name); \
  __VA_OPT__(ENGINE_METHOD_AGAIN ENGINE_PARENTHESES(__VA_ARGS__))
#define ENGINE_METHOD_AGAIN() ENGINE_METHOD
#define ENGINE_PARENTHESES ()
// Enough scans for some 80 names.
#define ENGINE_REPEAT(...) ENGINE_REPEAT3(ENGINE_REPEAT3(ENGINE_REPEAT3(__VA_ARGS__)))
#define ENGINE_REPEAT3(...) ENGINE_REPEAT2(ENGINE_REPEAT2(ENGINE_REPEAT2(__VA_ARGS__)))
#define ENGINE_REPEAT2(...) ENGINE_REPEAT1(ENGINE_REPEAT1(ENGINE_REPEAT1(__VA_ARGS__)))
#define ENGINE_REPEAT1(...) __VA_ARGS__
