/*
 * Moves pictures between PNG files, main memory and the graphics card. For a texture from a file
 * only the size is read at once; with a window open, other threads then fill m_Pixels, and
 * ReadNewFiles collects them. Prepare, called before drawing, creates the texture on the card,
 * uploads the changed rows and lets go of memory that is no longer needed. When the card holds too
 * much, textures with a file leave it and are read again once they are drawn. The maps and
 * counters here have no lock: of the methods, only ReadFile and what it calls run on other
 * threads.
 */
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

#include <bit>
#include <future>

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Parallel.h"
#include "engine/core/Static.h"
#include "engine/draw/Png.h"
#include "engine/draw/Window.h"

namespace engine {

namespace {

// Colours are multiplied by their alpha on the graphics card: edges keep their colour when they are
// filtered, and pictures of cameras lie over each other correctly.
void Premultiply(uint8_t* pixel, size_t count) {
  // Adding 127 rounds to the nearest: 101 at alpha 128 would be 50.7 and becomes 51. Alpha itself
  // stays.
  for (; count > 0; --count, pixel += 4) {
    int alpha = pixel[3];
    for (int channel = 0; channel < 3; ++channel)
      pixel[channel] = static_cast<uint8_t>((pixel[channel] * alpha + 127) / 255);
  }
}

// To half its width and height, in the same memory: each pixel is the mean of four.
void Halve(uint8_t* pixels, int width, int height) {
  // Writing in place works because the target moves 4 bytes for every 8 that are read. An odd last
  // row or column is dropped, so 5 x 3 becomes 2 x 1.
  uint8_t* to = pixels;
  for (int y = 0; y + 1 < height; y += 2) {
    const uint8_t* from = pixels + static_cast<size_t>(y) * width * 4;
    const uint8_t* above = from + width * 4;
    for (int x = 0; x + 1 < width; x += 2, from += 8, above += 8)
      for (int part = 0; part < 4; ++part)
        *to++ = static_cast<uint8_t>((from[part] + from[part + 4] + above[part] + above[part + 4] + 2) / 4);
  }
}

// The inverse of Premultiply, but for rounding: 200 at alpha 128 was stored as 100 and comes back
// as 199. With alpha 0 there is no colour left to recover.
void Unmultiply(Color32& pixel) {
  if (pixel.A == 0 || pixel.A == 255) return;
  auto divide = [&](uint8_t channel) {
    return static_cast<uint8_t>(std::min(255, (channel * 255 + pixel.A / 2) / pixel.A));
  };
  pixel = {divide(pixel.R), divide(pixel.G), divide(pixel.B), pixel.A};
}

// A single pixel.
template <uint8_t Red, uint8_t Green, uint8_t Blue>
struct PlainTexture {
  Ref<Texture> Object = new Texture(1, 1, TextureFormat::RGB24);
  PlainTexture() {
    constexpr uint8_t color[] = {Red, Green, Blue};
    Object->SetPixels(0, 0, 1, 1, color);
  }
  ~PlainTexture() { DestroyNow(Object); }
};
// Above this, textures from files leave the card when nobody draws them any more. Below it they stay, so that
// the way back to a screen is short.
constexpr int64_t RoomOnCard = 140 << 20;
constexpr int FramesUntilUnused = 300;

// Has to change wherever m_GlTexture is made or deleted, by the same Bytes() both times.
int64_t bytesOnCard = 0;
int roomMadeIn = 0;  // a frame
// Neither is ever destroyed: when the program ends, some textures outlive what stands here.
// In which frame; those on the card, and those that have left it.
auto& lastDrawn = *new std::map<Texture*, int>;
auto& filesBeingRead = *new std::map<Texture*, std::future<void>>;

// In frame 1000, a texture last drawn in 699 is listed and one drawn in 700 is not.
std::vector<Texture*> LongestUnusedFirst() {
  std::vector<Texture*> unused;
  for (auto [texture, frame] : lastDrawn)
    if (frame < Clock::FrameCount() - FramesUntilUnused) unused.push_back(texture);
  std::ranges::sort(unused, {}, [](Texture* texture) { return lastDrawn[texture]; });
  return unused;
}

Static<PlainTexture<255, 255, 255>> whiteTexture;
Static<PlainTexture<255, 0, 200>> missingTexture;

}  // namespace

Texture::Texture(int width, int height, TextureFormat format)
    : m_Width(width), m_Height(height), m_Format(format) {
  if (width < 1 || height < 1)
    throw ArgumentError("a texture can't be " + std::to_string(width) + " x " + std::to_string(height));
}

Texture::~Texture() {
  // Destroying the future waits for its thread, which may still be writing to this object.
  filesBeingRead.erase(this);
  lastDrawn.erase(this);
  if (m_GlTexture) bytesOnCard -= Bytes();
  if (!Window::IsOpen()) return;
  if (m_GlFramebuffer) glDeleteFramebuffers(1, &m_GlFramebuffer);
  if (m_GlTexture) glDeleteTextures(1, &m_GlTexture);
}

Texture* Texture::FromPng(std::span<const uint8_t> file, std::string name) {
  PictureSize size = ReadPngSize(file, name);
  auto* texture = new Texture(size.Width, size.Height);
  texture->SetName(std::move(name));
  // A copy, as the thread may read it after the caller's bytes are gone.
  texture->m_File = std::vector(file.begin(), file.end());
  // Whoever draws will need the pixels. Meanwhile the rest of a screen is loaded.
  if (Window::IsOpen()) filesBeingRead[texture] = std::async(std::launch::async, &Texture::ReadFile, texture);
  return texture;
}

void Texture::ReadNewFiles() {
  // The map is emptied first, and get() rethrows what the thread threw. A broken file is reported
  // and the others are still collected; its m_Pixels already has its size, so it counts as read
  // and isn't tried again.
  for (auto& [texture, file] : std::exchange(filesBeingRead, {})) {
    try {
      file.get();
    } catch (const InputOutputError& error) {
      Console::Mistake(texture->Name() + ": " + error.what());
    }
  }
}

// Runs on another thread or directly from SetPixels, and touches nothing but its own texture. All
// rows count as changed, so that the next Prepare uploads them.
void Texture::ReadFile() {
  m_Pixels.resize(static_cast<size_t>(m_Width) * m_Height * sizeof(Color32));
  m_ChangedFrom = 0, m_ChangedTo = m_Height;
  ReadFileInto(m_Pixels.data());
}

// Writes four bytes for each pixel. m_File must hold a path or a PNG; with neither, std::get
// throws.
void Texture::ReadFileInto(void* pixels) const {
  auto* to = static_cast<uint8_t*>(pixels);
  if (auto* path = std::get_if<std::string>(&m_File))
    ReadPng(*path, {m_Width, m_Height}, to);
  else
    ReadPng(std::get<std::vector<uint8_t>>(m_File), "in it", to);  // its own name may be changing
}

// Only its head is read now: much of what a screen names is never drawn.
Texture* Texture::FromFile(const std::string& path) {
  PictureSize size = ReadPngSize(path);
  auto* texture = new Texture(size.Width, size.Height);
  texture->SetName(path);
  texture->m_File = path;
  if (Window::IsOpen()) filesBeingRead[texture] = std::async(std::launch::async, &Texture::ReadFile, texture);
  return texture;
}

Texture* Texture::CreateTarget(int width, int height, TextureFormat format) {
  auto* texture = new Texture(width, height, format);
  // Keeps CreateOnCard from uploading zeros that a camera would draw over.
  texture->m_IsTarget = true;
  return texture;
}

Texture* Texture::White() {
  return whiteTexture->Object;
}

Texture* Texture::Missing() {
  return missingTexture->Object;
}

// Waiting for 0 seconds only asks. Finished entries stay in the map until ReadNewFiles takes them.
bool Texture::AreFilesBeingRead() {
  return std::ranges::any_of(filesBeingRead, [](const auto& entry) {
    return entry.second.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
  });
}

int64_t Texture::BytesOnCard() {
  return bytesOnCard;
}

// With mipmaps, 256 x 256 in RGBA32 takes 262144 + 65536 + 16384 = 344064 bytes.
int64_t Texture::Bytes() const {
  int64_t bytes = 0;
  for (int level = 0; level < MipCount(); ++level)
    bytes += static_cast<int64_t>(m_Format) * std::max(m_Width >> level, 1) * std::max(m_Height >> level, 1);
  return bytes;
}

int Texture::MipCount() const {
  constexpr int Most = 3;  // in smaller ones, neighbours in an atlas would run into each other
  // The shorter side sets the limit, so that no level shrinks to nothing: 2 x 512 gets two levels,
  // the second 1 x 256.
  return m_HasMipmaps
             ? std::min<int>(Most, std::bit_width(static_cast<unsigned>(std::min(m_Width, m_Height))))
             : 1;
}

void Texture::SetPixels(int x, int y, int width, int height, const uint8_t* pixels) {
  if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > m_Width || y + height > m_Height)
    throw OutOfRange("pixels outside the texture " + Name());
  // A thread may still be filling m_Pixels, so it has to finish before anything is replaced there.
  if (HasFile()) ReadNewFiles();
  if (IsOnlyInFile()) ReadFile();
  // From here on the picture differs from its file. Without one it also stays on the card, since
  // it couldn't be read again.
  m_File = {};
  size_t pixelSize = static_cast<size_t>(m_Format);
  if (m_Pixels.empty()) {
    // The pixels were let go after an upload, so they come back from the card. It has those rows
    // already, and only the new ones will count as changed.
    if (m_GlTexture && m_Format == TextureFormat::RGBA32) {
      Picture present = ReadPixels();
      const auto* bytes = reinterpret_cast<const uint8_t*>(present.Pixels.data());
      m_Pixels.assign(bytes, bytes + present.Pixels.size() * sizeof(Color32));
    } else {
      m_Pixels.resize(pixelSize * m_Width * m_Height);
      m_ChangedFrom = 0, m_ChangedTo = m_Height;
    }
  }
  for (int row = 0; row < height; ++row)
    std::memcpy(&m_Pixels[((y + row) * static_cast<size_t>(m_Width) + x) * pixelSize],
                pixels + row * width * pixelSize, width * pixelSize);
  // From equal to To means that no row is waiting. Otherwise the range grows to cover both: rows 2
  // to 5 and then 10 to 12 make 2 to 12.
  bool isUnchanged = m_ChangedFrom == m_ChangedTo;
  m_ChangedFrom = isUnchanged ? y : std::min(m_ChangedFrom, y);
  m_ChangedTo = isUnchanged ? y + height : std::max(m_ChangedTo, y + height);
  // Tells Upload to keep m_Pixels and to multiply a copy.
  m_IsWrittenTo = true;
}

