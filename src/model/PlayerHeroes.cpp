/*
 * Keeps the player's cards, and what depends on their number: gallery lists, tasks, avatar and bag
 * places. The login loads the whole list quietly through UpdateOrAddHero, while a card won later
 * comes through AddHero and UpdateHero, which also let it join the formation, queue an event and
 * update the tasks. The number of the newest card is kept on the device, so that the LoggedIn step
 * can tell which cards came without being handled here. The reward handlers at file level connect
 * hero rewards to this path and to their look.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/SystemPrototype.h"
#include "features/heroes/HeroCommands.h"
#include "foundation/EventManager.h"
#include "init.pb.h"
#include "model/DropMissing.h"
#include "model/HeroData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PlayerEvents.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/TailorUnitPrototype.h"
#include "model/TaskProgress.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"

namespace game {

const LoginStep cards(LoginStep::EachLogin,
                      [](PlayerData& player, const ::Init& state) { player.LoadPlayerHeroList(state); });

// The newest card that this device knows, by its number.
static int64_t NewestCard() {
  return SettingUtil::GetPlayerLong(EPlayerSettingKey::NewestCard);
}

static void RememberNewest(int64_t card) {
  // The stored number only grows, so cards may be passed in any order.
  if (card > NewestCard()) SettingUtil::SetPlayerLong(EPlayerSettingKey::NewestCard, card);
}

// Who was won right before the game ended joins now.
const LoginStep newcomers(LoginStep::LoggedIn, [](PlayerData& player, const ::Init&) {
  // Read once before the loop, as RememberNewest raises it on the way. With 100 known, cards 103
  // and 101 both join; read again after 103, it would shut out 101. At 0 no card joins, and the
  // loop just records the newest.
  const int64_t known = NewestCard();
  for (const auto& [uuid, card] : player.HeroDic()) {
    if (known > 0 && uuid > known) player.JoinMainFormation(*card);
    RememberNewest(uuid);
  }
});

// Returns the card only if it is new. Null means that a known card was updated in place or that
// none could be built from the message.
std::shared_ptr<HeroData> PlayerData::UpdateOrAddHero(const ::Hero& message) {
  if (auto known = GetPlayerHero(message.uuid())) {
    known->Update(message);
    return nullptr;
  }
  auto card = HeroData::BuildAHeroData(message);
  if (!card) return nullptr;
  m_HeroDic.Add(card->Uuid, card);
  // Shown as new until the player takes the first reward for its kind.
  if (!SettingUtil::GetHasFirstNewAddHeroKey(card->HeroId)) SettingUtil::SetFirstNewAddHero(card->HeroId, 0);
  return card;
}

// A card of a player's own, or one made to measure.
static void AddHero(PlayerData& player, const ::Reward& reward) {
  if (!reward.has_hero()) return;
  // Has to come before the lookup, which finds a new card only once it is in m_HeroDic. The lookup
  // still gives null if the card could not be built.
  player.UpdateHero(reward.hero());
  const auto card = player.GetPlayerHero(reward.hero().uuid());
  if (!card) return;
  player.OnUpdateTaskCount({ETaskType::Activity_CollectUnits, 1, static_cast<int>(card->UnitProto->Race)});
  // The levels that it brings along count like those that the player gives it.
  player.OnUpdateTaskCount({ETaskType::UpgradeLevelToLevel, card->Level, TaskKindOf(*card), card->Level});
}

// Of the player if he owns it, otherwise one as it would be given.
static std::shared_ptr<const HeroData> HeroOf(const RewardData& reward) {
  // A reward without a card number skips the lookup. A tailored unit without a row in its table
  // falls through to the search by base unit id.
  auto owned = reward.HeroUUID != 0 ? PlayerData::Get().GetPlayerHero(reward.HeroUUID) : nullptr;
  if (owned) return owned;
  if (reward.RewardType == ERewardType::TailorUnit)
    if (const TailorUnitPrototype* row = TailorUnitDatas.Find(reward.RewardId))
      return HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = row->BaseUnit, .Level = row->Level, .Star = row->Star});
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(reward.RewardId);
  if (!unit) return nullptr;
  // A reward that leaves level or stars at 0 is shown with 1 of each.
  return HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = unit->BaseUnitId(), .Level = std::max(reward.Level, 1), .Star = std::max(reward.Star, 1)});
}

static RewardLook LookOfHero(const RewardData& reward) {
  auto hero = HeroOf(reward);
  // Without a unit the look stays empty and shows no count.
  if (!hero) return {.IsCounted = false};
  return {.Portrait = hero->HeroIcon(),
          .Unit = hero->UnitProto->Id,
          .Skin = hero->NowWearSkinName(),
          .Race = hero->UnitProto->RaceIcon(),
          .Name = hero->UnitProto->LocKey,
          .Description = hero->UnitProto->UnitDescription,
          .Quality = hero->UnitProto->Quality,
          .Stars = hero->Star,
          .IsCounted = reward.Count > 1};
}

// Row gives 0 when the reward carries a card of its own, and the configured id otherwise.
const RewardHandler hero(ERewardType::HeroType,
                         {.Add = &AddHero, .Look = &LookOfHero, .Row = [](const ::Reward& reward) {
                            return reward.has_hero() ? 0 : reward.id();
                          }});
const RewardHandler tailorUnit(ERewardType::TailorUnit, {.Add = &AddHero, .Look = &LookOfHero});

void PlayerData::LoadPlayerHeroList(const ::Init& state) {
  // Cards that the server no longer lists go first. Those that stay are updated in place, so
  // pointers to them remain good.
  DropMissing(m_HeroDic, state.hero(), &::Hero::uuid);
  // Not UpdateHero, which would queue an event and try the formation for each card. One notice at
  // the end covers the whole list.
  for (const ::Hero& message : state.hero()) UpdateOrAddHero(message);
  m_HasHeroIdList.assign(state.heroid().begin(), state.heroid().end());
  m_ReceiveHeroIdList.assign(state.receiveheroid().begin(), state.receiveheroid().end());
  m_BuyCount = state.buycount();
  InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

std::vector<std::shared_ptr<HeroData>> PlayerData::GetPlayerHerosByConfigID(const std::string& heroId) const {
  std::vector<std::shared_ptr<HeroData>> cards = m_HeroDic.Values();
  std::erase_if(cards, [&](const auto& card) { return card->HeroId != heroId; });
  return cards;
}

// Only a card that is new joins, is remembered and raises the event. The notice and the task
// counts follow for a mere update too.
void PlayerData::UpdateHero(const ::Hero& message) {
  if (auto added = UpdateOrAddHero(message)) {
    AddOnce(m_HasHeroIdList, added->UnitProto->IntBaseUnitId);
    // Needs the card in m_HeroDic, where UpdateOrAddHero has just put it.
    JoinMainFormation(*added);
    RememberNewest(added->Uuid);
    EventManager::QueueEvent(PlayerGainedUnitCardsEvent{added->UnitProto});
  }
  InvokeOnPlayerDataChanged(PlayerDataKey::Hero);

  // Tasks count the cards of each race, and all of them.
  for (Race race : {Race::human, Race::orc, Race::elf, Race::evil, Race::ice}) {
    int count = 0;
    // Each comparison adds 1 or 0, so the sum is the number of cards of this race.
    for (const auto& [uuid, card] : m_HeroDic) count += card->UnitProto->Race == race;
    OnUpdateTaskCount({ETaskType::GetHero, count, static_cast<int>(race)});
  }
  OnUpdateTaskCount({ETaskType::GetHero, m_HeroDic.Size()});
}

void PlayerData::DeleteHarbinger(int64_t uuid) {
  if (m_HeroDic.Remove(uuid)) InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

void PlayerData::OnUpdateReceiveHeroIdList(int heroId) {
  if (AddOnce(m_ReceiveHeroIdList, heroId)) InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

int PlayerData::GetAllHeroCount() const {
  int count = 0;
  // Counts the rows that are their own base unit and belong in the gallery, so a unit with several
  // rows counts once.
  for (const UnitPrototype& unit : Units) count += unit.BaseUnitPrototype() == &unit && unit.IsInGallery();
  return count;
}

int64_t PlayerData::PlayerAvatarUUId() const {
  // Text that doesn't start with a number gives 0. If the chosen card isn't owned, the first hero
  // is taken, then the first card of type Unit, and 0 if there is neither.
  int64_t chosen = std::strtoll(SettingUtil::GetPlayerAvatarHeroUUId().c_str(), nullptr, 10);
  if (m_HeroDic.Contains(chosen)) return chosen;
  for (UnitType type : {UnitType::Hero, UnitType::Unit})
    for (const auto& [uuid, card] : m_HeroDic)
      if (card->UnitProto->UnitType == type) return uuid;
  return 0;
}

// --- The bag ---

void PlayerData::OnUpdateBuyCount(int count) {
  m_BuyCount = count;
  InvokeOnPlayerDataChanged(PlayerDataKey::Hero);
}

int PlayerData::MaxBagCount() const {
  constexpr int largerBag = 9;
  return BagPlaces(m_BuyCount) + PrivilegeBonus(largerBag);
}

int PlayerData::BagPlaces(int extensions) {
  constexpr int size = 11, extension = 12;  // rows of the system table
  // If the two rows held 50 and 10, three extensions would give 50 + 3 * 10 = 80 places.
  return SystemPara(size) + extensions * SystemPara(extension);
}

bool PlayerData::HasEnoughHeroBagCount(int needCount) const {
  // Filling the bag to the last place is allowed: with 80 places, 78 cards and 2 more still fit.
  return m_HeroDic.Size() + needCount <= MaxBagCount();
}

}  // namespace game
