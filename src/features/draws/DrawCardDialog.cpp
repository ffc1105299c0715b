/*
 * Shows one pool at a time, with its wish, its prices and its advert. m_PoolId is the only choice
 * kept here; the rest is read from the tables and the player's record whenever Refresh runs its
 * three parts. Draws and wishes go out as commands, whose replies update that record, so their
 * effect is seen at the next Refresh and not right after the click.
 */
#include "features/draws/DrawCardDialog.h"

#include "battle/sim/UnitPrototype.h"
#include "drawcard.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "features/draws/DrawCardManager.h"
#include "features/draws/DrawCardPrototype.h"
#include "features/draws/PlayerDrawCards.h"
#include "features/draws/WishSelectDialog.h"
#include "foundation/VideoManager.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "platform/ADBtnItem.h"
#include "platform/ADManager.h"
#include "platform/ADPrototype.h"
#include "platform/PlayerAdverts.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/ResTopItem.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

DrawCardData& ProgressOf(int poolId) {
  return PlayerData::Get().Record<PlayerDrawCards>().GetDrawCardData(poolId);
}

const FeatureDoor door("DrawCard", [] { DialogManager::PopDialog<DrawCardDialog>()->Show(); },
                       {.HasNews = [] { return ProgressOf(DrawCardManager::NormalPool).HasReward(); }});

}  // namespace

void DrawCardDialog::OnCreate() {
  BlackPanel->SetActive(false);
  VideoManager::Instance()->OnDrawCardVideo +=
      {this, [this](bool isPlaying) { BlackPanel->SetActive(isPlaying); }};
}

void DrawCardDialog::Show() {
  m_PoolId = DrawCardManager::NormalPool;
  Refresh();
}

void DrawCardDialog::OnClickTabItem(int poolId) {
  // A closed pool tells its reason and the old choice stays. Refresh runs in both cases, so the
  // strip is drawn again with the pool that really counts.
  if (!DrawCardManager::WhyNotOpen(poolId).Tell()) m_PoolId = poolId;
  Refresh();
}

void DrawCardDialog::Refresh() {
  ShowDoors();
  ShowWish();
  ShowPrices();
}

void DrawCardDialog::ShowDoors() {
  std::vector<Tab> doors;
  for (const DrawCardPrototype& pool : DrawCardDatas)
    doors.push_back({pool.Id, pool.NameKey, Price(pool.OneCost).Icon()});
  Doors->Show(doors, m_PoolId);
  // Needs the tabs that Show has just set up: child i must belong to doors[i]. Closed pools stay
  // in the strip, with a lock.
  for (size_t i = 0; i < doors.size(); ++i)
    Doors->Host()
        ->Child(static_cast<int>(i))
        ->Find("Lock")
        ->SetActive(bool(DrawCardManager::WhyNotOpen(doors[i].Id)));
  Title->SetTerm(DrawCardDatas[m_PoolId].NameKey);
}

void DrawCardDialog::ShowWish() {
  const DrawCardData& progress = ProgressOf(m_PoolId);
  const UnitPrototype* hero = FindUnitPrototypeByIntBaseUnitId(progress.TargetHeroId);
  const bool isWishPool = m_PoolId != DrawCardManager::NormalPool;
  NormalPool->SetActive(!isWishPool);
  WishPool->SetActive(isWishPool);
  Speech->SetTerm(isWishPool && !hero ? "Draw/ChooseWanted" : "Draw/Greeting");
  EmptyNode->SetActive(!hero);
  HeroItem->Host()->SetActive(hero);
  HeroName->Host()->SetActive(hero);
  GuaranteeTimesLb->Host()->SetActive(hero);
  // Below here the hero's row is read, which is null without a wish.
  if (!hero) return;
  HeroItem->SetData(RewardData(ERewardType::HeroType, progress.TargetHeroId, 1));
  HeroName->SetTerm(hero->LocKey);
  // With 30 needed and 29 counted, 1 is left, and the text says that it is this time.
  const int left = DrawCardDatas[m_PoolId].wishTargetNeedTimes - progress.TargetHeroGuaranteedCount;
  GuaranteeTimesLb->SetTerm(left == 1 ? "DrawCard/AstrologyPool/thisTime"
                                      : "DrawCard/AstrologyPool/TargetLeft");
  GuaranteeTimesLb->SetParameter("Value", std::to_string(left));
}

void DrawCardDialog::ShowPrices() {
  Keys->SetResType(DrawCardManager::PriceOf(m_PoolId, 1).Id);
  OnePrice->SetData(DrawCardManager::PriceOf(m_PoolId, 1));
  TenPrice->SetData(DrawCardManager::PriceOf(m_PoolId, 10));
  const int untilFree = ProgressOf(m_PoolId).FreeNeedCount(m_PoolId);
  // Below 0 there is no free ten-draw to count towards, and the line is hidden. At 1 the next one
  // is free, as in DrawCardManager::PriceOf; at 4 the text names the 3 before it.
  TenDrawTotalCount->Host()->Parent()->SetActive(untilFree >= 0);
  TenDrawTotalCount->SetTerm(untilFree == 1 ? "UI/DrawCardDes/tips4" : "UI/DrawCardDes/tips3");
  TenDrawTotalCount->SetParameter("Value", std::to_string(untilFree - 1));  // those before it

  const int adId = DrawCardDatas[m_PoolId].AdId;
  // An advert gives a card too, so it isn't offered either while the wish is missing.
  const bool isOffered = adId != 0 && !NeedsWish();
  ADBtn->Host()->SetActive(isOffered);
  if (!isOffered) return;
  // The pool travels with the advert as text; DrawCardManager.cpp turns it back into a number to
  // count the card there.
  ADBtn->SetData(adId, std::to_string(m_PoolId));
  const auto& adverts = PlayerData::Get().Record<PlayerAdverts>();
  ApplyStyle(*ADBtn->Get<engine::ui::Button>(), ADManager::WhyNotWatch(adId).ButtonStyle("button-normal"));
  const ADPrototype* advert = FindADPrototypeByAdId(adId);
  BuyCountText->SetText(
      engine::Format("{0} / {1}", adverts.GetAdvertLookTimes(adId), advert ? advert->MaxTimes : 0));
}

bool DrawCardDialog::NeedsWish() const {
  return m_PoolId == DrawCardManager::WishPool && ProgressOf(m_PoolId).TargetHeroId == 0;
}

void DrawCardDialog::Draw(int count) {
  // Without a wish, a click on a price opens the choice of heroes and draws nothing.
  if (NeedsWish()) return OnClickWish();
  DrawCardManager::DrawCard(m_PoolId, count);
}

void DrawCardDialog::OnClickWish() {
  // The pool is copied when the window opens, so the wish goes to the pool whose list was shown,
  // whatever m_PoolId is by then.
  auto setWish = [poolId = m_PoolId](int heroId) {
    SetDrawCardTargetHeroIdRequest request;
    request.set_id(poolId);
    request.set_heroid(heroId);
    SetDrawCardTargetCommand.Send(request);
  };
  DialogManager::PopDialog<WishSelectDialog>()->SetData(
      DrawCardDatas[m_PoolId].WishTargetList, ProgressOf(m_PoolId).TargetHeroId, {engine::Nobody, setWish});
}

REGISTER(DrawCardDialog)

}  // namespace game
