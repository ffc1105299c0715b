/*
 * Runs a player's commands directly on a server within the program, and books how his goods
 * change. `Do` and the two methods that move the clock let the server catch up and wrap their work
 * in `Note`, which compares `Belongings` before and after.
 */
#include "simulator/Guest.h"

#include "data/PlayerLevelPrototype.h"
#include "engine/core/Clock.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/UnlockPrototype.h"
#include "reward.pb.h"
#include "server/Answer.h"
#include "server/Visit.h"

namespace simulator {

Guest::Guest() : m_Everybody(""), m_Player(m_Everybody.Add("simulated")) {}

std::map<Guest::Good, int64_t> Guest::Belongings() const {
  const auto& state = m_Player.Kept<Init>();
  std::map<Good, int64_t> owned;
  for (const Resource& each : state.resource()) owned[{::ResourceType, each.configid()}] = each.count();
  for (const Item& each : state.item()) owned[{::ItemType, each.configid()}] = each.count();
  // Experience is counted in total, so that a new level doesn't look like a loss. At level 3 with
  // 50, after levels that cost 100 and 200, it is 350.
  int64_t& experience = owned[{::PlayerExp, 0}] = state.playerexp();
  for (int level = 1; level < state.playerlevel(); ++level)
    experience += game::PlayerLevelDatas[level].XpToLevelUp();
  return owned;
}

int64_t Guest::Count(Good good) const {
  const auto owned = Belongings();
  const auto found = owned.find(good);
  return found == owned.end() ? 0 : found->second;
}

bool Guest::Has(const std::string& feature) {
  return m_Player.HasWon(game::UnlockDatas[feature].UnLockStage);
}

// Books the net change: a work that brings 5 and takes 3 of the same good adds 2 to `Came`.
void Guest::Note(const std::string& source, const std::function<void()>& work) {
  const auto before = Belongings();
  work();
  for (const auto& [good, count] : Belongings()) {
    const auto had = before.find(good);
    const int64_t change = count - (had == before.end() ? 0 : had->second);
    if (change > 0) Book[good][source].Came += change;
    if (change < 0) Book[good][source].Went -= change;
  }
}

bool Guest::Do(const char* name, const google::protobuf::Message* request, google::protobuf::Message* reply) {
  bool isDone = true;
  // Catching up comes before `Note`, so what it changes isn't booked under the command's name.
  m_Player.CatchUp();
  m_Player.CountTime();
  Note(name, [&] {
    try {
      m_Everybody.Attempt([&] { server::AnswerBase::Find(name)->Give(m_Player, request, reply); });
    } catch (const server::Refusal&) {
      isDone = false;
    }
  });
  m_Player.TakePushes();
  return isDone;
}

void Guest::Pass(double seconds) {
  engine::Clock::AdvanceForTest(seconds);
  m_Player.CountTime();
  Note("time", [this] {
    m_Player.CatchUp();
    server::Visit::TakeAll(m_Player);
  });
}

// Unlike `Pass`, this doesn't count the time gone by; counting begins anew after the absence.
void Guest::ComeBackAfter(double seconds) {
  engine::Clock::AdvanceForTest(seconds);
  Note("time", [this] {
    m_Player.CatchUp();
    server::Visit::TakeAll(m_Player);
  });
  Kept<Init>().set_servertime(game::TimeUtils::GetTimeMS());
  m_Player.BeginToCountTime();
}

}  // namespace simulator
