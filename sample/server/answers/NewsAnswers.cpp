/*
 * Now and then, at a visit, sends the player a made-up notice about somebody's doings. The kept
 * newsat holds the earliest time for the next one; once it has come, a kind of notice is drawn and
 * filled with a name and, for some kinds, an id and a number.
 */
#include "battle/sim/UnitPrototype.h"
#include "company.pb.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "foundation/TimeUtils.h"
#include "gameNotice.pb.h"
#include "model/EquipPrototype.h"
#include "server/Players.h"
#include "server/Texts.h"
#include "server/View.h"
#include "server/Visit.h"

namespace server {

namespace {

using engine::Random;

// Mostly of people whom one knows, while they are awake.
std::string NameOfSomebody(Player& listener) {
  std::vector<Player*> awake;
  for (Player* one : listener.Everybody.All())
    if (one->Person && one->IsOnline()) awake.push_back(one);
  constexpr float strangers = 0.33f;
  // With nobody awake, or for a draw up to 0.33, a robot lends its name, which is looked up in the
  // listener's language.
  if (!awake.empty() && Random::Shared().NextFloat() > strangers)
    return Random::Shared().Pick(awake)->Kept<Init>().name();
  const int robot = Random::Shared().Next(game::ArenaRobotDatas.Size());
  return FindText(game::ArenaRobotDatas.At(robot).RobotName, listener.Language);
}

std::string SomeHero() {
  return Random::Shared()
      .Pick(game::Units.FindAll([](const auto& unit) { return unit.UnitType == game::UnitType::Hero; }))
      ->Id;
}

std::string Between(int least, int most) {
  // Next leaves out its upper end, hence the 1: Between(2, 4) gives 2, 3 or 4.
  return engine::ToText(Random::Shared().Next(least, most + 1));
}

// What the town crier has seen.
const Visit news([](Player& player, int64_t) {
  constexpr int64_t tenMinutes = 600'000;
  const int64_t now = game::TimeUtils::GetTimeMS();
  int64_t next = player.Kept<Company>().newsat();
  if (now < next) return;
  // Set ahead of the return below, so that a first visit starts the clock too. The next notice is
  // due 10 to 20 minutes from now.
  player.Kept<Company>().set_newsat(now + tenMinutes + Random::Shared().Next(tenMinutes));
  if (next == 0) return;  // who has just arrived has enough to look at

  enum Notice { FoundHero = 1, SharpenedGear = 2, DriestPlank = 3, LastPage = 8, RisenStar = 9 };
  const Notice notice =
      Random::Shared().Pick(std::vector{FoundHero, SharpenedGear, LastPage, RisenStar, DriestPlank});
  GameNoticePush push;
  push.set_id(notice);
  push.add_param(NameOfSomebody(player));
  // Parameters go by position. The last page and the plank take the name alone.
  if (notice == FoundHero || notice == RisenStar) {
    push.add_param(SomeHero());
    push.add_param(Between(2, 4));
  } else if (notice == SharpenedGear) {
    push.add_param(engine::ToText(game::EquipDatas.At(Random::Shared().Next(game::EquipDatas.Size())).Id));
    push.add_param(Between(5, 20));
  }
  player.PushIfHere("push.gameNotice", push);
});

}  // namespace

}  // namespace server
