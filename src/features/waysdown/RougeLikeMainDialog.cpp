/*
 * Opens the rogue-like maps from their doors and runs the dialog around RougeLikeMap. OnInit sets
 * the map's id and what counts as already shown; Refresh then reads everything else from
 * RougeLikeDataManager, so Info() has to be there before the dialog opens, which is why the doors
 * fetch it first. A tap or the Go button leads through GoTo, which either triggers the event of an
 * npc or starts a walk. m_Chosen ties these together: the notice, the refusal and the meeting on
 * arrival all look at that cell. Steps are sent when the dialog is disabled or the game is paused.
 */
#include "features/waysdown/RougeLikeMainDialog.h"

#include "battle/modes/BattleMode.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildManager.h"
#include "features/shop/NewShopDialog.h"
#include "features/waysdown/RougeBattles.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeAllBuffDialog.h"
#include "features/waysdown/RougeLikeBuffCell.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeEvents.h"
#include "features/waysdown/RougeLikeLifeBar.h"
#include "features/waysdown/RougeLikeMap.h"
#include "features/waysdown/RougeLikeRecordDialog.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "features/waysdown/RougePrototype.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "rouge.pb.h"
#include "settings/SettingUtil.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

constexpr int WaysDown = RougeLikeDataManager::WaysDown;

void OpenWaysDown() {
  DialogManager::ForceDialog<RougeLikeMainDialog>()->OnInit(WaysDown);
}

// Nothing is known of it yet, or a new map may have begun.
void EnterWaysDown() {
  RougeLikeDataManager& ways = RougeLikeDataManager::Of(WaysDown);
  // As long as the reset time lies ahead, what is known is shown without a request. Otherwise the
  // dialog opens with the reply.
  const bool isCurrent = ways.Info() && TimeUtils::IsAhead(ways.Info()->nextresettime());
  if (isCurrent) return OpenWaysDown();
  ways.OnGetRougeInfo(&OpenWaysDown);
}

// On which he has met nobody yet.
bool IsMapNew() {
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(WaysDown).Info();
  return ways && ways->unlocknpcidlist().empty();
}

// Where the passage of a page leads; 0 for nowhere.
int PageAfter(int page) {
  const RougeNpcPrototype* passage = RougeNpcPrototypeDatas.FindFirst([page](const RougeNpcPrototype& npc) {
    return npc.MapId == page && npc.NpcType == RougeNpcType::Passage;
  });
  if (!passage) return 0;
  // The passage's event row holds the target page as the first number of ChangePosition.
  const std::vector<int>& next = RougeDetailPrototypeDatas[passage->EventId].ChangePosition;
  return next.empty() ? 0 : next.front();
}

// How many the map has that a page belongs to. The last one leads nowhere, or back.
int PagesOf(int page) {
  // Follows the passages until one leads nowhere or to a page already seen; without that set, a
  // passage onto its own page would loop for ever. The result is the last page's FloorId, not the
  // number of steps. With 1 to 2 to 3 and no way on, starting at 1 or at 2 ends on page 3 and
  // gives its floor.
  std::set<int> seen;
  for (int next = page; next != 0 && seen.insert(next).second; next = PageAfter(next)) page = next;
  return RougePrototypeDatas[page].FloorId;
}

const FeatureDoor door("ROUGELIKE", &EnterWaysDown, {.HasNews = &IsMapNew});

// His guild may have been at the chief meanwhile.
template <int id>
void EnterGuildMap() {
  RougeLikeDataManager::Of(id).OnGetRougeInfo(
      [] { DialogManager::ForceDialog<RougeLikeMainDialog>()->OnInit(id); });
}
// The id is a template argument because the doors take functions without parameters, so each map
// gets one of its own.
template <int id>
bool IsOpen() {
  return GuildManager::Get().IsEventOpen(id);
}
constexpr int ManyFeet = RougeLikeDataManager::ManyFeet, BigHats = RougeLikeDataManager::BigHats;
const FeatureDoor manyFeet("ManyFeet", &EnterGuildMap<ManyFeet>, {.IsOnOffer = &IsOpen<ManyFeet>});
const FeatureDoor bigHats("BigHats", &EnterGuildMap<BigHats>, {.IsOnOffer = &IsOpen<BigHats>});

}  // namespace

void RougeLikeMainDialog::OnCreate() {
  // A tap passes no arrival callback, so he walks there and stops. Only OnGo adds the meeting at
  // the end.
  Map->OnTap += {this, [this](MapCell cell) { GoTo(cell); }};
}

void RougeLikeMainDialog::OnInit(int id) {
  m_Id = id;
  // No page counts as shown, so that the next ShowPage fills in everything, even if the dialog
  // showed the same page before.
  m_PageShown = 0;
  // Events from before the dialog opened are not told again.
  m_EventsTold = RougeLikeRecords::EventCount();
  // Where the maps are unfolded, by the number in their rows.
  static const std::vector sceneries = {"backdrop-low-crossing", "backdrop-heron-marsh",
                                        "backdrop-piano-pass"};
  const auto scenery = static_cast<size_t>(RougeLikeDataManager::Of(id).Row().BgIcon);
  // A number beyond the list gets the last scenery: 7 becomes index 2. A negative one turns into a
  // huge size_t and ends there too.
  Scenery->SetSpriteName(sceneries[std::min(scenery, sceneries.size() - 1)]);
  Lives->OnInitLifeBar(id);
  Map->SetData(id);
  RefreshSoon();
  OfferToSkip();
}

