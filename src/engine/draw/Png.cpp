#include "engine/draw/Png.h"

#include <png.h>

#include <cstring>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

constexpr int Stride(int width) {
  return width * static_cast<int>(sizeof(Color32));
}

}  // namespace

PictureBytes ReadPngBytes(std::span<const uint8_t> file, const std::string& name) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  auto check = [&](int success) {
    if (success) return;
    std::string reason = image.message;
    png_image_free(&image);
    throw InputOutputError("can't read the picture " + name + ": " + reason);
  };
  check(png_image_begin_read_from_memory(&image, file.data(), file.size()));
  constexpr uint32_t MaxSide = 16384;
  if (image.width > MaxSide || image.height > MaxSide) {
    png_image_free(&image);
    throw InputOutputError("the picture " + name + " is too large");
  }
  image.format = PNG_FORMAT_RGBA;
  PictureBytes picture{static_cast<int>(image.width), static_cast<int>(image.height), {}};
  picture.Pixels.resize(static_cast<size_t>(Stride(picture.Width)) * picture.Height);
  // A negative stride starts with the last row.
  check(png_image_finish_read(&image, nullptr, picture.Pixels.data(), -Stride(picture.Width), nullptr));
  return picture;
}

Picture ReadPng(std::span<const uint8_t> file, const std::string& name) {
  PictureBytes bytes = ReadPngBytes(file, name);
  Picture picture{bytes.Width, bytes.Height, {}};
  picture.Pixels.resize(bytes.Pixels.size() / sizeof(Color32));
  std::memcpy(picture.Pixels.data(), bytes.Pixels.data(), bytes.Pixels.size());
  return picture;
}

std::vector<uint8_t> WritePng(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = picture.Width;
  image.height = picture.Height;
  image.format = PNG_FORMAT_RGBA;
  std::vector<uint8_t> file(PNG_IMAGE_PNG_SIZE_MAX(image));
  png_alloc_size_t size = file.size();
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, picture.Pixels.data(), -Stride(picture.Width),
                                 nullptr))
    throw InputOutputError(std::string("can't make a PNG: ") + image.message);
  file.resize(size);
  return file;
}

}  // namespace engine
