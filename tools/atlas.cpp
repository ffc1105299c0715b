// Draws a folder into one picture:  atlas PLACE FRAMES ZOOM DRAWINGS.svg…
// PLACE.png is their texture, PLACE.atlas tells where each lies. FRAMES has the borders of those that
// stretch.
#include <librsvg/rsvg.h>
#include <png.h>
#include <rapidjson/document.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <fstream>
#include <iterator>
#include <string>
#include <tuple>
#include <utility>
#include <vector>

namespace {

constexpr int LargestSize = 4096;  // every device can do it
// Around each picture its edge goes on, for what is drawn between two pixels or much smaller.
constexpr int Gap = 4;

struct Picture {
  std::string Name;
  int Width = 0, Height = 0, X = 0, Y = 0;  // from the upper left corner
  std::vector<uint32_t> Pixels;
};

[[noreturn]] void Fail(const std::string& message) {
  std::fprintf(stderr, "%s\n", message.c_str());
  std::exit(1);
}

// The renderer has colours times their opacity, as 0xAARRGGBB; a picture without, as red, green, blue, alpha.
uint32_t ColourOf(uint32_t drawn) {
  uint32_t alpha = drawn >> 24;
  if (alpha == 0) return 0;
  auto part = [&](int shift) { return ((drawn >> shift & 255) * 255 + alpha / 2) / alpha; };
  return part(16) | part(8) << 8 | part(0) << 16 | alpha << 24;
}

Picture Draw(const std::string& path, double zoom) {
  GError* error = nullptr;
  RsvgHandle* drawing = rsvg_handle_new_from_file(path.c_str(), &error);
  if (!drawing) Fail(path + ": " + error->message);
  Picture picture;
  picture.Name = path.substr(path.rfind('/') + 1);
  picture.Name.resize(picture.Name.size() - std::strlen(".svg"));
  double width, height;
  if (!rsvg_handle_get_intrinsic_size_in_pixels(drawing, &width, &height)) Fail(path + " has no size");
  picture.Width = static_cast<int>(std::ceil(width * zoom));
  picture.Height = static_cast<int>(std::ceil(height * zoom));
  picture.Pixels.resize(size_t(picture.Width) * picture.Height);
  cairo_surface_t* surface = cairo_image_surface_create_for_data(
      reinterpret_cast<unsigned char*>(picture.Pixels.data()), CAIRO_FORMAT_ARGB32, picture.Width,
      picture.Height, picture.Width * 4);
  cairo_t* canvas = cairo_create(surface);
  RsvgRectangle all{0, 0, width * zoom, height * zoom};
  if (!rsvg_handle_render_document(drawing, canvas, &all, &error)) Fail(path + ": " + error->message);
  cairo_surface_flush(surface);
  cairo_destroy(canvas);
  cairo_surface_destroy(surface);
  g_object_unref(drawing);
  std::ranges::transform(picture.Pixels, picture.Pixels.begin(), &ColourOf);
  return picture;
}

// One that is wider than a texture can be comes in two halves: "ground-1" and "ground-2".
void AddWithHalves(std::vector<Picture>& pictures, Picture picture) {
  if (picture.Width + 2 * Gap <= LargestSize) return pictures.push_back(std::move(picture));
  int middle = picture.Width / 2;
  for (int half : {1, 2}) {
    int from = half == 1 ? 0 : middle, to = half == 1 ? middle : picture.Width;
    Picture part{picture.Name + "-" + std::to_string(half), to - from, picture.Height};
    for (int y = 0; y < picture.Height; ++y) {
      auto row = picture.Pixels.begin() + ptrdiff_t(y) * picture.Width;
      part.Pixels.insert(part.Pixels.end(), row + from, row + to);
    }
    pictures.push_back(std::move(part));
  }
}

// Lets each fall to the lowest place in a sheet of that width, and answers the height of the sheet.
int Place(std::vector<Picture>& pictures, int width) {
  std::vector<int> filled(width, 0);  // for each column
  for (Picture& picture : pictures) {
    int room = picture.Width + 2 * Gap, lowest = INT32_MAX;
    for (int x = 0; x + room <= width; x += Gap) {
      int y = *std::max_element(&filled[x], &filled[x] + room);
      if (y >= lowest) continue;
      lowest = y;
      picture.X = x + Gap;
    }
    if (lowest == INT32_MAX) return INT32_MAX;
    picture.Y = lowest + Gap;
    std::fill_n(&filled[picture.X - Gap], room, picture.Y + picture.Height + Gap);
  }
  return *std::max_element(filled.begin(), filled.end());
}

// The width that wastes least.
std::pair<int, int> PlaceWell(std::vector<Picture>& pictures) {
  std::sort(pictures.begin(), pictures.end(), [](const Picture& a, const Picture& b) {
    return std::tie(b.Height, b.Width, a.Name) < std::tie(a.Height, a.Width, b.Name);
  });
  int64_t smallest = INT64_MAX;
  int best = 0;
  for (int width = 128; width <= LargestSize; width += 128) {
    int height = Place(pictures, width);
    if (height > LargestSize || int64_t(width) * height >= smallest) continue;
    smallest = int64_t(width) * height;
    best = width;
  }
  if (best == 0) Fail("its pictures don't fit into one texture: divide the folder, or draw them smaller");
  return {best, Place(pictures, best)};
}

void Save(const std::vector<Picture>& pictures, int width, int height, const std::string& path) {
  std::vector<uint32_t> sheet(size_t(width) * height);
  for (const Picture& picture : pictures)
    for (int y = -Gap; y < picture.Height + Gap; ++y)
      for (int x = -Gap; x < picture.Width + Gap; ++x)
        sheet[size_t(picture.Y + y) * width + picture.X + x] =
            picture.Pixels[size_t(std::clamp(y, 0, picture.Height - 1)) * picture.Width +
                           std::clamp(x, 0, picture.Width - 1)];
  png_image file{};
  file.version = PNG_IMAGE_VERSION;
  file.width = width;
  file.height = height;
  file.format = PNG_FORMAT_RGBA;
  file.flags = PNG_IMAGE_FLAG_FAST;
  if (!png_image_write_to_file(&file, path.c_str(), 0, sheet.data(), 0, nullptr))
    Fail(path + ": " + file.message);
}

// The file counts left, top, right, bottom; the game left, bottom, right, top.
std::string FourOf(const rapidjson::Value& sides, int sign) {
  std::string four;
  for (int side : {0, 3, 2, 1})
    four += (four.empty() ? "" : ", ") + std::to_string(sign * sides[side].GetInt());
  return "[" + four + "]";
}

}  // namespace

