#include "ui/TipDialog.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Language.h"

namespace game {

TipDialog* TipDialog::New() {
  return engine::SceneObject::Create("TipDialog")->Add<TipDialog>();
}

void TipDialog::ShowTerm(const std::string& term, float seconds) {
  const std::string* text = engine::Language::FindText(term);
  m_Text = text ? *text : term;
  StartRoutine(RemoveLater(seconds));
}

engine::Routine TipDialog::RemoveLater(float seconds) {
  co_await engine::RealSeconds(seconds);
  Destroy(Host());
}

REGISTER(TipDialog)

}  // namespace game
