/*
 * Plays the social network: calls are recorded, and those with a callback are answered from their
 * own scripts. The answers to Start and LogIn also set the flags behind IsStarted and AccessToken,
 * while LogOut takes effect at once.
 */
#include "engine/device/services/SocialNetwork.h"

#include "engine/core/Static.h"

namespace engine {

static Static<FakeSocialNetwork> fake;

FakeSocialNetwork& FakeSocialNetwork::Get() {
  return *fake;
}
SocialNetwork& SocialNetwork::Get() {
  return *fake;
}

void FakeSocialNetwork::Start(const std::string& applicationId, Done done) {
  Record("Start", {applicationId});
  Starts.Deliver(std::move(done), {Nobody, [this](const Answer& answer) { m_IsStarted = answer.IsDone(); }});
}

void FakeSocialNetwork::LogIn(Done done) {
  Record("LogIn");
  // The flag follows the latest answer, so a failed or cancelled login also ends an earlier one.
  LogIns.Deliver(std::move(done), {Nobody, [this](const Answer& answer) { m_IsLoggedIn = answer.IsDone(); }});
}

void FakeSocialNetwork::LogOut() {
  Record("LogOut");
  m_IsLoggedIn = false;
}

void FakeSocialNetwork::LogEvent(const std::string& name, std::optional<float> sum,
                                 const Analytics::Parameters& parameters) {
  std::vector<std::string> words = ToWords(name, parameters);
  // The sum becomes the second word, which needs at least one word in the list. It is written with
  // six decimals, 0.5 as 0.500000.
  if (sum) words.insert(words.begin() + 1, std::to_string(*sum));
  Record("LogEvent", words);
}

void FakeSocialNetwork::ShareLink(const std::string& address, const std::string& title,
                                  const std::string& description, const std::string& photoAddress,
                                  Done done) {
  Record("ShareLink", {address, title, description, photoAddress});
  Shares.Deliver(std::move(done));
}

void FakeSocialNetwork::Invite(const std::string& message, Done done) {
  Record("Invite", {message});
  Invitations.Deliver(std::move(done));
}

}  // namespace engine
