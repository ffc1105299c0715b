/*
 * Downloads files as archives from the host that CdnChoice names and unpacks them into the target
 * folder. Step moves each job from m_Waiting through m_Loading to m_Unpacking, and Finish reports
 * it; a failure in Retry sends it back to m_Loading or, when it has run out of hosts, ends the
 * work with an exception. While a job loads it holds an Answer, while it unpacks an Archive; with
 * neither it waits for its next try. All of it goes on in Step, so the owner has to call that in
 * each frame.
 */
#include "startup/update/DownloadQueue.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/io/ZipFile.h"
#include "engine/io/ZipReader.h"
#include "foundation/LoggerHelper.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/update/HostUtilInternal.h"

namespace game {

using engine::Clock;
using engine::Files;

namespace {

constexpr float WaitingTime = 300;       // seconds for one file
constexpr double SecondsOfSilence = 30;  // of all hosts; a lost connection is no error for much longer
constexpr int MegabytesInAFrame = 11;    // unpacked
constexpr int TriesAtEachHost = 6;
constexpr double SecondsBetweenTries = 1;
// Lists may be a little wrong about sizes.
constexpr uint64_t SpareBytes = 1 << 20;

// The publisher wants to know which of its hosts fail, and at which addresses.
void ReportFailure(int host, const std::string& reason) {
  std::string address = HostUtilInternal::SelectCdnUrl(host);
  std::string name = address.substr(address.find("://") + 3);
  name.erase(std::min(name.find_first_of(":/"), name.size()));
  std::string report = TessilSDKDefinition::Settings().AccountHost + "/log/cdn?type=" + std::to_string(host) +
                       "&reason=" + engine::UrlEscape(reason) + "&param1=0&param=";
  engine::Device::LookUpHost(name, {engine::Nobody, [report](const std::vector<std::string>& addresses) {
                                      std::string list;
                                      for (const std::string& found : addresses) list += found + "|";
                                      if (WWWLoader* loader = WWWLoader::Instance())
                                        loader->Load(report + engine::UrlEscape(list), nullptr, nullptr, 10);
                                    }});
}

}  // namespace

struct DownloadQueue::Job {
  std::string Path;
  VersionFile File;
  int Host = 0;
  double Start = 0;  // of the present try, in real time; while there is no answer to wait for: of the next
  engine::Pin<WWWAnswer> Answer;
  std::unique_ptr<engine::ZipReader> Archive;
  int Failures = 0;     // at this host
  int FailedHosts = 0;  // since the file's first try

