#pragma once

namespace game {

// The screen that all of the game shares, from back to front: the view of the game state, its top bar, the
// dialogs, their top bars, the glass pane, the loading screen. It stays when scenes change.
void MakeGameScreen();

}  // namespace game
