/*
 * Answers the requests of a player on the map: looking at it, walking, meeting npcs, fighting,
 * buying lives and skipping pages. A request names a map by number, and WaysOf turns that into the
 * kept state, refusing closed maps and first bringing lives and new maps up to date. Changes are
 * mostly gathered in a RougeActionResponse step, which game::Apply folds into that state and which
 * also tells the client what happened. Random choices are not stored but drawn again from a fixed
 * seed, so the offer shown and the one later taken must be computed from the same state.
 */
#include <numeric>
#include <random>

#include "battle.pb.h"
#include "battle/sim/RougeBuffPrototype.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/RewardPrototype.h"
#include "features/waysdown/RougeBattlePrototype.h"
#include "features/waysdown/RougeBattles.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeMapData.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "features/waysdown/RougePrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/Price.h"
#include "rouge.pb.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Guilds.h"
#include "server/Inhabitant.h"
#include "server/NewDay.h"
#include "server/Weekends.h"
#include "weekends.pb.h"

// The Ways Down: Quill's map of five pages. A new one begins on Mondays, once the last page has been turned.
// At weekends the player's guild has another one, of one page: see Weekends.h.
namespace server {

namespace {

constexpr int OwnMap = 1;  // the others belong to guilds
constexpr int LastPageReward = 30059;
constexpr int Candle = 2003;

using Ways = RougeInfoResponse;
using Npc = game::RougeNpcType;

const game::RougeDetailPrototype& EventOf(const game::RougeNpcPrototype& npc) {
  return game::RougeDetailPrototypeDatas[npc.EventId];
}

// The random source for one thing on one map: asked again, it gives the same.
std::mt19937 DiceFor(const Player& player, const Ways& ways, int thing) {
  // The things share one range of numbers: 0 orders the people, a page's id its npcs, an npc's id
  // its blessings, and negative numbers the offers after defeats. A new resetid changes all these
  // draws at once.
  std::seed_seq seed{player.Aid(), int64_t{ways.resetid()}, int64_t{thing}};
  return std::mt19937(seed);
}

// --- Pages ---

void PutThere(const game::RougeNpcPrototype& npc, const Inhabitant& person, UpdateEvent& page) {
  EventInfo& event = *page.add_event();
  event.set_npcid(npc.Id);
  // Other npcs leave here with an id alone. The uid set below is what look and Begin later find
  // the person by.
  if (npc.NpcType != Npc::Stranger) return;
  event.set_uid(person.Row.Long("uid"));
  event.set_playername(person.Row.Text("name"));
  event.set_icon(person.Row.Int("icon"));
  event.set_avatarframeid(person.Row.Int("frame"));
  event.set_towerbaseid(game::Units[person.Row.Texts("squad").front()].IntBaseUnitId);
}

// Puts all npcs on a page. Of those that take turns only some are there.
UpdateEvent FillPage(const Player& player, const Ways& ways, const game::RougePrototype& page) {
  UpdateEvent update;
  update.set_mapid(page.Id);
  // Half of them walk on the guilds' maps: whoever looks at a squad names its owner, but no map.
  std::vector<const Inhabitant*> people;
  // Even aids go to the player's own map, odd ones to the guilds' maps.
  for (const auto& [aid, person] : Inhabitant::All())
    if ((aid % 2 == 0) == (page.MapId == OwnMap)) people.push_back(&person);
  // Thing 0 does not depend on the page, so the order is the same on all pages of a map. The floor
  // then picks the place in it: floors 1 and 2 take the second and third person, and no one comes
  // twice unless there are more floors than people.
  std::ranges::shuffle(people, DiceFor(player, ways, 0));
  const Inhabitant& person = *people.at(static_cast<size_t>(page.FloorId) % people.size());

  std::map<int, std::vector<const game::RougeNpcPrototype*>> groups;
  for (const game::RougeNpcPrototype& npc : game::RougeNpcPrototypeDatas)
    if (npc.MapId == page.Id) groups[npc.NpcGroup].push_back(&npc);
  for (auto& [group, npcs] : groups) {
    // A group without an entry in this list is put on the page whole.
    auto limit =
        std::ranges::find(page.RougeNpcRandLimitParamList, group, &game::RougeNpcRandLimitParam::NpcGroup);
    if (limit != page.RougeNpcRandLimitParamList.end()) {
      std::ranges::shuffle(npcs, DiceFor(player, ways, page.Id));
      // The minimum keeps resize from growing the list with null pointers: of five npcs with a
      // limit of 2 two remain, but a single one stays single.
      npcs.resize(std::min(npcs.size(), static_cast<size_t>(limit->NpcNum)));
    }
    for (const auto* npc : npcs) PutThere(*npc, person, update);
  }
  return update;
}

// The tiles that he sees now for the first time.
void LookAround(Ways& ways, RougeActionResponse& step) {
  RougeMap& map = game::RougeMapOf(ways, ways.coordinates().mapid());
  // Unfold adds its tiles to this same list, so the old length must be taken first: what lies
  // behind it afterwards is new.
  const int before = map.showcoordinates_size();
  game::Unfold(ways.coordinates(), map);
  for (int i = before; i < map.showcoordinates_size(); ++i)
    *step.add_showcoordinates() = map.showcoordinates(i);
}

// Moves the player to the start of a page. The page's npcs go into the step, but the place is
// written to ways at once, so the caller still has to apply the step.
void GoTo(const game::RougePrototype& page, const Player& player, Ways& ways, RougeActionResponse& step) {
  *step.add_updateevent() = FillPage(player, ways, page);
  // The place must be set before LookAround, which unfolds the tiles around the coordinates in
  // ways.
  Coordinates& place = *ways.mutable_coordinates();
  place.set_mapid(page.Id);
  place.set_x(page.StartPosition.at(0));
  place.set_y(page.StartPosition.at(1));
  step.set_skip(false);
  LookAround(ways, step);
}

// --- Maps ---

int LevelOfSquad(const Init& state) {
  constexpr size_t squad = 6;
  constexpr int least = 6;
  std::vector<int> levels;
  for (const Hero& card : state.hero()) levels.push_back(card.herolevel());
  std::ranges::sort(levels, std::greater());
  levels.resize(std::min(levels.size(), squad));
  // Without heroes the division below would be by zero.
  if (levels.empty()) return least;
  return std::max(std::accumulate(levels.begin(), levels.end(), 0) / static_cast<int>(levels.size()), least);
}

int MostLives(int map) {
  return game::RougeIndexPrototypeDatas[map].Life;
}

// Where there are several, they take turns.
const game::RougePrototype& FirstPage(int map, int64_t week) {
  std::vector<const game::RougePrototype*> first = game::RougePrototypeDatas.FindAll(
      [map](const game::RougePrototype& page) { return page.MapId == map && page.FloorId == 1; });
  // With three first pages, week 100 takes the one at index 1, week 101 the one at index 2.
  return *first.at(static_cast<size_t>(week) % first.size());
}

void BeginMap(Player& player, int map, Ways& ways, int64_t week) {
  // Must be read before Clear, which sets resetid to 0. Only someone who has had an own map before
  // may skip pages on the next.
  const bool knowsTheWay = map == OwnMap && ways.resetid() != 0;
  ways.Clear();
  // Owed blessings are kept apart from ways, so Clear does not reach them; left behind, they would
  // carry over to the new map.
  player.Kept<OwedBlessings>().mutable_ofmap()->erase(map);
  // Has to be set before GoTo, since the draws for the first page are seeded with it.
  ways.set_resetid(static_cast<int>(week));
  // Taken once for the whole map: heroes that gain levels later do not make its enemies stronger.
  ways.set_level(LevelOfSquad(player.Kept<Init>()));
  ways.set_hp(MostLives(map));
  ways.set_skip(knowsTheWay);
  RougeActionResponse step;
  GoTo(FirstPage(map, week), player, ways, step);
  // GoTo has just set the step's skip to false, as is right for later pages. On the first page the
  // value from above is put back.
  step.set_skip(ways.skip());
  game::Apply(step, ways);
}

// A candle, which is a life, comes back each day. A clock that was set back takes none away.
void LightCandles(int map, Ways& ways, int64_t before, int64_t now) {
  constexpr int64_t day = 24 * Hour;
  // Counts the day boundaries passed, not spans of 24 hours: from hour 23 to hour 25 is 25 / 24 -
  // 23 / 24 = 1 day.
  const int64_t days = std::max<int64_t>(now / day - before / day, 0);
  // For someone without an earlier time, before is 0 and the days are very many. The sum is capped
  // while still 64 bits wide, so the cast cannot overflow.
  if (ways.hp() < MostLives(map))
    ways.set_hp(static_cast<int>(std::min<int64_t>(ways.hp() + days, MostLives(map))));
}

// Brings the own map up to date and returns the kept state itself, so that changes to it last.
// Calling it again right away adds no lives, because the time of the last call is remembered.
Ways& OwnWays(Player& player) {
  auto& ways = player.Kept<Ways>();
  auto& candles = player.Kept<OwnCandles>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  LightCandles(OwnMap, ways, candles.until(), now);
  candles.set_until(now);
  if (now < ways.nextresettime()) return ways;
  // Someone who is still on page three when Monday comes keeps the map, and only the deadline
  // moves on a week. If he then finishes on Wednesday, the new map begins on the following Monday.
  if (ways.resetid() == 0 || game::HasTurnedLastPage(ways)) BeginMap(player, OwnMap, ways, WeekOfMap(now));
  // Must come after BeginMap, whose Clear would wipe it.
  ways.set_nextresettime(BeginningOf(WeekOfMap(now) + 1));
  return ways;
}

Ways& WaysOfGuild(Player& player) {
  const int livesOfChief = LivesOfChief(player);
  const Weekend weekend = Weekend::Next();
  auto& kept = player.Kept<GuildWays>();
  Ways& ways = *kept.mutable_ways();
  const int64_t now = game::TimeUtils::GetTimeMS();
  LightCandles(weekend.Map(), ways, kept.candlesuntil(), now);
  kept.set_candlesuntil(now);
  // Unlike the own map, this one is replaced as soon as the weekend is another, whether it was
  // finished or not.
  if (ways.resetid() != weekend.Week) BeginMap(player, weekend.Map(), ways, weekend.Week);
  ways.set_nextresettime(weekend.End());
  // Written anew on each call, since other members strike the same chief. It comes after BeginMap,
  // which clears the state and fills the page.
  ShowChief(livesOfChief, ways);
  return ways;
}

bool IsOpen(Player& player, int map) {
  const Weekend weekend = Weekend::Next();
  return map == OwnMap || (map == weekend.Map() && weekend.IsOn() && FindGuildOf(player));
}

// The way by which requests reach a map's state. It is more than a lookup: it may add lives or
// begin a new map, so things read from ways before the call can be out of date after it.
Ways& WaysOf(Player& player, int map) {
  if (!IsOpen(player, map)) throw Refusal(Gone);
  return map == OwnMap ? OwnWays(player) : WaysOfGuild(player);
}

const Answer info(game::GetRougeLikeInfoCommand, [](Player& player, const auto& request, auto& reply) {
  reply = WaysOf(player, request.id());
});

// --- Blessings ---

// At weekends either heroes or soldiers stay at home. Some blessings need both.
bool IsForWhoStaysAtHome(const game::RougeBuffPrototype& blessing, const Ways& ways) {
  const int map = game::RougePrototypeDatas[ways.coordinates().mapid()].MapId;
  auto needs = [&blessing](game::UnitType kind) {
    return std::ranges::count(blessing.EffectUnitType, static_cast<int>(kind)) > 0;
  };
  // A blessing that lists both kinds is refused on either of these maps, one that lists neither on
  // none.
  return (map == game::RougeLikeDataManager::ManyFeet && needs(game::UnitType::Hero)) ||
         (map == game::RougeLikeDataManager::BigHats && needs(game::UnitType::Unit));
}

bool IsOfUse(const game::RougeBuffPrototype& blessing, Player& player, const Ways& ways) {
  if (IsForWhoStaysAtHome(blessing, ways)) return false;
  constexpr int once = 2, forOneHero = 4;
  // Blessings with another Overlay may be offered again while held; Bless then raises their count.
  if (blessing.Overlay == once && std::ranges::count(ways.buff(), blessing.Id, &BattleBuffInfo::buffid) > 0)
    return false;
  return blessing.BuffBelong != forOneHero ||
         std::ranges::any_of(player.Kept<Init>().hero(), [&](const Hero& card) {
           return game::Units[card.configid()].IntBaseUnitId == blessing.BuffBelongPara.at(0);
         });
}

// Every squad has heroes, soldiers and a tower; not every one has elves, healers or wings.
bool HelpsAnySquad(const game::RougeBuffPrototype* blessing) {
  constexpr int forAll = 1, forOneKind = 3;
  return blessing->BuffBelong == forAll || blessing->BuffBelong == forOneKind;
}

// Offers three blessings, one of which at least helps any squad. After a defeat (npc 0) none is of the
// highest rarity.
std::vector<int> OfferBlessings(Player& player, const Ways& ways, int npc) {
  constexpr int shares[] = {0, 60, 30, 10};  // by rarity
  constexpr size_t offered = 3;
  const int greatest = npc == 0 ? 2 : 3;
  int64_t held = 0;
  for (const BattleBuffInfo& blessing : ways.buff()) held += blessing.buffcount();
  // A defeat has no npc to seed with, so the number of blessings held stands in: -1 with none, -5
  // with four. Asking twice shows the same three, while taking one changes the next offer.
  std::mt19937 dice = DiceFor(player, ways, npc != 0 ? npc : -1 - static_cast<int>(held));

  std::vector<const game::RougeBuffPrototype*> left;
  for (const auto& row : game::RougeBuffPrototypeDatas)
    if (row.BuffRarity >= 1 && row.BuffRarity <= greatest && IsOfUse(row, player, ways)) left.push_back(&row);
  std::vector<int> chosen;
  bool hasOneForAnySquad = false;
  while (chosen.size() < offered && !left.empty()) {
    // Before the last pick, if neither of the first two helps any squad, the choice is narrowed to
    // those that do. If there are none left, the list stays as it is, for it must not become empty
    // here.
    if (chosen.size() + 1 == offered && !hasOneForAnySquad && std::ranges::any_of(left, HelpsAnySquad))
      std::erase_if(left, std::not_fn(HelpsAnySquad));
    // Walks down from the highest rarity, taking off each share. With three rarities a roll of 5
    // gives 3; 25 gives 25 - 10 = 15, then 15 - 30 < 0, so 2; 70 gives 1. After a defeat the walk
    // starts at 2, so rarity 1 gets the remaining 70 of 100.
    int dots = static_cast<int>(dice() % 100), rarity = greatest;
    while (rarity > 1 && (dots -= shares[rarity]) >= 0) --rarity;
    // Moves those of the rolled rarity to the back and returns that part of the list. When it is
    // empty, the pick is made from all that are left.
    auto ofThatKind = std::ranges::partition(left, [rarity](auto* row) { return row->BuffRarity != rarity; });
    if (ofThatKind.empty()) ofThatKind = {left.begin(), left.end()};
    auto one = ofThatKind.begin() + dice() % ofThatKind.size();
    chosen.push_back((*one)->Id);
    hasOneForAnySquad |= HelpsAnySquad(*one);
    // Erasing keeps a blessing from being offered twice. It comes last because it makes the
    // iterator invalid.
    left.erase(one);
  }
  return chosen;
}

// The client sends only an index, so the offer is drawn again to find the blessing. This must
// happen before the step is applied, as a changed set of blessings can change the offer.
void Bless(Player& player, const ActionInfo& choice, Ways& ways, RougeActionResponse& step) {
  const auto offered = OfferBlessings(player, ways, choice.npcid());
  // A negative index becomes a huge number here and is refused with the others that are too large.
  const auto index = static_cast<size_t>(choice.selectrewardindex());
  if (index >= offered.size()) throw Refusal(Gone);
  auto held = std::ranges::find(ways.buff(), offered[index], &BattleBuffInfo::buffid);
  BattleBuffInfo& blessing = *step.add_buff();
  blessing.set_buffid(offered[index]);
  // The new total, not the increase: who holds two gets a count of 3.
  blessing.set_buffcount(held == ways.buff().end() ? 1 : held->buffcount() + 1);
}

const Answer offer(game::RougeGetBuffCommand, [](Player& player, const auto& request, auto& reply) {
  const Ways& ways = WaysOf(player, request.id());
  const auto& npc = game::RougeNpcPrototypeDatas[request.npcid()];
  const bool isThere =
      request.failbuff() ? ways.failbuff() : npc.NpcType == Npc::Blessing && game::CanInteraction(ways, npc);
  // Here the answer is an empty list, not a refusal.
  if (!isThere) return;
  for (int blessing : OfferBlessings(player, ways, request.npcid())) reply.add_buffid(blessing);
});

// --- Whom one meets ---

bool IsInReach(const Ways& ways, const game::RougeNpcPrototype& npc) {
  const game::MapCell place{ways.coordinates().x(), ways.coordinates().y()};
  const game::MapData map(ways);
  // Compares addresses, so npc must be the row in the prototype table itself; a copy would not be
  // found.
  auto piece = std::ranges::find(map.GetAllPieces(), &npc, &game::MapPiece::Npc);
  return piece != map.GetAllPieces().end() && piece->CanInteraction && piece->CheckAvailable(place);
}

// Counts a finished meeting. The npc must still have its event in ways, because the new count
// starts from it. Ways itself changes only when the caller applies the step.
void BeDoneWith(const game::RougeNpcPrototype& npc, const Ways& ways, RougeActionResponse& step) {
  const game::RougeDetailPrototype& row = EventOf(npc);
  EventInfo event = *game::FindRougeEvent(ways, npc);
  event.set_count(event.count() + 1);
  UpdateEvent& update = *step.add_updateevent();
  update.set_mapid(npc.MapId);
  update.set_addscore(npc.ExtraScore);
  // With an ActLimit of 1, the first meeting raises the count from 0 to 1 and the npc goes, if
  // AfterLimit is 1. With a limit of 0, or another AfterLimit, it stays and its new count is sent.
  if (row.ActLimit > 0 && event.count() >= row.ActLimit && row.AfterLimit == 1)
    update.add_delete_(npc.Id);
  else
    *update.add_event() = event;
  step.set_skip(false);  // who has begun to walk, walks
  step.add_unlocknpcidlist(npc.Id);
  step.add_unlockeventidlist(row.Id);
}

void TurnPage(const game::RougeDetailPrototype& event, Player& player, Ways& ways,
              RougeActionResponse& step) {
  // The first entry is the id of the next page. An empty list marks the last page, where the
  // player stays.
  if (!event.ChangePosition.empty())
    return GoTo(game::RougePrototypeDatas[event.ChangePosition[0]], player, ways, step);
  // For the last one there is a frame, once.
  const int frame = game::RewardDatas[LastPageReward].RewardParams.at(0).RewardId;
  if (std::ranges::count(player.Kept<Init>().avatarframe(), frame, &AvatarFrameInfo::id) == 0)
    player.GiveReward(LastPageReward, step);
}

void Meet(Player& player, const ActionInfo& action, Ways& ways, RougeActionResponse& step) {
  const game::RougeNpcPrototype& npc = game::RougeNpcPrototypeDatas[action.npcid()];
  const game::RougeDetailPrototype& event = EventOf(npc);
  // Checked before anything is given. Npcs that are fought are refused further down, since those
  // are settled through Begin and End.
  if (!IsInReach(ways, npc)) throw Refusal(Gone);
  if (npc.NpcType == Npc::Blessing)
    Bless(player, action, ways, step);
  else if (npc.NpcType == Npc::Box || npc.NpcType == Npc::Passage)
    player.GiveRewards(event.RewardId, step);
  else
    throw Refusal(Gone);
  BeDoneWith(npc, ways, step);
  // Comes after BeDoneWith, so that the step first closes the old page's event and then brings the
  // new page.
  if (npc.NpcType == Npc::Passage) TurnPage(event, player, ways, step);
}

// Allows one step to a free neighbouring cell of the same page. It leaves skip alone, so walking
// does not cost the right to skip; the first finished meeting does.
void Walk(const Coordinates& to, Ways& ways, RougeActionResponse& step) {
  const Coordinates& from = ways.coordinates();
  const game::MapCell cell{to.x(), to.y()};
  if (to.mapid() != from.mapid() || game::Distance({from.x(), from.y()}, cell) != 1 ||
      !game::MapData(ways).IsFree(cell))
    throw Refusal(Gone);
  *ways.mutable_coordinates() = to;
  LookAround(ways, step);
}

const Answer act(game::RougeActionCommand, [](Player& player, const auto& request, auto& reply) {
  Ways& ways = WaysOf(player, request.id());
  for (const ActionInfo& action : request.move()) {
    // Each action has its own step, applied before the next one, because a walk or a meeting is
    // checked against the state the previous action left.
    RougeActionResponse step;
    // Both are carried over so that an action which does not touch them does not turn them off.
    step.set_skip(ways.skip());
    step.set_failbuff(ways.failbuff());
    if (action.actiontype() == MOVE) Walk(action.coordinates(), ways, step);
    if (action.actiontype() == INTERACTION) Meet(player, action, ways, step);
    if (action.actiontype() == FAIL_BUFF && ways.failbuff()) {
      Bless(player, action, ways, step);
      int& owed = (*player.Kept<OwedBlessings>().mutable_ofmap())[request.id()];
      // After two defeats 2 are owed: the first choice leaves 1 and failbuff stays on, the second
      // leaves 0 and turns it off.
      owed = std::max(owed - 1, 0);
      step.set_failbuff(owed > 0);
    }
    game::Apply(step, ways);
    reply.MergeFrom(step);
  }
  // The merged steps have gathered the lists. These single values are taken from ways at the end,
  // so the reply shows where all the actions together have led.
  reply.set_id(request.id());
  *reply.mutable_coordinates() = ways.coordinates();
  reply.set_skip(ways.skip());
  reply.set_failbuff(ways.failbuff());
  reply.set_hp(ways.hp());
});

// --- Fights ---

// Adds a squad at the level of that page's other enemies.
void AddSquad(const Inhabitant& person, int level, BattleStartResponse& reply) {
  for (const std::string& card : person.Row.Texts("squad"))
    AddEnemy(card, level, game::RougeStars(level), reply);
}

void AddEnemies(const std::vector<game::StoryEnemy>& enemies, BattleStartResponse& reply) {
  for (const auto& [unit, level, star] : enemies) AddEnemy(unit, level, star, reply);
}

const Inhabitant* FindPerson(int64_t uid) {
  return Inhabitant::Find(uid - Player::FirstUid);
}

// The player may stand on two maps.
const Answer look(game::RougeLikeLookPlayerCommand, [](Player& player, const auto& request, auto& reply) {
  const Inhabitant* person = FindPerson(request.uid());
  for (int map : {OwnMap, Weekend::Next().Map()}) {
    // WaysOf would throw for a closed map and so end the search.
    if (!IsOpen(player, map)) continue;
    const Ways& ways = WaysOf(player, map);
    const auto& events = game::FindRougeMap(ways, ways.coordinates().mapid()).event();
    auto event = std::ranges::find(events, request.uid(), &EventInfo::uid);
    if (!person || event == events.end()) continue;
    BattleStartResponse squad;
    // Uses the same level as Begin does, so the squad shown is the one he would fight. It is
    // filled in as monsters, which then become the heroes of the reply.
    AddSquad(*person, game::RougeLevel(EventOf(game::RougeNpcPrototypeDatas[event->npcid()]), ways.level()),
             squad);
    reply.set_aid(request.uid() - Player::FirstUid);
    reply.set_name(person->Row.Text("name"));
    *reply.mutable_hero() = squad.monster();
    return;
  }
  throw Refusal(Gone);
});

// A beaten chief is known by his missing event, which StrikeDown has deleted.
bool IsChiefDown(const game::RougeNpcPrototype& npc, const Ways& ways) {
  return npc.NpcType == Npc::GuildBoss && !game::FindRougeEvent(ways, npc);
}

// Any of them, for who tries its battle. It counts for whoever stands there.
void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const Ways& ways = WaysOf(player, request.chapterid());
  const auto& npc = game::RougeNpcPrototypeDatas[request.stageindex()];
  const std::vector<int>& chief = EventOf(npc).GuildRogueBossID;
  // A life is needed to begin, but it is not taken here; Count does that.
  if (ways.hp() < 1 || (EventOf(npc).BattleId.empty() && chief.empty()) || IsChiefDown(npc, ways))
    throw Refusal(Gone);
  *reply.mutable_battlebuff() = ways.buff();
  // The kinds of enemy are tried in order: a chief, then the person whose uid the event holds,
  // then the battle table. Events without a person have uid 0, for which FindPerson has to find no
  // one.
  if (!chief.empty())
    return AddEnemies(game::RougeEnemies(game::RougeGuildBossPrototypeDatas[chief[0]]), reply);
  const EventInfo* event = game::FindRougeEvent(ways, npc);
  if (const Inhabitant* person = event ? FindPerson(event->uid()) : nullptr)
    return AddSquad(*person, game::RougeLevel(EventOf(npc), ways.level()), reply);
  const auto& fight = game::RougeBattlePrototypeDatas[EventOf(npc).BattleId.at(0)];
  AddEnemies(game::RougeEnemies(fight, ways.level()), reply);
}

// Not once the weekend is over, he has left his guild, or a new map has begun. When others have brought the
// chief down during his fight, he has helped.
bool IsThere(Player& player, const BattleStartRequest& begun) {
  // WaysOf would throw for a closed map, while here that is simply a no.
  if (!IsOpen(player, begun.chapterid())) return false;
  const Ways& ways = WaysOf(player, begun.chapterid());
  const auto& npc = game::RougeNpcPrototypeDatas[begun.stageindex()];
  return IsInReach(ways, npc) || IsChiefDown(npc, ways);
}

// A fight takes a candle, and a victory brings it back. So it is gone, too, when the game ends in the middle.
void Count(Player& player, const BattleStartRequest& begun, int battles) {
  if (!IsThere(player, begun)) return;
  Ways& ways = WaysOf(player, begun.chapterid());
  // The clamp keeps lives from falling below zero when more battles are counted than there are
  // lives.
  ways.set_hp(std::clamp(ways.hp() - battles, 0, MostLives(begun.chapterid())));
}

// The battle ends when the player falls, so it is paid by the lives that the chief has lost, whoever has won.
// Answers whether he is beaten.
bool StrikeDown(Player& player, const game::RougeNpcPrototype& npc, const BattleEndRequest& report,
                BattleEndResponse& reply) {
  UpdateEvent& page = *reply.mutable_rougeresponse()->add_updateevent();
  page.set_mapid(npc.MapId);
  const int lives = StrikeChief(player, report.battleupdate().guildbosslevel());
  if (!WasLeft(report)) player.GiveRewards(EventOf(npc).RewardId, reply);
  // Only the blow that leaves no lives counts as a victory in End. Any other sends the lives that
  // remain and counts as a defeat, though its reward has been given.
  if (lives < 1) {
    page.add_delete_(npc.Id);
    return true;
  }
  EventInfo& event = *page.add_event();
  event.set_npcid(npc.Id);
  event.set_guildbosshp(lives);
  return false;
}

bool Beat(Player& player, const game::RougeNpcPrototype& npc, const BattleEndRequest& report, Ways& ways,
          BattleEndResponse& reply) {
  // Must come before the look at iswin, because a fight with the chief pays even when it is lost.
  if (npc.NpcType == Npc::GuildBoss) return StrikeDown(player, npc, report, reply);
  if (!report.iswin()) return false;
  player.GiveRewards(EventOf(npc).RewardId, reply);
  BeDoneWith(npc, ways, *reply.mutable_rougeresponse());
  return true;
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  Ways& ways = WaysOf(player, begun.chapterid());
  RougeActionResponse& step = *reply.mutable_rougeresponse();
  step.set_id(begun.chapterid());
  step.set_skip(ways.skip());
  step.set_failbuff(ways.failbuff());
  if (Beat(player, game::RougeNpcPrototypeDatas[begun.stageindex()], report, ways, reply)) {
    // With three lives, Count leaves 2 and a victory makes it 3 again. The cap matters when a
    // daily candle has come back during the fight.
    ways.set_hp(std::min(ways.hp() + 1, MostLives(begun.chapterid())));
  } else {
    // A defeat gives back no life but adds a blessing, which the player picks later through a
    // FAIL_BUFF action.
    ++(*player.Kept<OwedBlessings>().mutable_ofmap())[begun.chapterid()];
    step.set_failbuff(true);
  }
  step.set_hp(ways.hp());
  game::Apply(step, ways);
}

// In these functions chapterid is the map and stageindex the npc. Each looks the state up anew
// from them, as nothing about a running fight is held here.
const BattleMode fight(ROUGE_LIKE, {.Begin = &Begin, .Count = &Count, .IsReached = &IsThere, .End = &End});

// --- For candles ---

const Answer light(game::RougeBuyHpCommand, [](Player& player, const auto& request, auto& reply) {
  enum { WithCandle = 1, WithDiamonds };
  Ways& ways = WaysOf(player, request.id());
  // Refused before paying, so that no one pays for a life he cannot hold.
  if (ways.hp() >= MostLives(request.id())) throw Refusal(Gone);
  if (request.buytype() == WithCandle) {
    // Any other buytype is paid in diamonds.
    player.Pay({ItemType, Candle, 1}, reply);
  } else {
    // The price follows from the lives bought before this one, so the count is raised afterwards.
    // It is part of ways, and a new map sets it back to 0.
    player.Pay(game::Price::Rising("RougeLikeLifeDiamond", ways.hpbuycount()), reply);
    ways.set_hpbuycount(ways.hpbuycount() + 1);
  }
  ways.set_hp(ways.hp() + 1);
  reply.set_hp(ways.hp());
  reply.set_hpbuycount(ways.hpbuycount());
});

// Who skips a page gets what every player would have found there, except for the diamonds.
void TakeAlong(const game::RougePrototype& page, Player& player, RougeSkipResponse& reply) {
  for (const game::RougeNpcPrototype& npc : game::RougeNpcPrototypeDatas) {
    // An UnLockId of exactly 0 marks what waits for nothing else. Things behind a fight or another
    // meeting are not handed out.
    if (npc.MapId != page.Id || (npc.NpcType != Npc::Box && npc.NpcType != Npc::Passage) ||
        npc.UnLockId != std::vector{0})
      continue;
    for (int reward : EventOf(npc).RewardId)
      for (const game::RewardParam& part : game::RewardDatas[reward].RewardParams)
        if (part.RewardType != ResourceType || part.RewardId != Diamonds)
          player.Give({part.RewardType, part.RewardId, part.RewardNum}, reply);
  }
}

const Answer skip(game::RougeLikeSkipCommand, [](Player& player, const auto& request, auto& reply) {
  constexpr int pagesLeftOut = 2;
  Ways& ways = WaysOf(player, request.id());
  if (!ways.skip()) throw Refusal(Gone);
  player.Pay({ItemType, Candle, 1}, reply);
  // Page ids must follow one another within a map: from page 11 he gets what lies on 11 and 12 and
  // arrives on 13. GoTo turns skip off in the step, so this works once for each map.
  const int first = ways.coordinates().mapid();
  for (int page = first; page < first + pagesLeftOut; ++page)
    TakeAlong(game::RougePrototypeDatas[page], player, reply);
  RougeActionResponse step;
  GoTo(game::RougePrototypeDatas[first + pagesLeftOut], player, ways, step);
  game::Apply(step, ways);
  *reply.mutable_info() = ways;
});

}  // namespace

}  // namespace server
