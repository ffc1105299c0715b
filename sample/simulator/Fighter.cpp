/*
 * Takes a simulated player through his battles by server commands, with a draw of chance in place
 * of the fighting. A mode's method fills a start request, mostly after asking the server where he
 * stands, and hands it to the first `Fight`. That one adds the squad, lets `IsWon` decide, moves
 * the clock, sends what `Report` makes up, takes the reward and calls `Ended`. `Story` alone moves
 * `m_Stage` forward, and `Sweep` needs it at its end.
 */
#include "simulator/Fighter.h"

#include "arena.pb.h"
#include "battle/modes/AcceptRewardCommand.h"
#include "battle/modes/BattleCommands.h"
#include "boss.pb.h"
#include "camp.pb.h"
#include "dailyStory.pb.h"
#include "endless.pb.h"
#include "features/arena/ArenaCommands.h"
#include "features/campaign/StoryCommands.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGCityPrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "features/longwayround/PlayerEndless.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/stairs/PlayerTower.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeMapData.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "funny.pb.h"
#include "guild_pvp.pb.h"
#include "init.pb.h"
#include "rouge.pb.h"
#include "simulator/Campaign.h"
#include "story.pb.h"
#include "tower.pb.h"

namespace simulator {

// Stages that `PlaceOf` doesn't find are left out, so `m_Stage` counts the found ones, in the
// order of `ReadAims`.
Fighter::Fighter(Guest& guest, Deck& deck, uint64_t seed) : m_Guest(guest), m_Deck(deck), m_Random(seed) {
  for (const StageAims& stage : ReadAims())
    if (const auto place = PlaceOf(stage.Battle)) m_Stages.emplace_back(*place, stage.Level);
}

// The chance follows a logistic curve over the difference in strength. With equal cards the second
// formula gives 1.1 - 2.25 = -1.15, so 1 / (1 + 0.317), about 76 percent, and it is even when he
// is 0.92 behind. Against players equal cards give about 94 percent, and it is even when he is 3
// behind.
bool Fighter::IsWon(::BattleType type, double theirs) {
  const double behind = theirs - m_Deck.Strength();
  // Other players' squads are led by the same mind as his own when he is away.
  const bool isAgainstPlayers = type == ARENA || type == GuildGvg;
  const double odds = isAgainstPlayers ? 0.92 * (behind - 3) : 1.1 + 1.25 * (behind - 1.8);
  return m_Random.NextDouble() < 1 / (1 + std::exp(odds));
}

BattleEndRequest Fighter::Report(const BattleStartRequest& start, const BattleStartResponse& begun,
                                 bool isWon) {
  BattleEndRequest end;
  end.set_instanceid(begun.instanceid());
  end.set_battletype(start.battletype());
  end.set_chapterid(start.chapterid());
  end.set_areaindex(start.areaindex());
  end.set_stageindex(start.stageindex());
  end.set_isupgradearena(start.isupgradearena());
  end.set_iswin(isWon);
  end.set_battletime(start.battletype() == ENDLESS && isWon ? 240'000 : 135'000);
  BattleUpdate& report = *end.mutable_battleupdate();
  report.set_towertotalhp(1);
  // About half of the wins leave the tower whole; the other wins and the losses report half. A
  // loss draws no number here, as `&&` stops before it.
  report.set_towerhp(isWon && m_Random.NextDouble() < 0.5 ? 1 : 0.5);
  report.set_endlessunitcount(8);
  report.set_guildbosslevel(8);  // how often a chief fell
  constexpr double damageAtLevel10 = 30'000, growth = 1.55;
  // Grows faster than the strength does: 30,000 at strength 10, and about 87,800 at 20, as 2 to
  // the power of 1.55 is about 2.93.
  report.set_damage(static_cast<int64_t>(damageAtLevel10 * std::pow(m_Deck.Strength() / 10, growth)));
  for (int64_t uuid : start.herouuid()) {
    HeroBattleInfo& fighter = *report.add_herobattleinfo();
    fighter.set_herouuid(uuid);
    fighter.set_heroid(m_Guest.Player().FindHero(uuid).configid());
    fighter.set_harm(3000);
    fighter.set_summon(3);
  }
  // Both maps are keyed by number, so a kind of enemy that comes twice is still written once, with
  // 5, and debris found twice still counts as 1.
  for (const BattleHero& enemy : begun.monster()) {
    (*report.mutable_monsterdeath())[enemy.configid()] = 5;
    if (enemy.debrisid() > 0 && m_Random.NextDouble() < enemy.probability())
      (*report.mutable_monsterdebris())[enemy.debrisid()] = 1;
  }
  return end;
}

// Against cards of that strength, or those that the server sends.
Fighter::End Fighter::Fight(BattleStartRequest start, std::optional<double> strength) {
  // The squad is read anew for each battle, as the cards may have changed since the last one. It
  // goes into a copy of the request, so the caller's own stays as it was.
  const std::vector<int64_t> squad = m_Deck.Squad();
  start.mutable_herouuid()->Assign(squad.begin(), squad.end());
  const auto begun = m_Guest.Ask(game::StartBattleCommand, start);
  if (!begun || begun->instanceid() == 0) return End::NotPossible;
  // The mean over the enemies: strengths of 10 and 22 give 16. Without enemies the loop never
  // divides, and this stays 0. A `strength` from the caller goes before it.
  double theirs = 0;
  for (const BattleHero& enemy : begun->monster())
    theirs += StrengthOf(enemy.level(), enemy.star()) / begun->monster_size();
  const bool isWon = IsWon(start.battletype(), strength.value_or(theirs));
  constexpr double secondsOfABattle = 150;
  // The clock doesn't move by itself, so the time of the battle has to pass between its start and
  // its end. It is gone even if the server then refuses the end; in that case no reward is asked
  // for and `Ended` isn't called.
  m_Guest.Pass(secondsOfABattle);
  if (!m_Guest.Ask(game::EndBattleCommand, Report(start, *begun, isWon))) return End::NotPossible;
  m_Guest.Ask(game::AcceptRewardCommand);
  Ended();
  return isWon ? End::Won : End::Lost;
}

bool Fighter::Fight(::BattleType type, int chapter, int area, int stage) {
  BattleStartRequest start;
  start.set_battletype(type);
  start.set_chapterid(chapter);
  start.set_areaindex(area);
  start.set_stageindex(stage);
  return Fight(start) != End::NotPossible;
}

// --- Alone ---

bool Fighter::Story() {
  // After the campaign `m_Stage` equals the number of stages, so the index is held at the last
  // one, which is then fought again.
  const auto& [id, level] = m_Stages[std::min(m_Stage, m_Stages.size() - 1)];
  // The answer isn't looked at: whether the chapter can be played shows when the battle is
  // started.
  if (m_Guest.Kept<Init>().curchapterid() < id.ChapterId) {
    GetNextChapterRequest request;
    request.set_chapterid(id.ChapterId);
    m_Guest.Ask(game::GetNextChpterCommand, request);
  }
  BattleStartRequest start;
  start.set_battletype(STORY);
  start.set_chapterid(id.ChapterId);
  start.set_areaindex(id.AreaId);
  start.set_stageindex(id.StageId);
  const End end = Fight(start, level);
  // A loss keeps the stage for the next try. The check keeps `m_Stage` from going past the end
  // when the last stage is won once more.
  if (end == End::Won && !IsCampaignDone()) ++m_Stage;
  return end != End::NotPossible;
}

// Goes on until the first refusal, and does nothing before the campaign is done.
void Fighter::Sweep() {
  const game::BattleId& last = m_Stages.back().first;
  BattleSweepRequest request;
  request.set_battletype(STORY);
  request.set_chapterid(last.ChapterId);
  request.set_areaindex(last.AreaId);
  request.set_stageindex(last.StageId);
  while (IsCampaignDone() && m_Guest.Ask(game::SweepBattleCommand, request)) Ended();
}

bool Fighter::Stairs() {
  return m_Guest.Has("TOWER") && Fight(TOWER, m_Guest.Ask(game::TowerInfoCommand)->level());
}

bool Fighter::Family() {
  constexpr int opensAfterFloor = 10;
  // Reads the tower reply that is kept, without a new question. At level 10 this is still shut,
  // from 11 on it is open.
  if (!m_Guest.Has("CAMP_CHALLENGE") || m_Guest.Kept<TowerInfoResponse>().level() <= opensAfterFloor)
    return false;
  const auto today = m_Guest.Ask(game::CampInfoCommand);
  // Stops at the first camp where a battle takes place, won or lost. Camps that are closed or
  // refused are passed over.
  return std::ranges::any_of(today->campinfo(), [this](const CampInfo& camp) {
    return camp.isopen() && Fight(CAMP_CHALLENGE, camp.campid(), camp.camplevel());
  });
}

bool Fighter::LongWay() {
  return m_Guest.Has("ENDLESS") && m_Guest.Ask(game::GetEndLessInfoCommand) && Fight(ENDLESS, 1);
}

bool Fighter::Large() {
  return m_Guest.Has("BOSS") && Fight(BOSS, m_Guest.Ask(game::GetBossInfoCommand)->level());
}

bool Fighter::Rules() {
  if (!m_Guest.Has("BOSS")) return false;
  const auto today = m_Guest.Ask(game::GetFunnyInfoCommand);
  return Fight(FUNNY, today->curlevel(), today->funnyid());
}

bool Fighter::Trouble() {
  if (!m_Guest.Has("DAILY_PVE")) return false;
  const auto today = m_Guest.Ask(game::GetDailyStoryInfoCommand);
  return std::ranges::any_of(today->dailystoryinfo(), [this](const DailyStoryInfo& trouble) {
    BattleStartRequest start;
    start.set_battletype(DAILY_STORY);
    start.set_chapterid(trouble.chapterid());
    // Equal strengths make the difference 0, so he wins about 76 percent here, however good his
    // cards are.
    return Fight(start, m_Deck.Strength()) != End::NotPossible;  // it is made for his squad
  });
}

// --- With others ---

bool Fighter::Push() {
  if (!m_Guest.Has("ARENA")) return false;
  ArenaInfoRequest request;
  request.set_isreward(true);
  const auto arena = m_Guest.Ask(game::GetArenaInfoCommand, request);
  m_Guest.Ask(game::ReceiveFirstArenaLevelRewardCommand);
  BattleStartRequest start;
  start.set_battletype(ARENA);
  start.set_isupgradearena(true);
  // The battle for the next level goes first. If it isn't possible, the same request serves for a
  // usual one.
  if (m_Guest.Ask(game::ArenaUpgradeLevelCommand) && Fight(start) != End::NotPossible) return true;
  start.set_isupgradearena(false);
  constexpr int planksUp = 3;
  // From rank 10 he aims at 7, from 4 or better at 1, and from 1 at the one behind him. Ranks
  // count from 1 but the list from 0, hence the `- 1` below.
  const int own = arena->arenainfo().rank(), there = own > 1 ? std::max(own - planksUp, 1) : 2;
  start.set_stageindex(there);
  start.set_targetuid(arena->ranklist(there - 1).uid());
  return Fight(start) != End::NotPossible;
}

bool Fighter::WalkAndFight(int map) {
  using Npc = game::RougeNpcType;
  constexpr auto isFight = [](int npc) {
    return npc == Npc::Stranger || npc == Npc::Fight || npc == Npc::GuildBoss;
  };
  constexpr auto isOfUse = [isFight](int npc) {
    return isFight(npc) || npc == Npc::Blessing || npc == Npc::Box || npc == Npc::Passage;
  };
  RougeInfoRequest ask;
  ask.set_id(map);
  // The map is asked for again in each round, because skips, steps and interactions may have
  // changed it.
  while (const auto ways = m_Guest.Ask(game::GetRougeLikeInfoCommand, ask)) {
    RougeSkipRequest ahead;
    ahead.set_id(map);
    if (ways->skip() && m_Guest.Ask(game::RougeLikeSkipCommand, ahead)) continue;

    const game::MapData page(*ways);
    const game::MapCell here{ways->coordinates().x(), ways->coordinates().y()};
    const game::MapPiece* next = nullptr;  // the way on last of all
    for (const game::MapPiece& piece : page.GetAllPieces()) {
      if (!piece.Npc || !piece.CanInteraction || !isOfUse(piece.Npc->NpcType)) continue;
      const auto plan = page.TryEnterPos(here, piece.MapPos);
      if (!plan.Npc && plan.Way.empty()) continue;
      // A piece that isn't a passage replaces what was found before, so the last one within reach
      // is taken. A passage stays chosen only if nothing else can be reached, so he leaves a page
      // after using what he can.
      if (!next || piece.Npc->NpcType != Npc::Passage) next = &piece;
    }
    if (!next) return false;

    RougeActionRequest steps;
    steps.set_id(map);
    steps.set_mapid(ways->coordinates().mapid());
    if (!next->CheckAvailable(here))
      for (const game::MapCell cell : page.TryEnterPos(here, next->MapPos).Way) {
        ActionInfo& step = *steps.add_move();
        step.set_actiontype(MOVE);
        step.mutable_coordinates()->set_mapid(steps.mapid());
        step.mutable_coordinates()->set_x(cell.X);
        step.mutable_coordinates()->set_y(cell.Y);
      }
    // A fight gets no interaction step: its piece goes to the server as the stage of the battle
    // request below.
    if (!isFight(next->Npc->NpcType)) {
      ActionInfo& step = *steps.add_move();
      step.set_actiontype(INTERACTION);
      step.set_npcid(next->PieceId);
    }
    // If he needn't walk and it is a fight, there are no steps, and the battle is started without
    // this command.
    if (steps.move_size() > 0 && !m_Guest.Ask(game::RougeActionCommand, steps)) return false;
    if (!isFight(next->Npc->NpcType)) continue;
    if (Fight(ROUGE_LIKE, map, steps.mapid(), next->PieceId)) return true;
    constexpr int withCandle = 1;
    RougeBuyHpRequest candle;
    candle.set_id(map);
    candle.set_buytype(withCandle);
    // A battle that wasn't possible leads here. After buying he looks at the map again and
    // retries; a refusal ends the walk, so he doesn't go round forever.
    if (!m_Guest.Ask(game::RougeBuyHpCommand, candle)) return false;
  }
  return false;
}

bool Fighter::WaysDown() {
  return m_Guest.Has("ROUGELIKE") && WalkAndFight(game::RougeLikeDataManager::WaysDown);
}

bool Fighter::Weekend() {
  // The second map is walked only if the first gave no battle.
  return m_Guest.Has("ROUGELIKE") && (WalkAndFight(game::RougeLikeDataManager::ManyFeet) ||
                                      WalkAndFight(game::RougeLikeDataManager::BigHats));
}

bool Fighter::Kettleback() {
  return m_Guest.Has("Guild") && Fight(GUILD_BOSS, 0);
}

bool Fighter::War() {
  if (!m_Guest.Player().HasWon(std::array{2, 1, 5})) return false;
  const auto war = m_Guest.Ask(game::GetGvGInfoCommand);
  if (!war || !war->flag()) return false;
  const std::vector<int64_t> squad = m_Deck.Squad();
  SetGuildBattleFormationRequest teams;
  GuildBattleFormation& team = *teams.add_formation();
  // The team is set before the attacks, since their start requests name it by this number in place
  // of a stage.
  team.set_id(war->formation(0).id());
  team.mutable_herouuid()->Assign(squad.begin(), squad.end());
  if (!m_Guest.Ask(game::SetGuildBattleFormationCommand, teams)) return false;
  for (const game::GvGCityPrototype& city : game::GvGCityDatas) {
    GuildPvpCityInfoRequest request;
    request.set_cityid(city.Id);
    const auto reply = m_Guest.Ask(game::GetGvGCityInfoCommand, request);
    if (!reply) continue;
    // The first defender whose type isn't 0 and whose battle takes place ends the search. Cities
    // come in the order of their table.
    for (const DefenseFormation& defender : reply->cityinfo().defense())
      if (defender.type() != 0 && Fight(GuildGvg, city.Id, defender.teamid(), team.id())) return true;
  }
  return false;
}

}  // namespace simulator
