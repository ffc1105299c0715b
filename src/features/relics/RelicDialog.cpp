#include "features/relics/RelicDialog.h"

#include "battle/sim/BattleId.h"
#include "battle/sim/RelicStarAblityPrototype.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/MainStageManager.h"
#include "features/relics/RelicCommands.h"
#include "features/relics/RelicItem.h"
#include "features/relics/RelicSources.h"
#include "model/ChapterData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RelicData.h"
#include "model/RelicPrototype.h"
#include "model/RelicSuitData.h"
#include "model/RelicSuitPrototype.h"
#include "relic.pb.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"
#include "ui/TipManagerDialog.h"
#include "ui/UIUtils.h"

namespace game {

namespace {

const FeatureDoor door("RELIC", [] { DialogManager::PopDialog<RelicDialog>(); });

// What a suit does once its relics have so many stars together.
class RelicStarSkillItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Star;
  engine::Ref<engine::ui::Label> StarCount;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Star, StarCount, Text)

  void SetData(const RelicStarAblityPrototype& row, int stars) {
    bool isAwake = stars >= row.requiredStars;
    Star->SetSpriteName(isAwake ? "star-lit" : "star-unlit");
    StarCount->SetText(std::to_string(row.requiredStars));
    Text->SetTerm(row.Desc);
    Text->Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(isAwake ? "Gain" : "OnPaperQuiet"));
  }
};

// Where the pieces of a relic can be won.
class RelicDropItem final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> RelicName, Stages;
  FIELDS(Component, RelicName, Stages)

  void SetData(const RelicData& relic) {
    const RelicPrototype& row = *relic.RelicProto();
    RelicName->SetTerm(row.NameKey);
    constexpr int lastOnTheRoad = 9;
    // A stage gives its pieces once.
    std::vector<ItemFromParam> left = row.itemFromParams;
    std::erase_if(left, [](const ItemFromParam& from) {
      const auto stage = PlayerData::Get().GetLevelById(from.ChapterId, from.AreaId, from.StageId);
      return stage && stage->IsWin;
    });
    const bool isOnTheRoad = relic.Quality <= lastOnTheRoad && !left.empty();
    Stages->SetTerm(isOnTheRoad ? "" : "UI/RelicLevel/GetHigherRelic");
    if (!isOnTheRoad) return;
    std::string names;
    for (const BattleId& stage : RelicSources(left, PlayerData::Get().PlayerFarestBattleID()))
      names += (names.empty() ? "" : ", ") + MainStageManager::StageName(stage);
    Stages->Get<engine::ui::Label>()->SetText(names);
  }
};

REGISTER(RelicStarSkillItem)
REGISTER(RelicDropItem)

}  // namespace

// Called also when the dialog comes back from behind another one: then the suit and the tab stay.
bool RelicDialog::DoShow() {
  if (RelicSuitDatas.Size() == 0) return false;
  for (const auto& flying : {FlyingStar, FlyingDust}) flying->SetActive(false);
  std::vector<Tab> suits;
  for (const RelicSuitPrototype& suit : RelicSuitDatas)
    suits.push_back({suit.Id, "", UIUtils::GetRaceIconBayRce(suit.Race)});
  int chosen = Suits->Chosen() == 0 ? suits.front().Id : Suits->Chosen();
  Suits->Show(std::move(suits), chosen);
  return AbstractDialog::DoShow();
}

void RelicDialog::OnChangeSuit(int) {
  Refresh();
  Host()->GetInTree<engine::ui::ScrollView>()->ReturnToStart();
}

// After the last one comes the first.
void RelicDialog::Leaf(int step) {
  int count = RelicSuitDatas.Size();
  Suits->Choose((Suits->Chosen() - 1 + step + count) % count + 1);
}

void RelicDialog::OnWork(int) {
  Refresh();
}

void RelicDialog::OnPage(int) {
  Refresh();
}

