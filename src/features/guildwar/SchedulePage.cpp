/*
 * Turns the phase table and the season's start time into dates, and draws the schedule of both
 * halves of a season from them. The date functions work in milliseconds on the server's clock and
 * treat an end as the first moment after the phase. GvGScheduleUI refreshes everything together:
 * it reads the chosen tabs, fills a cell for each group-stage round, then the places of the tree
 * and the final, and last the countdown. A change of tab or a finished countdown only asks for
 * another refresh.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/guildwar/SeasonDates.h"
#include "foundation/TimeUtils.h"
#include "foundation/TransformExtensions.h"
#include "guild_pvp.pb.h"
#include "ui/Countdown.h"
#include "ui/DateText.h"
#include "ui/Refreshed.h"
#include "ui/TabStrip.h"

namespace game {

constexpr int64_t Day = 86'400'000;

static const ::GuildPvpRankResponse& Season() {
  return GuildPvPManager::Get().Season();
}

// Days count from 1: day 1 begins at the start time itself, and day 3 begins 172,800,000 ms later.
static int64_t BeginOfDay(int day) {
  return Season().seasoninfo().starttime() + (day - 1) * Day;
}

// A phase that the tables don't have is over before the first one.
int64_t BeginOfPhase(const GvGTimePrototype& phase) {
  // Day 0 lies one day before the season starts. EndOfPhase falls back to the same day, so such a
  // phase has no length and is never running.
  return BeginOfDay(phase.Time.size() < 2 ? 0 : phase.Time[0]);
}

int64_t EndOfPhase(const GvGTimePrototype& phase) {
  // The last day belongs to the phase, so the end is the beginning of the day after it. With Time
  // {2, 4} the phase ends when day 5 begins, four days after the start.
  return BeginOfDay(phase.Time.size() < 2 ? 0 : phase.Time[1] + 1);
}

int64_t BeginOfNextSeason() {
  int64_t end = 0;
  // The last row wins, not the latest end, so the table has to keep its final phase at the bottom.
  // An empty table gives 0.
  for (const GvGTimePrototype& phase : GvGTimeDatas) end = EndOfPhase(phase);
  return end;
}

static bool IsOwn(int64_t guild) {
  // A player without a guild owns none, so nothing is marked as his.
  const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
  return own && own->uuid() == guild;
}

static int NeededLevel() {
  constexpr int row = 10;
  return WarRule(row);
}

bool TakesPartIn(const GvGTimePrototype& phase) {
  const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
  // The group stage is open by level, with the needed level itself included. A knock-out phase
  // goes by the list of guilds left in it, and a null list means that the guild is not taking
  // part.
  if (phase.GuildCount == 0) return own && own->level() >= NeededLevel();
  const auto* guilds = GuildPvPManager::Get().GetRankInfosByCount(phase.GuildCount);
  return guilds && std::ranges::any_of(*guilds, &IsOwn, &::GuildPvpGuildRankInfo::guildid);
}

std::string DatesOfPhase(const GvGTimePrototype& phase) {
  // One day is taken off because the end is exclusive: Time {2, 4} gives the dates of days 2 and
  // 4, not 2 and 5.
  return DayText(BeginOfPhase(phase)) + "–" + DayText(EndOfPhase(phase) - Day);
}

namespace {

enum Result { Open, Won, Lost };

// --- The first half: four guilds, one after another ---

class GvGScheduleVSItem final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Round, Dates, Members, Result, FromLevel;
  engine::Ref<engine::ui::Label> GuildName, Level, Score;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::SceneObject> Rival, Unknown, Glow, Now, Stamp;
  FIELDS(Component, Round, Dates, Members, Result, FromLevel, GuildName, Level, Score, Badge, Rival, Unknown,
         Glow, Now, Stamp)

  void SetData(const GvGTimePrototype& phase) {
    const bool mayFight = TakesPartIn(phase);
    const auto& battles = Season().seasoninfo().info();
    const auto battle = std::ranges::find(battles, phase.Id, &::SeasonBattleInfo::id);
    // The iterator may be read only when this is true; the stamp and ShowBattle below both depend
    // on it.
    const bool isKnown = battle != battles.end();
    Round->SetParameter("A1", engine::ToText(phase.Id));
    Dates->SetParameter("A1", DatesOfPhase(phase));
    Dates->SetParameter("A2", TimeUtils::GetTimeByStamp(BeginOfPhase(phase), "HH:mm"));
    FromLevel->SetParameter("A1", engine::ToText(NeededLevel()));
    // Exactly one of FromLevel, Rival and Unknown is visible: the level is missing, the rival is
    // known, or he is still to come.
    FromLevel->Host()->SetActive(!mayFight);
    Rival->SetActive(mayFight && isKnown);
    Unknown->SetActive(mayFight && !isKnown);
    const int64_t now = TimeUtils::GetServerTimeMS();
    // The end is left out, so when one phase follows directly on another, the two don't glow at
    // the same moment.
    const bool isOn = BeginOfPhase(phase) <= now && now < EndOfPhase(phase);
    Glow->SetActive(isOn);
    Now->SetActive(isOn && !GuildPvPManager::Get().IsPrepareStage());
    Stamp->SetActive(mayFight && isKnown && battle->state() != Open);
    if (isKnown) ShowBattle(*battle);
  }

 private:
  void ShowBattle(const ::SeasonBattleInfo& battle) {
    const ::GuildPvpGuildInfo& rival = battle.rivalinfo();
    GuildName->SetText(rival.name());
    Badge->SetData(rival.icon(), rival.iconbg(), rival.guildid());
    Level->SetText(engine::ToText(rival.level()));
    Members->SetParameter("A1", engine::ToText(rival.membercount()));
    Score->SetText(engine::Format("{0:n0}", battle.score()));
    Result->SetTerm(battle.state() == Won ? "GvGScheduleDialog/BattleResult/Win"
                                          : "GvGScheduleDialog/BattleResult/Lose");
  }
};

// --- The second half ---

// A guild in the tree, or the days on which its place is fought for.
class GvGGuildTreeItem final : public engine::Component {
 public:
  int GuildCount = 16;
  int Index = 1;  // within its half
  engine::Ref<engine::ui::Sprite> Row;
  engine::Ref<engine::ui::Label> GuildName;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::ui::Sprite> Way;  // to the next place
  FIELDS(Component, GuildCount, Index, Row, GuildName, Badge, MAYBE(Way))

  void Show(int half) {
    const auto& guilds = *GuildPvPManager::Get().GetRankInfosByCount(GuildCount);
    // Index counts within a half, while the server's index runs through the whole round. For 16
    // guilds, place 3 of half 2 is 3 + 1 * 16 / 2 = 11; in half 1 it stays 3.
    const auto guild =
        std::ranges::find(guilds, Index + (half - 1) * GuildCount / 2, &::GuildPvpGuildRankInfo::index);
    const bool isKnown = guild != guilds.end(), isOwn = isKnown && IsOwn(guild->guildid());
    // A place without a guild counts as open, so it is neither pale nor has a won way.
    const int state = isKnown ? guild->state() : Open;
    Row->SetSpriteName(isOwn ? "row-own" : "row");
    engine::ApplyStyle(*GuildName, isOwn ? "Title30Plain" : "Title30");
    constexpr float pale = 0.5f;
    for (engine::ui::Widget* part : std::initializer_list<engine::ui::Widget*>{
             Row.Get(), GuildName.Get(), Badge->Badge.Get(), Badge->BadgeBg.Get()})
      part->SetAlpha(state == Lost ? pale : 1);
    GuildName->SetText(isKnown ? guild->name() : DatesOfPhase(GvGTimeProtoByCount(GuildCount)));
    constexpr float besideBadge = 26;
    TransformExtensions::SetLocalX(GuildName->Host(), isKnown ? besideBadge : 0);
    Badge->Host()->SetActive(isKnown);
    if (isKnown) Badge->SetData(guild->icon(), guild->iconbg(), guild->guildid());
    // Not each place has a way onward, so it may be null. A winner among 8 guilds gets
    // "war-way-8-won", and any other state gets "war-way-8".
    if (Way) Way->SetSpriteName(engine::Format(state == Won ? "war-way-{0}-won" : "war-way-{0}", GuildCount));
  }

  void OnClick() { Badge->OnClick(); }
  METHODS(Component, OnClick)
};

class GvGScheduleUI final : public Refreshed {
 public:
  engine::Ref<TabStrip> Stages, Halves;
  engine::Ref<engine::SceneObject> Views;  // in the order of the stages
  engine::Ref<engine::ui::Grid> Rounds;
  engine::Ref<engine::SceneObject> RoundTemplate, Tree, Final;
  engine::Ref<engine::Localizer> TotalGuildCount, CurRank, MyGuildScore;
  engine::Ref<Countdown> Begins;
  FIELDS(Refreshed, Stages, Halves, Views, Rounds, RoundTemplate, Tree, Final, TotalGuildCount, CurRank,
         MyGuildScore, Begins)

  void OnStage(int) { RefreshSoon(); }
  // The argument isn't needed, as Refresh reads the chosen half from the strip.
  void OnHalf(int) { RefreshSoon(); }
  METHODS(Refreshed, OnStage, OnHalf)

  void Refresh() override {
    const ::GuildPvpSeasonInfo& season = Season().seasoninfo();
    for (int i = 0; i < Views->ChildCount(); ++i) Views->Child(i)->SetActive(i == Stages->Chosen() - 1);
    std::vector<const GvGTimePrototype*> rounds =
        GvGTimeDatas.FindAll([](const GvGTimePrototype& phase) { return phase.Type == 1; });
    // Sorted by Id, so the rounds don't depend on the order of the table's rows.
    std::ranges::stable_sort(rounds, {}, &GvGTimePrototype::Id);
    Rounds->Show(rounds, RoundTemplate,
                 [](GvGScheduleVSItem& cell, const GvGTimePrototype* phase) { cell.SetData(*phase); });
    // The guild's score is added up from its battles; the season message is not asked for a total.
    int points = 0;
    for (const ::SeasonBattleInfo& battle : season.info()) points += battle.score();
    TotalGuildCount->SetParameter("A1", engine::ToText(season.guildcount()));
    CurRank->SetParameter("A1", engine::ToText(season.myguildrank()));
    MyGuildScore->SetParameter("A1", engine::Format("{0:n0}", points));
    for (auto* place : Tree->GetAllInTree<GvGGuildTreeItem>()) place->Show(Halves->Chosen());
    auto finalists = Final->GetAllInTree<GvGGuildTreeItem>();
    // The final ignores the chosen half and shows both sides: the first item found is half 1 and
    // the second is half 2. With GuildCount 2 and Index 1 on both, they look for indices 1 and 2.
    // The order of the items in the scene therefore decides who stands where.
    for (size_t i = 0; i < finalists.size(); ++i) finalists[i]->Show(static_cast<int>(i) + 1);
    ShowCountdown();
  }

 private:
  void ShowCountdown() {
    const GvGTimePrototype& phase = GvGTimeDatas[GuildPvPManager::Get().Progress()];
    // Only a knock-out phase that has not begun yet is counted down to; group-stage phases have a
    // GuildCount of 0.
    const bool isAhead = phase.GuildCount != 0 && TimeUtils::IsAhead(BeginOfPhase(phase));
    Begins->Host()->SetActive(isAhead);
    // When the time is up, the refresh comes back here, finds the phase no longer ahead and hides
    // the countdown, unless the progress has moved on to another one.
    if (isAhead) Begins->ShowUntil(BeginOfPhase(phase), {this, [this] { RefreshSoon(); }});
  }
};

REGISTER(GvGScheduleVSItem)
REGISTER(GvGGuildTreeItem)
REGISTER(GvGScheduleUI)

}  // namespace

}  // namespace game
