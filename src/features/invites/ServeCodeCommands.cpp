/*
 * Connects the server's invite replies with PlayerServeCode. The fetch replaces the whole record,
 * entering a code adds the tasks of the invited, and the two reward commands close a task and hand
 * over what it brought.
 */
#include "features/invites/ServeCodeCommands.h"
#include "features/invites/PlayerServeCode.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "serveCode.pb.h"

namespace game {

namespace {

PlayerServeCode& Invites() {
  return PlayerData::Get().Record<PlayerServeCode>();
}

}  // namespace

const Command<Nothing, ServeCodeResponse> GetMyServeCodeCommand("serveCode.info", [](const auto& reply) {
  Invites().Load(reply);
});

const Command<WriteCodeRequest, WriteCodeResponse> WriteServeCodeCommand(
    "serveCode.writeCode", [](const auto& request, const auto& reply) {
      for (const ::ServeCodeTask& task : reply.newplayertask())
        Invites().OnUpdateServeCodeTaskData(task, ServeTaskType::NewTask);
      // The code is taken from the request and stored only here, once the server has replied, so a
      // code that was merely typed is not kept.
      Invites().MyBuildServeCode = request.code();
    });

const Command<GetNewPlayerRewardRequest, GetNewPlayerRewardResponse> GetServeCodeNewPlayerRewardCommand(
    "serveCode.getNewPlayerReward", [](const auto& request, const auto& reply) {
      // The request tells which task was paid; marking it Complete here puts out its red point
      // without another fetch.
      Invites().OnReceived(request.taskid(), ServeTaskType::NewTask);
      RewardManager::HandleRewardList(reply.rewards());
    });

const Command<GetOldPlayerRewardRequest, GetOldPlayerRewardResponse> GetServeCodeOldPlayerRewardCommand(
    "serveCode.getOldPlayerReward", [](const auto& request, const auto& reply) {
      Invites().OnReceived(request.taskid(), ServeTaskType::OldTask);
      RewardManager::HandleRewardList(reply.rewards());
    });

}  // namespace game
