#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "engine/device/services/SignIn.h"
#include "engine/io/Json.h"
#include "model/ServerData.h"

namespace game {

// Who plays, as the publisher knows him.
struct UserData {
  std::string AccountId, Uid;             // numbers in decimal
  std::string AccountType = "Anonymous";  // or "firebase", for who signs in
  std::string DeviceId;
  std::string Token;  // of the present login; never logged or stored
  bool New = false;   // this login has made the account
  int ServerId = -1;  // where he was last
  std::string ServerName, Zone;
  std::vector<PlayerDataForServer> Players;  // his there, as a change of account tells them
};

// This device and its player at the publisher's account service. The device's number and what is known of the
// player stay between runs.
class TessilSDKClient {
 public:
  // Registers the device. It is Inited afterwards, unless the service didn't answer.
  static engine::Routine Init();
  static bool Inited();
  // What is sold for real money, as the service lists it.
  static engine::Json Products();

  // Afterwards the user has a token, unless that failed; then LoginError tells the service's reason, if it
  // gave one. What the service tells of servers goes to the DataManager.
  static engine::Routine Login();
  static const UserData& GetUserData();
  static const std::string& LoginError();

  // --- Other accounts: the player signs in anew. Unless it is done, nothing has changed ---
  enum class Change { Failed, Refused, Done };  // Refused: by the service
  // From now on this device plays the account that he has there. Then the game has to start again.
  static engine::Routine SwitchAccount(engine::SignIn::Provider provider, Change* change);
  // The present account becomes his, and he finds it on every device. The service refuses when he has one
  // there already.
  static engine::Routine BindAccount(engine::SignIn::Provider provider, Change* change);
};

}  // namespace game
