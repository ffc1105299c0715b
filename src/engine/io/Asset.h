#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <typeinfo>

#include "engine/core/Object.h"

namespace engine {

// Assets are Objects that are made from a file of the packaged resources or of a bundle. The package that
// owns a type says how, in its .cpp:
//   const AssetLoader pictures(typeid(Texture), ".png", [](std::span<const uint8_t> file, const std::string&
//   path) -> Object* {
//     return Texture::FromPng(file, path);
//   });
// The path has no ending. A type may have several endings. One whose files are large, and often not needed,
// may also say how it is made from a file's place on the disk.
class AssetLoader {
 public:
  using Function = Object* (*)(std::span<const uint8_t> file, const std::string& path);
  using FromDisk = Object* (*)(const std::string& file, const std::string& path);
  AssetLoader(const std::type_info& type, std::string ending, Function load, FromDisk open = nullptr);
};

// From .txt, .json and .csv files.
class TextAsset final : public Object {
 public:
  explicit TextAsset(std::string text) : m_Text(std::move(text)) {}
  const std::string& Text() const { return m_Text; }

 private:
  std::string m_Text;
};

}  // namespace engine
