/*
 * Turns lists into log text and shuffles them in place. AsString leaves each element to TextOf,
 * which chooses the conversion at compile time.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Format.h"
#include "foundation/RandomUtil.h"

namespace game {

class CollectionExtensions {
 public:
  // For log lines: "{ 1, 2, 3}". Elements are numbers, texts or something with a ToText.
  template <class List>
  static std::string AsString(const List& list) {
    std::string text = "{";
    // A size of 1 means that only the brace is there, so the first element gets no comma. An empty
    // list gives "{}".
    for (const auto& element : list) text += (text.size() == 1 ? " " : ", ") + TextOf(element);
    return text + "}";
  }

  template <class T>
  static void Shuffle(std::vector<T>& list) {
    // Fisher-Yates from the back: each round draws among the first `rest` elements and fixes the
    // last of them.
    for (int rest = static_cast<int>(list.size()); rest > 1; --rest)
      std::swap(list[RandomUtil::Next(rest)], list[rest - 1]);
  }

 private:
  template <class T>
  static std::string TextOf(const T& element) {
    if constexpr (requires { element.ToText(); })
      return element.ToText();
    else if constexpr (requires { element->ToText(); })
      return element ? element->ToText() : "";
    else
      return engine::ToText(element);
  }
};

}  // namespace game
