#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "features/goodmorning/LanternItem.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/mainscreen/ActivityButtons.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/PlayerRecharges.h"
#include "features/shop/ShopManager.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tutorials/TutorialsConditions.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnlockPrototype.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/HeroIconItem.h"

namespace game {

namespace {

// --- Arrival: presents of the day ---

// The buttons of what comes and goes lie open.
bool Unfold() {
  auto* buttons = engine::World::Find<ActivityButtons>();
  if (buttons && SettingUtil::GetMainUIIsFold()) buttons->OnFoldBtnClick();
  return true;
}

const LanternItem* ShownLantern(const BaseTutorialsHandler& handler) {
  return handler.Host()->FindInParents<LanternItem>();
}

CONDITION(2000101, IsAt(2, 1, 1) && IsOpen(2, 1, 1) && CardCount() == 6 && Keys() < 10)
CONDITION(2000104, false)
CONDITION(2000110, IsAt(2, 1, 1) && IsOpen(2, 1, 1) && Keys() < 10 && CardCount() > 15)
CONDITION(2000102, IsAt(2, 1, 1) && IsOpen(2, 1, 1) && CardCount() == 6 && Keys() < 10 &&
                       ShownLantern(handler) && ShownLantern(handler)->IsClaimable())
CONDITION(2000201, IsAt(2, 1, 2) && IsOpen(2, 1, 2) && Unfold())
CONDITION(2000205,
          IsAt(2, 1, 2) && IsOpen(2, 1, 2) && ShownLantern(handler) && ShownLantern(handler)->ShownDay() == 1)

// --- What a stage opens: the shop, the camp ---

// 0 is none.
int ShownGoods(const BaseTutorialsHandler& handler) {
  auto* goods = handler.Host()->FindInParents<BaseShopItem>();
  return goods ? goods->GoodsId() : 0;
}

class GoodsCondition final : public BaseTutorialsCondition {
 public:
  int Goods = 0;
  FIELDS(BaseTutorialsCondition, Goods)

