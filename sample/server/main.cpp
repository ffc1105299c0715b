// A server to play on, for one machine: sample-server [save file]
#include <csignal>
#include <iostream>

#include "engine/device/MainThreadQueue.h"
#include "server/SampleServer.h"

namespace {
volatile std::sig_atomic_t isOver = 0;
}

int main(int count, char** arguments) try {
  std::signal(SIGINT, [](int) { isOver = 1; });
  std::signal(SIGTERM, [](int) { isOver = 1; });

  server::SampleServer server(
      {.Port = 9933, .HttpPort = 8180, .SaveFile = count > 1 ? arguments[1] : "build/players.json"});
  std::cout << "The publisher is at " << server.PublisherAddress() << ", the game server at port "
            << server.Port() << std::endl;
  while (!isOver) {
    engine::MainThreadQueue::Wait(0.1);
    engine::MainThreadQueue::Run();
  }
} catch (const std::exception& failure) {
  std::cerr << "The sample server can't start: " << failure.what() << std::endl;
  return 1;
}
