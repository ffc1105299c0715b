/*
 * Reads texts from the package, the extra_gamedata bundle and the cache folder, and builds JSON
 * documents on top of those reads. Missing text becomes an empty string early on, so that later
 * steps need to test only for emptiness. Writing tells of a failure by its result and a warning.
 */
#include "foundation/FileUtils.h"

#include "data/AssetBundleManager.h"
#include "engine/io/Asset.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "foundation/LoggerHelper.h"

namespace game {

using engine::Files;
using engine::Json;
using engine::TextAsset;

namespace {

const std::string& TextOf(const TextAsset* asset) {
  // Static because a reference to it is returned and must outlive the call.
  static const std::string none;
  return asset ? asset->Text() : none;
}

std::string CachePath(const std::string& name) {
  return Files::Inside(Files::CacheFolder(), name);
}

std::string ReadIfExists(const std::string& path) {
  return Files::Exists(path) ? Files::Read(path) : "";
}

}  // namespace

std::string FileUtils::ReadTextFromResource(const std::string& resourceName) {
  return TextOf(engine::Resources::Find<TextAsset>(resourceName));
}

const std::string& FileUtils::ReadTextFromExtraResource(const std::string& resourceName) {
  if (auto* bundle = AssetBundleManager::GetAssetBundle("extra_gamedata"))
    return TextOf(bundle->Find<TextAsset>(resourceName));
  LoggerHelper::Error("extra_gamedata assetbundle is null");
  return TextOf(nullptr);
}

std::string FileUtils::ReadTextFromCacheOrResource(const std::string& resourceName) {
  std::string text = ReadIfExists(CachePath(resourceName));
  // A cached text wins over the packaged one, but an empty cache file counts as absent.
  return text.empty() ? ReadTextFromResource(resourceName) : text;
}

bool FileUtils::WriteStringToFile(const std::string& text, const std::string& filePath) {
  if (text.empty()) return false;
  try {
    Files::Write(filePath, text);
    return true;
  } catch (const std::exception& failure) {
    LoggerHelper::Warning(std::string("[Util] Error in writing string to file: ") + failure.what());
    return false;
  }
}

Json FileUtils::DeSerializeJsonDocFromFile(const std::string& filePath) {
  std::string text = ReadIfExists(filePath);
  if (text.empty()) return {};
  Json document = Json::Parse(text);
  // A file holding just "null" reads as none, like a missing or empty one, while one holding "[1]"
  // throws below.
  if (document.IsNull()) return {};
  if (!document.IsObject()) throw engine::InvalidCast("no JSON object: " + filePath);
  return document;
}

Json FileUtils::DeSerializeJsonDocFromResource(const std::string& resourceName) {
  // Unlike the file variant, this answers an empty document both for text that can't be parsed and
  // for JSON that is no object.
  try {
    Json document = Json::Parse(ReadTextFromResource(resourceName));
    return document.IsObject() ? document : Json();
  } catch (const engine::JsonError&) {
    return {};
  }
}

}  // namespace game
