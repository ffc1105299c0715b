#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/core/Callback.h"
#include "startup/update/CdnChoice.h"
#include "startup/update/FileJsonParser.h"

namespace engine {
class ZipReader;
}

namespace game {

class WWWAnswer;

// No host has delivered a file.
struct DownloadFailed : engine::Exception {
  using Exception::Exception;
};
// Each host has delivered a file that was good for nothing.
struct DownloadDamaged : engine::Exception {
  using Exception::Exception;
};

// Brings files from the publisher's hosts into a folder. Each comes as an archive of its own: several at a
// time over the network, then one after the other out of their archives, a little in each frame.
class DownloadQueue {
 public:
  static constexpr size_t FilesAtATime = 5;

  // `arrived` hears of each file that is there.
  DownloadQueue(std::string folder, engine::Callback<void(const std::string& path)> arrived);
  ~DownloadQueue();
  void Add(const std::string& path, const VersionFile& file);

  // To be called in each frame. False when all is done. Throws DownloadFailed, and InputOutputError when
  // the disk takes no more.
  bool Step();

  int64_t TotalBytes() const { return m_TotalBytes; }
  int64_t DownloadedBytes() const;
  int FileCount() const { return m_FileCount; }
  int FinishedFiles() const { return m_FinishedFiles; }

 private:
  struct Job;
  using Jobs = std::deque<std::unique_ptr<Job>>;

  void Start(Job& job);
  // Answers whether the archive is there.
  bool Load(Job& job);
  void OpenArchive(Job& job);
  // Answers whether the file is there.
  bool Unpack(Job& job);
  void Finish(Job& job);
  enum class Fault { Passing, OfHost };
  void Retry(Job& job, Fault fault, const std::string& reason);
  // Beside the other. It goes with the queue; what a kill leaves there, with the next one.
  std::string ArchiveFolder() const;

  std::string m_Folder;
  engine::Callback<void(const std::string& path)> m_Arrived;
  CdnChoice m_Cdn;
  Jobs m_Waiting, m_Loading, m_Unpacking;
  int64_t m_TotalBytes = 0, m_FinishedBytes = 0;
  int m_FileCount = 0, m_FinishedFiles = 0;
  int64_t m_LastBytes = 0;
  double m_Silence = 0;  // in seconds
};

}  // namespace game
