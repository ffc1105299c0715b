/*
 * Gives the names under which the settings code files its values, in three separate enums, so that
 * a key of one kind cannot be passed where another is expected. A player's key is joined to the
 * player's number, an account's to the account's id, and a running key only indexes a map in
 * memory. A player key may also be the whole name of an entry shared by the device, as
 * "MainUI_Fold" is.
 */
#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// The names are part of what is stored on the players' devices.
ENUM(EPlayerSettingKey, Review, PlayerLanguage, BattleHero, FirstReplenish, FirstHasGoldKey, FirstBattleEnemy,
     FirstOpenSuperUpgradeMenu, FirstSupply, PLAYER_MOVIE, SpeedPreference, ShowHPBarsAboveUnits,
     ShowDamageText, SendNotifications, NeverAskToLike, BattleLikeAskIndex, LastBattleLikeAsk,
     NeverAskToInvite, BattleInviteAskIndex, LastBattleInviteAsk, NeverAskToRate, Evaluated, MainUI_Fold,
     LanguageID, PlayerAvatarUUid, BossBattle, DailyBattle, RaceBattle, FunnyBattle, PKBattle,
     GiftIDRechargeTag, GiftTypeRechargeTag, GiftLastPushTime, GiftRecharge, NewAddHero, FirstNewAddHero,
     NewWarToken, NewLevelUp, UnLockFunctionPlayTween, BossBattleAuraId, DailyBattleAuraId, RaceBattleAuraId,
     FunnyBattleAuraId, PKBattleAuraId, CampOpened, PlayerAi, EndLess, EndLessAuraId, Tower, TowerAuraId,
     UpTenLevel, MainStoryBranch, MainStoryBranchAuraId, BattleReadyIsShowRedPoint, ArenaPvpBattle,
     ArenaPvpBattleAuraId, IsSureAdPolicy, IsFirstEndlessActivityDataCount, IsFirstCampActivityDataCount,
     IsFirstArenaActivityDataCount, EditSquadSelectHigh, UpFriendsChat, NewFriends, RougeLikeBattle,
     RougeLikeBattleAura, RougelikeDeleteEventCount, RougelikeDeleteEventNpcId, RougelikeDeleteEventTimer,
     RougelikeGetRewardAllCount, RougeLikeGetRewardID, RougeLikeGetRewardType, RougeLikeRewardCount,
     FriendChatMessageTime, NewGetItem, NewGetChooseBox, RougeLikeSetBuffIdByNpcId,
     RougeLikeSetRewardAllCountByNpcId, RougeLikeSetRewardIdByNpcIdAndIndex, RougeLikeRestId,
     PlayerTowerMovie, HasTriggerTask, GuildBoss, GuildMessageData, OtherRougeLikeBattle, SystemMessageData,
     IosIDFA, GuildPvpFormationIndex, KnownTutorial, NewestCard, HasPlayedHere);

// Renaming this one cuts an account off from its stored text, as the name ends the entry's key:
// "Account_ab_Server_Uid_Map".
ENUM(EAccountSettingKey, Server_Uid_Map);

// These last as long as the program runs.
ENUM(ERunningSettingKey, Camp_Unlock, Upgrade_Unlock, TopHudInit);

}  // namespace game
