#pragma once

class Init;

namespace game {

class PlayerData;

// What a part of the model, or a feature, does with the player's state that the server sends at each login.
// It stands in the .cpp file of that part:
//   const LoginStep boxes(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
//     player.LoadChooseBoxData(state);
//   });
// Steps of the same time don't rely on each other's order.
class LoginStep {
 public:
  enum When {
    FirstLogin,  // of this run: the model is new
    EachLogin,   // the first one included
    LoggedIn,    // after each login, when the model is complete: to fetch what the server tells when asked
  };
  using Steps = void (*)(PlayerData& player, const ::Init& state);

  LoginStep(When when, Steps steps);
  LoginStep(const LoginStep&) = delete;

  static void TakeAll(When when, PlayerData& player, const ::Init& state);
};

}  // namespace game
