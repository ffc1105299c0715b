/*
 * Runs the start as a chain of coroutines, from reading the configuration to the open session. The
 * order matters, since later steps use what earlier ones leave in shared places: the parsed
 * configuration, the publisher's settings, the local file list and the current account. A step
 * that fails usually asks the player through StartBox and repeats in its own loop. What is thrown
 * instead ends up in Launch, which begins again with the first step.
 */
#include "startup/GameLauncher.h"

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/device/Device.h"
#include "engine/device/services/RewardedVideos.h"
#include "engine/device/services/SignIn.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"
#include "engine/scene/Template.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"
#include "net/SessionManager.h"
#include "net/WWWLoader.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/FacebookHelper.h"
#include "platform/PlatformManager.h"
#include "platform/TessilSDKClient.h"
#include "platform/TessilSDKDefinition.h"
#include "settings/InitLocalTextDataManager.h"
#include "settings/LanguageManager.h"
#include "startup/AccountManager.h"
#include "startup/AdSureDialog.h"
#include "startup/ConfigFileParser.h"
#include "startup/RemoteConfig.h"
#include "startup/StartBox.h"
#include "startup/update/HostUtilInternal.h"
#include "startup/update/VersionManager.h"
#include "ui/LoadingManager.h"
#include "ui/OpenPage.h"