void RougeLikeMainDialog::Refresh() {
  if (m_Id == 0) return;
  Map->Refresh();
  // Has to come before ShowNotice, because on a new page it resets m_Chosen, from which the notice
  // is made.
  ShowPage();
  ShowNotice();
  TellNews();
  ShowBookmarks();
}

void RougeLikeMainDialog::ShowBookmarks() {
  constexpr size_t enough = 3;
  std::vector<int> kinds;
  // Takes the first three different kinds in the order of Held: 5, 5, 8, 2, 9 gives 5, 8, 2.
  for (int buff : RougeLikeAllBuffDialog::Held(m_Id))
    if (kinds.size() < enough && std::ranges::count(kinds, buff) == 0) kinds.push_back(buff);
  Blessings->Show(kinds, Bookmark, [](RougeLikeBuffCell& cell, int buff) { cell.OnInit(buff); });
}

void RougeLikeMainDialog::ShowPage() {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const int page = ways.Map().MapId;
  TimeLeft->Host()->Parent()->SetActive(m_Id == WaysDown);
  Condition->SetActive(!HasTurnedLastPage(*ways.Info()));
  // When the time is up, everything is asked for again. The callback holds a copy of the id and
  // does not need the dialog.
  if (m_Id == WaysDown)
    TimeLeft->ShowUntil(ways.Info()->nextresettime(),
                        {engine::Nobody, [id = m_Id] { RougeLikeDataManager::Of(id).OnGetRougeInfo(); }});
  // What stands above runs at every Refresh, what follows only when the page has changed. After
  // OnInit, 0 against page 4 goes on and stores 4; the next time 4 equals 4 and it ends here.
  if (std::exchange(m_PageShown, page) == page) return;
  // A cell tapped on the old page means nothing on this one, so the choice starts where he stands.
  m_Chosen = ways.GetMyPos();
  Floor->SetTerm(m_Id == WaysDown ? "ROGUELIKE/FLOOR"
                                  : std::string("Guild/Event/") + RougeLikeDataManager::DoorOf(m_Id));
  Floor->SetParameter("Value", engine::ToText(RougePrototypeDatas[page].FloorId));
  Floor->SetParameter("Count", engine::ToText(PagesOf(page)));
  OfferPendingBuffs(m_Id);
}

// What has just happened to him, a line for each event.
void RougeLikeMainDialog::TellNews() {
  const int happened = RougeLikeRecords::EventCount();
  std::vector<std::string> news;
  // Tells the events from the old count up to the new one, and stores the new one in the same
  // step. With 4 told and 6 happened, 4 and 5 are read, and the next call begins at 6. If the
  // count has fallen, nothing is told and counting goes on from the lower number.
  for (int i = std::exchange(m_EventsTold, happened); i < happened; ++i) {
    const int npc = SettingUtil::GetRougelikeDeleteEventNpcId(i);
    const bool isBox = RougeNpcPrototypeDatas[npc].NpcType == RougeNpcType::Box;  // he sees what was in it
    std::string text = isBox ? "" : RougeLikeRecords::TextOf(npc);
    if (!text.empty()) news.push_back(std::move(text));
  }
  if (!news.empty()) TipDialog::Show(engine::Join(news, "\n"));
}

void RougeLikeMainDialog::OfferToSkip() {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  // Skipping is offered only on the player's own map, if the server allows it, and while he is
  // still on floor 1.
  if (m_Id != WaysDown || !ways.Info()->skip() || RougePrototypeDatas[ways.Map().MapId].FloorId != 1) return;
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Rouge/SkipTips", [] {
    constexpr int spareCandle = 2003;
    // If he cannot pay the one item, he is told why and no request goes out.
    if (Price(ERewardType::ItemType, spareCandle, 1).WhyNotPay().Tell()) return;
    RougeSkipRequest request;
    request.set_id(WaysDown);
    RougeLikeSkipCommand.Send(request);
  });
}

// --- Where he goes ---

const MapPiece* RougeLikeMainDialog::FindChosen() const {
  // The result points into the map's own pieces, or is null when no unfolded npc is on the cell.
  // Look it up anew instead of keeping it, as the pieces can change with the server's word.
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const ::RougeMap& page = FindRougeMap(*ways.Info(), ways.Map().MapId);
  for (const MapPiece* piece : ways.Map().GetOccupyPiecesByPos(m_Chosen))
    if (piece->Type == PieceType::Npc && IsUnfolded(page, piece->MapPos)) return piece;
  return nullptr;
}

