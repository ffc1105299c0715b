#include "engine/core/Text.h"
#include "features/invites/PlayerServeCode.h"
#include "features/invites/ServeCodeCommands.h"
#include "features/invites/ServeNewRewardPrototype.h"
#include "features/invites/ServeOldRewardPrototype.h"
#include "features/invites/ServeTaskPrototype.h"
#include "init.pb.h"
#include "serveCode.pb.h"
#include "server/Answer.h"
#include "server/Players.h"
#include "server/Visit.h"

namespace server {

namespace {

// Six letters that nobody confuses, and no two players have the same.
std::string CodeOf(const Player& player) {
  constexpr std::string_view letters = "ABCDEFGHJKLMNPQRSTUVWXYZ";
  constexpr int64_t count = std::ssize(letters), codes = count * count * count * count * count * count;
  constexpr int64_t mixer = 100'000'007;  // has no divisor in common with the number of codes
  std::string code;
  for (int64_t number = player.Aid() * mixer % codes; code.size() < 6; number /= count)
    code += letters[number % count];
  return code;
}

bool IsInviter(Player& player) {
  return player.Kept<Init>().playerlevel() >= game::PlayerServeCode::LevelOfInviters();
}

bool HasDone(Player& player, const game::ServeTaskPrototype& task) {
  constexpr int reachLevel = 1;  // otherwise a stage is to be won
  if (task.TaskType != reachLevel) return player.HasWon(task.TaskParam);
  return player.Kept<Init>().playerlevel() >= task.TaskParam.at(0);
}

// Brings the tasks of one side to the present state.
template <class Row, class CountDone>
void Update(game::Messages<ServeCodeTask>& tasks, const game::Table<Row>& rows, CountDone countDone) {
  for (int i = 0; i < rows.Size(); ++i) {
    ServeCodeTask& task = i < tasks.size() ? tasks[i] : *tasks.Add();
    task.set_id(rows.At(i).Id);
    task.set_schedule(countDone(game::ServeTaskPrototypeDatas[rows.At(i).TaskId]));
  }
}

ServeCodeResponse& Invites(Player& player) {
  auto& state = player.Kept<ServeCodeResponse>();
  state.set_code(CodeOf(player));
  if (!state.writecode().empty())
    Update(*state.mutable_newtask(), game::ServeNewRewardPrototypeDatas,
           [&](const game::ServeTaskPrototype& task) { return HasDone(player, task) ? 1 : 0; });
  if (IsInviter(player))
    Update(*state.mutable_oldtask(), game::ServeOldRewardPrototypeDatas,
           [&](const game::ServeTaskPrototype& task) {
             return static_cast<int>(std::ranges::count_if(player.Everybody.All(), [&](Player* friendOfHis) {
               return friendOfHis->Kept<ServeCodeResponse>().writecode() == state.code() &&
                      HasDone(*friendOfHis, task);
             }));
           });
  return state;
}

const Answer tasks(game::GetMyServeCodeCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Invites(player); });

const Visit news([](Player& player, int64_t) {
  const std::string before = player.Kept<ServeCodeResponse>().SerializeAsString();
  const ServeCodeResponse& now = Invites(player);
  if (now.newtask().empty() || now.SerializeAsString() == before) return;
  ServeCodeTaskPush push;
  *push.mutable_newtask() = now.newtask();
  player.Push("push.serveCodeTask", push);
});

const Answer enter(game::WriteServeCodeCommand, [](Player& player, const auto& request, auto& reply) {
  const std::string code = engine::ToUpper(request.code());
  if (!Invites(player).writecode().empty()) throw Refusal(AlreadyTaken);
  if (std::ranges::none_of(player.Everybody.All(), [&](Player* other) {
        return other != &player && CodeOf(*other) == code && IsInviter(*other);
      }))
    throw Refusal(UnknownCode);
  player.Kept<ServeCodeResponse>().set_writecode(code);
  *reply.mutable_newplayertask() = Invites(player).newtask();
});

template <class Row, class Reply>
void Give(Player& player, game::Messages<ServeCodeTask>& tasks, const game::Table<Row>& rows, int id,
          Reply& reply) {
  const auto task = std::ranges::find(tasks, id, &ServeCodeTask::id);
  if (task == tasks.end()) throw Refusal(NotDone);
  const int needed = std::max(game::ServeTaskPrototypeDatas[rows[id].TaskId].Count, 1);
  if (task->schedule() < needed) throw Refusal(NotDone);
  if (task->over()) throw Refusal(AlreadyTaken);
  task->set_over(true);
  player.GiveRewards(rows[id].Rewards, reply);
}

const Answer rewardOfInvited(game::GetServeCodeNewPlayerRewardCommand,
                             [](Player& player, const auto& request, auto& reply) {
                               Give(player, *Invites(player).mutable_newtask(),
                                    game::ServeNewRewardPrototypeDatas, request.taskid(), reply);
                             });

const Answer rewardOfInviter(game::GetServeCodeOldPlayerRewardCommand,
                             [](Player& player, const auto& request, auto& reply) {
                               Give(player, *Invites(player).mutable_oldtask(),
                                    game::ServeOldRewardPrototypeDatas, request.taskid(), reply);
                             });

}  // namespace

}  // namespace server
