/*
 * Plays many battles without a screen and prints how they end, or checks them against aims. The
 * arguments become Options, and main hands these to one mode, whose result is the exit code: 0 for
 * success. Modes that need many battles or players fork processes; each starts the game for itself
 * and writes into shared memory, at places that belong to it alone. When these processes have
 * ended, the parent averages the results and prints them. A result is known only by its place, so
 * whoever fills the memory and whoever reads it must count in the same way.
 */
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <charconv>
#include <csignal>
#include <cstdio>
#include <span>
#include <thread>

#include "battle/report/BattleRecording.h"
#include "battle/report/BattleStatisticManager.h"
#include "battle/sim/Stars.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/core/Format.h"
#include "engine/core/FunctionRef.h"
#include "engine/io/Files.h"
#include "features/developer/Simulation.h"
#include "simulator/Batch.h"
#include "simulator/Campaign.h"
#include "simulator/Challenges.h"
#include "simulator/Journey.h"
#include "simulator/MonthReport.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

namespace {

using namespace simulator;

// ReadOptions fills it from the arguments, and main then replaces a Battles of 0. The modes rely
// on that, because they divide by Battles to find out which kind a result belongs to.
struct Options {
  int Battles = 0;  // as usual
  int Jobs = static_cast<int>(std::thread::hardware_concurrency());
  std::string Stage;   // "" is all
  std::string Record;  // a folder
  bool IsCheck = false, IsJourney = false, IsSquads = false, IsChallenges = false, IsMonths = false;
  bool IsGuildBoss = false;
  std::string Config;  // of batches
  // Both go to Simulation::Read in PlayConfig. They stay 0 when not given; ReadNumber would not
  // accept a 0 from the command line.
  int Start = 0, Num = 0;
  std::string Json;    // a file for what they come to
  std::string Replay;  // a recording
  bool ShowsHelp = false;
};

// A raw string: line breaks and indentation are printed as they stand, and a closing bracket
// followed by a quotation mark would end it. Whoever adds an option must add it here and in the
// tables of ReadOptions.
constexpr const char* Help =
    R"(Plays battles without a screen, for who balances them. Paths count from the project's folder.

  tools/simulate                 the campaign, beside the aims: each stage at its own level, led by three hands. One
                                 thinks, also with a squad two levels below and above; one is slow, and half of what he
                                 does is chance; the last is the game's own Auto, which also comes back
                                 four levels later
    --stage 1-4                  only this stage
    --battles N                  of each squad on each stage; 100 if not given
    --jobs N                     so many at a time; as many as there are cores if not given
    --check                      fails when the usual squad is far from the aims; knows it soon
    --record FOLDER              keeps each battle as a recording

  tools/simulate --journey       new players on their way through the campaign, with the gold that it pays: how often
                                 each stage is tried, by each of the three hands
    --stage 2-5                  the last one; --battles says how many players

  tools/simulate --squads        how often the thinking hand wins each stage with another hero, or with another soldier
                                 in the place of one of the usual ones

  tools/simulate --months        players who come every day for three months, each on a sample server of his own:
                                 what a day brings them, beside the aims, where it comes from, and what is left.
                                 Nobody plays their battles: a rule of thumb decides; --battles says how many players,
                                 4 if not given; --check fails when a bag is full although its owner uses up
                                 whatever cards he can

  tools/simulate --challenges    the same for battles of the challenges, and how often each hand tries until it wins;
                                 --stage NAME plays those with that in their name; --check fails when one of the hands
                                 wins far more or less often than it should at the first try

  tools/simulate --guild-boss    what squads do to the guild's boss, led by the three hands, and with the best recipe for
                                 more mana

  tools/simulate --replay FILE   plays a recording: how it ends, who did what, and whether it is still the same

  tools/simulate --config FILE   armies against each other, everybody against everybody, for instance
                                 sample/simulator/duels.json; answers a table of who did what, and who won.
                                 Ctrl+C ends it early and keeps what was counted
    --json FILE                  the sums of each pairing, for other programs

  A configuration: "batched_files", the batches to play; "agg_only", whether to leave out single battles;
  "IsTowersEnabled", whether towers have their trick. In its place FILE may be a folder, with batches in its folder
  Simulations: --start 2 --num 3 leaves out the first two, and plays three. `./play --battle FILE` shows the same
  battles; for that there are "spd", how fast they are, and "dbg_mode", where nobody leads the armies. A folder has
  its speed in SimulationSettings.json, as "SpeedSetting". Here it is always as fast as the machine.
)";

// Takes the whole text or nothing: from_chars stops at the first character that does not fit, so
// "12x" leaves `end` short of the text's end and is refused. So are "+5", " 5", 0, and what is too
// large for an int.
int ReadNumber(const std::string& text, const std::string& option) {
  int number = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size() || number < 1)
    throw engine::ArgumentError(option + " needs a number above 0, not '" + text + "'.");
  return number;
}

