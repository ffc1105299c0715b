/*
 * Reads and writes PNG data with libpng's simplified interface, as four bytes a pixel. A PngReader
 * takes in the head when it is made, which is enough for the size, and ReadInto then decodes the
 * pixels. Failures become an InputOutputError, and those in reading carry the name of the picture.
 */
#include "engine/draw/Png.h"

#include <png.h>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

constexpr int Stride(int width) {
  return width * static_cast<int>(sizeof(Color32));
}

// Has read the head of a file.
struct PngReader {
  PngReader(std::span<const uint8_t> file, const std::string& name) : Name(name) {
    // Fills Image with the size and the file's own format, so the checks and ReadInto depend on
    // it.
    Check(png_image_begin_read_from_memory(&Image, file.data(), file.size()));
    CheckSize();
  }
  explicit PngReader(const std::string& path) : Name(path) {
    Check(png_image_begin_read_from_file(&Image, path.c_str()));
    CheckSize();
  }
  ~PngReader() { png_image_free(&Image); }

  PictureSize Size() const { return {static_cast<int>(Image.width), static_cast<int>(Image.height)}; }
  void ReadInto(uint8_t* pixels) {
    // Set after the head was read, which stores the file's format here; libpng converts to this
    // one while decoding.
    Image.format = PNG_FORMAT_RGBA;
    // A negative stride starts with the last row.
    Check(png_image_finish_read(&Image, nullptr, pixels, -Stride(Size().Width), nullptr));
  }
  // Runs before memory is made for the pixels. The largest size let through, 16384 by 16384,
  // already takes 1 GiB.
  void CheckSize() {
    constexpr uint32_t MaxSide = 16384;
    if (Image.width > MaxSide || Image.height > MaxSide) Fail("it is too large");
  }
  void Check(int success) {
    if (!success) Fail(Image.message);
  }
  [[noreturn]] void Fail(const std::string& reason) {
    png_image_free(&Image);  // a constructor that throws has no destructor
    throw InputOutputError("can't read the picture " + Name + ": " + reason);
  }

  png_image Image{.version = PNG_IMAGE_VERSION};
  // Belongs to the caller, so a reader must not outlive it.
  const std::string& Name;
};

}  // namespace

PictureSize ReadPngSize(std::span<const uint8_t> file, const std::string& name) {
  return PngReader(file, name).Size();
}

PictureSize ReadPngSize(const std::string& path) {
  return PngReader(path).Size();
}

Picture ReadPng(std::span<const uint8_t> file, const std::string& name) {
  // Reads the head once for the size; the call below starts over with a reader of its own.
  auto [width, height] = ReadPngSize(file, name);
  Picture picture{width, height, std::vector<Color32>(static_cast<size_t>(width) * height)};
  ReadPng(file, name, reinterpret_cast<uint8_t*>(picture.Pixels.data()));
  return picture;
}

void ReadPng(std::span<const uint8_t> file, const std::string& name, uint8_t* pixels) {
  PngReader(file, name).ReadInto(pixels);
}

void ReadPng(const std::string& path, PictureSize size, uint8_t* pixels) {
  PngReader reader(path);
  // The caller's memory was measured for the given size, and a larger picture would be written
  // past its end.
  if (reader.Size() != size) reader.Fail("it has another size than before");
  reader.ReadInto(pixels);
}

std::vector<uint8_t> WritePng(const Picture& picture) {
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = picture.Width;
  image.height = picture.Height;
  image.format = PNG_FORMAT_RGBA;
  // Room for the worst case. The write puts the true length into size, and the rest is cut off.
  std::vector<uint8_t> file(PNG_IMAGE_PNG_SIZE_MAX(image));
  png_alloc_size_t size = file.size();
  // The negative stride turns the rows around, as the picture begins with its lowest row and a PNG
  // with its highest.
  if (!png_image_write_to_memory(&image, file.data(), &size, 0, picture.Pixels.data(), -Stride(picture.Width),
                                 nullptr))
    throw InputOutputError(std::string("can't make a PNG: ") + image.message);
  file.resize(size);
  return file;
}

}  // namespace engine
