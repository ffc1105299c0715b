#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "gallery/Gallery.h"
#include "gallery/Parts.h"
#include "ui/RankingList.h"
#include "ui/RewardTrack.h"

namespace gallery {

namespace {

// Steps that a player has left behind, with one prize waiting, and more ahead.
std::vector<game::TrackStep> Steps(bool hasTwo) {
  constexpr int here = 8, rewards[] = {6, 410, 101, 502, 401, 201};
  std::vector<game::TrackStep> steps;
  for (int i = 0; i < 30; ++i) {
    using enum game::PrizeState;
    using game::TrackPlace;
    const game::PrizeState state = i > here ? Locked : i > here - 2 ? Claimable : Claimed;
    game::TrackStep& step = steps.emplace_back();
    step.Mark = engine::Format("{0}-{1}", i / 5 + 1, i % 5 + 1);
    step.Condition = "Win " + step.Mark;
    step.Place = i > here ? TrackPlace::Ahead : i == here ? TrackPlace::Here : TrackPlace::Behind;
    step.Prizes = {{{rewards[i % 6]}, state}, {{rewards[(i + 3) % 6]}, NotBought}};
    if (!hasTwo) step.Prizes.pop_back();
  }
  return steps;
}

void FillTrack(SceneObject* slate, const char* name, float x, bool hasTwo) {
  SceneObject* track = AddList(slate, name, {x, 30}, 0.7f);
  engine::ui::Label* said = AddLabel(slate, "", {x, -290}, "Title26");
  track->Get<game::RewardTrack>()->Show(Steps(hasTwo), {said, [said] { said->SetText("Claimed"); }});
}

// Guilds, the last of them one's own and without a place; or nobody at all.
void FillGuilds(SceneObject* paper) {
  std::vector<game::RankEntry> guilds;
  for (const char* name : {"The Leaky Bucket", "Nine Drums", "Wet Feet", "Underhill"}) {
    game::RankEntry& guild = guilds.emplace_back();
    guild.Uid = guild.Rank = static_cast<int>(guilds.size());
    guild.Badge = {guild.Rank, guild.Rank};
    guild.Name = name;
    guild.Score = engine::Format("{0:n0}", 90000 / guild.Rank);
  }
  guilds.back().Rank = -1;
  for (float y : {190.f, -150.f}) {
    SceneObject* list = AddList(paper, "UI/RankingList", {0, y}, 0.44f);
    list->Get<game::RankingList>()->Show(y > 0 ? guilds : std::vector<game::RankEntry>(), 4);
  }
}

}  // namespace

void FillTracks(SceneObject* page) {
  SceneObject* slate = AddBoard(page, "Two prizes, or one", {-270, 20}, {1372, 820}, "frame-slate");
  FillTrack(slate, "UI/RewardTrack", -317, true);
  FillTrack(slate, "UI/RewardTrackSingle", 317, false);
  FillGuilds(AddBoard(page, "Guilds", {686, 20}, {540, 820}));
}

}  // namespace gallery
