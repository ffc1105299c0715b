#pragma once

#include <memory>
#include <string>

#include "engine/core/EnumTable.h"
#include "foundation/Singleton.h"
#include "startup/update/FileJsonParser.h"

namespace game {

class DownloadQueue;

ENUM(VersionState, ERROR = -1, INIT, INIT_WAIT, RELEASE_INTERNAL_RES, GET_REMOTE_VERSION = 5,
     BIG_VERSION_UPDATE, WAIT_SERVER_UPDATE, GET_REMOTE_VERSION_DETAIL, DOWNLOAD_NECESSARY,
     DOWNLOAD_NECESSARY_LOOP, RESTART_APP, UPDATE_FINISH);
ENUM(VersionError, NOT_ERROR = -1, SDCARD_FULL, NETWORK_ERROR, INTERNAL_ERROR, DAMAGED_UPDATE);

// Brings the resources on this device to the version that the publisher offers. It may be killed at any time:
// the next start goes on from there.
class VersionManager final : public Singleton<VersionManager> {
 public:
  VersionManager();

  // Of the program, and of its resources, which are updated more often.
  static std::string GetLocalBigVersion();
  static std::string GetLocalSmallVersion();

  // Where the resources lie.
  static std::string SaveFolder();
  const FileJsonParser& LocalVersionDetail() const { return m_LocalVersionDetail; }

  // Starts the update, also after an error.
  void VersionUp();
  VersionState State() const { return m_State; }
  VersionError Error() const { return m_Error; }

  // How far the present state is. Bytes are 0 where only files are counted.
  struct Progress {
    int64_t Bytes = 0, TotalBytes = 0;
    int Files = 0, TotalFiles = 0;
    float Part() const;
  };
  Progress GetProgress() const;
  // Of which SDCARD_FULL is short.
  int64_t NeededBytes() const { return m_NeededBytes; }
  // As players read them: "12.5".
  static std::string Megabytes(int64_t bytes);

 private:
  ~VersionManager() override;

  engine::Routine Update();
  engine::Routine TakeAllSteps();
  void ReadLists();
  engine::Routine ReleaseInternalRes();
  // Ends in BIG_VERSION_UPDATE when the program itself is too old.
  engine::Routine FindRemoteVersion();
  engine::Routine GetRemoteFilesVersionDetail();
  // Throws what is wrong with the publisher's list.
  void TakeRemoteList(const std::string& text);
  engine::Routine UpdateNecessaryFiles();
  void DeleteObsoleteFiles();

  // What this device lacks of a list. Throws when there is no room for it.
  std::vector<std::string> FindMissing(const FileJsonParser& list);
  void OnFileArrived(const std::string& path);
  void SaveLocalList() const;
  void Fail(VersionError error, const std::string& reason);

  VersionState m_State = VersionState::INIT;
  VersionError m_Error = VersionError::NOT_ERROR;
  FileJsonParser m_LocalVersionDetail, m_InternalVersionDetail, m_RemoteVersionDetail;
  std::unique_ptr<DownloadQueue> m_Download;
  Progress m_Released;
  int64_t m_NeededBytes = 0;
  engine::RoutineHandle m_Update;
};

}  // namespace game