  double Bytes() const { return Answer ? double(Answer->Progress()) * File.Size : 0; }
};

DownloadQueue::DownloadQueue(std::string folder, engine::Callback<void(const std::string& path)> arrived)
    : m_Folder(std::move(folder)), m_Arrived(std::move(arrived)), m_Cdn(HostUtilInternal::CdnCount()) {}

DownloadQueue::~DownloadQueue() {
  Files::Delete(ArchiveFolder());
}

void DownloadQueue::Add(const std::string& path, const VersionFile& file) {
  m_Waiting.push_back(std::make_unique<Job>());
  m_Waiting.back()->Path = path;
  m_Waiting.back()->File = file;
  m_TotalBytes += file.Size;
  ++m_FileCount;
}

// Loading jobs count by their progress, unpacking ones in full. The sum can fall, since a job that
// starts again begins at 0.
int64_t DownloadQueue::DownloadedBytes() const {
  double bytes = 0;
  for (const auto& job : m_Loading) bytes += job->Bytes();
  for (const auto& job : m_Unpacking) bytes += job->File.Size;
  return m_FinishedBytes + static_cast<int64_t>(bytes);
}

bool DownloadQueue::Step() {
  auto moveFirst = [](Jobs& from, Jobs& to) {
    to.push_back(std::move(from.front()));
    from.pop_front();
  };
  // One file is unpacked at a time, and a new download starts in frames with nothing to unpack.
  // When Unpack fails, Retry has taken the Archive away, which is the sign here to load the job
  // again.
  if (!m_Unpacking.empty()) {
    if (Unpack(*m_Unpacking.front()))
      m_Unpacking.pop_front();
    else if (!m_Unpacking.front()->Archive)
      moveFirst(m_Unpacking, m_Loading);
  } else if (!m_Waiting.empty() && m_Loading.size() < FilesAtATime) {
    moveFirst(m_Waiting, m_Loading);
  }
  // The count is taken first because a job that isn't done goes to the back of the same queue; so
  // each is looked at once a frame.
  for (size_t count = m_Loading.size(); count > 0; --count)
    moveFirst(m_Loading, Load(*m_Loading.front()) ? m_Unpacking : m_Loading);
  int64_t bytes = DownloadedBytes();
  // Any change of the sum counts as movement, a fall too, and so does unpacking.
  bool isMoving = std::exchange(m_LastBytes, bytes) != bytes || !m_Unpacking.empty();
  m_Silence = isMoving ? 0 : m_Silence + Clock::RealFrameTime();
  if (m_Silence > SecondsOfSilence) throw DownloadFailed("nothing arrives any more");
  return !m_Waiting.empty() || !m_Loading.empty() || !m_Unpacking.empty();
}

void DownloadQueue::Start(Job& job) {
  // Another file may have given the last host up.
  if (std::exchange(job.Host, m_Cdn.Current()) != job.Host) job.Failures = 0;
  job.Start = Clock::RealTime();
  std::string path = engine::Replace(engine::UrlEscape(job.Path), "%2F", "/");
  job.Answer = WWWLoader::Fetch(HostUtilInternal::SelectCdnUrl(job.Host) + "/td/" +
                                    TessilSDKDefinition::Settings().DeviceType + "/resource/" +
                                    engine::UrlEscape(job.File.Version) + "/" + path,
                                WaitingTime);
}

bool DownloadQueue::Load(Job& job) {
  double seconds = Clock::RealTime() - job.Start;
  if (!job.Answer) {
    // Start is 0 for a fresh job, so it starts at once; after Retry it lies a second ahead, and
    // seconds is below 0 until then.
    if (seconds >= 0) Start(job);
    return false;
  }
  if (!job.Answer->IsDone()) {
    // Only a job at the current host may judge it. When Measure moves on, the part that has come
    // is put down to the old host before Start changes job.Host, and the file begins anew.
    if (job.Host != m_Cdn.Current() || !m_Cdn.Measure(job.Bytes(), seconds, job.File.Size)) return false;
    m_Cdn.Add(job.Host, job.Bytes(), seconds);
    Start(job);
    return false;
  }
  if (std::string error = job.Answer->Error(); !error.empty()) {
    Retry(job, Fault::Passing, error);
    return false;
  }
  m_Cdn.Add(job.Host, job.File.Size, seconds);
  OpenArchive(job);
  return job.Archive != nullptr;
}

void DownloadQueue::OpenArchive(Job& job) {
  std::string archive = ArchiveFolder() + "/" + job.Path, target = m_Folder + "/" + job.Path;
  Files::Write(archive, job.Answer->Body());
  job.Answer = nullptr;
  try {
    // The archive has to hold an entry named like the last part of the path: "b.dat" for
    // "a/b.dat". Without a slash rfind gives npos, and npos + 1 is 0, so the whole path is taken.
    if (engine::ZipFile(archive).Find(job.Path.substr(job.Path.rfind('/') + 1)) < 0)
      throw engine::DamagedArchive("the file is not in its archive");
    job.Archive = std::make_unique<engine::ZipReader>(archive, target.substr(0, target.rfind('/')),
                                                      job.File.SpaceSize + SpareBytes);
  } catch (const engine::DamagedArchive& damage) {
    Retry(job, Fault::OfHost, damage.Message());
  }
}

bool DownloadQueue::Unpack(Job& job) {
  try {
    for (int i = 0; i < MegabytesInAFrame; ++i) {
      if (job.Archive->Step()) continue;
      Finish(job);
      return true;
    }
  } catch (const engine::DamagedArchive& damage) {
    Retry(job, Fault::OfHost, damage.Message());
  }
  return false;
}

void DownloadQueue::Finish(Job& job) {
  job.Archive = nullptr;
  Files::Delete(ArchiveFolder() + "/" + job.Path);
  m_FinishedBytes += job.File.Size;
  ++m_FinishedFiles;
  m_Arrived(job.Path);
}

void DownloadQueue::Retry(Job& job, Fault fault, const std::string& reason) {
  LoggerHelper::Warning("The download of " + job.Path + " from CDN " + std::to_string(job.Host) +
                        " failed: " + reason);
  ReportFailure(job.Host, reason);
  // A failure is an answer too, so the silence begins anew.
  m_Silence = 0;
  job.Answer = nullptr;
  job.Archive = nullptr;
  job.Start = Clock::RealTime() + SecondsBetweenTries;
  // A passing fault gets 6 tries at a host, a bad archive one. With 3 hosts that all refuse a lone
  // file, its 18th failure throws; which exception it is depends on the last fault.
  if (fault == Fault::Passing && ++job.Failures < TriesAtEachHost) return;
  job.Failures = 0;
  m_Cdn.OnFailed(job.Host);
  if (++job.FailedHosts < HostUtilInternal::CdnCount()) return;
  if (fault == Fault::OfHost) throw DownloadDamaged(job.Path + ": " + reason);
  throw DownloadFailed(job.Path + ": " + reason);
}

std::string DownloadQueue::ArchiveFolder() const {
  return m_Folder + ".archives";
}

}  // namespace game
