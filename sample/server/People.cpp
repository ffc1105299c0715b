#include "server/People.h"

#include <algorithm>

#include "engine/io/Files.h"
#include "engine/io/Json.h"

namespace server {

const std::vector<Person>& People() {
  static const auto people = [] {
    std::vector<Person> all;
    for (const engine::Json& row :
         engine::Json::Parse(engine::Files::Read("sample/server/people.json"))["people"])
      all.push_back({row.Long("uid"), row.Text("name"), row.Int("icon"), row.Int("frame"), row.Int("stars"),
                     row.Texts("squad")});
    return all;
  }();
  return people;
}

const Person* FindPerson(int64_t uid) {
  auto person = std::ranges::find(People(), uid, &Person::Uid);
  return person == People().end() ? nullptr : &*person;
}

}  // namespace server
