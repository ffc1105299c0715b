/*
 * Shows a note, holds it long enough to be read, then lets it rise and fade before destroying it.
 * Each way of showing fills in the content first and calls Begin last, as Begin measures the text
 * for the ribbon's height and the reading time. Begin also removes the note before, through the
 * shared reference to the latest one, and starts Leave, which counts in real time.
 */
#include "ui/TipDialog.h"

#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/draw/Layers.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TweenWidget.h"
#include "model/EquipData.h"
#include "ui/DialogManager.h"

namespace game {

using engine::Localizer;
using engine::ui::Label;

namespace {

// Shared by all notes, so that a new one can find the one it replaces; empty until the first
// begins.
engine::Static<engine::Ref<TipDialog>> latest;

}  // namespace

void TipDialog::Show(const std::string& term, Parameters parameters) {
  // Where no dialog is to be had, the note is dropped silently.
  if (auto tip = DialogManager::NewDialog<TipDialog>()) tip->ShowTerm(term, 1, std::move(parameters));
}

void TipDialog::Refuse(const std::string& term, Parameters parameters) {
  auto tip = DialogManager::NewDialog<TipDialog>();
  if (!tip) return;
  engine::PlaySound("refused");
  tip->m_ContentLabel->Parameters = std::move(parameters);
  tip->m_ContentLabel->SetTerm(term);
  tip->Begin(1, 0.5f, Background::Plain);
}

void TipDialog::ShowTerm(const std::string& term, float seconds, Parameters parameters,
                         Background background) {
  engine::PlaySound("tip.open");
  m_ContentLabel->SetEnabled(true);
  m_ContentLabel->Parameters = std::move(parameters);
  m_ContentLabel->SetTerm(term);
  Begin(seconds, 0.5f, background);
}

void TipDialog::ShowText(const std::string& text, float seconds, Background background) {
  engine::PlaySound("tip.open");
  // Switched off, so that the localizer doesn't put a term's text over this one. ShowTerm switches
  // it on again.
  m_ContentLabel->SetEnabled(false);
  m_ContentLabel->Get<Label>()->SetText(text);
  Begin(seconds, 2, background);
}

void TipDialog::ShowEquipStrengthSuccess(const EquipData& equip) {
  engine::PlaySound("star1.lands");
  EquipIcon->SetSpriteName(equip.GetEquipIcon());
  // The level has risen already: a piece now at level 5 shows 4 and 5.
  m_oldLevelLb->SetParameter("A1", std::to_string(equip.Level - 1));
  m_newLevelLb->SetParameter("A1", std::to_string(equip.Level));
  Begin(1, 0, Background::Equipment);
}

const std::string& TipDialog::Text() const {
  return m_ContentLabel->Get<Label>()->Text();
}

void TipDialog::OnCreate() {
  Host()->SetLayer(engine::Layers::Number("OverDialog"));
}

void TipDialog::Begin(float seconds, float fadeSeconds, Background background) {
  // All stand at the same place: one at a time can be read.
  if (*latest && *latest != this) (*latest)->DestroyDialog();
  *latest = this;
  m_Bg1->SetActive(background == Background::Plain);
  m_Bg2->SetActive(background == Background::Patterned);
  EquipBG->SetActive(background == Background::Equipment);
  m_ContentLabel->Host()->SetActive(background != Background::Equipment);
  // Two lines need a higher ribbon than one.
  constexpr float usual = 86, aroundText = 40;
  // A text 40 high would need 80, so the usual 86 holds; one 80 high gets 120.
  const float height = std::max(m_ContentLabel->Get<Label>()->PrintedSize().y + aroundText, usual);
  for (const auto& ribbon : {m_Bg1, m_Bg2}) ribbon->Get<engine::ui::Widget>()->SetHeight(height);
  constexpr float toNotice = 0.6f, lettersInASecond = 25;
  // Ten letters take 0.6 + 0.4 = 1 second, fifty take 2.6, even if just 1 was asked for. Code
  // points are counted, not bytes, as a letter outside ASCII has several bytes in UTF-8.
  m_Seconds =
      std::max(seconds, toNotice + static_cast<float>(engine::CountCodePoints(Text())) / lettersInASecond);
  m_FadeSeconds = fadeSeconds;
  StartRoutine(Leave());
}

// Begins the way out again, as a tip that had to wait for the end of a change of screen was switched off
// meanwhile.
bool TipDialog::DoShow() {
  // Still 0 before Begin has run, when there is no way out to begin again.
  if (m_Seconds > 0) StartRoutine(Leave());
  return AbstractDialog::DoShow();
}

engine::Routine TipDialog::Leave() {
  co_await engine::RealSeconds(m_Seconds);
  auto* root = Host()->FindInParents<engine::ui::Root>();
  // Half the height of the screen's root; without a root the note fades where it stands.
  float way = root ? root->ActiveHeight() / 2 : 0;
  engine::ui::TweenAlpha::Begin(center, m_FadeSeconds, 0);
  engine::TweenPosition::Begin(center, m_FadeSeconds, center->LocalPosition() + engine::Vector3(0, way, 0));
  // Both tweens run side by side for this long, and the note has to outlast them.
  co_await engine::RealSeconds(m_FadeSeconds);
  DestroyDialog();
}

REGISTER(TipDialog)

}  // namespace game