// Looks in the file, then in memory, then on the card. Only what comes from the card has been
// multiplied by its alpha, so only that is divided again. A file is read into the answer and the
// texture itself stays as it was.
Picture Texture::ReadPixels() const {
  ReadNewFiles();
  Picture picture{m_Width, m_Height, std::vector<Color32>(static_cast<size_t>(m_Width) * m_Height)};
  if (IsOnlyInFile()) {
    ReadFileInto(picture.Pixels.data());
  } else if (!m_Pixels.empty()) {
    const uint8_t* from = m_Pixels.data();
    for (Color32& pixel : picture.Pixels) {
      if (m_Format == TextureFormat::Alpha8)
        pixel = {255, 255, 255, from[0]};
      else
        pixel = {from[0], from[1], from[2], m_Format == TextureFormat::RGBA32 ? from[3] : uint8_t{255}};
      from += static_cast<size_t>(m_Format);
    }
  } else if (m_GlTexture) {
    // Whoever is drawing gets the same framebuffer back afterwards.
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_GlTexture, 0);
    glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, before);
    glDeleteFramebuffers(1, &framebuffer);
    for (Color32& pixel : picture.Pixels) Unmultiply(pixel);
  }
  return picture;
}

void Texture::MakeMipmaps() {
  // The number of levels is fixed once the storage on the card exists, and Halve works on pixels
  // of four bytes only.
  if (!m_GlTexture) m_HasMipmaps = m_Format == TextureFormat::RGBA32;
}

