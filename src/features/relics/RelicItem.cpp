#include "features/relics/RelicItem.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/relics/RelicCommands.h"
#include "features/relics/RelicDialog.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RelicData.h"
#include "model/RelicLevelPrototype.h"
#include "model/RelicPrototype.h"
#include "relic.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/StarComponent.h"

namespace game {

static game::Price PriceOf(const RelicLevelPrototype& level) {
  return {PlayerDataKey::RelicExp, level.Cost};
}

void RelicItem::SetData(const std::shared_ptr<RelicData>& relic, Work work) {
  m_Relic = relic;
  const RelicPrototype& row = *relic->RelicProto();
  int stars = relic->Quality;
  Frame->SetSpriteName(BaseItemCell::FrameOf(stars == 0 ? 1 : stars <= 3 ? 2 : stars <= 6 ? 3 : 4));
  Icon->SetSpriteName(row.Icon);
  bool isThere = stars > 0 || relic->CanEvolution();
  Icon->SetColor(isThere ? engine::Color() : engine::Color(0.4f, 0.4f, 0.4f));
  constexpr int brilliant = 11, golden = 13, glowing = 15;
  Glow->Host()->SetActive(stars >= brilliant);
  Glow->SetColor(*engine::Style::FindColor(stars >= glowing  ? "RedRoad"
                                           : stars >= golden ? "Gold"
                                                             : "Cream"));
  RelicName->SetTerm(row.NameKey);
  Stars->SetData(stars);
  Level->SetParameter("Value", std::to_string(relic->Level));
  Mending->SetActive(work == Work::Mending);
  Polishing->SetActive(work == Work::Polishing);
  ShowPieces();
  ShowNextLevel();
}

void RelicItem::ShowPieces() {
  bool canRise = m_Relic->CanEvolution();
  int needed = m_Relic->EvolutionNeedPiece(), there = m_Relic->EvolutionHasPiece();
  MendButton->SetActive(canRise);
  Bar->Host()->SetActive(!canRise);
  Bar->SetValue(needed > 0 ? static_cast<float>(there) / static_cast<float>(needed) : 0);
  Count->SetTerm(needed > 0 ? "UI/Relic/Count" : "UI/Relic/MaxLevel");
  Count->SetParameter("value1", std::to_string(there));
  Count->SetParameter("value2", std::to_string(needed));
}

void RelicItem::ShowNextLevel() {
  const RelicLevelPrototype* next = RelicLevelDatas.Find(m_Relic->Level + 1);
  Gains->Host()->SetActive(next != nullptr);
  Price->Host()->SetActive(next != nullptr);
  PolishButton->Host()->SetActive(next != nullptr);
  ApplyStyle(*PolishButton, WhyNotPolish().ButtonStyle("button-normal"));
  LastLevel->SetActive(!next);
  if (!next) return;
  Price->SetData(PriceOf(*next));
  // Each level adds as much as the first one.
  constexpr int first = 1;
  Gains->Show(RelicLevelDatas[first].AttributesAt(m_Relic->SequenceID), GainTemplate,
              [](engine::SceneObject& cell, const RelicAttrParam& gain) {
                auto* text = cell.Get<engine::Localizer>();
                bool isHealth = gain.AttrType == static_cast<int>(HeroDataKey::HP);
                text->SetTerm(isHealth ? "UI/Relic/HpUp" : "UI/Relic/AtkUp");
                text->SetParameter("Value",
                                   engine::Format("{0:0.#}", static_cast<float>(gain.AttrPercent) / 10));
              });
}

Refusal RelicItem::WhyNotMend() const {
  if (m_Relic->CanEvolution()) return {};
  return m_Relic->Quality == 0               ? "UI/Relic/CollectToUnlock"
         : m_Relic->EvolutionNeedPiece() > 0 ? "UI/Relic/CollectMore"
                                             : "UI/Relic/MaxLevel";
}

void RelicItem::OnMend() {
  if (WhyNotMend().Tell()) return;
  UpgradeRelicLevelRequest request;
  request.set_suitid(m_Relic->SuitId);
  request.set_sequence(m_Relic->SequenceID);
  UpgradeRelicLevelCommand.Send(
      request, {this, [this](const auto&) { Host()->FindInParents<RelicDialog>()->FlyStarEffect(Icon); }});
}

Refusal RelicItem::WhyNotPolish() const {
  const RelicLevelPrototype* next = RelicLevelDatas.Find(m_Relic->Level + 1);
  if (!next) return "UI/RelicLevel/ReachMax";
  if (m_Relic->Quality < std::max(next->RequiredStars, 1)) return "UI/RelicLevel/ReachCurLevelMax";
  return PriceOf(*next).WhyNotPay("UI/RelicExp/NotEnough");
}

void RelicItem::OnPolish() {
  if (WhyNotPolish().Tell()) return;
  UpgradeRelicNewLevelRequest request;
  request.set_suitid(m_Relic->SuitId);
  request.set_sequence(m_Relic->SequenceID);
  RelicStrengthCommand.Send(
      request, {this, [this](const auto&) { Host()->FindInParents<RelicDialog>()->FlyDustEffect(Icon); }});
}

void RelicItem::OnPress() {
  if (Mending->IsActive())
    OnMend();
  else
    OnPolish();
}

REGISTER(RelicItem)

}  // namespace game
