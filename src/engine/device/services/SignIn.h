#pragma once

#include <mutex>
#include <optional>

#include "engine/device/services/FakeService.h"

namespace engine {

// The service at which players prove who they are. It keeps the signed-in user between runs.
class SignIn {
 public:
  enum class Provider { PlayGames, GameCenter, SocialNetwork, Email };

  // What the service knows of a user at one of the linked providers.
  struct Link {
    SignIn::Provider Provider = Provider::PlayGames;
    std::string Email, DisplayName;
  };
  struct User {
    std::string Email, DisplayName;
    std::vector<Link> Links;
  };
  struct Credential {
    SignIn::Provider Provider = Provider::PlayGames;
    std::string Secret;  // the provider's server code or access token, or the password
    std::string Email;   // for Email only
  };

  enum class Outcome { Done, Cancelled, Failed };
  struct Result {
    SignIn::Outcome Outcome = Outcome::Done;
    std::vector<std::string> Causes;  // when it failed
  };
  using Done = Callback<void(const Result&)>;

  // The player as the device's own game service knows him.
  struct Player : Result {
    std::string Name, Id;
    bool IsUnderage = false;
    std::string ServerCode;  // for a credential; may be empty
  };
  struct Token : Result {
    std::string Text;
  };

  static SignIn& Get();

  // None when nobody is signed in.
  virtual std::optional<User> CurrentUser() = 0;
  // Somebody who was signed in earlier in this run, or nobody, again.
  virtual void SetUser(std::optional<User> user) = 0;
  // Unlike the rest these reach the device's game service. It may know the player already; only when he wants
  // to sign in himself, it asks him.
  virtual void FindPlayer(Callback<void(const Player&)> done) = 0;
  virtual void AuthenticatePlayer(Callback<void(const Player&)> done) = 0;

  virtual void SignInWith(const Credential& credential, Done done) = 0;
  // For the current user: a further provider, or the same once more.
  virtual void LinkWith(const Credential& credential, Done done) = 0;
  virtual void ReauthenticateWith(const Credential& credential, Done done) = 0;
  // A fresh token that proves the current user's identity to a server.
  virtual void FetchToken(Callback<void(const Token&)> done) = 0;

 protected:
  ~SignIn() = default;
};

class FakeSignIn final : public SignIn, public FakeService {
 public:
  static FakeSignIn& Get();

  // Reads the user from this file if it exists, and writes him there from now on.
  void KeepUserIn(const std::string& path);

  Answers<Player> KnownPlayers{{{}, "Player", "1000", false, "server-code"}}, Players = KnownPlayers;
  Answers<Result> SignIns, Linkings, Reauthentications;
  Answers<Token> Tokens{{{}, "identity-token"}};

  std::optional<User> CurrentUser() override;
  void SetUser(std::optional<User> user) override;
  void FindPlayer(Callback<void(const Player&)> done) override;
  void AuthenticatePlayer(Callback<void(const Player&)> done) override;
  void SignInWith(const Credential& credential, Done done) override;
  void LinkWith(const Credential& credential, Done done) override;
  void ReauthenticateWith(const Credential& credential, Done done) override;
  void FetchToken(Callback<void(const Token&)> done) override;

 private:
  void AddLink(const Credential& credential);

  std::optional<User> m_User;
  std::string m_Path;
};

}  // namespace engine
