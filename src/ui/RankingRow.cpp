/*
 * Puts one RankEntry on the screen, either as a line of the grid through FillItem or as the
 * player's separate row through SetOwnData. SetOwnData fills everything through SetData first and
 * then replaces the place alone. Visibility is set both ways each time, because a row can be
 * filled again with another entry.
 */
#include "ui/RankingRow.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildFlagItem.h"
#include "foundation/TransformExtensions.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "ui/PlayerIconCell.h"

namespace game {

void RankingRow::SetData(const RankEntry& entry) {
  constexpr int lastMedal = 3;
  // Rank 2 gives "2" with medal 2, and rank 7 gives "7" with medal 0. Rank -1 gives a dash, and
  // its medal of -1 counts as none in ShowPlace.
  ShowPlace(entry.Rank > 0 ? engine::ToText(entry.Rank, "n0") : "–",
            entry.Rank <= lastMedal ? entry.Rank : 0);

  const bool hasBadge = entry.Badge.Id != 0;
  Badge->Host()->SetActive(hasBadge);
  if (hasBadge) Badge->SetData(entry.Badge.Id, entry.Badge.Ground, entry.Uid);
  for (const auto& part : {Player->Icon, Player->AvatarBgIcon, Player->AvatarFgIcon})
    part->Host()->SetActive(!hasBadge);
  // With a badge the uid goes to the badge instead, and the player cell gets 0.
  Player->SetData(entry.Icon, entry.Frame, hasBadge ? 0 : entry.Uid);
  Player->SetName(entry.Name);
  Player->Squad = entry.Squad;
  Note->SetText(entry.Note);
  const bool hasGuild = entry.OwnGuild.Id != 0;
  OwnGuild->Host()->SetActive(hasGuild);
  if (hasGuild) OwnGuild->SetData(entry.OwnGuild.Id, entry.OwnGuild.Ground);
  constexpr float belowName = -208, besideGuild = -164;
  TransformExtensions::SetLocalX(Note->Host(), hasGuild ? besideGuild : belowName);
  engine::SceneObject* name = Player->NameLabel->Host();
  constexpr float aboveNote = 20;
  // The name moves up by 20 to make room for a note, and back to 0 when the row is filled without
  // one.
  name->SetLocalPosition({name->LocalPosition().x, entry.Note.empty() ? 0 : aboveNote, 0});

  Prize->SetActive(!entry.Reward.empty());
  if (!entry.Reward.empty()) {
    const RewardData reward(entry.Reward);
    PrizeIcon->SetSpriteName(RewardHandler::LookOf(reward).Icon);
    PrizeCount->SetText(engine::Format("{0:n0}", reward.Count));
  }
  constexpr float atEdge = 422, besidePrize = 240;
  Score->Host()->SetLocalPosition({entry.Reward.empty() ? atEdge : besidePrize, 1, 0});
  Score->SetText(entry.Score);
  OwnPaper->SetActive(entry.IsOwn);
}

void RankingRow::SetOwnData(const RankEntry& entry) {
  SetData(entry);
  // Ranks up to 100 keep what SetData showed. Rank 250 with a Percentage of 12.5 becomes "12.5%":
  // the value is divided by 100 first because the percent format multiplies it again.
  constexpr int lastShown = 100;
  const std::string* noPlace = engine::Language::FindText("UI/Activity/NotRankSort");
  if (entry.Rank <= 0)
    ShowPlace(noPlace ? *noPlace : "–", 0);
  else if (entry.Rank > lastShown && entry.Percentage > 0)
    ShowPlace(engine::ToText(entry.Percentage / 100, "0.##%"), 0);
}

void RankingRow::ShowPlace(const std::string& place, int medal) {
  Medal->Host()->SetActive(medal > 0);
  if (medal > 0) Medal->SetSpriteName("place-" + engine::ToText(medal));
  MedalPlace->SetText(place);
  // Emptied beside a medal, so that the place isn't written twice.
  Place->SetText(medal > 0 ? "" : place);
}

REGISTER(RankingRow)

}  // namespace game
