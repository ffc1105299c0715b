/*
 * Shows the blessings held on a map as a grid of cards and opens the details of one on a click.
 * OnInit notes the map and asks for a refresh; Refresh then reads the list from the map's manager,
 * so it shows what is held at that moment.
 */
#include "features/waysdown/RougeLikeAllBuffDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "features/waysdown/RougeLikeBuffCell.h"
#include "features/waysdown/RougeLikeBuffInfoDialog.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "rouge.pb.h"
#include "ui/DialogManager.h"

namespace game {

std::vector<int> RougeLikeAllBuffDialog::Held(int id) {
  constexpr int64_t most = 99;  // of one kind: nobody counts that far
  std::vector<int> held;
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id).Info();
  if (!ways) return held;
  // Walking backwards puts the newest first: 7 twice and then 9 once gives 9, 7, 7. The clamp also
  // turns a negative count into 0; as a size_t it would be huge.
  for (auto buff = ways->buff().rbegin(); buff != ways->buff().rend(); ++buff)
    held.insert(held.end(), static_cast<size_t>(std::clamp<int64_t>(buff->buffcount(), 0, most)),
                buff->buffid());
  return held;
}

void RougeLikeAllBuffDialog::OnInit(int id) {
  m_Id = id;
  RefreshSoon();
}

void RougeLikeAllBuffDialog::Refresh() {
  const std::vector<int> held = Held(m_Id);
  Empty->SetActive(held.empty());
  Blessings->Show(held, CardTemplate, [](engine::ui::Cell cell, int buff) {
    cell.Object->Get<RougeLikeBuffCell>()->OnInit(buff);
    // The click comes after Refresh has returned, so the id is captured by value.
    engine::ui::Listener::Of(cell.Object)
        ->OnClick.Set({engine::Nobody,
                       [buff](auto*) { DialogManager::PopDialog<RougeLikeBuffInfoDialog>()->OnInit(buff); }});
  });
}

REGISTER(RougeLikeAllBuffDialog)

}  // namespace game
