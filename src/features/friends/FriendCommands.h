#pragma once

#include "friends.names.h"
#include "net/Command.h"

namespace game {

extern const Command<Nothing, FriendInfoResponse> GetAllFriendInfoCommand;
// By the number that players tell each other.
extern const Command<FindFriendRequest, FindFriendResponse> FindFriendCommand;
// Some whom the player may like.
extern const Command<Nothing, RandomFriendsResponse> RandomFriendsCommand;
extern const Command<FriendsApplyRequest> FriendsApplyCommand;
extern const Command<FriendsAcceptRequest, FriendsAcceptResponse> FriendsAcceptCommand;
extern const Command<FriendsRefusedRequest> FriendsRefusedCommand;
extern const Command<FriendsDeleteRequest> FriendsDeleteCommand;

}  // namespace game