void Texture::SetFilter(TextureFilter filter) {
  m_Filter = filter;
  // OpenGL hears of it in the next Prepare, so this works without a window, too.
  m_AreSettingsChanged = true;
}

void Texture::SetWrap(TextureWrap wrap) {
  m_Wrap = wrap;
  m_AreSettingsChanged = true;
}

uint32_t Texture::Prepare() {
  // Marked as drawn before room is made, so that this texture can't be chosen to leave. BringBack
  // needs the earlier frame.
  const int lastDrawnIn = std::exchange(lastDrawn[this], Clock::FrameCount());
  MakeRoomOnCard();
  const bool isNew = m_GlTexture == 0;
  // On this short way nothing is bound; the caller has to bind the name it gets.
  if (!isNew && m_ChangedFrom == m_ChangedTo && !m_AreSettingsChanged) return m_GlTexture;
  // Must come before the checks below, because the threads set m_Pixels and the changed rows.
  ReadNewFiles();
  if (IsOnlyInFile()) BringBack(lastDrawnIn);
  isNew ? CreateOnCard() : glBindTexture(GL_TEXTURE_2D, m_GlTexture);
  if (m_ChangedFrom != m_ChangedTo) Upload();
  if (m_AreSettingsChanged) ApplySettings();
  return m_GlTexture;
}

void Texture::MakeRoomOnCard() {
  const int frame = Clock::FrameCount();
  // At most once a frame, since the search goes through all textures that were drawn.
  if (bytesOnCard <= RoomOnCard || std::exchange(roomMadeIn, frame) == frame) return;
  for (Texture* unused : LongestUnusedFirst()) {
    if (!unused->m_GlTexture || !unused->HasFile()) continue;
    glDeleteTextures(1, &unused->m_GlTexture);
    unused->m_GlTexture = 0;
    // The texture that replaces it on the card will start with OpenGL's own settings.
    unused->m_AreSettingsChanged = true;
    bytesOnCard -= unused->Bytes();
    if (bytesOnCard <= RoomOnCard) return;
  }
}

