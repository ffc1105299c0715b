#pragma once

#include <vector>

#include "model/Refusal.h"

namespace game {

struct BattleId;
struct FormationData;
struct HeroData;
struct Tab;

// Who goes into a battle. For the story the player chooses one of his three main squads; most other kinds
// have a squad of their own.
struct BattleSquad {
  static bool IsMain(const BattleId& battle);
  // How many of those a player of that level has, and their tabs. A single one needs none; and one that has
  // somebody stays.
  static int CountMain(int playerLevel);
  static std::vector<Tab> MainTabs();
  // The number counts main squads, from 1.
  static FormationData& Of(const BattleId& battle, int number = 1);
  // Whether there is a place for such a card at all, taken or free.
  static bool IsInvited(const BattleId& battle, const HeroData& card);
  // The card is at home, though somebody of its kind comes along who has fewer stars or a lower level.
  static bool IsBetter(const HeroData& card, const FormationData& squad);
  // Saves the player's changes. When they are refused, he is told, and `saved` isn't called. Without it he is
  // still choosing, and isn't held up.
  static void Save(const BattleId& battle, engine::Callback<> saved);
  static Refusal WhyNotSave(const BattleId& battle);
};

}  // namespace game
