#include "features/arena/ArenaPvpBattleMainDialogRankCell.h"

#include "arena.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/arena/ArenaChallenges.h"
#include "features/arena/ArenaPvPBattleManager.h"
#include "foundation/TransformExtensions.h"
#include "model/PlayerData.h"
#include "ui/PlayerIconCell.h"
#include "ui/TipDialog.h"

namespace game {

static constexpr int Reach = 10;  // places

void ArenaPvpBattleMainDialogRankCell::FillItem(const std::vector<Data>& ranks, int index) {
  m_Info = ranks[index];
  for (engine::SceneObject* part : {Plank->Host(), Place->Host()}) part->SetActive(m_Info != nullptr);
  if (!m_Info) return;
  // The planks hang crookedly.
  constexpr float crooked[] = {0, 26, 8, 34, 20};
  TransformExtensions::SetLocalX(Plank->Host(), crooked[index % std::size(crooked)]);

  const auto& arena = PlayerData::Get().Record<ArenaPvPBattleManager>();
  const int ahead = arena.MyArenaInfo().rank() - m_Info->rank();
  Show(*m_Info, ahead < 0 ? "Arena/Wet" : ahead > Reach ? "Arena/TooHigh" : "Arena/You");
  const bool canPush = m_Info->uid() != PlayerData::Get().Uuid && std::abs(ahead) <= Reach;
  Push->Host()->SetActive(canPush);
  Push->Text->Get<engine::Localizer>()->SetTerm(arena.IsPlaceToWin(m_Info->uid()) ? "Arena/Push"
                                                                                  : "Arena/PushForPay");
  Word->Host()->SetActive(!canPush);
}

void ArenaPvpBattleMainDialogRankCell::Show(const ::ArenaRankInfo& info, const char* word) {
  const bool isOwn = info.uid() == PlayerData::Get().Uuid;
  Plank->SetSpriteName(isOwn ? "plank-own" : "plank");
  Place->SetText(engine::ToText(info.rank(), "n0"));
  Player->SetData(info.icon(), info.avatarframeid(), isOwn ? 0 : info.uid());
  // Of whom only a report tells, no level is known.
  if (info.level() > 0)
    Player->SetNameAndLevel(info.name(), info.level());
  else
    Player->SetName(info.name());
  engine::ApplyStyle(*Player->NameLabel, isOwn ? "Title46Plain" : "Title46");
  engine::ApplyStyle(*Word->Get<engine::ui::Label>(), isOwn ? "Title36Plain" : "Title36");
  Word->SetTerm(word);
  Points->Host()->Parent()->SetActive(PlayerData::Get().Record<ArenaPvPBattleManager>().IsAtTop());
  Points->SetParameter("Value", engine::ToText(info.score(), "n0"));
  Push->Host()->SetActive(false);
}

void ArenaPvpBattleMainDialogRankCell::OnBattleBtnClick() {
  Challenge(*m_Info);
}

void ArenaPvpBattleMainDialogRankCell::OnWord() {
  TipDialog::Show("Arena/OutOfReach", {{"Value", engine::ToText(Reach)}});
}

REGISTER(ArenaPvpBattleMainDialogRankCell)

}  // namespace game
