#include "server/Inhabitant.h"

#include "engine/io/Files.h"
#include "server/Texts.h"

namespace server {

using engine::Json;

static const Json& People() {
  static const Json people = Json::Parse(engine::Files::Read("sample/server/people.json"));
  return people;
}

const std::map<int64_t, Inhabitant>& Inhabitant::All() {
  static const std::map<int64_t, Inhabitant> all = [] {
    std::map<int64_t, Inhabitant> people;
    for (const Json& row : People()["people"]) people.emplace(row.Long("aid"), Inhabitant(row));
    return people;
  }();
  return all;
}

int64_t Inhabitant::Newcomer() {
  return People().Long("newcomer");
}

int Inhabitant::DaysBetweenOats() {
  return People()["oats"].Int("everyDays");
}

int Inhabitant::OatsReward() {
  return People()["oats"].Int("rewardId");
}

const Inhabitant* Inhabitant::Find(int64_t aid) {
  auto found = All().find(aid);
  return found == All().end() ? nullptr : &found->second;
}

bool Inhabitant::IsAwake(const engine::DateTime& time) const {
  const int day = time.DayOfWeek() == 0 ? 7 : time.DayOfWeek();
  if (std::ranges::count(Row.Ints("days"), day) == 0) return false;
  for (const Json& hours : Row["awake"])
    if (time.Hour() >= hours.At(0).AsInt() && time.Hour() < hours.At(1).AsInt()) return true;
  return false;
}

std::string Inhabitant::Line(const std::string& moment, int language) const {
  const std::string name = Row.Text("name");
  // Old Pim goes by his last name.
  const std::string called = name.starts_with("Old ") ? name.substr(4) : name.substr(0, name.find(' '));
  return FindText("Person/" + called + "/" + moment, language);
}

}  // namespace server