 private:
  bool Holds(const BaseTutorialsHandler& handler) const override { return ShownGoods(handler) == Goods; }
};
REGISTER(GoodsCondition)

class UnlockCondition : public ProgressCondition {
 protected:
  bool IsAtUnlockOf(const std::string& feature) const {
    const UnlockPrototype* row = UnlockDatas.Find(feature);
    return row && row->UnLockStage.size() == 3 &&
           IsAt(row->UnLockStage[0], row->UnLockStage[1], row->UnLockStage[2]);
  }
  static bool CanBuy(int group, int goods) {
    const ::GoodsInfo* offered = ShopManager::Instance()->GetGoodsInfo(group, goods);
    return offered && !ShopManager::IsSoldOut(*offered);
  }
  // Once for each player.
  static bool OpenCamp() {
    if (SettingUtil::GetPlayerInt(EPlayerSettingKey::CampOpened) != 0) return false;
    SettingUtil::SetPlayerInt(EPlayerSettingKey::CampOpened, 1);
    return true;
  }
};

CONDITION_OF(UnlockCondition, 18001, IsAtUnlockOf("SHOP") && CanBuy(3, 30101))
CONDITION_OF(UnlockCondition, 18003, IsAtUnlockOf("SHOP") && CanBuy(3, 30101) && ShownGoods(handler) == 30101)
CONDITION_OF(UnlockCondition, 20001, UnlockDatas.Contains("CAMP_CHALLENGE") && IsAt(4, 2, 1) && OpenCamp())

// --- 2-4: a chest, the present of a new card, tasks ---

class PresentCondition : public ProgressCondition {
 protected:
  static constexpr int Kind = 111;  // of the card, by IntBaseUnitId
  bool IsWaiting() const {
    return IsAt(2, 1, 4) && std::ranges::count(PlayerData::Get().ReceiveHeroIdList(), Kind) == 0;
  }
  // The gallery holds it, as a card of nobody's.
  static bool ShowsThatKind(const BaseTutorialsHandler& handler) {
    const auto* icon = handler.Host()->FindInTree<HeroIconItem>();
    return icon && icon->Kind() == Kind;
  }
  static bool IsThatKind(const Card& card) { return card && card->UnitProto->IntBaseUnitId == Kind; }
  static Card OpenDetails() {
    auto* details = DialogManager::FindDialog<KnapsackUnitDetailsDialog>();
    return details ? details->Hero() : nullptr;
  }
  static bool IsRewardReady(int task) {
    auto known = PlayerData::Get().Record<PlayerTasks>().Tasks.Find(task);
    return known && known->State == TaskState::OnReceive;
  }
};

CONDITION(21011, IsAt(2, 1, 4) && IsChestDue(2, 0))
CONDITION_OF(PresentCondition, 21013, IsWaiting())
CONDITION_OF(PresentCondition, 21015, IsWaiting() && ShowsThatKind(handler))
CONDITION_OF(PresentCondition, 21016, IsWaiting() && IsThatKind(OpenDetails()))
CONDITION_OF(PresentCondition, 21019, IsAt(2, 1, 4) && IsRewardReady(1101) && IsRewardReady(1301))

// --- 2-5: the first stars ---

class StarCondition : public ProgressCondition {
 protected:
  // The elves' first star: nobody has one yet.
  bool IsFirst() const {
    return IsAt(2, 1, 5) && IsChestTaken(2, 0) &&
           std::ranges::none_of(PlayerData::Get().HeroDic().Values(),
                                [](const Card& card) { return card->Star > 1; });
  }
  static int Elves() {
    return static_cast<int>(std::ranges::count_if(PlayerData::Get().HeroDic().Values(), [](const Card& card) {
      return card->UnitProto->Race == Race::elf;
    }));
  }
  // Who is to be given away comes first: low levels, then members of the squad.
  std::vector<Card> Sprites() const {
    std::vector<Card> cards = Owned(Sprite);
    auto squad = PlayerData::Get().Formation().ValueOr(1, nullptr);
    std::ranges::stable_sort(cards, {}, [&](const Card& card) {
      return std::tuple(card->Level, squad && squad->ContainsUnit(card->Uuid) < 0, card->Uuid);
    });
    return cards;
  }
  // The tower that comes along to a battle goes first.
  std::vector<Card> Towers() const {
    std::vector<Card> cards = Owned(Tower);
    std::ranges::stable_partition(
        cards, [](const Card& card) { return PlayerData::Get().GetSquadIndex(card->Uuid) > 0; });
    return cards;
  }
  static std::vector<Card> WithTwoStars(std::vector<Card> cards) {
    std::erase_if(cards, [](const Card& card) { return card->Star != 2; });
    return cards;
  }
  // The cell shows the card at that place, if there are so many.
  static bool Shows(const BaseTutorialsHandler& handler, const std::vector<Card>& cards, size_t place,
                    size_t atLeast) {
    return cards.size() >= std::max(atLeast, place + 1) && ShownCard(handler) == cards[place];
  }
  static bool CanBeChosen(const BaseTutorialsHandler& handler) {
    auto* icon = handler.Host()->FindInTree<HeroIconItem>();
    return icon && !icon->IsGrey();
  }
};

CONDITION(21001, IsAt(2, 1, 5) && PlayerData::Get().Record<PlayerRecharges>().GetGiftBuyCount(13) == 0)
CONDITION_OF(StarCondition, 21003,
             IsFirst() && IsNothingOpen() && Elves() <= 15 && Owned(Sprite).size() >= 2 &&
                 Owned(ElfRecruit).size() >= 2)
CONDITION_OF(StarCondition, 21004, IsFirst() && CanBeChosen(handler) && Shows(handler, Sprites(), 0, 1))
CONDITION_OF(StarCondition, 21005,
             IsFirst() && CanBeChosen(handler) && Shows(handler, Sprites(), Sprites().size() - 1, 2))
CONDITION_OF(StarCondition, 21006,
             IsFirst() && CanBeChosen(handler) && Owned(ElfRecruit).size() >= 2 &&
                 Is(ShownCard(handler), ElfRecruit, 1, AnyLevel))
CONDITION_OF(StarCondition, 21104, IsAt(2, 1, 5) && Shows(handler, Towers(), 0, 2))
CONDITION_OF(StarCondition, 21105, IsAt(2, 1, 5) && Shows(handler, Towers(), 1, 2))
CONDITION_OF(StarCondition, 21108, IsAt(2, 1, 5) && Shows(handler, WithTwoStars(Owned(Tower)), 0, 1))
CONDITION_OF(StarCondition, 21115, IsAt(2, 1, 5) && Shows(handler, WithTwoStars(Owned(Tower)), 0, 1))
CONDITION_OF(StarCondition, 21116, IsAt(2, 1, 5) && Shows(handler, WithTwoStars(Owned(Recruit)), 0, 1))
CONDITION_OF(StarCondition, 21111, IsAt(2, 1, 5) && Shows(handler, Owned(Recruit), 0, 2))
CONDITION_OF(StarCondition, 21112, IsAt(2, 1, 5) && Shows(handler, Owned(Recruit), 1, 2))

}  // namespace

}  // namespace game
