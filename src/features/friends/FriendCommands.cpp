/*
 * Ties the friend requests, the server's pushes and the login to the FriendManager, which holds
 * the state; the objects here keep none of their own. A reply and the push about the same event
 * end in the same handler, so the list changes alike whether the player or the other side acted.
 * Finding, suggesting and applying change no list here, and whoever sends them deals with the
 * outcome himself.
 */
#include "features/friends/FriendCommands.h"

#include "features/friends/FriendManager.h"
#include "friends.pb.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "net/Push.h"

namespace game {

static FriendManager& Friends() {
  return PlayerData::Get().Record<FriendManager>();
}

const Command<Nothing, FriendInfoResponse> GetAllFriendInfoCommand("friends.getAll", [](const auto& reply) {
  Friends().OnInitFriendList(reply);
});

const Command<FindFriendRequest, FindFriendResponse> FindFriendCommand("friends.findFriend");
const Command<Nothing, RandomFriendsResponse> RandomFriendsCommand("friends.randomFriends");
const Command<FriendsApplyRequest> FriendsApplyCommand("friends.apply");

const Command<FriendsAcceptRequest, FriendsAcceptResponse> FriendsAcceptCommand(
    "friends.accept", [](const auto& reply) { Friends().OnPushFriendAccept(reply.info()); });
// Takes the uid from the request, as this command has no response type that could name the
// applicant. The deletion below does the same.
const Command<FriendsRefusedRequest> FriendsRefusedCommand("friends.refused", [](const auto& request,
                                                                                 const auto&) {
  Friends().OnRemoveFriendsApplyRecordInfo(request.uid());
});
const Command<FriendsDeleteRequest> FriendsDeleteCommand("friends.delete",
                                                         [](const auto& request, const auto&) {
                                                           Friends().OnPushFriendDelete(request.uid());
                                                         });

namespace {

const Push<::FriendApplyPush> applied("friends.pushFriendApply",
                                      [](const auto& push) { Friends().OnPushFriendApply(push.info()); });
const Push<::FriendAcceptPush> accepted("friends.pushFriendAccept",
                                        [](const auto& push) { Friends().OnPushFriendAccept(push.info()); });
const Push<::FriendDeletePush> deleted("friends.pushFriendDelete", [](const auto& push) {
  Friends().OnPushFriendDelete(push.info().uid());
});

// Hands over the messages that came with the login at once, while the friends themselves need a
// request of their own and arrive later.
const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init& state) {
  Friends().OnInitChatMessage(state.message());
  GetAllFriendInfoCommand.Fetch();
});

}  // namespace

}  // namespace game