void RougeLikeMainDialog::GoTo(MapCell cell, engine::Callback<> arrived) {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  // Set before ShowNotice, which looks up whom to show by this cell.
  m_Chosen = cell;
  ShowNotice();
  auto [npc, way] = ways.Map().TryEnterPos(ways.GetMyPos(), cell);
  // Any earlier walk ends here, even if no new one follows.
  Map->StopWalking();
  // With an npc in the way its event takes the place of the walk, and the arrival callback is not
  // called.
  if (npc) return TriggerEvent(m_Id, *npc);
  if (!way.empty()) Map->Walk(std::move(way), std::move(arrived));
}

// The only way may lead past somebody who has to be beaten first.
Refusal RougeLikeMainDialog::WhyNotGo() const {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const MapCell here = ways.GetMyPos();
  const auto [npc, way] = ways.Map().TryEnterPos(here, m_Chosen);
  // An empty text means that he may go. That holds if there is somebody to trigger, a way, or he
  // is there already; only when all three fail is it refused.
  return npc || !way.empty() || m_Chosen == here ? "" : "Ways/NoWay";
}

void RougeLikeMainDialog::OnGo() {
  // Asked again at the press, since the button's style shows only how things stood at the last
  // ShowNotice.
  if (WhyNotGo().Tell()) return;
  GoTo(m_Chosen, engine::Bind<&RougeLikeMainDialog::Meet>(this));
}

void RougeLikeMainDialog::Meet() {
  // The npc is looked up again on arrival, as he may have gone or the choice may have changed
  // during the walk.
  const MapPiece* npc = FindChosen();
  if (npc && npc->CheckAvailable(RougeLikeDataManager::Of(m_Id).GetMyPos())) TriggerEvent(m_Id, *npc);
}

void RougeLikeMainDialog::ShowNotice() {
  const MapPiece* npc = FindChosen();
  Notice->SetActive(npc);
  if (!npc) return;
  ApplyStyle(*Go, WhyNotGo().ButtonStyle("button-main"));
  const ::RougeInfoResponse& ways = *RougeLikeDataManager::Of(m_Id).Info();
  ShowFace(npc->Icon());
  const int type = npc->Npc->NpcType;
  const bool isChief = type == RougeNpcType::GuildBoss;
  const bool isFight = type == RougeNpcType::Fight || type == RougeNpcType::Stranger || isChief;
  const BattleId battle{BattleType::RougeLike, m_Id, ways.coordinates().mapid(), npc->PieceId};
  // Another player goes by his own name, other fights by the battle's title, and the rest by a
  // term made from the type: type 4 reads "Ways/Thing/4".
  FaceName->SetTerm(npc->UUid != 0 ? FindRougeEvent(ways, *npc->Npc)->playername()
                    : isFight      ? BattleMode::Of(battle.Type).Title(battle)
                                   : engine::Format("Ways/Thing/{0}", type));
  Level->Host()->Parent()->SetActive(isFight && !isChief);
  ChiefLives->Host()->SetActive(isChief);
  if (isChief) ChiefLives->SetText(BattleMode::Of(battle.Type).Note(battle));
  if (isFight) Level->SetText(engine::ToText(RougeLevel(*npc->Event, ways.level())));
}

// As large as there is room for.
void RougeLikeMainDialog::ShowFace(const std::string& drawing) const {
  constexpr engine::Vector2 room(130, 190);
  // The drawing must be set first, because ImageSize then tells its measure.
  Face->SetSpriteName(drawing);
  const engine::Vector2 size = Face->ImageSize();
  // The smaller ratio keeps the proportions and fits both sides: 260 by 190 gives 0.5 and becomes
  // 130 by 95. Small drawings are enlarged in the same way.
  const float scale = std::min(room.x / size.x, room.y / size.y);
  Face->SetSize(size.x * scale, size.y * scale);
}

// --- Other windows ---

void RougeLikeMainDialog::OnShop() {
  constexpr int forPebbles = 9, forBeans = 10;
  if (UnLockManager::IsFunctionOpen(FunctionType::SHOP))
    DialogManager::PopDialog<NewShopDialog>()->SetData(m_Id == WaysDown ? forPebbles : forBeans);
}

void RougeLikeMainDialog::OnBlessings() {
  DialogManager::PopDialog<RougeLikeAllBuffDialog>()->OnInit(m_Id);
}

void RougeLikeMainDialog::OnRecords() {
  DialogManager::PopDialog<RougeLikeRecordDialog>()->OnInit();
}

// --- Away from it ---

// The server has to know how far he has come.
void RougeLikeMainDialog::SendSteps() const {
  // Before OnInit there is no map to send for, and without player data nothing is sent either.
  if (m_Id != 0 && DataManager::NativePlayerData()) RougeLikeDataManager::Of(m_Id).OnSendRougeAction();
}

void RougeLikeMainDialog::OnDisable() {
  AbstractDialog::OnDisable();
  SendSteps();
}

void RougeLikeMainDialog::OnPause(bool isPaused) {
  // Only going into the pause sends; coming back does not.
  if (isPaused) SendSteps();
}

REGISTER(RougeLikeMainDialog)

}  // namespace game
