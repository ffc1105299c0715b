/*
 * Shows the chapters on the world map and lets the player enter them. Chapters up to
 * CurMaxChapterID count as reached, and the one right after can be new; cloud, marks and the
 * effect of a click follow from that. When the map opens, OnShow centres the current chapter, then
 * uncovers a new one and flies to it. Reached chapters open the main screen directly, while a new
 * one asks the server first.
 */
#include "features/worldmap/BigMapView.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/TweenWidget.h"
#include "engine/ui/Typewriter.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/StoryCommands.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/worldmap/BigMapScrollView.h"
#include "features/worldmap/Lobby.h"
#include "foundation/LoggerHelper.h"
#include "model/ChapterData.h"
#include "model/MainStoryPrototype.h"
#include "model/PlayerData.h"
#include "story.pb.h"
#include "ui/FeatureDoor.h"
#include "ui/TransitionEffectManager.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

const FeatureDoor map("MAP", [] { TransitionEffectManager::ChangeState<BigMapState>(); });

namespace {

// A chapter.
class BigMapStageItem final : public engine::Component {
 public:
  int StageId = 1;
  engine::Ref<engine::SceneObject> Place, Cloud, StarNode, NewMark;
  engine::Ref<engine::Localizer> ChapterName;
  engine::Ref<engine::ui::Label> Index, CloudIndex, StarLB;
  FIELDS(Component, StageId, Place, Cloud, StarNode, NewMark, ChapterName, Index, CloudIndex, StarLB)

  void OnClick();
  METHODS(Component, OnClick)

  void OnEnable() override;
  // He has never been there, and nothing keeps him from it.
  bool IsNew() const;
  void PlayUnLockAnima();
};

void BigMapStageItem::OnEnable() {
  const PlayerData& player = PlayerData::Get();
  auto chapter = player.GetChapterDataById(StageId);
  const bool isReached = StageId <= player.CurMaxChapterID;
  Place->SetActive(isReached);
  // A new chapter starts under its cloud too, until OnShow has PlayUnLockAnima lift it.
  Cloud->SetActive(!isReached);
  NewMark->SetActive(false);
  ChapterName->SetTerm(StoryDatas[StageId].ChapterName);
  for (const auto& number : {Index, CloudIndex}) number->SetText(engine::ToText(StageId));
  // Stars show only while some are still missing; a chapter without data shows none.
  StarNode->SetActive(chapter && chapter->Star() != chapter->GetMAXStars());
  if (chapter) StarLB->SetText(engine::Format("{0} / {1}", chapter->Star(), chapter->GetMAXStars()));
}

bool BigMapStageItem::IsNew() const {
  const PlayerData& player = PlayerData::Get();
  // With 4 as the highest chapter reached, only 5 can be new, and only if it has data and the
  // player may go there.
  return StageId == player.CurMaxChapterID + 1 && player.GetChapterDataById(StageId) &&
         MainStageManager::IsPlayerCanGoTo(StageId);
}

void BigMapStageItem::PlayUnLockAnima() {
  constexpr float cloudLeaves = 0.6f, colourComes = 0.4f;
  // The cloud drifts aside and fades over the same time; it stays active but ends invisible.
  engine::TweenPosition::Begin(Cloud, cloudLeaves, Cloud->LocalPosition() + engine::Vector3{120, 0, 0});
  engine::ui::TweenAlpha::Begin(Cloud, cloudLeaves, 0);
  // OnEnable has switched the place off for a chapter not yet reached, so it must be on before it
  // can fade in.
  Place->SetActive(true);
  NewMark->SetActive(true);
  StarNode->SetActive(false);
  ChapterName->Host()->GetOrAdd<engine::ui::Typewriter>()->Restart();
  // Starts from 0 whatever alpha the place has, or there might be nothing to see of the fade.
  engine::ui::TweenAlpha::Begin(Place, colourComes, 1)->From = 0;
}

void BigMapStageItem::OnClick() {
  PlayerData& player = PlayerData::Get();
  if (StageId <= player.CurMaxChapterID) {
    // Chosen before the state changes, so the main screen finds the new chapter; OnShow also
    // centres on it next time.
    player.CurChapterID = StageId;
    return TransitionEffectManager::ChangeState<MainScreenState>();
  }
  // A chapter that is neither reached nor new leaves only a log entry.
  if (!IsNew()) return LoggerHelper::Info(engine::Format("chapter {0} is not unlocked", StageId));
  GetNextChapterRequest request;
  request.set_chapterid(StageId);
  // The screen changes in the reply, so the player stays on the map until the server has answered.
  GetNextChpterCommand.Send(request, [](const GetNextChapterResponse&) {
    TransitionEffectManager::ChangeState<MainScreenState>();
  });
}

REGISTER(BigMapStageItem)

}  // namespace

void BigMapView::OnShow() {
  StartRoutine(UnLockBtnItemComponent::PlayUnlocks(Host()));
  engine::PlaySound("map-opens");
  for (auto* chapter : Host()->GetAllInTree<BigMapStageItem>()) {
    // This moves to the current chapter at once. If there is a new one, FlyTo calls CenterOn again
    // after 0.8 s, and the view ends there.
    if (chapter->StageId == PlayerData::Get().CurChapterID) Map->CenterOn(chapter->Host());
    if (!chapter->IsNew()) continue;
    chapter->PlayUnLockAnima();
    StartRoutine(Map->FlyTo(chapter->Host()));
  }
}

void BigMapTopHud::ShowHud(IHudParent*) {
  Lobby::Arrive(true);
}

void BigMapTopHud::OnBackButton() {
  // Going back leaves CurChapterID as it was.
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(BigMapState)
REGISTER(BigMapView)
REGISTER(BigMapTopHud)

}  // namespace game
