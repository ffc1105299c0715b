/*
 * Signs the player in and fetches a token for it, or ties a further provider to the user who is
 * signed in. Both ways are a chain of callbacks: AskPlayer gets a credential from the provider,
 * SignIn takes it, and IsDone judges the result. An empty secret breaks the chain early, and the
 * caller then hears an empty token or Linked::Failed.
 */
#include "platform/FireBaseUtils.h"

#include "foundation/LoggerHelper.h"
#include "platform/FacebookHelper.h"

namespace game {

using engine::Callback;
using engine::Nobody;
using engine::SignIn;

namespace {

using Outcome = SignIn::Outcome;

// Without a secret when the player did not want to, or could not.
void AskPlayer(SignIn::Provider provider, FireBaseUtils::Earlier earlier,
               Callback<void(const SignIn::Credential&)> done) {
  switch (provider) {
    case SignIn::Provider::PlayGames:
    case SignIn::Provider::GameCenter: {
      // Both game services share this callback. The secret is the player's server code, and with
      // an outcome other than Done it is left empty.
      const Callback<void(const SignIn::Player&)> tell = {
          Nobody, [=](const SignIn::Player& player) {
            done({provider, player.Outcome == Outcome::Done ? player.ServerCode : ""});
          }};
      return earlier == FireBaseUtils::Earlier::Stays ? SignIn::Get().FindPlayer(tell)
                                                      : SignIn::Get().AuthenticatePlayer(tell);
    }
    case SignIn::Provider::SocialNetwork:
      return FacebookHelper::Login({Nobody, [=](const std::string& token) { done({provider, token}); }});
    case SignIn::Provider::Email:  // there is no screen that asks for a password
      return done({provider, ""});
  }
}

bool IsDone(const SignIn::Result& result) {
  // FetchToken passes its answer here too, so the causes of a failed sign-in, link or token are
  // logged in one place.
  for (const std::string& cause : result.Causes) LoggerHelper::Warning("The sign-in fails: " + cause);
  return result.Outcome == Outcome::Done;
}

void FetchToken(Callback<void(const std::string& token)> done) {
  SignIn::Get().FetchToken(
      {Nobody, [done](const SignIn::Token& token) { done(IsDone(token) ? token.Text : ""); }});
}

}  // namespace

void FireBaseUtils::LoginFirebase(Provider provider, Earlier earlier,
                                  Callback<void(const std::string& token)> done) {
  // With Earlier::Stays and a user at hand the provider is neither asked nor looked at: only a
  // token is fetched.
  if (earlier == Earlier::Stays && SignIn::Get().CurrentUser()) return FetchToken(done);
  auto tell = [done](const SignIn::Result& result) { IsDone(result) ? FetchToken(done) : done(""); };
  AskPlayer(provider, earlier, {Nobody, [done, tell](const SignIn::Credential& credential) {
                                  if (credential.Secret.empty()) return done("");
                                  SignIn::Get().SignInWith(credential, {Nobody, tell});
                                }});
}

void FireBaseUtils::LinkAccount(Provider provider, Callback<void(Linked, const std::string& name)> done) {
  if (!SignIn::Get().CurrentUser()) return done(Linked::NobodySignedIn, "");
  auto tell = [done](const SignIn::Result& result) {
    // Read after the linking, so that the name is that of the user as he is then. A result that is
    // done but leaves no user counts as Failed.
    std::optional<SignIn::User> user = SignIn::Get().CurrentUser();
    IsDone(result) && user ? done(Linked::Done, NameOf(*user)) : done(Linked::Failed, "");
  };
  AskPlayer(provider, Earlier::IsAskedAnew, {Nobody, [done, tell](const SignIn::Credential& credential) {
                                               if (credential.Secret.empty()) return done(Linked::Failed, "");
                                               SignIn::Get().LinkWith(credential, {Nobody, tell});
                                             }});
}

std::string FireBaseUtils::NameOf(const SignIn::User& user) {
  // A user with an empty Email and the DisplayName "Ann" is shown as "Ann".
  return user.Email.empty() ? user.DisplayName : user.Email;
}

}  // namespace game
