#pragma once

#include "engine/core/Callback.h"
#include "engine/text/Localizer.h"

namespace game {

// Why the player can't have now what a button offers; none when he can. For what a button sends, one function
// knows:
//   Refusal WhyNotPolish(const RelicData& relic) {
//     const RelicLevelPrototype* next = …;
//     if (!next) return "UI/RelicLevel/ReachMax";
//     return PriceOf(*next).WhyNotPay();
//   }
// The button's look, its red point and the tap ask the same:
//   ApplyStyle(*Polish, WhyNotPolish(*m_Relic).ButtonStyle("button-main"));
//   if (WhyNotPolish(*m_Relic).Tell()) return;
class Refusal {
 public:
  Refusal() = default;
  // A term; an empty one refuses nothing.
  Refusal(const char* term) : m_Term(term) {}
  Refusal(std::string term, std::vector<engine::TextParameter> parameters = {})
      : m_Term(std::move(term)), m_Parameters(std::move(parameters)) {}
  // Only something is missing. The player is told in its own way: by a window that sells it.
  Refusal(engine::Callback<> tell) : m_Tell(std::move(tell)) {}

  explicit operator bool() const { return m_Tell || !m_Term.empty(); }
  const std::string& Term() const { return m_Term; }
  // Answers whether there is one; then the player is told.
  bool Tell() const;
  // The usual one, or that of driftwood. What is missing is seen at the price, and a tap leads to it: such a
  // button looks as usual.
  const char* ButtonStyle(const char* usual, const char* notYet = "button-not-yet") const {
    return m_Term.empty() ? usual : notYet;
  }

 private:
  std::string m_Term;
  std::vector<engine::TextParameter> m_Parameters;
  engine::Callback<> m_Tell;
};

}  // namespace game
