// A server to play on, for one machine: sample-server [save file [hours that its clock is ahead]]
#include <unistd.h>

#include <csignal>
#include <iostream>

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/core/Clock.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/io/Bundle.h"
#include "engine/scene/SceneObject.h"
#include "server/SampleServer.h"

namespace {
volatile std::sig_atomic_t isStopped = 0;
const pid_t parent = getppid();

// The server ends with the script that started it, also if that was killed.
bool IsOver() {
  return isStopped || getppid() != parent;
}

// A second game on this machine plays on the server of the first. When that ends, this one takes over.
std::unique_ptr<server::SampleServer> StartWhenPossible(const server::ServerSettings& settings) {
  std::string reason;
  while (!IsOver()) {
    try {
      return std::make_unique<server::SampleServer>(settings);
    } catch (const engine::InputOutputError& failure) {
      if (reason != failure.what())
        std::cerr << "The sample server waits: " << (reason = failure.what()) << std::endl;
    }
    engine::MainThreadQueue::Wait(0.2);
  }
  return nullptr;
}

// The same design tables as the game's.
void LoadTables() {
  engine::SceneObject::Create("Tables")->Add<game::AssetBundleManager>()->OnInitAssetBundleInfo(
      "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  game::DataTableManager::LoadConfigData();
}

}  // namespace

int main(int count, char** arguments) try {
  std::signal(SIGINT, [](int) { isStopped = 1; });
  std::signal(SIGTERM, [](int) { isStopped = 1; });

  if (count > 2) engine::Clock::SetWallTimeAhead(std::stoi(arguments[2]));
  LoadTables();
  auto server = StartWhenPossible(
      {.Port = 9933, .HttpPort = 8180, .SaveFile = count > 1 ? arguments[1] : "build/players.json"});
  if (server)
    std::cout << "The publisher is at " << server->PublisherAddress() << ", the game server at port "
              << server->Port() << std::endl;
  while (!IsOver()) {
    engine::MainThreadQueue::Wait(0.1);
    engine::MainThreadQueue::Run();
  }
  if (server) server->Disconnect();  // so that the players' time in the game is kept
} catch (const std::exception& failure) {
  std::cerr << "The sample server can't start: " << failure.what() << std::endl;
  return 1;
}