void Texture::BringBack(int lastDrawnIn) {
  // Those last drawn in the same frame are read side by side, instead of one after the other as
  // each gets its turn. This texture is named separately because its entry already holds the
  // current frame.
  for (auto [texture, drawn] : lastDrawn)
    if (texture == this || (drawn == lastDrawnIn && texture->IsOnlyInFile()))
      filesBeingRead[texture] = std::async(std::launch::async, &Texture::ReadFile, texture);
  ReadNewFiles();
}

void Texture::CreateOnCard() {
  glGenTextures(1, &m_GlTexture);
  bytesOnCard += Bytes();
  glBindTexture(GL_TEXTURE_2D, m_GlTexture);
  // The index is the format's value, its bytes per pixel; 0 and 2 are no formats.
  constexpr GLenum SizedFormats[] = {0, GL_R8, 0, GL_RGB8, GL_RGBA8};
  glTexStorage2D(GL_TEXTURE_2D, m_HasMipmaps ? MipCount() : 1, SizedFormats[static_cast<int>(m_Format)],
                 m_Width, m_Height);
  // A glyph is white with this alpha, so that texts are drawn like images.
  if (m_Format == TextureFormat::Alpha8)
    for (GLenum channel : {GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
      glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
  // New storage has undefined content, so a texture that nobody wrote to gets zeros.
  if (m_Pixels.empty() && !m_IsTarget) {
    m_Pixels.resize(static_cast<size_t>(m_Format) * m_Width * m_Height);
    m_ChangedTo = m_Height;
  }
}

void Texture::Upload() {
  constexpr GLenum Formats[] = {0, GL_RED, 0, GL_RGB, GL_RGBA};
  if (m_HasMipmaps) m_ChangedFrom = 0, m_ChangedTo = m_Height;  // for the smaller ones
  int rows = m_ChangedTo - m_ChangedFrom;
  uint8_t* pixels = &m_Pixels[static_cast<size_t>(m_Format) * m_Width * m_ChangedFrom];
  std::vector<uint8_t> copy;
  if (m_Format == TextureFormat::RGBA32) {
    size_t count = static_cast<size_t>(m_Width) * rows;
    // The pixels that stay must not be multiplied, or the next upload would do it twice; Halve
    // would overwrite them as well.
    if (m_IsWrittenTo) {
      copy.assign(pixels, pixels + count * 4);
      pixels = copy.data();
    }
    constexpr size_t Share = 1 << 19;  // of a core
    // Rounded up: 1000 x 1000 pixels make two shares, the second with the remaining 475712.
    InParallel(static_cast<int>((count + Share - 1) / Share), [&](int i) {
      size_t from = i * Share;
      Premultiply(pixels + from * 4, std::min(Share, count - from));
    });
  }
  // Rows follow each other without gaps. One of 5 pixels in RGB24 has 15 bytes, where OpenGL's
  // default would step 16.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, m_ChangedFrom, m_Width, rows, Formats[static_cast<int>(m_Format)],
                  GL_UNSIGNED_BYTE, pixels);
  // Drivers can make the smaller levels themselves, but some would first have to compile shaders for it.
  for (int level = 1; level < MipCount(); ++level) {
    // Each level is made from the one before, which has just been uploaded and may be overwritten.
    Halve(pixels, m_Width >> (level - 1), m_Height >> (level - 1));
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, m_Width >> level, m_Height >> level, GL_RGBA,
                    GL_UNSIGNED_BYTE, pixels);
  }
  m_ChangedFrom = m_ChangedTo = 0;
  if (!m_IsWrittenTo) m_Pixels = std::vector<uint8_t>();  // a mere {} would keep its memory
}

// Works on the texture that is bound, as Prepare has seen to.
void Texture::ApplySettings() {
  GLint near = m_Filter == TextureFilter::Point ? GL_NEAREST : GL_LINEAR;
  GLint far = m_HasMipmaps
                  ? (m_Filter == TextureFilter::Point ? GL_NEAREST_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR)
                  : near;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, far);
  for (GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
    glTexParameteri(GL_TEXTURE_2D, direction, m_Wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
  m_AreSettingsChanged = false;
}

uint32_t Texture::PrepareTarget() {
  Prepare();
  // Made once and tied to m_GlTexture. That holds because a target has no file, and MakeRoomOnCard
  // takes only textures with one. A new framebuffer is left bound, an old one isn't bound here.
  if (!m_GlFramebuffer) {
    glGenFramebuffers(1, &m_GlFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_GlFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_GlTexture, 0);
  }
  return m_GlFramebuffer;
}

}  // namespace engine
