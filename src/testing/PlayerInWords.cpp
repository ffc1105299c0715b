/*
 * Writes down as text what the player has and has done, so that two such accounts can be compared
 * entry by entry. The constructor lets TellGoods and TellStory write into one Words and the other
 * four tellers into a second, and takes the two maps out as Goods and Doings. Each teller reads
 * the player's records and calls Tell with a name and values. Used-up items, closed features and
 * war rounds that have ended are left out, so that a leftover reads like nothing at all.
 */
#include "testing/PlayerInWords.h"

#include <google/protobuf/message.h>

#include "activity.pb.h"
#include "boss.pb.h"
#include "dailyStory.pb.h"
#include "endless.pb.h"
#include "engine/core/Format.h"
#include "features/campaign/PlayerStoryMap.h"
#include "features/draws/PlayerDrawCards.h"
#include "features/events/PlayerActivities.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "features/guestcards/PlayerMonthCard.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildTechs.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/houserules/PlayerFunny.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "features/jobs/PlayerBounty.h"
#include "features/longwayround/PlayerEndless.h"
#include "features/mail/MailManager.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/shop/PlayerRecharges.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/stairs/PlayerTower.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskPrototype.h"
#include "features/thankyou/PlayerFirstRecharge.h"
#include "features/tickets/PlayerPurchases.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "features/toll/PlayerOfflineReward.h"
#include "foundation/TimeUtils.h"
#include "funny.pb.h"
#include "guildAirship.pb.h"
#include "guildModel.pb.h"
#include "guild_pvp.pb.h"
#include "mail.pb.h"
#include "model/ChapterData.h"
#include "model/ChooseBoxData.h"
#include "model/EquipData.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/PrivilegeData.h"
#include "model/RelicData.h"
#include "model/RelicSuitData.h"
#include "model/SkinData.h"
#include "model/UnLockManager.h"
#include "platform/ADPrototype.h"
#include "platform/PlayerAdverts.h"
#include "tower.pb.h"

namespace game {

namespace {

// Collects one text for each name. The overloads of TextOf turn messages, numbers, enums and lists
// into words, and Tell joins them with spaces.
class Words {
 public:
  // Tell("task 3", state, count)
  template <class... Values>
  void Tell(const std::string& thing, const Values&... values) {
    // A new name starts with an empty text, and a name told before is carried on: "fuel" with 1
    // and 2 gives "1 2", and a second call with 3 makes it "1 2 3". Two different things must
    // therefore not share a name.
    std::string& text = m_Words[thing];
    ((text += (text.empty() ? "" : " ") + TextOf(values)), ...);
  }
  // Moves the map out, so it is called once, after the last Tell.
  std::map<std::string, std::string> Take() { return std::move(m_Words); }