namespace game {

using engine::Files;
using engine::Json;
using engine::NextFrame;
using engine::Routine;

namespace {

void ReadConfiguration() {
  ConfigFileParser& config = ConfigFileParser::Instance();
  config.ParseWithFileContent(Files::Read(ConfigFileParser::PackagePath("config.ini")));
  PlatformManager::InitConfig();
  std::string texts = ConfigFileParser::PackagePath("config_extend_en.ini");
  // The second file is optional. It is read into the same parser, so its values win where both
  // have a key.
  if (Files::Exists(texts)) config.ParseWithFileContent(Files::Read(texts));
  // Trimmed because the version later goes into the address of the server check, where a line end
  // would count as part of it.
  TessilSDKDefinition::Settings().LocalBigVersion =
      engine::Trim(Files::Read(ConfigFileParser::PackagePath("version.txt")));
}

// Services whose start the launcher doesn't wait for.
void StartServices() {
  AppEventLogTraceManager::StartAttribution();
  FacebookHelper::InitFB();
  engine::RewardedVideos::Get().Start(nullptr);
}

Routine FindPublisher() {
  for (;;) {
    // Each new try fetches the remote configuration again, but only Inited decides whether the
    // loop ends.
    co_await RemoteConfig::Fetch();
    co_await TessilSDKClient::Init();
    if (TessilSDKClient::Inited()) co_return;
    co_await StartBox::Ask(StartProblem::Unreachable);
  }
}

// A publisher who doesn't answer this has nothing to say.
Routine WaitForMaintenance() {
  for (;;) {
    auto answer = WWWLoader::FetchPost(TessilSDKDefinition::Settings().ServerUpdateHost, {}, 1);
    co_await answer;
    Json state = Json::ParseOrEmpty(answer->Body());
    // Only "1" holds the player up. A failed request or an unreadable reply gives an empty state
    // and passes, unlike in WaitForOpenServer.
    if (state.Text("type") != "1") co_return;
    co_await StartBox::Ask(StartProblem::Maintenance, {}, state.Text("content"));
  }
}

// --- Resources ---

bool IsUnderWay(VersionState state) {
  // A state that isn't listed counts as under way. A new final state has to be added here, or
  // UpdateResources would wait for ever.
  switch (state) {
    case VersionState::ERROR:
    case VersionState::BIG_VERSION_UPDATE:
    case VersionState::RESTART_APP:
    case VersionState::UPDATE_FINISH:
      return false;
    default:
      return true;
  }
}

// Whether the update is worth a window: with nothing to download it is over at once.
bool IsWorthABoard(const VersionManager& versions) {
  return versions.GetProgress().TotalFiles > 0 || versions.State() == VersionState::WAIT_SERVER_UPDATE;
}

// A new installation forgets the device, and with it an account that nobody has signed in to.
Routine AskToInstallAnew() {
  // The extra warning needs both an account id and nobody signed in at the sign-in service;
  // without an id there is no account to lose.
  const bool wouldLoseAccount =
      !TessilSDKClient::GetUserData().AccountId.empty() && !engine::SignIn::Get().CurrentUser();
  return StartBox::Ask(StartProblem::Damaged, {},
                       wouldLoseAccount ? engine::Language::Text("Start/Box/Damaged/NotLinked") : "");
}

// Errors other than the three named ones are taken as trouble with writing, and the free space
// decides between a full disk and an unwritable folder.
Routine AskAboutError(const VersionManager& versions) {
  if (versions.Error() == VersionError::NETWORK_ERROR) return StartBox::Ask(StartProblem::Unreachable);
  if (versions.Error() == VersionError::INTERNAL_ERROR) return AskToInstallAnew();
  if (versions.Error() == VersionError::DAMAGED_UPDATE) return StartBox::Ask(StartProblem::DamagedUpdate);
  const std::string folder = VersionManager::SaveFolder();
  // A folder that doesn't exist counts as having no free bytes, which leads to the question about
  // a full disk.
  int64_t free = Files::Exists(folder) ? Files::FreeBytes(folder) : 0;
  constexpr int64_t lists = 1 << 20;  // of files, which are always written
  // Even with nothing to download the need is 1048576 bytes, so a disk with 500000 free is
  // reported as full, not as unwritable.
  const int64_t needed = std::max(versions.NeededBytes(), lists);
  if (needed <= free) return StartBox::Ask(StartProblem::Unwritable, {{"A1", folder}});
  return StartBox::Ask(StartProblem::Full,
                       {{"A1", VersionManager::Megabytes(needed)}, {"A2", VersionManager::Megabytes(free)}});
}

// Comes back only when the state is UPDATE_FINISH; every other end of a round asks the player and
// then starts another.
Routine UpdateResources(engine::SceneObject* screen) {
  VersionManager& versions = *VersionManager::Instance();
  engine::SceneObject* board = nullptr;
  // The fetch stands in the loop's step, so it runs before each repetition but not before the
  // first round.
  for (;; co_await RemoteConfig::Fetch()) {
    versions.VersionUp();
    // The window is made at most once and stays through later rounds, until the update is done.
    for (; IsUnderWay(versions.State()); co_await NextFrame())
      if (!board && IsWorthABoard(versions)) board = engine::Instantiate("UI/Screen/UpdateScreen", screen);
    if (versions.State() == VersionState::UPDATE_FINISH) break;
    if (versions.State() == VersionState::RESTART_APP) {
      co_await StartBox::Ask(StartProblem::Restart);
      engine::Device::Restart();
    } else if (versions.State() == VersionState::BIG_VERSION_UPDATE) {
      co_await StartBox::Ask(StartProblem::NewVersion);
      // Read only after the player has answered. Without an address the store's page opens, and
      // the loop then checks the version again.
      const std::string& address = RemoteConfig::Current().PackageUrl;
      OpenPage(address.empty() ? StorePage() : address);
    } else {
      co_await AskAboutError(versions);
    }
  }
  if (board) Destroy(board);
}

// False when one was damaged. It has gone then, and the next update brings it again.
bool LoadBundles() {
  bool areWhole = true;
  for (const auto& [name, file] : VersionManager::Instance()->LocalVersionDetail().FileInfoDict) {
    if (file.FileType != EFileType::Bundle) continue;
    // LoadBundles may run several times, so the bundle of an earlier round is destroyed before its
    // file is loaded again.
    if (engine::Bundle* earlier = AssetBundleManager::GetAssetBundle(name)) Destroy(earlier);
    std::string path = VersionManager::SaveFolder() + "/" + name;
    engine::Bundle* bundle = engine::Bundle::Load(path);
    if (!bundle) Files::Delete(path);
    // The loop goes on after a failure, so that one pass finds and deletes all damaged files and a
    // single update can replace them.
    areWhole &= bundle != nullptr;
    AssetBundleManager::Instance()->OnInitAssetBundleInfo(name, bundle);
  }
  return areWhole;
}

Routine BringResources(engine::SceneObject* screen) {
  co_await UpdateResources(screen);
  // The first failure is repaired without a word; from the second on the player is asked before
  // each further update.
  for (int tries = 1; !LoadBundles(); ++tries) {
    if (tries > 1) co_await StartBox::Ask(StartProblem::DamagedUpdate);
    co_await UpdateResources(screen);
  }
  // Tables and language wait until every bundle has loaded, as BringResources gets here only after
  // LoadBundles returned true.
  DataTableManager::LoadConfigData();
  LanguageManager::Instance()->Init();
}

// --- Login ---

Routine SignIn() {
  // Counts all rounds, not just refusals. A first refusal in round one is retried silently, but
  // one that follows an unreachable try is shown at once.
  for (int tries = 1;; ++tries) {
    {
      // The block ends before any question is asked, so the loading display is released by then.
      Loading wait(LoadingType::SDK_PROGRESS);
      co_await TessilSDKClient::Login();
    }
    if (!TessilSDKClient::GetUserData().Token.empty()) co_return;
    // An empty error with no token means that no verdict came, which is treated as a lost
    // connection.
    const std::string& error = TessilSDKClient::LoginError();
    if (error.empty()) {
      co_await StartBox::Ask(StartProblem::Unreachable);
    } else if (tries > 1) {
      const std::string* text = engine::Language::FindText("Error/" + error);
      co_await StartBox::Ask(StartProblem::Refused, {}, text ? *text : "");
    }
  }
}

// The one where the player was last.
Routine ChooseServer() {
  const UserData& user = TessilSDKClient::GetUserData();
  // Has to come before WaitForOpenServer, whose address is built from the current account.
  AccountManager::SetCurrentAccount({.Aid = user.AccountId,
                                     .AccountType = user.AccountType,
                                     .DeviceId = user.DeviceId,
                                     .Token = user.Token,
                                     .LastServerId = user.ServerId});
  DataManager& data = *DataManager::Instance();
  // Without a zone the login didn't say where the server is, so the list is fetched; otherwise the
  // login's own server is cached without another request.
  if (user.Zone.empty()) {
    Loading wait(LoadingType::SERVER_INFO);
    co_await PlatformManager::CurPlatform()->UpdateServerData();
  } else {
    data.CacheServerData({.ServerId = user.ServerId,
                          .ServerName = user.ServerName,
                          .Zone = user.Zone,
                          .PlayerDataList = user.Players});
  }
  for (const ServerData& server : data.SeverList())
    if (server.ServerId == user.ServerId) SessionManager::Instance()->ChooseServer(server.Zone);
}

// Each parameter begins with '&', so the path should bring the '?' itself, as the default does.
// There must be a current account.
std::string ServerStateAddress() {
  std::string path = ConfigFileParser::Setting("CONFIG_OF_CHECK_SERVER_GATE");
  const AccountInstance& account = *AccountManager::CurrentAccount();
  const auto& settings = TessilSDKDefinition::Settings();
  return HostUtilInternal::GetPlatformUrl(path.empty() ? "/game/state?" : path) +
         "&serverid=" + std::to_string(account.LastServerId) + "&aid=" + account.Aid +
         "&devicetype=" + settings.DeviceType + "&accountType=" + account.AccountType +
         "&bigversion=" + engine::UrlEscape(settings.LocalBigVersion);
}

Routine WaitForOpenServer() {
  for (;;) {
    Json state;
    {
      Loading wait(LoadingType::CONNECT_SERVER);
      auto answer = WWWLoader::Fetch(ServerStateAddress(), 10);
      co_await answer;
      Json reply = Json::ParseOrEmpty(answer->Body());
      // A reply other than SUCCESS leaves the state empty, so it ends in the same question as no
      // reply.
      if (reply.Text("code") == "SUCCESS") state = reply["responseData"];
      if (!state.Has("state"))
        LoggerHelper::Warning("Check Server Failed: " + answer->Error() + reply.Text("errorCode"));
    }
    // Three ways on: no state means unreachable, "0" lets the player in, and any other value shows
    // the server's own text as maintenance.
    if (!state.Has("state"))
      co_await StartBox::Ask(StartProblem::Unreachable);
    else if (state.Text("state") != "0")
      co_await StartBox::Ask(StartProblem::Maintenance, {}, state.Text("content"));
    else
      co_return;
  }
}

Routine EnterGame() {
  for (;; co_await StartBox::Ask(StartProblem::Unreachable)) {
    co_await SignIn();
    co_await ChooseServer();
    // This continue runs the loop's step, so the player is asked first and then signs in anew.
    if (AccountManager::CurrentAccount()->LastServerId < 0) continue;  // the publisher has none for him yet
    co_await WaitForOpenServer();
    // Empty while the answer is pending, then true or false. It is shared because the callback has
    // no owner and may come after this routine has gone.
    auto isEntered = std::make_shared<std::optional<bool>>();
    SessionManager::Instance()->StartService(
        {engine::Nobody, [isEntered](bool entered) { *isEntered = entered; }});
    while (!*isEntered) co_await NextFrame();
    if (**isEntered) co_return;
  }
}

Routine TakeAllSteps(engine::SceneObject* screen) {
  ReadConfiguration();
  // Comes before the first question below, so that it can appear in the player's language.
  InitLocalTextDataManager::Instance()->ApplyLanguage();
  // Services, login and downloads wait until the preferences belong to this process.
  while (engine::Preferences::AreSomebodyElses()) {
    co_await StartBox::Ask(StartProblem::Running);
    engine::Device::Restart();
  }
  StartServices();
  co_await FindPublisher();
  co_await WaitForMaintenance();
  co_await AdSureDialog::Ask();
  co_await BringResources(screen);
  co_await EnterGame();
}

}  // namespace

// Whatever nobody has foreseen must not leave the player at a title that does nothing.
Routine GameLauncher::Launch(engine::SceneObject* screen) {
  for (;;) {
    // C++ forbids co_await inside a catch block, so the handler only notes the kind of failure and
    // the question follows after it.
    bool isFileMissing = false;
    try {
      co_await TakeAllSteps(screen);
      co_return;
    } catch (const std::exception& failure) {
      isFileMissing = dynamic_cast<const engine::InputOutputError*>(&failure);
      // The console also passes exceptions to ErrorReport, if that has subscribed.
      engine::Console::Exception(std::current_exception());
    }
    if (isFileMissing)
      co_await AskToInstallAnew();
    else
      co_await StartBox::Ask(StartProblem::Unforeseen);
  }
}

}  // namespace game
