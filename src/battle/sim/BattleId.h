#pragma once

#include <string>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(BattleType, BattleInvalid, Story, DailyStory, Boss, CampChallenge, Funny, Endless, Tower, SideStory,
     Arena, TestBattle, TestFriendBattle, RougeLike, GuildBoss, Vostrel, VuriduZav, GuildGvg);

// Which battle it is. Outside of the story, the numbers are those of the battle's own kind: the floor of the
// tower, the race of a camp …
struct BattleId {
  BattleType Type = BattleType::Story;
  int ChapterId = 0, AreaId = 0, StageId = 0;

  bool operator==(const BattleId&) const = default;

  // Messages about a battle name it in the same fields.
  template <class Message>
  static BattleId Of(const Message& message) {
    return {static_cast<BattleType>(message.battletype()), message.chapterid(), message.areaindex(),
            message.stageindex()};
  }
  template <class Message>
  Message To() const {
    Message message;
    message.set_battletype(static_cast<decltype(message.battletype())>(Type));
    message.set_chapterid(ChapterId);
    message.set_areaindex(AreaId);
    message.set_stageindex(StageId);
    return message;
  }

  // For the player's next league.
  bool IsPromotion() const { return Type == BattleType::Arena && AreaId == 1; }

  // The rogue-like maps of a guild: with soldiers that take turns, and with heroes only.
  bool IsGuildVostrel() const { return Type == BattleType::RougeLike && ChapterId == 2; }
  bool IsGuildHerosWar() const { return Type == BattleType::RougeLike && ChapterId == 3; }
  bool IsGuildRogulike() const { return IsGuildVostrel() || IsGuildHerosWar(); }

  // Among the first stages of the story, where the screen of a battle has less on it.
  bool IsOneOfTheFirst(int lastStage) const {
    return Type == BattleType::Story && ChapterId == 1 && AreaId == 1 && StageId <= lastStage;
  }

  // Later stages of the story have higher numbers.
  int Number() const { return ChapterId * 10000 + AreaId * 100 + StageId; }
  static BattleId FromNumber(int number) {
    return {BattleType::Story, number / 10000, number % 10000 / 100, number % 100};
  }
  // "Story_1_2_3"
  std::string ToText() const {
    return engine::NameOf(Type) + "_" + std::to_string(ChapterId) + "_" + std::to_string(AreaId) + "_" +
           std::to_string(StageId);
  }
};

}  // namespace game
