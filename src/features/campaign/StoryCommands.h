#pragma once

#include "net/Command.h"
#include "story.names.h"

namespace game {

// The player enters the next chapter.
extern const Command<GetNextChapterRequest, GetNextChapterResponse> GetNextChpterCommand;
// He opens a star box of a chapter; they are counted from 1.
extern const Command<GetStarRewardRequest, GetStarRewardResponse> GetStarRewardCommand;
// What stages bring by themselves. No screen asks for it.
extern const Command<Nothing, GetAutoStoryRewardResponse> GetAutoStoryRewardCommand;

}  // namespace game
