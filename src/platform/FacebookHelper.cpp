/*
 * Wraps the social network for the rest of the game. InitFB starts it with the configured id, and
 * FacebookOpen then guards logins and events. ShareLink and Invite go through WhenSignedIn, which
 * has the player log in first if there is no token. Failures reach the callers as false or an
 * empty string.
 */
#include "platform/FacebookHelper.h"

#include "engine/device/services/SocialNetwork.h"
#include "engine/io/Json.h"
#include "foundation/LoggerHelper.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/PlatformManager.h"
#include "startup/ConfigFileParser.h"
#include "startup/RemoteConfig.h"

namespace game {

using engine::Callback;
using engine::Nobody;
using engine::SocialNetwork;
using Answer = SocialNetwork::Answer;

namespace {

// Calls the action for a player who is signed in, or the other one.
void WhenSignedIn(Callback<> action, Callback<> otherwise) {
  if (SocialNetwork::Get().AccessToken()) return action();
  // Login reports failure as an empty token, which picks the other action. Both are copied, as the
  // answer may come after this call has returned.
  FacebookHelper::Login({Nobody, [=](const std::string& token) { token.empty() ? otherwise() : action(); }});
}

}  // namespace

void FacebookHelper::InitFB() {
  std::string id = ConfigFileParser::Setting("CONFIG_OF_FACEBOOK_APP_ID");
  // Once the network runs, a further call ends here and logs no second launch.
  if (SocialNetwork::Get().IsStarted()) return;
  // Without an id the launch still counts, but only for analytics, since AppEvent sends nothing to
  // a network that is not started.
  if (id.empty()) return AppEventLogTraceManager::LogLaunch();
  SocialNetwork::Get().Start(id, [](const Answer& answer) {
    if (!answer.IsDone()) LoggerHelper::Warning("The social network does not start: " + answer.Error);
    // Logged only after the answer, so that the event can reach the started network; a failed
    // start doesn't prevent it.
    AppEventLogTraceManager::LogLaunch();
  });
}

bool FacebookHelper::FacebookOpen() {
  PlatformChannelType store = PlatformManager::CurPlatform()->ChannelType();
  return SocialNetwork::Get().IsStarted() &&
         (store == PlatformChannelType::GooglePlay || store == PlatformChannelType::AppStore);
}

bool FacebookHelper::IsFacebookShow() {
  // Only "1" hides it. Logins and events ask FacebookOpen and so ignore this setting.
  return FacebookOpen() && ConfigFileParser::Setting("CONFIG_OF_FACEBOOK_CLOSE") != "1";
}

void FacebookHelper::AppEvent(const std::string& name) {
  if (FacebookOpen()) SocialNetwork::Get().LogEvent(name);
}

void FacebookHelper::Login(Callback<void(const std::string& token)> done) {
  // In this case done runs before Login returns.
  if (!FacebookOpen()) return done("");
  SocialNetwork::Get().LogIn({Nobody, [done](const Answer&) {
                                // The token decides, whatever the answer says.
                                const SocialNetwork::Token* token = SocialNetwork::Get().AccessToken();
                                done(token ? token->Text : "");
                              }});
}

void FacebookHelper::ShareLink(const std::string& photoAddress, const std::string& title,
                               const std::string& text, Callback<void(bool isShared)> done) {
  // Copies everything, since it may run only after a login, when the references are gone.
  auto share = [=] {
    SocialNetwork::Get().ShareLink(RemoteConfig::Current().PackageUrl, title, text, photoAddress,
                                   {Nobody, [done](const Answer& answer) { done(answer.IsDone()); }});
  };
  WhenSignedIn({Nobody, share}, {Nobody, [done] { done(false); }});
}

void FacebookHelper::Invite(const std::string& message, Callback<void(const std::string& friends)> done) {
  auto invite = [=] {
    SocialNetwork::Get().Invite(
        message, {Nobody, [done](const Answer& answer) {
                    // The invited friends stand under "to" in the JSON answer.
                    done(answer.IsDone() ? engine::Json::ParseOrEmpty(answer.Text).Text("to") : "");
                  }});
  };
  WhenSignedIn({Nobody, invite}, {Nobody, [done] { done(""); }});
}

}  // namespace game
