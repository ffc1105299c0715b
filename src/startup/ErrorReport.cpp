/*
 * Picks errors and exceptions from the console and posts them to the publisher's log address.
 * OnConsole may run on any thread, so it only queues the text; Send then reads the player, the
 * loader and the report time on the main thread, without a lock. Errors that come too early or too
 * soon after a report are dropped, not kept for later.
 */
#include "startup/ErrorReport.h"

#include "engine/core/Clock.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/device/MainThreadQueue.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "net/WWWLoader.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"

namespace game {

namespace {

constexpr int MostCharacters = 1500;
constexpr double SecondsBetweenReports = 30;

engine::Static<double> nextReport;  // in real time

void Send(const std::string& text) {
  const PlayerData* player = DataManager::NativePlayerData();
  WWWLoader* loader = WWWLoader::Instance();
  if (!player || !loader || engine::Clock::RealTime() < *nextReport) return;
  *nextReport = engine::Clock::RealTime() + SecondsBetweenReports;
  // The text is cut before it is escaped, so no escape sequence is split, but the address can grow
  // beyond 1500 characters.
  loader->Post(TessilSDKDefinition::Settings().Host + "/client/log?aid=" +
                   AccountManager::CurrentAccount()->Aid + "&uid=" + std::to_string(player->Uuid) +
                   "&log=" + engine::UrlEscape(engine::CutCodePoints(text, MostCharacters)),
               {}, nullptr, nullptr, 10);
}

// On any thread.
void OnConsole(const std::string& message, const std::string& stack, engine::LogType type) {
  if (type != engine::LogType::Error && type != engine::LogType::Exception) return;
  engine::MainThreadQueue::Add({engine::Nobody, [text = message + "\n" + stack] { Send(text); }});
}

}  // namespace

void ErrorReport::Start() {
  engine::Console::Subscribe(&OnConsole);
}

}  // namespace game
