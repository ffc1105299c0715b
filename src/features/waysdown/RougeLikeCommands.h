#pragma once

#include "net/Command.h"
#include "rouge.names.h"

namespace game {

// They go through RougeLikeDataManager, which knows where the player stands.
extern const Command<RougeInfoRequest, RougeInfoResponse> GetRougeLikeInfoCommand;
// Several steps of the player's at once, in their order. While he only walks, he needn't wait for the answer.
extern const Command<RougeActionRequest, RougeActionResponse> RougeActionCommand, RougeWalkCommand;
extern const Command<RougeBuyHpRequest, RougeBuyHpResponse> RougeBuyHpCommand;
// The blessings that he may choose from.
extern const Command<RougeGetBuffRequest, RougeGetBuffResponse> RougeGetBuffCommand;
extern const Command<RougeLookPlayerRequest, RougeLookPlayerResponse> RougeLikeLookPlayerCommand;
// Past the first pages, for whoever knows the way.
extern const Command<RougeSkipRequest, RougeSkipResponse> RougeLikeSkipCommand;

}  // namespace game
