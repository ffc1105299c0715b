#pragma once

#include <string>
#include <string_view>

#include "engine/core/Math.h"

namespace game {

class ColorUtils {
 public:
  // The gradient of a button: top, bottom and highlight.
  static constexpr engine::Color inActiveTopColor{1, 1, 1};
  static constexpr engine::Color inActiveBottomColor{161 / 255.f, 161 / 255.f, 161 / 255.f};
  static constexpr engine::Color inActiveHighlightColor{1, 1, 1, 104 / 255.f};
  static constexpr engine::Color activeTopColor{250 / 255.f, 175 / 255.f, 65 / 255.f};
  static constexpr engine::Color activeBottomColor{240 / 255.f, 90 / 255.f, 42 / 255.f};
  static constexpr engine::Color activeHighlightColor{1, 223 / 255.f, 128 / 255.f, 112 / 255.f};

  static constexpr engine::Color BattleGreyColor{0.33f, 0.33f, 0.33f};
  static constexpr engine::Color GoldBtnOutLine{231 / 255.f, 161 / 255.f, 24 / 255.f};
  static constexpr engine::Color BlueBtnOutLine{47 / 255.f, 167 / 255.f, 215 / 255.f};

  // "FF8000" and "FF8000C0".
  static std::string ToHexRGB(engine::Color32 color);
  static std::string ToHexRGBA(engine::Color32 color);
  // With or without "#" in front. Other texts throw NumberFormatError.
  static engine::Color32 FromHexRGB(std::string_view hex);
  static engine::Color32 FromHexRGBA(std::string_view hex);
};

}  // namespace game
