#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

class RankInfo;

namespace game {

class RankingRow;
class UILoopTitleGrid;
enum class FormationType : int;

// Somebody's place in a ranking.
struct RankEntry {
  RankEntry();
  // As "rank.info" tells it.
  explicit RankEntry(const ::RankInfo& rank);

  int64_t Uid = 0;
  bool IsOwn = false;       // on yellow paper; the list finds it
  int Rank = -1;            // -1: without a place
  float Percentage = 0;     // shown to the player himself when he is far behind
  int Icon = 0, Frame = 0;  // his portrait, unless there is a badge
  struct GuildBadge {
    int Id = 0, Ground = 0;
  };
  GuildBadge Badge;     // of a guild
  GuildBadge OwnGuild;  // of a player's guild, before the note
  std::string Name, Note, Score;
  FormationType Squad;      // the one that a tap on him shows
  std::vector<int> Reward;  // for this place: {kind, id, amount}
};

// Who is how good, on a receipt without an end: from the template "UI/RankingList".
//   Ranks->Show({reply.rankinfo().begin(), reply.rankinfo().end()});
// One's own entry lies over the lower edge until its place comes into view.
class RankingList final : public engine::Component {
 public:
  // With the player's own entry, whether he has a place or not.
  void Show(std::vector<RankEntry> entries);
  // With the entry of his guild, if it is among them.
  void Show(std::vector<RankEntry> entries, int64_t ownUid);

  engine::Ref<UILoopTitleGrid> Grid;
  engine::Ref<RankingRow> Own;
  engine::Ref<engine::SceneObject> Nobody;
  FIELDS(Component, Grid, Own, Nobody)

  void OnUpdate() override;

 private:
  bool IsOwnInView() const;

  int m_OwnIndex = -1;  // in the list
  bool m_HasOwn = false;
};

}  // namespace game
