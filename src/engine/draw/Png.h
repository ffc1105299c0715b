#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

struct Picture {
  int Width = 0, Height = 0;
  std::vector<Color32> Pixels;  // rows from the bottom up
};

// A damaged file throws InputOutputError; the name is for its message.
struct PictureSize {
  int Width, Height;
};
PictureSize ReadPngSize(std::span<const uint8_t> file, const std::string& name);
Picture ReadPng(std::span<const uint8_t> file, const std::string& name);
// Into memory for as many pixels as it has: four bytes each, rows from the bottom up.
void ReadPng(std::span<const uint8_t> file, const std::string& name, uint8_t* pixels);
std::vector<uint8_t> WritePng(const Picture& picture);

}  // namespace engine
