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
  bool operator==(const PictureSize&) const = default;
};
PictureSize ReadPngSize(std::span<const uint8_t> file, const std::string& name);
PictureSize ReadPngSize(const std::string& path);
Picture ReadPng(std::span<const uint8_t> file, const std::string& name);
// Into memory for as many pixels as it has: four bytes each, rows from the bottom up.
void ReadPng(std::span<const uint8_t> file, const std::string& name, uint8_t* pixels);
// Reads it from the disk, where it may be another one by now: throws when its size is not that.
void ReadPng(const std::string& path, PictureSize size, uint8_t* pixels);
std::vector<uint8_t> WritePng(const Picture& picture);

}  // namespace engine
