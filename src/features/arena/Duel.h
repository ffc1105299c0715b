#pragma once

class PlayerInfoResponse;

namespace game {

enum class FormationType : int;

// Leads to a battle for fun against the squad that somebody's profile shows. It costs and pays nothing.
void StartDuel(const ::PlayerInfoResponse& rival, FormationType squad);

}  // namespace game