 private:
  static std::string TextOf(const std::string& text) { return text; }
  static std::string TextOf(const google::protobuf::Message& message) { return message.ShortDebugString(); }
  // Enums and bools come out as numbers, and fractions are cut off: true is 1, 2.7 is 2.
  template <class T>
  requires std::is_arithmetic_v<T> || std::is_enum_v<T>
  static std::string TextOf(T number) { return std::to_string(static_cast<int64_t>(number)); }
  template <class T>
  static std::string TextOf(const std::vector<T>& several) {
    // 3 and 5 become [3,5]. An empty list is [], so that it still takes its place among the
    // values.
    std::string text;
    for (const T& one : several) text += (text.empty() ? "" : ",") + TextOf(one);
    return "[" + text + "]";
  }
  std::map<std::string, std::string> m_Words;
};

std::string Numbered(const char* thing, int64_t number) {
  // The parentheses make a std::string first; thing is a bare pointer and could not be added to
  // the literal.
  return thing + (" " + std::to_string(number));
}

// A start asks for nothing else.
bool IsOpen(FunctionType feature) {
  return UnLockManager::IsFunctionOpen(feature);
}

void TellGoods(PlayerData& player, Words& words) {
  // Currencies are told at 0, too. Items and boxes below are not, so that one with a count of 0
  // reads like one the player never had.
  for (PlayerDataKey key : engine::ValuesOf<PlayerDataKey>())
    if (IsCurrency(key) && key != PlayerDataKey::GuildCoin)  // others take of it, too
      words.Tell(engine::NameOf(key), player.GetAmount(key));
  for (const auto& item : player.ItemList())
    if (item->Count > 0) words.Tell(Numbered("item", item->ConfigId), item->Count);
  for (const auto& box : player.GetAllChooseBoxData())
    if (box->Count > 0) words.Tell(Numbered("box", box->ConfigId), box->Count);
  for (const auto& [id, equip] : player.EquipDic())
    words.Tell(Numbered("gear", id), equip->Level, equip->IsUnLock);
  for (const auto& [uuid, card] : player.HeroDic())
    words.Tell(Numbered("card", uuid), card->HeroId, card->Level, card->Star, card->IsLock, card->WearSkin,
               card->WearEquipConfigId, card->GetHeroAllOccupyType());
  // Suit and place are put into one number: place 2 of suit 3 is relic 302. The names stay apart
  // as long as places are below 100.
  for (const auto& [id, suit] : player.RelicSuitDic())
    for (const auto& [place, relic] : suit->RelicDic)
      words.Tell(Numbered("relic", id * 100 + place), relic->Quality, relic->Level, relic->Piece,
                 relic->NewPiece);
}

void TellStory(PlayerData& player, Words& words) {
  words.Tell("name", player.Nickname());
  words.Tell("level", player.PlayerLevel(), player.PlayerExp());
  for (const auto& chapter : player.ChapterList()) {
    words.Tell(Numbered("chapter", chapter->ConfigId), chapter->HasReceivedReward);
    for (const auto& [area, stages] : chapter->Areas)
      for (const auto& [stage, level] : stages->Levels)
        words.Tell(engine::Format("stage {0}-{1}-{2}", chapter->ConfigId, area, stage), level->IsWin,
                   level->Star);
  }
  // A squad without heroes leaves no entry, as if it had not been made.
  auto tellSquad = [&](const std::string& name, const FormationData& squad) {
    if (!squad.HeroIDS.empty()) words.Tell(name, squad.MemberUuids());
  };
  for (const auto& [index, squad] : player.Formation()) tellSquad(Numbered("squad", index), *squad);
  if (player.ArenaDefFormation) tellSquad("the arena's defence", *player.ArenaDefFormation);
  words.Tell("side stories", player.Record<PlayerStoryMap>().SlideStoryId);
}

void TellTasks(PlayerData& player, Words& words) {
  // The entry is named by the group, and the task's own id is its first value, so another task of
  // the same group changes the text and not the name. Progress above the goal is cut: 12 of 10 is
  // told as 10.
  auto tell = [&](const char* list, const TaskList& tasks) {
    for (const auto& task : tasks.All())
      if (!task->IsOver())
        words.Tell(Numbered(list, task->TaskGroupId), task->Proto->Id, task->State,
                   std::min(task->TaskValue, task->Proto->Progress));
  };
  auto& tasks = player.Record<PlayerTasks>();
  tell("task", tasks.Tasks);
  tell("promotion task", tasks.PromoteTasks);
  if (IsOpen(FunctionType::WeeklyReward))
    tell("seven days' task", player.Record<PlayerSevenDayTasks>().Tasks);
  // The event has a switch of its own, the activity's tag, and not a FunctionType.
  if (player.Record<PlayerActivities>().CheckIsOpen(ActivityTag::SevenDayActivity))
    tell("event's task", player.Record<PlayerSevenDayActivity>().Tasks);
  words.Tell("tasks done", tasks.MainTaskFinishedCount, tasks.DailyTaskFinishedCount,
             tasks.DailyTaskReceiveId, tasks.IsChapterReward);
}

void TellPurchases(PlayerData& player, Words& words) {
  // PassRewards is what the three passes have in common, so one lambda serves them.
  auto tell = [&](const char* name, const PassRewards& pass) {
    words.Tell(name, pass.IsRecharge, pass.ReceiveId, pass.ReceiveSeniorId);
  };
  tell("season ticket", player.Record<PlayerWarToken>());
  tell("story pass", player.Record<PlayerStoryPass>());
  tell("level pass", player.Record<PlayerLevelPass>());
  auto& recharges = player.Record<PlayerRecharges>();
  for (const auto& product : recharges.RechargeDataList())
    words.Tell(Numbered("product", product->ConfigId), product->Receivable, product->TotalBuyCount);
  for (const auto& [gift, count] : recharges.GiftBuyCount) words.Tell(Numbered("parcel", gift), count);
  words.Tell("paid", recharges.TotalRecharge);
  words.Tell("thank-you", player.Record<PlayerFirstRecharge>().RewardIds);
  // The end itself and not the time left, which would be another number at each look.
  words.Tell("guest card", player.Record<PlayerMonthCard>().EndTime);
}

void TellDay(PlayerData& player, Words& words) {
  auto& bought = player.Record<PlayerPurchases>();
  words.Tell("bought today", bought.BuyPhySicalTimes, bought.BuySkipTimes, bought.BuyArenaTicketTimers);
  for (const ADPrototype& ad : AdDatas)
    words.Tell(Numbered("advert", ad.Id), player.Record<PlayerAdverts>().GetAdvertLookTimes(ad.Id),
               player.Record<PlayerAdverts>().IsFirstTime(ad.Id));
  // Needs both: a record that is set, as it is dereferenced, and an open feature. Otherwise there
  // is no entry.
  auto tellKnown = [&](const char* name, FunctionType feature, const auto& record) {
    if (record && IsOpen(feature)) words.Tell(name, *record);
  };
  using enum FunctionType;
  tellKnown("Today's Trouble", DAILY_PVE, player.Record<PlayerDailyStories>().DailyActivityData);
  tellKnown("the Stairs", TOWER, player.Record<PlayerTower>().TowerActivityData);
  tellKnown("Somebody Large", BOSS, player.Record<PlayerBoss>().BossActivityData);
  tellKnown("the Long Way Round", ENDLESS, player.Record<PlayerEndless>().EndLessActivityData);
  tellKnown("House Rules", LOCKED_POWER, player.Record<PlayerFunny>().FunnyActivityData);
  auto& morning = player.Record<PlayerSignIn>();
  words.Tell("Good Morning", morning.Round, morning.LoginDays, morning.ReceiveDays);
  // The time in the game begins anew each day.
  auto& playtime = player.Record<PlayerOnLineReward>();
  if (TimeUtils::IsOneDay(playtime.StarOnLineTime)) words.Tell("playtime", playtime.ReceiveId);
  auto& toll = player.Record<PlayerOfflineReward>();
  words.Tell("toll", toll.AutoId, toll.HeroUuid);
  // Level 0 counts as having no jobs, even when the feature is open.
  if (auto& jobs = player.Record<PlayerBounty>(); jobs.Level > 0 && IsOpen(BOUNTY)) {
    words.Tell("jobs", jobs.Level, jobs.CurCount);
    for (const auto& job : jobs.BountyDataList())
      words.Tell(Numbered("job", job->UUid), job->Proto->Id, job->StartTime, job->HeroId);
  }
  for (const auto& letter : player.Record<MailManager>().AllMailList())
    if (letter->rewardlist().reward_size() > 0) words.Tell(Numbered("letter", letter->uuid()), *letter);
}

// What the player does there himself. Others give to recipes and the airship, too, and fight in the war.
void TellGuild(PlayerData&, Words& words) {
  const ::GuildHallInfo* hall = GuildManager::Get().GuildHalInfo();
  // A closed feature leaves no entry, while an open one without a guild says "none". The lines
  // after these two are reached only with a hall.
  if (!IsOpen(FunctionType::Guild)) return;
  if (!hall) return words.Tell("guild", std::string("none"));
  words.Tell("guild", hall->name(), hall->icon(), hall->iconbg(), hall->flag(), hall->languageid(),
             hall->announcement(), hall->declaration(), hall->autojoin(), hall->joinlevel());
  if (const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo())
    words.Tell("guild job", me->permissions(), me->weekvalue(), me->totalvalue());
  // One entry with four numbers, diamonds and gold for the recipes and then for the spices: "1 0 2
  // 0" has 1 for the recipes' diamonds and 2 for the spices'.
  for (TechTree tree : {TechTree::Recipes, TechTree::Spices})
    for (TechGift gift : {TechGift::Diamonds, TechGift::Gold})
      words.Tell("gifts to the kettle", GuildTechs::Get().GiftsToday(tree, gift));
  const GuildAirship& ship = GuildAirship::Get();
  words.Tell("fuel", ship.PeatToday, ship.DiamondsToday);
  const PlayerGuildBoss& boss = PlayerGuildBoss::Get();
  words.Tell("the guild's boss", boss.Score, boss.ReceivedIds, boss.BattleCount);
  const GuildPvPManager& war = GuildPvPManager::Get();
  if (TimeUtils::IsAhead(war.Round().endtime())) {
    // Taken by value, as clear_point must not touch the round that the manager keeps.
    for (::GuildBattleFormation squad : war.Round().formation()) {
      squad.clear_point();  // comes back by the hour
      words.Tell(Numbered("war squad", squad.id()), squad);
    }
    for (const ::GuildBattleItem& item : war.Round().item())
      if (item.count() > 0) words.Tell(Numbered("war item", item.id()), item.count());
  }
  // 28 days in milliseconds are 2,419,200,000, more than a 32-bit int holds, hence the LL.
  constexpr int64_t season = 28 * 86'400'000LL;
  if (TimeUtils::IsAhead(war.Season().seasoninfo().starttime() + season))
    words.Tell("bets", war.Season().guessinfo());
}

}  // namespace

PlayerInWords::PlayerInWords() {
  PlayerData& player = PlayerData::Get();
  Words goods, doings;
  for (auto* tell : {&TellGoods, &TellStory}) tell(player, goods);
  // The tellers need one signature to stand in a list of pointers, which is why TellGuild takes a
  // player that it does not use.
  for (auto* tell : {&TellTasks, &TellPurchases, &TellDay, &TellGuild}) tell(player, doings);
  Goods = goods.Take();
  Doings = doings.Take();
}

}  // namespace game
