/*
 * Shows which guilds meet in the season and takes the player's guess on who wins. ShowGuild
 * gathers the pairs for the chosen tab as mere numbers, and each GuessGuildVSItem looks up its two
 * guilds in GuildPvPManager when it is filled. The moment given by GuessingEnds withdraws the
 * guess buttons and also turns the countdown from the end of guessing to the end of the battle.
 */
#include "features/guildwar/GvGGuessDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/SeasonDates.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "model/Price.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/TabStrip.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// Compared with the state number in a guild's rank info, so the order must stay as it is.
enum Result { Open, Won, Lost };
enum Page { Now = 1, Before };

const GuildPvPManager& War() {
  return GuildPvPManager::Get();
}

const GvGTimePrototype& PhaseNow() {
  return GvGTimeDatas[War().Season().seasoninfo().progress()];
}

// From the end of the phase before it.
int64_t GuessingEnds(const GvGTimePrototype& phase) {
  // PrepareTime is in hours and the dates are in milliseconds, so 12 hours add 43,200,000. The
  // phase before is found by Id - 1, so the ids must follow each other without gaps.
  constexpr int64_t hour = 3'600'000;
  return EndOfPhase(GvGTimeDatas[phase.Id - 1]) + phase.PrepareTime * hour;
}

// One of the two guilds in a pair.
class GuessSide final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> GuildName;
  engine::Ref<engine::Localizer> Guesses, Result;
  engine::Ref<engine::ui::Button> Guess;
  engine::Ref<CostCell> Cost;
  engine::Ref<engine::SceneObject> Tag;  // with the result, or the player's guess
  engine::Ref<engine::SceneObject> Winner;
  FIELDS(Component, GuildName, Guesses, Result, Guess, Cost, Tag, Winner)

  void ShowGuild(const ::GuildPvpGuildRankInfo& guild) {
    GuildName->SetText(guild.name());
    Guesses->SetParameter("A1", engine::ToText(guild.guess()));
    Winner->SetActive(guild.state() == Won);
  }
  void Offer(bool isOffered) {
    Guess->Host()->SetActive(isOffered);
    Cost->Host()->SetActive(isOffered);
    if (isOffered) Cost->SetData(PhaseNow().PlayerPay);
  }
  // A null term means there is nothing to tell, and hides the tag.
  void ShowResult(const char* term) {
    Tag->SetActive(term);
    if (term) Result->SetTerm(term);
  }
};

// Two guilds that meet, by the place of the first.
struct Pair {
  // Index counts from 1: {8, 3} is the match between guilds 3 and 4 in the round of eight.
  int GuildCount, Index;
};

class GuessGuildVSItem final : public LoopGridBaseItem<Pair> {
 public:
  engine::Ref<engine::Localizer> Title, Pot;
  engine::Ref<GuessSide> Red, Blue;
  engine::Ref<engine::SceneObject> Seesaw;  // leans to whom more people trust
  engine::Ref<GuildFlagItem> RedBadge, BlueBadge;
  FIELDS(Component, Title, Pot, Red, Blue, Seesaw, RedBadge, BlueBadge)

  void FillItem(const std::vector<Pair>& pairs, int index) override {
    m_Pair = pairs[index];
    const ::GuildPvpGuildRankInfo *red = Find(0), *blue = Find(1);
    // A pair with a guild that can't be found is hidden whole, and nothing below may touch the
    // null pointer.
    Host()->SetActive(red && blue);
    if (!red || !blue) return;
    ShowTitle();
    ShowPot(*red, *blue);
    ShowSide(*Red, *red, *blue, "GvGScheduleVSItem/GuessBtn/RedWin");
    ShowSide(*Blue, *blue, *red, "GvGScheduleVSItem/GuessBtn/BlueWin");
    RedBadge->SetData(red->icon(), red->iconbg(), red->guildid());
    BlueBadge->SetData(blue->icon(), blue->iconbg(), blue->guildid());
    // The tilt is the difference as a share of all guesses: 30 against 10 gives 20 / 40 * 12 = 6
    // degrees. If nobody has guessed, the bound of 1 below avoids a division by zero and the
    // seesaw lies level.
    constexpr float mostDegrees = 12;
    const auto all = static_cast<float>(std::max(red->guess() + blue->guess(), 1));
    Seesaw->SetLocalRotation(
        engine::FromEuler({0, 0, static_cast<float>(red->guess() - blue->guess()) / all * mostDegrees}));
  }

  void OnRed() { Guess(0); }
  void OnBlue() { Guess(1); }
  METHODS(Component, OnRed, OnBlue)

 private:
  const ::GuildPvpGuildRankInfo* Find(int side) const {
    // The list is dereferenced unchecked because AddPairs makes pairs only for a count whose list
    // exists. The guild is sought by its index, not by its position in the list.
    const auto& guilds = *War().GetRankInfosByCount(m_Pair.GuildCount);
    const auto guild = std::ranges::find(guilds, m_Pair.Index + side, &::GuildPvpGuildRankInfo::index);
    return guild == guilds.end() ? nullptr : &*guild;
  }
  bool IsGuessed(const ::GuildPvpGuildRankInfo& guild) const {
    return War().IsPlayerBuyOneGuild(m_Pair.GuildCount, guild.index());
  }

