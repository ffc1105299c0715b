/*
 * Runs the seasons of the guild war by the calendar: first phases in which guilds collect points,
 * then brackets in which the loser of each pair drops out. All progress is in Kept, and
 * PlayUntilNow brings it up to the clock by beginning rounds, playing them and ending each phase
 * whose time is over. EndPhase pays by mail and chooses who goes on, and after the last phase
 * EndSeason hands out prizes and begins the next season. Scores come from the rounds that were
 * played, and are reckoned with seeded dice for guilds that have none.
 */
#include "server/War.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/KnockOut.h"
#include "foundation/TimeUtils.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Texts.h"
#include "server/View.h"

namespace server {

namespace {

constexpr int SeasonDays = 28;
enum Result { Open, Won, Lost };

// On Mondays at noon.
int64_t LastBeginBefore(int64_t time) {
  constexpr int64_t noon = 12 * Hour;
  // The remainder is the time since the last Monday noon: nine days after the first one it is two
  // days, which leaves day seven. A time before the first one would give a negative remainder and
  // a later begin.
  return time - (time - FirstMonday - noon) % (7 * Day);
}

template <class View>
void Describe(const ::KeptGuild& guild, View& view) {
  view.set_guildid(guild.hall().uuid());
  view.set_name(guild.hall().name());
  view.set_icon(guild.hall().icon());
  view.set_iconbg(guild.hall().iconbg());
  view.set_level(guild.hall().level());
}

bool TakesPart(const ::KeptGuild& guild) {
  constexpr int fromLevel = 10;
  return guild.hall().level() >= game::WarRule(fromLevel);
}

std::vector<Player*> PlayersOf(Players& everybody, int64_t guild) {
  std::vector<Player*> players;
  for (Player* player : everybody.All()) {
    if (player->Person) continue;
    const ::KeptGuild* own = FindGuildOf(*player);
    if (own && own->hall().uuid() == guild) players.push_back(player);
  }
  return players;
}

// Whom a guild has met, and how it has ended.
::PlayerMail LetterAbout(const ::GuildBattleInfo& ours, const ::GuildBattleInfo& theirs, bool hasWon,
                         int language) {
  auto text = [&](const char* term, const std::map<std::string, std::string>& values) {
    std::string filled = FindText(term, language);
    for (const auto& [place, value] : values) filled = engine::Replace(filled, place, value);
    return filled;
  };
  ::PlayerMail mail;
  mail.set_sendname(FindText("UI/Chat/GuildAssistant", language));
  mail.set_title(
      text(hasWon ? "Letter/WarRound/Won" : "Letter/WarRound/Lost", {{"{[Value]}", theirs.name()}}));
  mail.set_content(text("Letter/WarRound", {{"{[Value1]}", std::to_string(ours.score())},
                                            {"{[Value2]}", std::to_string(theirs.score())}}));
  return mail;
}

double MeanStrength(Players& everybody, const ::KeptGuild& guild) {
  double sum = 0;
  const auto squads = SquadsOf(everybody, guild);
  for (const ::DefenseFormation& squad : squads) sum += StrengthOf(squad);
  return sum / static_cast<double>(std::max<size_t>(squads.size(), 1));
}

}  // namespace

War::War(Players& everybody) : Kept(everybody.Kept<::KeptWar>()), m_Everybody(everybody) {
  // Season 0 means a war that has never begun. The past glory has to be in before BeginSeason,
  // which numbers the new season by it: after three entries comes season 4.
  if (Kept.season() == 0) {
    for (const engine::Json& season : WarRules()["glory"]) {
      const std::vector<int> guilds = season.Ints("guilds"), thumbs = season.Ints("thumbs");
      AddGlory({guilds.begin(), guilds.end()});
      for (size_t i = 0; i < thumbs.size(); ++i)
        Kept.mutable_glory()->rbegin()->mutable_info(static_cast<int>(i))->set_thumbcount(thumbs[i]);
    }
    BeginSeason(LastBeginBefore(game::TimeUtils::GetTimeMS()));
  }
  PlayUntilNow();
}

// --- The calendar ---

const game::GvGTimePrototype& War::Phase() const {
  return game::GvGTimeDatas[Kept.phase()];
}

// Days count from 1 and the last one is included: with Time {1, 2} a phase begins at the season's
// start and EndOf gives 48 hours later.
int64_t War::BeginOf(const game::GvGTimePrototype& phase) const {
  return Kept.starttime() + (phase.Time.at(0) - 1) * Day;
}

int64_t War::EndOf(const game::GvGTimePrototype& phase) const {
  return Kept.starttime() + phase.Time.at(1) * Day;
}

int64_t War::GuessingEnds() const {
  // 0 while the phase has no bracket; otherwise PrepareTime hours after the end of the phase
  // before it.
  return Phase().GuildCount == 0 ? 0 : EndOf(game::GvGTimeDatas[Phase().Id - 1]) + Phase().PrepareTime * Hour;
}

void War::BeginSeason(int64_t time) {
  // The glory is kept and its size gives the number, so the last season's entry must have been
  // added before this.
  Kept.set_season(Kept.glory_size() + 1);
  Kept.set_starttime(time);
  Kept.set_phase(1);
  Kept.clear_round();
  Kept.clear_bracket();
  Kept.clear_beaten();
  Kept.clear_store();
}

void War::PlayUntilNow() {
  const int64_t now = game::TimeUtils::GetTimeMS();
  // Each turn that doesn't return ends one phase, so after a long absence the missed phases, and
  // even whole seasons, are played in their order.
  for (;;) {
    if (now >= BeginOf(Phase())) BeginRounds();
    for (::KeptRound& round : *Kept.mutable_round())
      if (round.phase() == Kept.phase()) WarRound(m_Everybody, round).PlayUntil(now);
    if (now < EndOf(Phase())) return;
    EndPhase();
  }
}

// For each guild with players in it. One that they join later has fought without them so far.
void War::BeginRounds() {
  for (const ::KeptGuild& guild : AllGuilds(m_Everybody)) {
    const int64_t uuid = guild.hall().uuid();
    // PlayUntilNow comes here again during the same phase, so a guild that has a round is passed
    // over, even if it is there only as another's rival.
    if (!TakesPart(guild) || PlayersOf(m_Everybody, uuid).empty() || FindRound(uuid, Kept.phase())) continue;
    const ::KeptGuild* rival = FindGuild(m_Everybody, RivalOf(uuid, Kept.phase()));
    if (rival) WarRound(m_Everybody, *Kept.add_round()).Begin(Phase(), Kept.starttime(), guild, *rival);
  }
}

void War::EndPhase() {
  PayRounds();
  const int guildCount = Phase().GuildCount, next = Kept.phase() + 1;
  std::vector<int64_t> left;
  if (guildCount > 0) {
    // Deciding comes first, since both the payment and the list of winners read the states that it
    // sets. The winners keep their order, so those of neighbouring pairs meet next.
    Decide((*Kept.mutable_bracket())[guildCount]);
    PayGuesses();
    for (const ::GuildPvpGuildRankInfo& guild : Kept.bracket().at(guildCount).guild())
      if (guild.state() == Won) left.push_back(guild.guildid());
  } else {
    // Pairs the first with the last, the second with the last but one, and so on.
    const std::vector<::GuildPvpRank> standing = Standing(next);
    constexpr size_t places = 16;
    // Gives the places 0, 15, 1, 14 and so on to 7, 8. With fewer than 16 guilds in the standing,
    // at() throws.
    for (size_t i = 0; i < places / 2; ++i)
      for (size_t rank : {i, places - 1 - i}) left.push_back(standing.at(rank).guildid());
  }
  if (!game::GvGTimeDatas.Contains(next)) return EndSeason(left.at(0));
  // The phase changes first, because BeginBracket files the guilds under the GuildCount of the
  // current one.
  Kept.set_phase(next);
  if (Phase().GuildCount > 0) BeginBracket(left);
}

void War::PayRounds() {
  constexpr int forWinners = 29101, forLosers = 29102;
  for (::KeptRound& round : *Kept.mutable_round()) {
    if (round.phase() != Kept.phase()) continue;
    const ::GuildBattleInfo &red = round.seen().red(), &blue = round.seen().blue();
    for (const auto& [ours, theirs] : {std::pair(&red, &blue), std::pair(&blue, &red)}) {
      // Several may have met the same guild. Its own round is the one that counts.
      if (FindRound(ours->guildid(), round.phase()) != &round) continue;
      const bool hasWon = ResultOf(ours->guildid(), round.phase()) == Won;
      for (Player* player : PlayersOf(m_Everybody, ours->guildid()))
        SendMail(*player, LetterAbout(*ours, *theirs, hasWon, player->Language),
                 {hasWon ? forWinners : forLosers});
    }
    round.clear_city();  // everybody has gone home
  }
}

void War::BeginBracket(const std::vector<int64_t>& guilds) {
  ::KeptBracket& bracket = (*Kept.mutable_bracket())[Phase().GuildCount];
  for (int64_t uuid : guilds) {
    ::GuildPvpGuildRankInfo& guild = *bracket.add_guild();
    guild.set_guildid(uuid);
    if (const ::KeptGuild* known = FindGuild(m_Everybody, uuid)) Describe(*known, guild);
    guild.set_index(bracket.guild_size());
    constexpr int fewest = 2, more = 8;  // guesses of players who don't exist
    engine::Random dice(static_cast<uint64_t>(Kept.starttime() + uuid * Kept.phase()));
    guild.set_guess(fewest + dice.Next(more));
  }
}

// Two that stand beside each other in the bracket have fought.
void War::Decide(::KeptBracket& bracket) {
  for (int i = 0; i + 1 < bracket.guild_size(); i += 2) {
    ::GuildPvpGuildRankInfo &first = *bracket.mutable_guild(i), &second = *bracket.mutable_guild(i + 1);
    // Only the first is asked and the second gets the opposite, so exactly one of a pair goes on.
    // A last guild without a partner stays undecided.
    const bool hasFirstWon = ResultOf(first.guildid(), Kept.phase()) == Won;
    first.set_state(hasFirstWon ? Won : Lost);
    second.set_state(hasFirstWon ? Lost : Won);
  }
}

// Whoever has guessed right shares the pot with the others who did.
void War::PayGuesses() {
  constexpr int letter = 8;
  const auto& guilds = Kept.bracket().at(Phase().GuildCount).guild();
  const std::vector<int>&price = Phase().PlayerPay, &extra = Phase().SystemPay;
  for (Player* player : m_Everybody.All()) {
    ::KeptWarrior& warrior = player->Kept<::KeptWarrior>();
    if (warrior.season() != Kept.season()) continue;
    for (int index : *game::GuessesThen(*warrior.mutable_guess(), Phase().GuildCount)) {
      const ::GuildPvpGuildRankInfo& guild = guilds.at(index - 1);
      if (guild.state() != Won) continue;
      // Indexes count from 1, and ^ 1 finds the partner: index 3 is entry 2, its partner entry 3.
      // With a price of 100, 20 extra, and 6 and 4 guesses, the pot is 120 * 10 = 1200, and each
      // right guess gets 1200 / 6 = 200. A remainder is dropped.
      const int64_t pot =
          int64_t{price.at(2) + extra.at(2)} * (guild.guess() + guilds.at((index - 1) ^ 1).guess());
      ::PlayerMail mail;
      mail.set_mailid(letter);
      ::Reward& share = *mail.mutable_rewardlist()->add_reward();
      share.set_type(static_cast<::ERewardType>(price.at(0)));
      share.set_id(price.at(1));
      share.set_rewardcount(pot / std::max(guild.guess(), 1));
      SendMail(*player, std::move(mail));
    }
  }
}

// The rows of prizes tell up to which place they go; the last one is for everybody else.
void War::EndSeason(int64_t winner) {
  constexpr int letter = 7, prizes = 1;
  std::vector<int64_t> best{winner};
  // Copied into a std::map because a protobuf map has no order to rely on. By rising guild count,
  // the loser among the last two comes second, then the losers of the bracket before, and so on.
  for (const auto& [places, bracket] : std::map(Kept.bracket().begin(), Kept.bracket().end()))
    for (const ::GuildPvpGuildRankInfo& guild : bracket.guild())
      if (guild.state() == Lost) best.push_back(guild.guildid());
  for (const ::GuildPvpRank& guild : Standing(Kept.phase()))
    if (std::ranges::count(best, guild.guildid()) == 0) best.push_back(guild.guildid());
  const auto rows = game::FindGuildBattlePvPRewardPrototypeListByType(prizes);
  // Places count from 0 here, so a row that goes up to 3 covers 0, 1 and 2. The first row that
  // fits pays. The mail has to go out before the list is cut to three for the glory.
  for (int place = 0; place < std::ssize(best); ++place)
    for (Player* player : PlayersOf(m_Everybody, best[place]))
      for (const auto* row : rows)
        if (place < row->Param.at(0) || row == rows.back()) {
          SendMail(*player, letter, row->Reward);
          break;
        }
  best.resize(3);
  AddGlory(best);
  // Counted from the old start and not from now, so that seasons stay on their Mondays when
  // several are caught up.
  BeginSeason(Kept.starttime() + SeasonDays * Day);
}

void War::AddGlory(const std::vector<int64_t>& best) {
  ::GuildPvpHallOfGloryResponse& glory = *Kept.add_glory();
  glory.set_seasonid(Kept.glory_size());
  for (int64_t uuid : best) {
    ::GuildPvpHallOfGloryInfo& place = *glory.add_info();
    place.set_index(glory.info_size());
    place.set_guildid(uuid);
    // Name and icons are copied, so the entry stays as it was when the guild changes later. A
    // guild that isn't found has only its number here.
    const ::KeptGuild* guild = FindGuild(m_Everybody, uuid);
    if (!guild) continue;
    place.set_guildname(guild->hall().name());
    place.set_guildicon(guild->hall().icon());
    place.set_guildiconbg(guild->hall().iconbg());
  }
}

// --- Who has met whom ---

::KeptRound* War::FindRound(int64_t guild, int phase) const {
  ::KeptRound* found = nullptr;
  for (::KeptRound& round : *Kept.mutable_round()) {
    if (round.phase() != phase) continue;
    // A round of its own, as red, wins over one in which the guild is only somebody's rival.
    if (round.seen().red().guildid() == guild) return &round;
    if (round.seen().blue().guildid() == guild) found = &round;
  }
  return found;
}

::KeptRound* War::FindRound(int64_t guild) const {
  return FindRound(guild, Kept.phase());
}

bool War::Needs(Player& player, int64_t card) const {
  const ::KeptGuild* guild = FindGuildOf(player);
  if (!guild || !FindRound(guild->hall().uuid())) return false;
  const auto& warrior = player.Kept<::KeptWarrior>();
  // A team left over from an earlier phase or season doesn't count.
  const bool isInThisRound = warrior.season() == Kept.season() && warrior.phase() == Kept.phase();
  return isInThisRound && game::GuildPvPManager::TeamOfHero(warrior.team(), card) != 0;
}

int64_t War::RivalOf(int64_t guild, int phase) const {
  if (const ::KeptRound* round = FindRound(guild, phase)) {
    const ::GuildPvpInfoResponse& seen = round->seen();
    return seen.red().guildid() == guild ? seen.blue().guildid() : seen.red().guildid();
  }
  // The last of an odd number meets the one before it, who has met somebody else, too.
  auto neighbour = [guild](const auto& guilds) {
    const auto own = std::ranges::find(guilds, guild, [](const auto& entry) { return entry.guildid(); });
    const auto place = own - guilds.begin();
    // Place 2 pairs with 3; of five guilds, place 4 has no 5 and gets 3. A single guild comes to
    // -1, which gives 0, as for a guild that isn't in the list.
    const auto rival = (place ^ 1) < std::ssize(guilds) ? place ^ 1 : place - 1;
    return own == guilds.end() || rival < 0 ? 0 : guilds[rival].guildid();
  };
  // A phase with GuildCount 0 has no bracket. It takes its rivals from the rules as far as their
  // list goes, and after that from the standing before it.
  const auto bracket = Kept.bracket().find(game::GvGTimeDatas[phase].GuildCount);
  if (bracket != Kept.bracket().end()) return neighbour(bracket->second.guild());
  const std::vector<int> rivals = WarRules().Ints("rivals");
  if (phase > std::ssize(rivals)) return neighbour(Standing(phase));
  const int rival = rivals[phase - 1];
  return rival == guild ? WarRules().Int("rivalOfRivals") : rival;
}

// Of a guild without players it is reckoned.
int War::PointsOf(int64_t uuid, int phase) const {
  if (const ::KeptRound* round = FindRound(uuid, phase)) {
    const ::GuildPvpInfoResponse& seen = round->seen();
    return (seen.red().guildid() == uuid ? seen.red() : seen.blue()).score();
  }
  const ::KeptGuild* guild = FindGuild(m_Everybody, uuid);
  if (!guild || phase > Kept.phase() || (phase == Kept.phase() && !HasEnded(phase))) return 0;
  constexpr int least = 40, forALevel = 20, luck = 160;
  // The seed makes the luck the same whenever it is asked for. With a mean strength of 1.5, a
  // guild gets 40 + 30 points and its luck.
  engine::Random dice(static_cast<uint64_t>(Kept.starttime() + uuid * phase));
  return least + static_cast<int>(forALevel * MeanStrength(m_Everybody, *guild)) + dice.Next(luck);
}

bool War::HasEnded(int phase) const {
  // Goes by the clock and not by Kept.phase(), so it already holds while EndPhase is still
  // settling the phase.
  return game::TimeUtils::GetTimeMS() >= EndOf(game::GvGTimeDatas[phase]);
}

int War::ResultOf(int64_t guild, int phase) const {
  if (!HasEnded(phase)) return Open;
  const int64_t rival = RivalOf(guild, phase);
  const ::KeptRound* round = FindRound(guild, phase);  // the rival may have others, too
  const int ours = PointsOf(guild, phase);
  // The opponent's score is the rest of this round's sum: 120 + 90 - 120 = 90. PointsOf could find
  // another round of the rival. On a tie the smaller guild number wins, so the two sides get
  // opposite results.
  const int theirs =
      round ? round->seen().red().score() + round->seen().blue().score() - ours : PointsOf(rival, phase);
  return ours > theirs || (ours == theirs && guild < rival) ? Won : Lost;
}

std::vector<::GuildPvpRank> War::Standing(int beforePhase) const {
  std::vector<::GuildPvpRank> standing;
  for (const ::KeptGuild& guild : AllGuilds(m_Everybody)) {
    if (!TakesPart(guild)) continue;
    ::GuildPvpRank& entry = standing.emplace_back();
    Describe(guild, entry);
    // Bracket phases give no points, and beforePhase itself is left out. EndPhase therefore passes
    // the next phase, to include the one that has just ended.
    for (const game::GvGTimePrototype& phase : game::GvGTimeDatas)
      if (phase.GuildCount == 0 && phase.Id < beforePhase)
        entry.set_score(entry.score() + PointsOf(guild.hall().uuid(), phase.Id));
  }
  std::ranges::stable_sort(standing, std::greater(), &::GuildPvpRank::score);
  for (size_t i = 0; i < standing.size(); ++i) standing[i].set_rank(static_cast<int>(i) + 1);
  return standing;
}

::GuildPvpRankResponse War::SeasonOf(int64_t guild) const {
  ::GuildPvpRankResponse reply;
  for (const ::GuildPvpRank& entry : Standing(Kept.phase())) *reply.add_scorerank() = entry;
  for (const auto& [guildCount, bracket] : Kept.bracket())
    *game::GuildsLeft(reply, guildCount) = bracket.guild();

  ::GuildPvpSeasonInfo& season = *reply.mutable_seasoninfo();
  season.set_starttime(Kept.starttime());
  season.set_progress(Kept.phase());
  season.set_guildcount(reply.scorerank_size());
  const auto own = std::ranges::find(reply.scorerank(), guild, &::GuildPvpRank::guildid);
  // A guild that doesn't take part sees the standing and the brackets, but has no battles of its
  // own.
  if (own == reply.scorerank().end()) return reply;
  season.set_myguildrank(own->rank());
  for (const game::GvGTimePrototype& phase : game::GvGTimeDatas) {
    // Rivals are shown up to the current phase, or as far as the rules list them: with three
    // listed, phases 1 to 3 are known from the start.
    const bool isKnown = phase.Id <= std::max<int>(Kept.phase(), WarRules().Ints("rivals").size());
    const ::KeptGuild* rival =
        phase.GuildCount == 0 && isKnown ? FindGuild(m_Everybody, RivalOf(guild, phase.Id)) : nullptr;
    if (!rival) continue;
    ::SeasonBattleInfo& battle = *season.add_info();
    battle.set_id(phase.Id);
    battle.set_score(PointsOf(guild, phase.Id));
    battle.set_state(ResultOf(guild, phase.Id));
    Describe(*rival, *battle.mutable_rivalinfo());
    battle.mutable_rivalinfo()->set_membercount(rival->hall().members_size() + rival->strangers());
  }
  return reply;
}

}  // namespace server