// Looks each argument up in three tables that point into `options`, one for each type of value. A
// new option needs only a field and a row here. When an option comes twice, the later value stays.
Options ReadOptions(int count, char** arguments) {
  Options options;
  const std::map<std::string, std::string*> texts = {
      {"--stage", &options.Stage}, {"--record", &options.Record}, {"--config", &options.Config},
      {"--json", &options.Json},   {"--replay", &options.Replay},
  };
  const std::map<std::string, int*> numbers = {{"--battles", &options.Battles},
                                               {"--jobs", &options.Jobs},
                                               {"--start", &options.Start},
                                               {"--num", &options.Num}};
  const std::map<std::string, bool*> switches = {
      {"--challenges", &options.IsChallenges}, {"--check", &options.IsCheck},
      {"--months", &options.IsMonths},         {"--journey", &options.IsJourney},
      {"--squads", &options.IsSquads},         {"--help", &options.ShowsHelp},
      {"--guild-boss", &options.IsGuildBoss},
  };
  for (int i = 1; i < count; ++i) {
    std::string option = arguments[i];
    // Moves `i` on to the value, so that the loop does not take it for an option afterwards.
    // Whatever follows is taken, even if it begins with dashes.
    auto value = [&]() -> std::string {
      if (i + 1 == count) throw engine::ArgumentError(option + " needs a value after it.");
      return arguments[++i];
    };
    if (auto text = texts.find(option); text != texts.end())
      *text->second = value();
    else if (auto number = numbers.find(option); number != numbers.end())
      *number->second = ReadNumber(value(), option);
    else if (auto isOn = switches.find(option); isOn != switches.end())
      *isOn->second = true;
    else
      throw engine::ArgumentError("There is no option '" + option + "'; see --help.");
  }
  return options;
}

// Brings the game up in the process that calls it. Forked processes do so for themselves in
// PlayAtOnce; the parent calls it only in modes that need the game there, too.
void StartGame() {
  engine::Files::UseFolders(
      {engine::Files::PackageFolder(), "/tmp/bastionar-simulate", "/tmp/bastionar-simulate"});
  engine::SceneObject::Create("GameManager")->Add<game::GameManager>();
  game::MakeGameScreen();
  game::AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_gamedata", engine::Bundle::Load("sample/content/bundles/extra_gamedata"));
  game::DataTableManager::LoadConfigData();
  auto& statistics = *game::BattleStatisticManager::Instance();
  // Many thousands of battles would otherwise each leave their own report.
  statistics.IsReportingBattleStatistic = statistics.SavesEachBattle = false;
  statistics.Init();
}

