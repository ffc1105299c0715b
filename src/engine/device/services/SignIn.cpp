/*
 * Plays the sign-in service with one current user, who can be kept in a text file between runs.
 * Changes to the user, also those after a sign-in or a linking that worked, go through SetUser,
 * which writes the file once KeepUserIn has given a path.
 */
#include "engine/device/services/SignIn.h"

#include <fstream>

#include "engine/core/Static.h"

namespace engine {

static Static<FakeSignIn> fake;

FakeSignIn& FakeSignIn::Get() {
  return *fake;
}
SignIn& SignIn::Get() {
  return *fake;
}

void FakeSignIn::KeepUserIn(const std::string& path) {
  std::ifstream file(path);
  User user;
  // A missing or empty file fails here and leaves the current user as he was.
  if (std::getline(file, user.Email) && std::getline(file, user.DisplayName)) {
    std::string provider;
    // Each link takes three lines. An incomplete group at the end is dropped: a file of seven
    // lines gives the user and one link.
    for (Link link; std::getline(file, provider) && std::getline(file, link.Email) &&
                    std::getline(file, link.DisplayName);) {
      // The file holds the enumerator's number, 3 for Email, so reordering Provider would change
      // the meaning of files already written.
      link.Provider = static_cast<Provider>(std::atoi(provider.c_str()));
      user.Links.push_back(link);
    }
    SetUser(user);
  }
  // Set last: while there is no path yet, the SetUser above doesn't write to the file that is
  // still open for reading.
  m_Path = path;
}

void FakeSignIn::SetUser(std::optional<User> user) {
  m_User = std::move(user);
  if (m_Path.empty()) return;
  // Opening empties the file, so signing out leaves one in which KeepUserIn finds no user.
  std::ofstream file(m_Path);
  if (!m_User) return;
  file << m_User->Email << '\n' << m_User->DisplayName << '\n';
  for (const Link& link : m_User->Links)
    file << static_cast<int>(link.Provider) << '\n' << link.Email << '\n' << link.DisplayName << '\n';
}

std::optional<SignIn::User> FakeSignIn::CurrentUser() {
  return m_User;
}

void FakeSignIn::FindPlayer(Callback<void(const Player&)> done) {
  Record("FindPlayer");
  KnownPlayers.Deliver(std::move(done));
}

void FakeSignIn::AuthenticatePlayer(Callback<void(const Player&)> done) {
  Record("AuthenticatePlayer");
  Players.Deliver(std::move(done));
}

void FakeSignIn::SignInWith(const Credential& credential, Done done) {
  Record("SignInWith", {credential.Secret});
  SignIns.Deliver(std::move(done), {Nobody, [this, credential](const Result& result) {
                                      if (result.Outcome != Outcome::Done) return;
                                      // The new user replaces the former one and his links, then
                                      // gets the credential's provider as his first link.
                                      SetUser(User{credential.Email, "Player", {}});
                                      AddLink(credential);
                                    }});
}

void FakeSignIn::LinkWith(const Credential& credential, Done done) {
  Record("LinkWith", {credential.Secret});
  Linkings.Deliver(std::move(done), {Nobody, [this, credential](const Result& result) {
                                       if (result.Outcome == Outcome::Done) AddLink(credential);
                                     }});
}

void FakeSignIn::ReauthenticateWith(const Credential& credential, Done done) {
  Record("ReauthenticateWith", {credential.Secret});
  Reauthentications.Deliver(std::move(done));
}

void FakeSignIn::FetchToken(Callback<void(const Token&)> done) {
  Record("FetchToken");
  Tokens.Deliver(std::move(done));
}

void FakeSignIn::AddLink(const Credential& credential) {
  // Works on a copy and hands it to SetUser, so that the new link reaches the file too. Without a
  // user there is nothing to link to.
  std::optional<User> user = CurrentUser();
  if (!user) return;
  user->Links.push_back({credential.Provider, credential.Email, user->DisplayName});
  SetUser(std::move(user));
}

}  // namespace engine
