/*
 * Declares what the game can ask of a social network, and a fake that answers from scripts.
 * Requests with a Done callback report through an Answer, while IsStarted and AccessToken tell the
 * present state at once. In the fake that state changes when the answer arrives, not when the
 * request is made.
 */
#pragma once

#include <map>
#include <optional>

#include "engine/device/services/Analytics.h"

namespace engine {

// The social network whose account players can connect.
class SocialNetwork {
 public:
  struct Answer {
    std::string Error;  // empty when it worked
    bool IsCancelled = false;
    // A cancelled request may have no error text, so an empty Error alone doesn't mean success. An
    // Answer with nothing set counts as done.
    bool IsDone() const { return Error.empty() && !IsCancelled; }
    std::string Text;  // of an invitation: the network's answer, a JSON object with "to"
  };
  using Done = Callback<void(const Answer&)>;

  static SocialNetwork& Get();

  virtual void Start(const std::string& applicationId, Done done) = 0;
  virtual bool IsStarted() = 0;

  virtual void LogIn(Done done) = 0;
  virtual void LogOut() = 0;
  struct Token {
    std::string Text;
    std::string UserId;
    std::vector<std::string> Permissions;
  };
  // None unless logged in.
  virtual const Token* AccessToken() = 0;

  // The network adds the sums of an event up.
  virtual void LogEvent(const std::string& name, std::optional<float> sum = {},
                        const Analytics::Parameters& parameters = {}) = 0;
  virtual void ShareLink(const std::string& address, const std::string& title, const std::string& description,
                         const std::string& photoAddress, Done done) = 0;
  virtual void Invite(const std::string& message, Done done) = 0;

 protected:
  // Protected and not virtual: nobody can delete the service through this interface.
  ~SocialNetwork() = default;
};

class FakeSocialNetwork final : public SocialNetwork, public FakeService {
 public:
  static FakeSocialNetwork& Get();

  Answers<Answer> Starts, LogIns, Shares;
  // Only Text is set, so Error stays empty and the invitation counts as done.
  Answers<Answer> Invitations{{.Text = R"({"to":"friend"})"}};
  Token NextToken{"access-token", "1000", {"public_profile", "email"}};

  void Start(const std::string& applicationId, Done done) override;
  bool IsStarted() override { return m_IsStarted; }
  void LogIn(Done done) override;
  void LogOut() override;
  // Points at the member itself, so a test's later change to NextToken shows through a pointer
  // taken before. Such a pointer still reads the token after LogOut; ask again to learn whether
  // somebody is logged in.
  const Token* AccessToken() override { return m_IsLoggedIn ? &NextToken : nullptr; }
  void LogEvent(const std::string& name, std::optional<float> sum,
                const Analytics::Parameters& parameters) override;
  void ShareLink(const std::string& address, const std::string& title, const std::string& description,
                 const std::string& photoAddress, Done done) override;
  void Invite(const std::string& message, Done done) override;

 private:
  bool m_IsStarted = false, m_IsLoggedIn = false;
};

}  // namespace engine