// What several processes fill.
template <class Value>
Value* Shared(size_t count) {
  // Anonymous memory begins as zero bytes, and no constructor runs. Value must therefore make
  // sense when it is all zero, and must not own memory elsewhere: a pointer that a child writes
  // here means nothing to the parent. It stays mapped until the process ends.
  return static_cast<Value*>(
      mmap(nullptr, count * sizeof(Value), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
}

// Each with its number, from 0. Answers whether all came to their end.
bool PlayAtOnce(int jobs, engine::FunctionRef<void(int)> play) {
  std::fflush(nullptr);  // or each of them would write what waits here, too
  // The parent only forks here and goes on. A child plays its share and leaves the program inside
  // the loop, so that it never forks children of its own.
  for (int job = 0; job < jobs; ++job)
    if (fork() == 0) {
      StartGame();
      play(job);
      // _exit does not flush stdio, so what the child has printed would be lost without this.
      std::fflush(nullptr);
      _exit(0);
    }
  bool hasFailed = false;
  // wait returns -1 once no child is left, which ends the loop. An exception in a child unwinds to
  // main, which returns 1; that, or an end by a signal, gives a status other than 0.
  for (int status; wait(&status) > 0;) hasFailed |= status != 0;
  return !hasFailed;
}

// Battles of some kinds, so many of each, shared out among the processes.
class Outcomes {
 public:
  Outcomes(size_t kinds, const Options& options)
      : m_Kinds(kinds), m_Battles(options.Battles), m_Jobs(options.Jobs) {
    // One row for each kind, with its battles side by side. It has to be mapped before Play forks,
    // or the children would not share it with the parent.
    m_All = Shared<Outcome>(kinds * m_Battles);
  }
  // Calls `fight` with the kind, and with the number of the battle, from 1.
  bool Play(engine::FunctionRef<Outcome(size_t, int)> fight) {
    return PlayAtOnce(m_Jobs, [&](int job) {
      // Each process takes every m_Jobs-th place, beginning with its own number, so no two write
      // to the same one and no lock is needed. With 100 battles of each kind, place 205 is kind 2,
      // battle 6.
      for (size_t i = job; i < m_Kinds * m_Battles; i += m_Jobs)
        m_All[i] = fight(i / m_Battles, static_cast<int>(i % m_Battles) + 1);
    });
  }
  // Makes sense only after Play has returned: until then the places are still being filled.
  std::span<const Outcome> Of(size_t kind) const { return {m_All + kind * m_Battles, m_Battles}; }

 private:
  size_t m_Kinds, m_Battles, m_Jobs;
  Outcome* m_All;
};

// Leaves out what is below 0.
template <class Each, class Value>
double Mean(std::span<const Each> all, Value value) {
  // A value below 0 counts neither in the sum nor in the number: 50, 70 and -1 give 60, not 39.7.
  // Callers return -1 for battles that have nothing to say. If nothing counts, the answer is 0.
  double sum = 0, counted = 0;
  for (const Each& each : all)
    if (auto number = value(each); number >= 0) {
      sum += number;
      ++counted;
    }
  return counted > 0 ? sum / counted : 0;
}

// In percent: each battle counts as 100 or 0, so three won of four give 75.
double Wins(std::span<const Outcome> outcomes) {
  return Mean(outcomes, [](const Outcome& end) { return end.IsWon * 100.0; });
}

// Those of a stage or a challenge, beside the aims. The columns behind tell of the usual squad.
void PrintWins(const Outcomes& outcomes, size_t index, const std::array<int, Contenders.size()>& aims) {
  for (size_t i = 0; i < Contenders.size(); ++i)
    std::printf("  %3.0f (%3d)", Wins(outcomes.Of(index * Contenders.size() + i)), aims[i]);
}
// The place of the usual squad in Contenders. It has to move along when their order changes, and
// so do the headings below.
constexpr size_t Usual = 1;
constexpr const char* WinsTitle = "    starter       usual      strong        slow        auto  auto later";

// Of all damage, in percent.
double ShareOf(size_t card, std::span<const Outcome> outcomes) {
  return Mean(outcomes, [card](const Outcome& end) { return end.Shares[card] * 100.0; });
}

// The tower's share is the last one in Shares; the cards come before it, by place.
double ShareOfTower(std::span<const Outcome> outcomes) {
  return Mean(outcomes, [](const Outcome& end) { return end.Shares.back() * 100.0; });
}

// "47 quill_01", of the squad's cards by place.
std::string LargestShare(std::span<const Outcome> outcomes, const std::vector<std::string>& cards) {
  // The names must be in the order of Shares, and there must be at least one, since cards[best] is
  // read in any case. Of equal shares the first one stays.
  size_t best = 0;
  for (size_t card = 0; card < cards.size(); ++card)
    if (ShareOf(card, outcomes) > ShareOf(best, outcomes)) best = card;
  return engine::Format("{0:0} {1}", ShareOf(best, outcomes), cards[best]);
}

// One line of the campaign's table. `index` is the stage's place in the list that was played, from
// which the places of its outcomes follow.
void Print(const StageAims& stage, size_t index, const Outcomes& outcomes) {
  std::printf("%-7s", stage.Stage.c_str());
  PrintWins(outcomes, index, stage.Wins);
  const std::span usual = outcomes.Of(index * Contenders.size() + Usual);
  // What is left of the tower, and how often it stays whole, are counted over won battles only;
  // lost ones give -1, which Mean leaves out. A battle without a decision counts as having one, so
  // nothing is divided by 0: 60 seconds with 15 decisions make 4.0, with none 60.
  std::printf(
      "   %4.0f (%3d)   %4.0f (%3d)   %3.0f   %4.1f (%.1f)   %4.1f   %4.0f     %3.0f   %s\n",
      Mean(usual, [](const Outcome& end) { return end.Seconds; }), stage.Seconds,
      Mean(usual, [](const Outcome& end) { return end.IsWon ? end.TowerLeft * 100 : -1; }), stage.TowerLeft,
      Mean(usual,
           [](const Outcome& end) { return end.IsWon ? 100.0 * (end.TowerLeft >= game::UnharmedLife) : -1; }),
      Mean(usual, [](const Outcome& end) { return end.Seconds / std::max(end.Decisions, 1); }),
      stage.Decision, Mean(usual, [](const Outcome& end) { return end.Turns; }),
      Mean(usual, [](const Outcome& end) { return end.Standstill; }), ShareOfTower(usual),
      LargestShare(usual, ByPlace(stage.Squad.Units, stage.Squad.HeroUnit, stage.Squad.TowerUnit)).c_str());
}

// Takes a copy, because nth_element changes the order. Of an even number it answers the upper of
// the two in the middle: 4, 1, 3, 2 give 3. Without values it is 0.
double Median(std::vector<float> values) {
  if (values.empty()) return 0;
  const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
  std::ranges::nth_element(values, middle);
  return *middle;
}

constexpr const char* DefeatsTitle =
    "\nDefeats of the usual squad: how many; when, at the earliest and in the middle; seconds in which its "
    "tower fell, and lost the last half of its life\n";

// How the usual squad loses, led by each hand.
void PrintDefeats(const std::string& battle, size_t index, const Outcomes& outcomes) {
  std::printf("%-24s", battle.c_str());
  for (size_t i = 0; i < Contenders.size(); ++i) {
    // Leaves the contenders at the usual level, which are told apart by the hand that leads them.
    if (Contenders[i].LevelsAbove != 0) continue;
    std::vector<float> seconds, sieges, collapses;
    for (const Outcome& end : outcomes.Of(index * Contenders.size() + i))
      if (!end.IsWon && end.IsDecided) {
        // Only battles that were lost and decided get here, so the number printed can be smaller
        // than that of all battles not won.
        seconds.push_back(end.Seconds);
        sieges.push_back(end.Siege);
        collapses.push_back(end.Collapse);
      }
    // Without a defeat there is no smallest value, and std::ranges::min must not be called on an
    // empty range; Median looks after that itself.
    std::printf("   %-5s %3zu: %3.0f  %3.0f  %3.0f  %3.0f", Contenders[i].Name, seconds.size(),
                seconds.empty() ? 0 : std::ranges::min(seconds), Median(seconds), Median(sieges),
                Median(collapses));
  }
  std::printf("\n");
}

// Whether the usual squad, led by each hand, wins about as often as it should. The same battles always end
// the same way: only a change of rules or rows can fail here.
bool WinsAsItShould(const std::string& name, const std::array<int, Contenders.size()>& aims, size_t index,
                    const Outcomes& outcomes) {
  // In points, not as a factor, and the same both ways: an aim of 60 accepts 35 to 85.
  constexpr double margin = 25;
  bool isSound = true;
  for (size_t i = 0; i < Contenders.size(); ++i) {
    const double wins = Wins(outcomes.Of(index * Contenders.size() + i));
    // Squads of another level are passed over before their wins count: the quick checks do not
    // fight their battles, so their outcomes say nothing.
    if (Contenders[i].LevelsAbove != 0 || std::abs(wins - aims[i]) <= margin) continue;
    std::printf("%s: %s %.0f; the aim is %d\n", name.c_str(), Contenders[i].Name, wins, aims[i]);
    isSound = false;
  }
  return isSound;
}

// Goes through all the expectations even after one has failed, so that a single run names
// everything that is off.
bool IsSound(const StageAims& stage, size_t index, const Outcomes& outcomes) {
  bool isSound = WinsAsItShould(stage.Stage, stage.Wins, index, outcomes);
  // Prints only what fails, and remembers it: once isSound is false, a later success does not
  // bring it back.
  auto expect = [&](bool isTrue, const char* what, double value, double aim) {
    if (!isTrue) std::printf("%s: %s %.0f; the aim is %.0f\n", stage.Stage.c_str(), what, value, aim);
    isSound &= isTrue;
  };
  // A factor, unlike the margin of the wins: an aim of 60 seconds accepts 48 to 75.
  constexpr double margin = 1.25;
  const std::span usual = outcomes.Of(index * Contenders.size() + Usual);
  const double seconds = Mean(usual, [](const Outcome& end) { return end.Seconds; });
  expect(seconds <= stage.Seconds * margin && seconds >= stage.Seconds / margin, "seconds", seconds,
         stage.Seconds);
  const double still = Mean(usual, [](const Outcome& end) { return end.Standstill; });
  // Has an upper end only: a line that stands still for less time than the aim is no failure.
  expect(still <= stage.Standstill * margin, "seconds of standing still", still, stage.Standstill);
  const double decisions = Mean(usual, [](const Outcome& end) { return end.Decisions; });
  // In percent of all damage. With the margin, the tower may do up to 50.
  constexpr double mostOfTower = 40;
  const double tower = ShareOfTower(usual);
  expect(tower <= mostOfTower * margin, "% of the damage by the tower", tower, mostOfTower);
  // A lower end that is the same for each stage. The aim that is printed beside it comes from the
  // stage: 60 seconds with 4 seconds a decision make 15.
  expect(decisions > 5, "decisions", decisions, stage.Seconds / stage.Decision);
  return isSound;
}

std::vector<StageAims> StagesOf(const Options& options) {
  std::vector<StageAims> stages = ReadAims();
  // Compares the beginning of the name, so "1-" keeps each stage whose name starts with that. If
  // none is left, the error comes before any process is forked.
  if (!options.Stage.empty())
    std::erase_if(stages, [&](const StageAims& stage) { return !stage.Stage.starts_with(options.Stage); });
  if (stages.empty()) throw engine::ArgumentError("There is no stage " + options.Stage + ".");
  return stages;
}

// The quick check of all stages: with squads of the usual strength only.
int CheckCampaign(const Options& options) {
  const std::vector<StageAims> stages = StagesOf(options);
  Outcomes outcomes(stages.size() * Contenders.size(), options);
  // `kind` counts the contenders of the first stage, then those of the second: with six
  // contenders, 8 is the third contender of the second stage. IsSound finds its outcomes by the
  // same rule.
  bool hasFailed = !outcomes.Play([&](size_t kind, int battle) {
    const StageAims& stage = stages[kind / Contenders.size()];
    const auto& [name, hand, levelsAbove] = Contenders[kind % Contenders.size()];
    if (levelsAbove != 0) return Outcome();
    return Fight(stage.Battle, SquadAt(stage, 0), hand, battle);
  });
  // |= evaluates its right side even when something has failed already, so each stage gets to
  // print what is wrong with it.
  for (size_t stage = 0; stage < stages.size(); ++stage)
    hasFailed |= !IsSound(stages[stage], stage, outcomes);
  return hasFailed;
}

int PlayCampaign(const Options& options) {
  const std::vector<StageAims> stages = StagesOf(options);
  Outcomes outcomes(stages.size() * Contenders.size(), options);
  const bool areAllBack = outcomes.Play([&](size_t kind, int battle) {
    const StageAims& stage = stages[kind / Contenders.size()];
    const auto& [name, hand, levelsAbove] = Contenders[kind % Contenders.size()];
    // Stage, contender and battle together keep the names apart, since several processes write
    // into the same folder: FOLDER/1-4-NAME-7.json. An empty name goes to Fight when no recording
    // is asked for.
    const std::string file = options.Record.empty() ? ""
                                                    : engine::Format("{0}/{1}-{2}-{3}.json", options.Record,
                                                                     stage.Stage, name, battle);
    return Fight(stage.Battle, SquadAt(stage, levelsAbove), hand, battle, 0, file);
  });
  std::printf(
      "Wins of %d in %%, and the aims. The columns behind tell of the usual squad.\n"
      "       %s       seconds  tower left %%  whole %%  s a decision  turns  still s  tower %%  most damage "
      "%%\n",
      options.Battles, WinsTitle);
  for (size_t stage = 0; stage < stages.size(); ++stage) Print(stages[stage], stage, outcomes);
  std::printf("%s", DefeatsTitle);
  for (size_t stage = 0; stage < stages.size(); ++stage) PrintDefeats(stages[stage].Stage, stage, outcomes);
  // Wins far from the aims do not matter to the exit code here, only a process that did not come
  // to its end. Judging is left to CheckCampaign.
  return !areAllBack;
}

// --- Squads ---

// Who has joined by then, without towers.
std::vector<const game::UnitPrototype*> CardsBefore(const StageAims& stage) {
  std::vector<const game::UnitPrototype*> cards;
  // May come back empty; then no card is left out for being unlocked too late.
  const auto place = PlaceOf(stage.Battle);
  for (const game::UnitPrototype& card : game::Units) {
    if (!card.IsCollectable || !card.BaseUnit.empty() || card.UnitType == game::UnitType::Tower) continue;
    // Vectors are compared number by number, so 1, 2, 5 comes before 1, 3, 1. The comparison is
    // strict: a card that this very stage unlocks is not there yet when the stage is played.
    if (!place || card.UnlockStage.empty() ||
        card.UnlockStage < std::vector{place->ChapterId, place->AreaId, place->StageId})
      cards.push_back(&card);
  }
  return cards;
}

// The usual squad with that card in it. Where a hero heals, somebody who lasts takes the healer's place.
game::ArmyPrototype With(const game::UnitPrototype& card,
                         const std::vector<const game::UnitPrototype*>& cards, game::ArmyPrototype squad,
                         int number) {
  auto isIn = [&squad](const std::string& id) { return std::ranges::count(squad.Units, id) > 0; };
  if (card.UnitType != game::UnitType::Hero) {
    // The battle's number picks the place, so the new soldier stands in for each of the usual ones
    // in turn: with four of them, battles 1 to 4 replace places 1, 2, 3 and 0. If he is in the
    // squad already, it stays as it is.
    if (!isIn(card.Id)) squad.Units[static_cast<size_t>(number) % squad.Units.size()] = card.Id;
    return squad;
  }
  squad.HeroUnit = card.Id;
  if (card.DamageType != game::DamageType::heal) return squad;
  // Looks for the soldier with the most life who is not in the squad yet; of equals, the first one
  // stays.
  const game::UnitPrototype* toughest = nullptr;
  for (const game::UnitPrototype* other : cards)
    if (other->UnitType == game::UnitType::Unit && !isIn(other->Id) &&
        (!toughest || other->BaseLife > toughest->BaseLife))
      toughest = other;
  // With nobody to take over, `toughest` is null and the healer keeps his place.
  for (std::string& soldier : squad.Units)
    if (toughest && game::Units[soldier].DamageType == game::DamageType::heal) soldier = toughest->Id;
  return squad;
}

int PlaySquads(const Options& options) {
  const std::vector<StageAims> stages = StagesOf(options);
  // Places kept for each stage, used or not, because their number must be known before the
  // processes start. It must not be smaller than what CardsBefore gives for a stage, since the
  // table below reads a place for each card.
  constexpr size_t mostCards = 24;
  Outcomes outcomes(stages.size() * mostCards, options);
  const bool areAllBack = outcomes.Play([&](size_t kind, int battle) {
    const StageAims& stage = stages[kind / mostCards];
    // The parent makes this list again for the table. Both must come out in the same order,
    // because a card is known only by its place in it.
    const auto cards = CardsBefore(stage);
    if (kind % mostCards >= cards.size()) return Outcome();
    return Fight(stage.Battle, With(*cards[kind % mostCards], cards, SquadAt(stage, 0), battle),
                 Hand::Thinking, battle);
  });
  // So far only the children had started the game; now the parent needs the cards, too, for the
  // names in the table.
  StartGame();
  std::printf("Wins of %d in %% by the thinking hand, with each hero and each soldier\n", options.Battles);
  for (size_t stage = 0; stage < stages.size(); ++stage) {
    std::printf("%-7s", stages[stage].Stage.c_str());
    // The name is cut at the first underscore, "quill_01" to "quill"; one without an underscore is
    // printed whole.
    for (size_t i = 0; const game::UnitPrototype* card : CardsBefore(stages[stage]))
      std::printf("  %s %.0f", card->Id.substr(0, card->Id.find('_')).c_str(),
                  Wins(outcomes.Of(stage * mostCards + i++)));
    std::printf("\n");
  }
  return !areAllBack;
}

// --- Further tries ---

constexpr std::array Hands = {Hand::Thinking, Hand::Slow, Hand::Auto};
// In the order of Hands. Each heading stands above the six numbers that Print writes for one hand.
constexpr const char* HandsTitle =
    "                       thinking                           slow                               auto\n";

// Percentages are of all players, so the three do not reach 100 when somebody needs a fourth try
// or does not win. Four winners with 1, 1, 2 and 5 tries give 50, 25 and 0, on average 2.25 tries,
// and 5 at most.
void Print(const Visit* visits, int players) {
  int first = 0, second = 0, third = 0, sum = 0, most = 0;
  float level = 0;
  for (const Visit& visit : std::span(visits, static_cast<size_t>(players))) {
    first += visit.Last.IsWon && visit.Tries == 1;
    second += visit.Last.IsWon && visit.Tries == 2;
    third += visit.Last.IsWon && visit.Tries == 3;
    sum += visit.Tries;
    most = std::max(most, visit.Tries);
    level += visit.Level;
  }
  const float all = static_cast<float>(players);
  std::printf("   %4.1f   %3.0f %3.0f %3.0f   %4.1f %3d", level / all, 100 * first / all, 100 * second / all,
              100 * third / all, sum / all, most);
}

// --- Challenges ---

bool PrintTries(const std::vector<ChallengeAims>& challenges, const Options& options) {
  // Here Battles says how many players there are. The visits are laid out by challenge, then hand,
  // then player.
  const size_t players = options.Battles, all = challenges.size() * Hands.size() * players;
  auto* visits = Shared<Visit>(all);
  const bool areAllBack = PlayAtOnce(options.Jobs, [&](int job) {
    // Shared out as in Outcomes::Play. With 100 players and three hands, 542 is the second
    // challenge, the third hand, and player 43.
    for (size_t i = job; i < all; i += options.Jobs)
      visits[i] = Insist(challenges[i / players / Hands.size()], Hands[i / players % Hands.size()],
                         i % players + 1);
  });
  std::printf(
      "\nWho tries until he wins: the squad's level, how many did so in %% at the first, second and third try, "
      "and how often they tried: on average, and at most.\n%s",
      HandsTitle);
  for (size_t i = 0; i < challenges.size(); ++i) {
    std::printf("%-24s", challenges[i].Name.c_str());
    for (size_t hand = 0; hand < Hands.size(); ++hand)
      Print(visits + (i * Hands.size() + hand) * players, options.Battles);
    std::printf("\n");
  }
  return areAllBack;
}

int PlayChallenges(const Options& options) {
  std::vector<ChallengeAims> challenges = ReadChallenges("challenges.json");
  // Unlike the stages of the campaign, a challenge is kept when the text stands anywhere in its
  // name.
  std::erase_if(challenges, [&options](const ChallengeAims& challenge) {
    return challenge.Name.find(options.Stage) == std::string::npos;
  });
  Outcomes outcomes(challenges.size() * Contenders.size(), options);
  const bool areAllBack = outcomes.Play([&](size_t kind, int battle) {
    const auto& [name, hand, levelsAbove] = Contenders[kind % Contenders.size()];
    // WinsAsItShould does not look at the other levels, so a check saves the time for them.
    if (options.IsCheck && levelsAbove != 0) return Outcome();
    return Fight(challenges[kind / Contenders.size()], levelsAbove, hand, battle);
  });
  if (options.IsCheck) {
    // Begins with whether all processes came to their end: outcomes that were never written must
    // not pass for a sound result.
    bool isSound = areAllBack;
    for (size_t i = 0; i < challenges.size(); ++i)
      isSound &= WinsAsItShould(challenges[i].Name, challenges[i].Wins, i, outcomes);
    return !isSound;
  }
  // The check above is done without the game in this process; only the tables from here on have it
  // started.
  StartGame();
  std::printf(
      "Wins of %d in %%, and the aims, of squads for whom it is meant. The columns behind tell of the usual "
      "one.\n"
      "                            level, stars%s       seconds   got across   still s  most damage %%\n",
      options.Battles, WinsTitle);
  for (size_t i = 0; i < challenges.size(); ++i) {
    const ChallengeAims& aims = challenges[i];
    const std::vector<int> squad = SquadFor(aims);
    std::printf("%-27s  %6d %d  ", aims.Name.c_str(), squad[0], squad[1]);
    PrintWins(outcomes, i, aims.Wins);
    const std::span usual = outcomes.Of(i * Contenders.size() + Usual);
    std::printf("   %4.0f (%3d)   %5.1f   %4.0f   %s\n",
                Mean(usual, [](const Outcome& end) { return end.Seconds; }), aims.Seconds,
                Mean(usual, [](const Outcome& end) { return end.Across; }),
                Mean(usual, [](const Outcome& end) { return end.Standstill; }),
                LargestShare(usual, ByPlace(aims.Soldiers, aims.Hero, aims.Tower)).c_str());
  }
  std::printf("%s", DefeatsTitle);
  for (size_t i = 0; i < challenges.size(); ++i) PrintDefeats(challenges[i].Name, i, outcomes);
  // PrintTries stands first because && would skip it, and with it its whole table, if an earlier
  // process had failed.
  return !(PrintTries(challenges, options) && areAllBack);
}

// --- The guild's boss ---

int PlayGuildBoss(const Options& options) {
  // A column of the table. The hand's type is written with its namespace because the member has
  // the same name.
  struct Fighter {
    const char* Name;
    simulator::Hand Hand;
    int Ladle;  // level of the recipe for more mana
  };
  // The first two differ in nothing but the recipe's level, so the distance between their columns
  // is what the recipe brings.
  constexpr std::array<Fighter, 4> fighters = {{{"thinking", Hand::Thinking, 0},
                                                {"with ladle", Hand::Thinking, 10},
                                                {"slow", Hand::Slow, 0},
                                                {"auto", Hand::Auto, 0}}};
  const std::vector<ChallengeAims> squads = ReadChallenges("guildboss.json");
  Outcomes outcomes(squads.size() * fighters.size(), options);
  const bool areAllBack = outcomes.Play([&](size_t kind, int battle) {
    constexpr int ladle = 1;  // row of the recipe
    const Fighter& fighter = fighters[kind % fighters.size()];
    // Made anew for each battle. Fighters without the recipe carry its row too, at level 0.
    game::ArmySupport support;
    support.GuildTechs = {{ladle, fighter.Ladle}};
    return Fight(squads[kind / fighters.size()], 0, fighter.Hand, battle, support);
  });
  std::printf(
      "Points in a battle against the guild's boss, with the seconds that it took and the mana left.\n%-22s",
      "");
  for (const Fighter& fighter : fighters) std::printf("  %22s", fighter.Name);
  std::printf("\n");
  for (size_t squad = 0; squad < squads.size(); ++squad) {
    std::printf("%-22s", squads[squad].Name.c_str());
    for (size_t fighter = 0; fighter < fighters.size(); ++fighter) {
      const std::span ends = outcomes.Of(squad * fighters.size() + fighter);
      // A hundred of damage make one point: 12300 are printed as 123.
      std::printf("  %6.0f  %4.0f s  %4.0f m",
                  Mean(ends, [](const Outcome& end) { return end.BossDamage / 100; }),
                  Mean(ends, [](const Outcome& end) { return end.Seconds; }),
                  Mean(ends, [](const Outcome& end) { return end.Mana; }));
    }
    std::printf("\n");
  }
  return !areAllBack;
}

// --- New players ---

int PlayJourneys(const Options& options) {
  std::vector<StageAims> stages = ReadAims();
  // Cuts off what comes after the last stage but keeps those before it, since a player has to get
  // through them first. The name must match in full; if it is not found, all stages stay.
  if (auto last = std::ranges::find(stages, options.Stage, &StageAims::Stage); last != stages.end())
    stages.erase(last + 1, stages.end());
  const int players = options.Battles;
  // By stage, then hand, then player, so that `of` answers where a block of `players` visits
  // begins, which Print takes as it is.
  auto* visits = Shared<Visit>(stages.size() * Hands.size() * players);
  auto of = [&](size_t stage, size_t hand) { return visits + (stage * Hands.size() + hand) * players; };
  bool areAllBack = PlayAtOnce(options.Jobs, [&](int job) {
    // Whole players are shared out, not single stages, because Travel answers a player's whole way
    // at once. Each of the three hands travels with the same number.
    for (int player = job; player < players; player += options.Jobs)
      for (size_t hand = 0; hand < Hands.size(); ++hand) {
        const std::vector<Visit> journey = Travel(stages, Hands[hand], player + 1);
        for (size_t stage = 0; stage < stages.size(); ++stage) of(stage, hand)[player] = journey[stage];
      }
  });
  std::printf(
      "%d players: the level of their squads when they won, how many did so in %% at the first, second and "
      "third "
      "try, and how often they tried: on average, and at most. Behind them, how long the thinking hand's "
      "last battle took, how long its line stood still, and how much of the damage was the tower's.\n%s",
      players, HandsTitle);
  for (size_t stage = 0; stage < stages.size(); ++stage) {
    // Leaves out a stage that the first player never tried with the thinking hand.
    if (of(stage, 0)->Tries == 0) continue;
    std::printf("%s %-15s", stages[stage].Stage.c_str(), stages[stage].Battle.c_str());
    for (size_t hand = 0; hand < Hands.size(); ++hand) Print(of(stage, hand), players);
    // Block 0 is the thinking hand's, as long as it comes first in Hands.
    const std::span<const Visit> thinking(of(stage, 0), static_cast<size_t>(players));
    std::printf("   %4.0f s %3.0f s %3.0f %%\n",
                Mean(thinking, [](const Visit& visit) { return visit.Last.Seconds; }),
                Mean(thinking, [](const Visit& visit) { return visit.Last.Standstill; }),
                Mean(thinking, [](const Visit& visit) { return visit.Last.Shares.back() * 100.0; }));
  }
  return !areAllBack;
}

// Runs in this process alone, without PlayAtOnce. Days with a full bag fail it only together with
// --check; otherwise they are merely told.
int PlayMonths(const Options& options) {
  StartGame();
  const int fullDays = PrintMonths(options.Battles);
  return options.IsCheck && fullDays > 0;
}

// Everything happens in this process: --jobs and --battles change nothing here, as the
// configuration says what is played.
int PlayConfig(const Options& options) {
  StartGame();
  // Instead of ending the program, Ctrl+C now asks PlayBatches to stop, so that it returns and the
  // lines below still write the sums and name the table.
  std::signal(SIGINT, [](int) { StopBatches(); });
  engine::Json sums = PlayBatches(game::Simulation::Read(options.Config, options.Start, options.Num));
  if (!options.Json.empty()) engine::Files::Write(options.Json, sums.WriteIndented());
  std::printf("%s\n", game::BattleStatisticManager::Instance()->CurrentCsvPath.c_str());
  return 0;
}

// Fails when it has come to another end than when it was recorded.
int PlayRecording(const Options& options) {
  StartGame();
  auto& statistics = *game::BattleStatisticManager::Instance();
  statistics.Init();
  auto recorded = game::BattleRecording::Read(engine::Files::Read(options.Replay));
  // How the battle ends now is kept as text, to be compared with the State that was stored in the
  // recording.
  const std::string state = recorded.Play().State;
  const game::BattleInstance& battle = *game::StageManager::FindBattle();
  // Whether it is still running is asked first, because Win says nothing about a battle without an
  // end.
  std::printf("%s%s\n%s after %.1f seconds; %s\n", game::BattleReport::CsvHeader(),
              statistics.CurrentReport.ToCsv("Battle").c_str(),
              battle.IsRunning ? "undecided"
              : battle.Win     ? "won"
                               : "lost",
              battle.GameDuration(),
              state == recorded.State ? "the same as recorded" : "NOT as it was recorded");
  return state != recorded.State;
}

}  // namespace

int main(int count, char** arguments) {
  try {
    Options options = ReadOptions(count, arguments);
    // 0 can only mean that --battles was not given, as ReadNumber refuses it. It is settled here,
    // before any mode divides by it.
    if (options.Battles == 0) options.Battles = options.IsMonths ? 4 : 100;
    // Comes after all arguments have been read, so an unknown option is an error even beside
    // --help.
    if (options.ShowsHelp) {
      std::fputs(Help, stdout);
      return 0;
    }
    // The first that applies is played, and the rest is ignored. --check has to come after
    // --challenges and --months, which read it themselves; on its own it checks the campaign.
    if (!options.Replay.empty()) return PlayRecording(options);
    if (options.IsJourney) return PlayJourneys(options);
    if (options.IsSquads) return PlaySquads(options);
    if (options.IsGuildBoss) return PlayGuildBoss(options);
    if (options.IsChallenges) return PlayChallenges(options);
    if (options.IsMonths) return PlayMonths(options);
    if (options.IsCheck) return CheckCampaign(options);
    return options.Config.empty() ? PlayCampaign(options) : PlayConfig(options);
  } catch (const std::exception& failure) {
    // Forked children end up here as well when something throws in them; the 1 that they return is
    // how PlayAtOnce learns of it.
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
