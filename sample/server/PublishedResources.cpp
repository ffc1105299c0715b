/*
 * Offers the bundles of the package folder for download. The constructor only collects their names
 * and the newest change time, which serves as the version; Find then reads a bundle when it is
 * asked for, and answers either with the list or with one bundle zipped.
 */
#include "server/PublishedResources.h"

#include <filesystem>

#include "engine/core/Hash.h"
#include "engine/core/Text.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/MakeZip.h"

namespace server {

namespace {

std::string Read(const std::string& name) {
  return engine::Files::Read(engine::Files::PackageFolder() + "/" + name + ".bundle");
}

}  // namespace

PublishedResources::PublishedResources() {
  using namespace std::chrono;
  for (const auto& file : std::filesystem::directory_iterator(engine::Files::PackageFolder())) {
    if (file.path().extension() != ".bundle") continue;
    m_Names.insert(file.path().stem());
    auto changed = file_clock::to_sys(file.last_write_time()).time_since_epoch();
    m_Version = std::max<int64_t>(m_Version, duration_cast<seconds>(changed).count());
  }
}

std::optional<std::string> PublishedResources::Find(const std::string& path) const {
  // The list is found only under the present version; a path with an older one falls through and
  // finds nothing.
  if (path.ends_with("/" + Version() + "/files.json")) return List();
  std::string name = path.substr(path.rfind('/') + 1);
  // Only names that the constructor saw in the folder get as far as Read.
  if (!m_Names.contains(name)) return {};
  return engine::MakeZip({{name, Read(name)}});
}

std::string PublishedResources::List() const {
  engine::Json files = engine::Json::NewList();
  for (const std::string& name : m_Names) {
    std::string bundle = Read(name);
    files.Add(engine::Json::NewObject(
        {{"u", name}, {"v", engine::Md5(bundle)}, {"s", bundle.size()}, {"z", bundle.size()}, {"t", 1}}));
  }
  return engine::Json::NewObject({{"v", Version()}, {"data", files}}).Write();
}

}  // namespace server
