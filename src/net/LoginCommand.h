#pragma once

class Login;

namespace game {

// What the game server wants to know of who logs in. Remembers the player for the server list. Throws
// InvalidOperation when there is no account that could log in. It holds the account's token: never log it.
::Login BuildLogin();

}  // namespace game
