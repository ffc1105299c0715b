#include "simulator/MonthReport.h"

#include <array>
#include <cstdio>

#include "simulator/Month.h"

namespace simulator {

namespace {

// What the sample promises for a day after the campaign, to who plays ten minutes or an hour.
struct DailyAim {
  const char* Name;
  int Kind;
  std::vector<int> Goods;
  double TenMinutes, AnHour;
  // Who plays an hour wins nearly every floor, family and size for the first time in his first month: then
  // more comes of what only first victories bring.
  double FirstMonthOfHours = AnHour;
};
const std::vector<DailyAim> DailyAims = {
    {"gold", 1, {2}, 5500, 11000},
    {"diamonds", 1, {3}, 60, 115},
    {"tavern keys", 2, {4001}, 2.5, 3.5, 4.2},
    {"golden keys", 2, {4002}, 0.6, 0.7, 1.4},
    {"splinters", 2, {107, 3002, 3003, 3004, 3005, 3006}, 8, 13},
    {"experience", 6, {0}, 230, 280, 420},
    {"relic dust", 1, {1}, 90, 215},
    {"whetstones", 2, {6101}, 17, 28},
    {"chalk", 2, {6102}, 4, 9},
    {"fallen stars", 2, {6103}, 0.8, 1.5},
    {"medals", 2, {6001, 6002, 6011, 6012}, 0, 1.1},
    {"velvet", 2, {2004}, 0.7, 1.5},
    {"ferry tokens", 2, {2001}, 2.2, 2},
    {"candles", 2, {2003}, 0.5, 0.5},
    {"fish", 2, {60008}, 2.2, 2.7},
    {"arena coins", 1, {1006}, 40, 100},
    {"pebbles", 1, {1007}, 40, 100},
    {"beans", 1, {1011}, 40, 100},
    {"biscuits", 1, {1012}, 40, 100},
};

struct Flow {
  double Came = 0, Went = 0;
  std::map<std::string, double> Sources;
};

// A day, on average.
Flow FlowOf(const DailyAim& aim, const std::vector<Diary>& diaries, size_t month) {
  Flow flow;
  double days = 0;
  for (const Diary& diary : diaries) days += diary.Months[month].Days;
  for (const Diary& diary : diaries)
    for (int id : aim.Goods)
      if (auto good = diary.Months[month].Book.find({aim.Kind, id}); good != diary.Months[month].Book.end())
        for (const auto& [source, change] : good->second) {
          flow.Came += static_cast<double>(change.Came) / days;
          flow.Went += static_cast<double>(change.Went) / days;
          flow.Sources[source] += static_cast<double>(change.Came) / days;
        }
  return flow;
}

void Print(const DailyAim& aim, double wanted, double wantedAtFirst, const std::vector<Diary>& diaries) {
  std::array<Flow, Diary::MonthCount> flows;
  std::map<std::string, std::array<double, Diary::MonthCount>> sources;  // and what came from them each month
  for (size_t month = 0; month < flows.size(); ++month) {
    flows[month] = FlowOf(aim, diaries, month);
    for (const auto& [source, number] : flows[month].Sources) sources[source][month] = number;
  }
  double left = 0;
  for (const Diary& diary : diaries)
    for (int id : aim.Goods)
      if (auto good = diary.Left.find({aim.Kind, id}); good != diary.Left.end())
        left += static_cast<double>(good->second) / static_cast<double>(diaries.size());
  std::erase_if(sources, [](const auto& each) { return std::ranges::max(each.second) == 0; });
  std::vector<std::pair<std::string, std::array<double, Diary::MonthCount>>> largest(sources.begin(),
                                                                                     sources.end());
  std::ranges::stable_sort(largest, std::greater(),
                           [](const auto& each) { return std::ranges::max(each.second); });
  largest.resize(std::min<size_t>(largest.size(), 6));
  std::printf("%-12s %8.1f (%7.1f) %8.1f %8.1f (%7.1f) %8.1f %8.0f  ", aim.Name, flows[0].Came, wantedAtFirst,
              flows[1].Came, flows[2].Came, wanted, flows[2].Went, left);
  for (const auto& [source, months] : largest)
    std::printf(" %s %.1f/%.1f/%.1f", source.c_str(), months[0], months[1], months[2]);
  std::printf("\n");
}

}  // namespace

int PrintMonths(int players) {
  int allFullDays = 0;
  for (const Habit& habit : {Habit{"Ten minutes", 3}, Habit{"An hour", 17}}) {
    std::vector<Diary> diaries;
    for (int player = 1; player <= players; ++player) diaries.push_back(PlayThreeMonths(habit, player));
    std::printf(
        "\n%s a day. One player's way:\n  day  stage  level  cards  stars  floor  large  league  bag\n",
        habit.Name.c_str());
    constexpr size_t week = 7;
    for (size_t day = 0; day < diaries[0].Evenings.size(); day += week) {
      const Diary::Evening& at = diaries[0].Evenings[day];
      std::printf("%5zu  %5d  %5d  %5.1f  %5.1f  %5d  %5d  %6d  %3d\n", day + 1, at.Stage, at.PlayerLevel,
                  at.CardLevel, at.Stars, at.Floor, at.Large, at.League, at.Bag);
    }
    int dryDays = 0, fullDays = 0;
    for (const Diary& diary : diaries) {
      dryDays += diary.DryDays;
      fullDays += diary.FullDays;
    }
    allFullDays += fullDays;
    std::printf("\nOut of stamina on %d, no room for a card on %d of %zu days\n", dryDays, fullDays,
                diaries.size() * diaries[0].Evenings.size());
    std::printf(
        "\n              month 1     (aim)  month 2  month 3     (aim)    spent     left   from, by month\n");
    for (const DailyAim& aim : DailyAims)
      if (habit.Battles < 6)
        Print(aim, aim.TenMinutes, aim.TenMinutes, diaries);
      else
        Print(aim, aim.AnHour, aim.FirstMonthOfHours, diaries);
  }
  return allFullDays;
}

}  // namespace simulator