int main(int count, char** arguments) {
  std::string place = arguments[1], zoom = arguments[3];
  std::ifstream framesFile(arguments[2]);
  std::string text{std::istreambuf_iterator<char>(framesFile), {}};
  rapidjson::Document frames;
  if (frames.Parse(text.c_str()).HasParseError()) Fail(std::string(arguments[2]) + " is damaged");

  std::vector<Picture> pictures;
  for (int i = 4; i < count; ++i) AddWithHalves(pictures, Draw(arguments[i], std::stod(zoom)));
  auto [width, height] = PlaceWell(pictures);
  Save(pictures, width, height, place + ".png");

  std::ofstream atlas(place + ".atlas");
  atlas << "{\n  \"zoom\": " << zoom << ",\n  \"sprites\": {";
  const char* separator = "\n";
  for (const Picture& picture : pictures) {
    atlas << std::exchange(separator, ",\n") << "    \"" << picture.Name << "\": { \"pixels\": [" << picture.X
          << ", " << height - picture.Y - picture.Height << ", " << picture.Width << ", " << picture.Height
          << "]";
    if (auto frame = frames.FindMember(picture.Name.c_str()); frame != frames.MemberEnd()) {
      atlas << ", \"border\": "
            << FourOf(frame->value["border"], 1)
            // What stands out of the frame is not counted.
            << ", \"padding\": " << FourOf(frame->value["margin"], -1);
      if (frame->value.HasMember("bordersGrow")) atlas << ", \"bordersGrow\": true";
    }
    atlas << " }";
  }
  atlas << "\n  }\n}\n";
  return atlas.flush() ? 0 : 1;
}
