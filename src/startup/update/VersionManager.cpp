/*
 * Brings the resources in the save folder up to the publisher's version, in one routine that runs
 * over many frames. It works with three lists: what is on the disk, what the package holds and
 * what the publisher offers. Files of the package are copied first if the disk is behind it, then
 * the missing ones are downloaded, and the local list is saved along the way, so that a broken-off
 * run can be taken up again. It shows where it is through m_State, m_Error and GetProgress;
 * failures travel as exceptions up to Update.
 */
#include "startup/update/VersionManager.h"

#include <numeric>

#include "engine/core/Format.h"
#include "engine/core/Static.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/ConfigFileParser.h"
#include "startup/RemoteConfig.h"
#include "startup/StartBox.h"
#include "startup/update/DownloadQueue.h"
#include "startup/update/HostUtilInternal.h"

namespace game {

using engine::Files;
using engine::NextFrame;
using engine::RealSeconds;
using engine::Routine;

namespace {

constexpr float SecondsUntilNextLook = 60;
constexpr float SecondsBetweenTries = 1;
constexpr int TriesAtEachHost = 3;

// For failures whose VersionError is known where they happen; Update derives that of other
// exceptions from their type.
struct UpdateFailed : engine::Exception {
  UpdateFailed(VersionError error, const std::string& reason) : Exception(reason), Error(error) {}
  VersionError Error;
};

// An update was finished in this run, so the game has used its resources: when a later one changes what is
// read only once, the game has to start again.
engine::Static<bool> wasUpdated;

std::string LocalListPath() {
  return VersionManager::SaveFolder() + "/" + FileJsonParser::FileName;
}
std::string RemoteListPath() {
  return VersionManager::SaveFolder() + "/remote_files.json";
}

std::string ReadFromPackage(const std::string& path) {
  try {
    return Files::Read(ConfigFileParser::PackagePath(path));
  } catch (const engine::InputOutputError& error) {
    // Update takes an InputOutputError for a full disk, which a failed read from the package
    // isn't.
    throw UpdateFailed(VersionError::INTERNAL_ERROR, error.Message());
  }
}

// Files that would replace the program's code. They are never run.
bool IsCode(const std::string& path) {
  return path.ends_with(".dll") || path.starts_with("AndroidPatchFiles");
}

Routine AskForMobileData(int64_t bytes) {
  return StartBox::Ask(StartProblem::MobileData, {{"A1", VersionManager::Megabytes(bytes)}});
}

}  // namespace

VersionManager::VersionManager() = default;
VersionManager::~VersionManager() = default;

std::string VersionManager::GetLocalBigVersion() {
  return TessilSDKDefinition::Settings().LocalBigVersion;
}

std::string VersionManager::GetLocalSmallVersion() {
  return Instance() ? Instance()->m_LocalVersionDetail.SmallVersion : "";
}

std::string VersionManager::SaveFolder() {
  return Files::PersistentFolder() + "/Data";
}

void VersionManager::VersionUp() {
  // Two updates at once would change the same lists and files.
  StopRoutine(m_Update);
  m_Update = StartRoutine(Update());
}

Routine VersionManager::Update() {
  m_Error = VersionError::NOT_ERROR;
  m_NeededBytes = 0;
  try {
    co_await TakeAllSteps();
  } catch (const UpdateFailed& failure) {
    Fail(failure.Error, failure.Message());
  } catch (const DownloadFailed& failure) {
    Fail(VersionError::NETWORK_ERROR, failure.Message());
  } catch (const DownloadDamaged& failure) {
    Fail(VersionError::DAMAGED_UPDATE, failure.Message());
  } catch (const engine::InputOutputError& failure) {
    Fail(VersionError::SDCARD_FULL, failure.Message());
  } catch (const std::exception& failure) {
    Fail(VersionError::INTERNAL_ERROR, failure.what());
  }
  // Reached after success and failure alike. The destructor of the queue deletes its archives;
  // files that have arrived stay and are in the local list.
  m_Download = nullptr;
}

void VersionManager::Fail(VersionError error, const std::string& reason) {
  // A lost connection and a full disk are the player's to mend.
  std::string message = "The update failed: " + reason;
  if (error == VersionError::INTERNAL_ERROR)
    LoggerHelper::Error(message);
  else
    LoggerHelper::Warning(message);
  m_Error = error;
  m_State = VersionState::ERROR;
}

Routine VersionManager::TakeAllSteps() {
  m_State = VersionState::INIT_WAIT;
  ReadLists();
  // Holds while there is no local list, whose version is then "", and after a newer package has
  // been installed.
  if (CompareVersions(m_LocalVersionDetail.SmallVersion, m_InternalVersionDetail.SmallVersion) < 0)
    co_await ReleaseInternalRes();
  co_await FindRemoteVersion();
  if (m_State == VersionState::BIG_VERSION_UPDATE) co_return;
  co_await GetRemoteFilesVersionDetail();
  co_await UpdateNecessaryFiles();
}

void VersionManager::ReadLists() {
  Files::MakeFolder(SaveFolder());
  m_LocalVersionDetail = FileJsonParser::ReadFile(LocalListPath());
  // An entry whose file is gone would pass for up to date; without the entry FindMissing asks for
  // the file again.
  for (const std::string& path : m_LocalVersionDetail.FileInfoDict.Keys())
    if (!Files::Exists(SaveFolder() + "/" + path)) m_LocalVersionDetail.FileInfoDict.Remove(path);
  // This list has to be there and whole: the constructor throws where ReadFile would give an empty
  // list.
  m_InternalVersionDetail = FileJsonParser(ReadFromPackage(FileJsonParser::FileName));
  m_RemoteVersionDetail = FileJsonParser::ReadFile(RemoteListPath());
}

Routine VersionManager::ReleaseInternalRes() {
  m_State = VersionState::RELEASE_INTERNAL_RES;
  std::vector<std::string> paths = FindMissing(m_InternalVersionDetail);
  m_Released = {.TotalFiles = static_cast<int>(paths.size())};
  // One file a frame. The list is saved after the loop, so a run killed inside it copies these
  // files again. SmallVersion stays as it is until UpdateNecessaryFiles has finished.
  for (const std::string& path : paths) {
    Files::Write(SaveFolder() + "/" + path, ReadFromPackage(path));
    m_LocalVersionDetail.FileInfoDict.Set(path, m_InternalVersionDetail.FileInfoDict.At(path));
    ++m_Released.Files;
    co_await NextFrame();
  }
  if (!paths.empty()) SaveLocalList();
}

Routine VersionManager::FindRemoteVersion() {
  for (;; co_await RemoteConfig::Fetch()) {
    m_State = VersionState::GET_REMOTE_VERSION;
    const RemoteConfig& remote = RemoteConfig::Current();
    if (remote.SmallVersion.empty() || HostUtilInternal::CdnCount() == 0)
      throw UpdateFailed(VersionError::NETWORK_ERROR, "the publisher is silent");
    int program = CompareVersions(remote.BigVersion, GetLocalBigVersion());
    if (program > 0) {
      m_State = VersionState::BIG_VERSION_UPDATE;
      co_return;
    }
    // A newer program may be ahead of the publisher's resources, an equal one may not.
    if (program < 0 || (CompareVersions(remote.SmallVersion, m_LocalVersionDetail.SmallVersion) >= 0 &&
                        CompareVersions(remote.SmallVersion, m_InternalVersionDetail.SmallVersion) >= 0))
      co_return;
    // The publisher offers something older than what is here, for example 1.4 while the package
    // has 1.5. Taking it would go backwards, so this looks again after 60 seconds.
    m_State = VersionState::WAIT_SERVER_UPDATE;
    co_await RealSeconds(SecondsUntilNextLook);
  }
}

Routine VersionManager::GetRemoteFilesVersionDetail() {
  m_State = VersionState::GET_REMOTE_VERSION_DETAIL;
  const std::string wanted = RemoteConfig::Current().SmallVersion;
  if (m_RemoteVersionDetail.SmallVersion == wanted) co_return;
  int hosts = HostUtilInternal::CdnCount();
  // The hosts take turns: 2 of them give 6 tries in the order 0, 1, 0, 1, 0, 1.
  for (int i = 0; i < hosts * TriesAtEachHost; ++i) {
    if (i > 0) co_await RealSeconds(SecondsBetweenTries);
    std::string address = HostUtilInternal::SelectCdnUrl(i % hosts) + "/td/" +
                          TessilSDKDefinition::Settings().DeviceType + "/" + engine::UrlEscape(wanted) + "/" +
                          FileJsonParser::FileName;
    auto answer = WWWLoader::Fetch(address, 10);
    co_await answer;
    try {
      if (!answer->Error().empty()) throw DownloadFailed(answer->Error());
      TakeRemoteList(answer->Body());
      co_return;
    } catch (const engine::InputOutputError&) {
      // Another host can't help when the list can't be written to the disk. Other failures, also a
      // list of the wrong version, lead to the next try.
      throw;
    } catch (const engine::Exception& failure) {
      LoggerHelper::Warning("download remote files.json error:" + address + ": " + failure.Message());
    }
  }
  throw DownloadFailed("no host has the list of files");
}

void VersionManager::TakeRemoteList(const std::string& text) {
  FileJsonParser list(text);
  if (list.SmallVersion != RemoteConfig::Current().SmallVersion)
    throw DownloadFailed("the list is one of version " + list.SmallVersion);
  list.SaveTo(RemoteListPath());
  m_RemoteVersionDetail = std::move(list);
}

Routine VersionManager::UpdateNecessaryFiles() {
  m_State = VersionState::DOWNLOAD_NECESSARY;
  m_Download =
      std::make_unique<DownloadQueue>(SaveFolder(), engine::Bind<&VersionManager::OnFileArrived>(this));
  bool isForNextStart = false;
  for (const std::string& path : FindMissing(m_RemoteVersionDetail)) {
    m_Download->Add(path, m_RemoteVersionDetail.FileInfoDict.At(path));
    // Killed in the middle, the update leaves the old file or the new one.
    if (VersionFile* old = m_LocalVersionDetail.FileInfoDict.Find(path)) old->Version.clear();
    // Counts just when an earlier update has finished in this run; wasUpdated is set further down,
    // after this has been decided.
    isForNextStart |= *wasUpdated && path == "bundle.json";
  }
  if (m_Download->FileCount() > 0) {
    // Puts the cleared versions on the disk before the first file is replaced. After a kill they
    // differ from the publisher's, so these files are fetched again.
    SaveLocalList();
    if (engine::Device::Network() == engine::NetworkKind::Mobile)
      co_await AskForMobileData(m_Download->TotalBytes());
  }
  m_State = VersionState::DOWNLOAD_NECESSARY_LOOP;
  while (m_Download->Step()) co_await NextFrame();

  DeleteObsoleteFiles();
  // Set after all files have come, as this version stands for the whole set. A broken-off update
  // keeps the old one.
  m_LocalVersionDetail.SmallVersion = m_RemoteVersionDetail.SmallVersion;
  SaveLocalList();
  *wasUpdated = true;
  m_State = isForNextStart ? VersionState::RESTART_APP : VersionState::UPDATE_FINISH;
}

void VersionManager::DeleteObsoleteFiles() {
  for (const std::string& path : m_LocalVersionDetail.FileInfoDict.Keys()) {
    if (m_RemoteVersionDetail.FileInfoDict.Contains(path)) continue;
    // The list on the disk still names the file until the caller saves it. After a kill in
    // between, ReadLists drops the entries of deleted files, and the next update deletes the rest.
    Files::Delete(SaveFolder() + "/" + path);
    m_LocalVersionDetail.FileInfoDict.Remove(path);
  }
}

void VersionManager::OnFileArrived(const std::string& path) {
  m_LocalVersionDetail.FileInfoDict.Set(path, m_RemoteVersionDetail.FileInfoDict.At(path));
  // Saved after each file, so that the next run downloads just those still missing.
  SaveLocalList();
}

void VersionManager::SaveLocalList() const {
  m_LocalVersionDetail.SaveTo(LocalListPath());
}

std::vector<std::string> VersionManager::FindMissing(const FileJsonParser& list) {
  std::vector<std::string> paths;
  // While a file is replaced, its archive and the one before it are still there.
  std::vector<int64_t> passing;
  m_NeededBytes = 0;
  for (const auto& [path, file] : list.FileInfoDict) {
    if (IsCode(path) || !m_LocalVersionDetail.Lacks(path, file)) continue;
    const VersionFile* old = m_LocalVersionDetail.FileInfoDict.Find(path);
    const int64_t before = old ? old->SpaceSize : 0;
    // Two sums make the need: the lasting growth, and what is there for a time. An archive of 4 MB
    // that turns a file of 10 MB into one of 12 adds 2 for good and 14 in passing, together 16.
    m_NeededBytes += file.SpaceSize - before;
    passing.push_back(file.Size + before);
    paths.push_back(path);
  }
  std::ranges::sort(passing, std::greater());
  // FilesAtATime files count as being replaced at once, and the largest are taken as the worst
  // case.
  passing.resize(std::min(passing.size(), DownloadQueue::FilesAtATime));
  m_NeededBytes = std::accumulate(passing.begin(), passing.end(), m_NeededBytes);
  if (m_NeededBytes > Files::FreeBytes(SaveFolder()))
    throw UpdateFailed(VersionError::SDCARD_FULL, "it needs " + std::to_string(m_NeededBytes) + " bytes");
  return paths;
}

std::string VersionManager::Megabytes(int64_t bytes) {
  // 1,572,864 bytes give "1.5".
  return engine::ToText(double(bytes) / (1 << 20), "0.0");
}

VersionManager::Progress VersionManager::GetProgress() const {
  // Outside of this state there is no queue until downloading begins and none once Update is over;
  // both give zeros.
  if (m_State == VersionState::RELEASE_INTERNAL_RES) return m_Released;
  if (!m_Download) return {};
  return {m_Download->DownloadedBytes(), m_Download->TotalBytes(), m_Download->FinishedFiles(),
          m_Download->FileCount()};
}

float VersionManager::Progress::Part() const {
  // Releasing sets no TotalBytes, so it goes by files: 3 of 12 give 0.25. With neither total the
  // answer is 0, not a division by zero.
  if (TotalBytes > 0) return static_cast<float>(double(Bytes) / double(TotalBytes));
  return TotalFiles > 0 ? static_cast<float>(Files) / static_cast<float>(TotalFiles) : 0;
}

MANAGER(VersionManager)

}  // namespace game
