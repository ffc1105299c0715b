/*
 * Registers MovieClip as the asset for .webm and .mp4 files and builds it from a file's bytes,
 * which it copies into shared memory.
 */
#include "engine/movie/MovieClip.h"

#include "engine/io/Asset.h"
#include "engine/movie/PictureReader.h"

namespace engine {

namespace {

Object* Load(std::span<const uint8_t> file, const std::string& path) {
  return new MovieClip(file, path);
}

const AssetLoader loaders[] = {{typeid(MovieClip), ".webm", &Load}, {typeid(MovieClip), ".mp4", &Load}};

}  // namespace

MovieClip::MovieClip(std::span<const uint8_t> file, std::string name)
    : m_File(std::make_shared<std::vector<uint8_t>>(file.begin(), file.end())) {
  SetName(std::move(name));
  // Opened just to ask for length and sound; it closes when the constructor ends.
  std::unique_ptr<PictureReader> pictures = Decoder::Get().OpenPictures(m_File);
  m_Length = pictures->Length();
  m_HasSound = pictures->HasSound();
}

}  // namespace engine
