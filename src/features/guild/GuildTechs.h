#pragma once

#include <map>
#include <vector>

#include "guildTech.names.h"
#include "model/Refusal.h"
#include "net/Command.h"

namespace game {

struct GuildTechPrototype;

enum class TechTree { Recipes = 1, Spices };
enum class TechGift { Diamonds = 1, Gold };

extern const Command<Nothing, GuildTechListResponse> GuildTechInfoCommand;
// A gift, which brings a recipe nearer to its next level.
extern const Command<GuildTechUpgradeRequest, GuildTechUpgradeResponse> GuildTechUpgradeCommand;

// What the guild can cook: recipes for good, and spices until Monday.
class GuildTechs {
 public:
  // Those of the player's guild.
  static GuildTechs& Get();

  GuildTechs() = default;  // nothing is learnt
  explicit GuildTechs(const ::GuildTechListResponse& techs);

  static std::vector<const GuildTechPrototype*> OfTree(TechTree tree);
  int GetTechLvByID(int id) const;
  int GetTechExpByID(int id) const;
  // The guild knows enough of what it needs.
  bool IsTechUnlock(int id) const;
  // What it does at its present level or above, in the numbers of its description.
  float GetTechDesParam(int id, int above = 0) const;
  // What goods of the guild's shop cost its members.
  int64_t PriceInShop(int64_t listed) const;

  int GetTechTotalLevel() const;                          // of all recipes
  int GetTechNeedGold() const;                            // for a day's firewood
  bool IsFireBurning() const { return m_IsFireBurning; }  // without it they do nothing

  static constexpr int ExperienceOfGift = 10;
  int GiftsToday(TechTree tree, TechGift gift) const;
  static int GiftsADay(TechGift gift);  // for each tree
  Refusal WhyNotGive(const GuildTechPrototype& tech, TechGift gift) const;

  void UpdateOneGuildTechInfo(const ::GuildTech& tech);
  void UpdateDonateCount(const ::GuildTechUpgradeRequest& gift);

 private:
  struct Progress {
    int Level = 0, Exp = 0;
  };
  Progress Of(int id) const;

  std::map<int, Progress> m_Techs;
  std::map<std::pair<TechTree, TechGift>, int> m_GiftsToday;
  bool m_IsFireBurning = false;
};

}  // namespace game