  void ShowTitle() {
    const int count = m_Pair.GuildCount;
    Title->SetTerm(count == 2   ? "GvGGuessDialog/FinalGame"
                   : count == 4 ? "GvGGuessDialog/GroupFinal"
                                : "GvGGuessDialog/GroupTitle");
    // The first half of the indexes is group A: among 8 guilds the pairs that begin at 1 and 3 are
    // in A, those at 5 and 7 in B.
    Title->SetParameter("A1", m_Pair.Index <= count / 2 ? "A" : "B");
    Title->SetParameter("A2", engine::ToText(count / 2));
  }

  // What is in it, or what the player has got from it.
  void ShowPot(const ::GuildPvpGuildRankInfo& red, const ::GuildPvpGuildRankInfo& blue) {
    const GvGTimePrototype& phase = GvGTimeProtoByCount(m_Pair.GuildCount);
    // Every guess on either side adds the player's stake and the system's share: with 100, 50 and
    // 6 guesses the pot is 900. Once the player's guess is decided, the pot is divided by the
    // guesses on his guild, so 4 of them make it 225.
    const int64_t pot =
        (Price(phase.PlayerPay).Amount + Price(phase.SystemPay).Amount) * (red.guess() + blue.guess());
    const ::GuildPvpGuildRankInfo* guessed = IsGuessed(red) ? &red : IsGuessed(blue) ? &blue : nullptr;
    // Without a guess of the player this stays false even after the match, so the whole pot is
    // shown and guessed is not dereferenced below.
    const bool isDecided = guessed && guessed->state() != Open;
    Pot->SetTerm(!isDecided                ? "GvGGuessDialog/RewardTitle"
                 : guessed->state() == Won ? "GvGGuessDialog/Guess/Success"
                                           : "GvGGuessDialog/Guess/Fail");
    Pot->SetParameter("A1", engine::Format("{0:n0}", isDecided ? pot / std::max(guessed->guess(), 1) : pot));
  }

  // Both guilds can be chosen until the match begins or the player has guessed. Then a mark tells which one
  // he has chosen, or else which one has won.
  void ShowSide(GuessSide& side, const ::GuildPvpGuildRankInfo& guild, const ::GuildPvpGuildRankInfo& other,
                const char* hasWon) {
    const bool isGuessed = IsGuessed(guild), isOtherGuessed = IsGuessed(other);
    const bool isGuessing = TimeUtils::IsAhead(GuessingEnds(PhaseNow()));
    side.ShowGuild(guild);
    side.Offer(guild.state() == Open && isGuessing && !isGuessed && !isOtherGuessed);
    // The player's choice goes before the result. If he chose the other guild, this side carries
    // no mark even when it has won.
    side.ShowResult(isGuessed                                 ? "GvGGuessDialog/HasGuessed"
                    : guild.state() == Won && !isOtherGuessed ? hasWon
                                                              : nullptr);
  }

  // If the player can't pay, he is told so and nothing is sent. The side is 0 for red and 1 for
  // blue, so blue in the pair {8, 3} sends index 4.
  void Guess(int side) {
    if (Price(PhaseNow().PlayerPay).WhyNotPay().Tell()) return;
    ::GuildPvpGuessRequest request;
    request.set_index(m_Pair.Index + side);
    request.set_progress(PhaseNow().Id);
    GvGGuildGuessCommand.Send(request);
  }

  Pair m_Pair{};
};

// Neighbours in the list meet, so 4 guilds give pairs at 1 and 3. An odd guild at the end is left
// out, and a missing list adds nothing.
void AddPairs(int guildCount, std::vector<Pair>& pairs) {
  const auto* guilds = War().GetRankInfosByCount(guildCount);
  for (int i = 0; guilds && i + 1 < guilds->size(); i += 2) pairs.push_back({guildCount, i + 1});
}

}  // namespace

void GvGGuessDialog::SetData() {
  Tabs->Show(Tabs->Tabs, Now);
  RefreshSoon();
}

void GvGGuessDialog::ShowGuild(const ::GuildHallInfo&) {
  std::vector<Pair> pairs;
  const int left = PhaseNow().GuildCount;
  // The other tab goes from 16 guilds down by halves and stops before the present round: with 4
  // left it shows the pairs of 16, then those of 8. A phase without guilds gives it none.
  if (Tabs->Chosen() == Now)
    AddPairs(left, pairs);
  else
    for (int guildCount = 16; left != 0 && guildCount > left; guildCount /= 2) AddPairs(guildCount, pairs);
  NothingNow->SetActive(pairs.empty() && Tabs->Chosen() == Now);
  NothingBefore->SetActive(pairs.empty() && Tabs->Chosen() == Before);
  Pairs->RefreshData<GuessGuildVSItem>(pairs);
  ShowTime();
}

void GvGGuessDialog::ShowTime() {
  const bool isOpen = PhaseNow().GuildCount != 0 && Tabs->Chosen() == Now;
  TimeLeft->Host()->SetActive(isOpen);
  if (!isOpen) return;
  const int64_t end = GuessingEnds(PhaseNow());
  const bool isGuessing = TimeUtils::IsAhead(end);
  TimeLeft->Get<engine::Localizer>()->SetTerm(isGuessing ? "GvGGuessDialog/GuessEndCount"
                                                         : "GvGGuessDialog/BattleEndCount");
  // At the end of guessing the refresh comes back here and starts the countdown again, now to the
  // end of the phase.
  TimeLeft->ShowUntil(isGuessing ? end : EndOfPhase(PhaseNow()), {this, [this] { RefreshSoon(); }});
}

REGISTER(GuessSide)
REGISTER(GuessGuildVSItem)
REGISTER(GvGGuessDialog)

}  // namespace game
