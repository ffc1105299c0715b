#pragma once

#include <optional>
#include <set>
#include <string>

namespace server {

// The bundles of this build, as games get them from the publisher.
class PublishedResources {
 public:
  PublishedResources();

  // Grows with each build that changes one.
  std::string Version() const { return std::to_string(m_Version); }
  // The list of them all, "/cdn/td/test/17/files.json", or one of them in an archive,
  // "/cdn/td/test/resource/9f3…/extra_gamedata".
  std::optional<std::string> Find(const std::string& path) const;

 private:
  std::string List() const;

  int64_t m_Version = 0;
  std::set<std::string> m_Names;
};

}  // namespace server