void RelicDialog::Refresh() {
  const auto& suits = PlayerData::Get().RelicSuitDic();
  for (int i = 0; i < Marks->ChildCount(); ++i) {
    auto suit = suits.ValueOr(i + 1, nullptr);
    Marks->Child(i)->SetActive(suit && suit->CanEvolution());
  }
  auto shown = suits.ValueOr(Suits->Chosen(), nullptr);
  if (!shown) return;
  auto work = static_cast<RelicItem::Work>(Works->Chosen());
  Relics->Show(
      shown->RelicDic.Values(), RelicTemplate,
      [work](RelicItem& cell, const std::shared_ptr<RelicData>& relic) { cell.SetData(relic, work); });
  ShowSuit(*shown);
  ShowPages(*shown);
  bool canReset = work == RelicItem::Work::Polishing && shown->GetSuitAllLevel() >= LevelsForReset;
  ResetButton->SetActive(canReset);
  if (canReset) ResetPrice->SetData(PlayerData::Get().GetRelicResetCost());
}

void RelicDialog::ShowSuit(const RelicSuitData& suit) {
  SuitName->SetTerm(suit.Proto->SuitName);
  SuitLevel->SetParameter("Value", std::to_string(suit.GetSuitAllLevel()));
  const std::string people = engine::Language::Text(UIUtils::GetTermByRace(suit.Proto->Race));
  auto show = [&](engine::Localizer& text, HeroDataKey attribute) {
    text.SetParameter("Race", people);
    text.SetParameter("Value",
                      engine::Format("{0:0.#}", static_cast<float>(suit.GetTotalAttack(attribute)) / 10));
  };
  show(*SuitForce, HeroDataKey::Attack);
  show(*SuitHealth, HeroDataKey::HP);
  TotalStars->SetText(std::to_string(suit.GetSuitAllStar()));
}

void RelicDialog::ShowPages(const RelicSuitData& suit) {
  bool areAbilities = Pages->Chosen() == 0;
  PageText->SetTerm(areAbilities ? "UI/RelicStarDes" : "UI/RelicStarDes1");
  Abilities->Host()->SetActive(areAbilities);
  Sources->Host()->SetActive(!areAbilities);
  auto rows = RelicStarAblityDatas.FindAll(
      [&](const RelicStarAblityPrototype& row) { return row.SuitID == suit.Proto->Id; });
  Abilities->Show(rows, AbilityTemplate, [&](RelicStarSkillItem& cell, const RelicStarAblityPrototype* row) {
    cell.SetData(*row, suit.GetSuitAllStar());
  });
  Sources->Show(suit.RelicDic.Values(), SourceTemplate,
                [](RelicDropItem& cell, const std::shared_ptr<RelicData>& relic) { cell.SetData(*relic); });
}

// --- Starting over ---

void RelicDialog::OnClickResetBtn() {
  if (PlayerData::Get().GetRelicResetCost().WhyNotPay().Tell()) return;
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "UI/Relic/ResetConfirm", engine::Bind<&RelicDialog::Reset>(this), nullptr,
      {{"A1", engine::ToText(PlayerData::Get().GetRelicResetCost().Amount, "n0")}});
}

void RelicDialog::Reset() {
  ResetRelicLevelRequest request;
  request.set_suitid(Suits->Chosen());
  RelicResetCommand.Send(request);
}

// --- Effects ---

engine::Routine RelicDialog::Fly(engine::Ref<engine::SceneObject> thing, engine::Vector3 from,
                                 engine::Vector3 to) {
  constexpr float seconds = 0.6f;
  thing->SetActive(true);
  thing->SetPosition(from);
  auto* way = engine::TweenPosition::Begin(thing, seconds, {});
  way->IsWorldSpace = true;
  way->From = from;
  way->To = to;
  co_await engine::RealSeconds(seconds);
  thing->SetActive(false);
}

void RelicDialog::FlyStarEffect(const engine::ui::Sprite* relic) {
  engine::PlaySound("star3.lands");
  StartRoutine(Fly(FlyingStar, relic->Host()->Position(), TotalStars->Host()->Position()));
}

void RelicDialog::FlyDustEffect(const engine::ui::Sprite* relic) {
  engine::PlaySound("level.up");
  StartRoutine(Fly(FlyingDust, DustCounter->Position(), relic->Host()->Position()));
}

REGISTER(RelicDialog)

}  // namespace game
