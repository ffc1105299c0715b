/*
 * Makes the bars shown above dialogs and handles their back buttons and resource items. Make
 * copies a template under a tagged parent, and the dialog that owns the bar then activates it and
 * passes itself to ShowHud. Some bars remember that dialog for the back button, while the plain
 * one asks DialogManager at the press.
 */
#include "ui/AbstractTopHud.h"

#include "data/AssetBundleManager.h"
#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "foundation/GameUtils.h"
#include "ui/DialogManager.h"
#include "ui/ResTopItem.h"
#include "ui/ScreenNews.h"

namespace game {

AbstractTopHud* AbstractTopHud::Make(const std::string& templateName, const std::string& parentTag) {
  auto* original = AssetBundleManager::FindTemplate("extra_corvaletophud", templateName);
  engine::SceneObject* parent = engine::World::FindTagged(parentTag);
  if (!original || !parent) return nullptr;
  engine::SceneObject* copy = engine::Instantiate(original, parent);
  // The bar stays off until its owner has set its layer and depth and turns it on.
  copy->SetActive(false);
  return copy->Get<AbstractTopHud>();
}

engine::Routine AbstractTopHud::HideHud(IHudParent*) {
  co_return;
}

void AbstractTopHud::OnEnable() {
  Refreshed::OnEnable();
  // A frame later, the dialog that switched the bar on has also called ShowHud, so listeners find
  // it filled.
  GameUtils::DelayFrameCall(this, 1, [] { OnScreenNews()(ScreenNews::TopHudShown); });
}

void DialogPlainTopHud::OnBackButton() {
  if (AbstractDialog* dialog = DialogManager::CurrentDialog()) dialog->CloseDialog();
}

void NormalBackTopHud::ShowHud(IHudParent* parent) {
  // Null when the parent is no dialog; the back button then does nothing.
  m_Dialog = dynamic_cast<AbstractDialog*>(parent);
}

void NormalBackTopHud::OnBackButton() {
  if (m_Dialog) m_Dialog->CloseDialog();
}

void CommonTopHudNew::SetResItem(const std::vector<int>& itemIds, int shopGroup) {
  // With four items and two ids, the first two are shown and the others hidden. Ids beyond the
  // number of items are ignored.
  for (size_t i = 0; i < TopItems.size(); ++i) {
    TopItems[i]->ShopGroup = shopGroup;
    TopItems[i]->RefreshSoon();
    TopItems[i]->Host()->SetActive(i < itemIds.size());
    if (i < itemIds.size()) TopItems[i]->SetResType(itemIds[i]);
  }
}

void CommonTopHudNew::OnBackButton() {
  if (m_Dialog) m_Dialog->DestroyDialog();
}

void RightAlignedResourceTopHud::SetTitle(const std::string& title) {
  TitleShadowLabel->SetText(title);
  TitleLabel->SetText(title);
}

REGISTER(DialogPlainTopHud)
REGISTER(DialogPlainTopHudPopup)
REGISTER(NormalBackTopHud)
REGISTER(CommonTopHudNew)
REGISTER(RightAlignedResourceTopHud)

}  // namespace game
