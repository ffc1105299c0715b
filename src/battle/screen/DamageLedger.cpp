#include "battle/screen/DamageLedger.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"

namespace game {

void DamageLedger::Show(const engine::OrderedMap<const UnitPrototype*, int64_t>& damage) {
  using Entry = std::pair<const UnitPrototype*, int64_t>;
  std::vector<Entry> entries = damage.Snapshot();
  std::ranges::stable_sort(entries, std::greater(), &Entry::second);
  constexpr size_t most = 5;
  if (entries.size() > most) entries.resize(most);
  std::erase_if(entries, [](const Entry& entry) { return entry.second <= 0; });
  Host()->SetActive(!entries.empty());
  Lines->Show(entries, Line, [&entries](engine::SceneObject& line, const Entry& entry) {
    line.Find("Portrait")->Get<engine::ui::Sprite>()->SetSpriteName(entry.first->HeadIcon);
    line.Find("Damage")->Get<engine::ui::Label>()->SetText(engine::Format("{0:n0}", entry.second));
    line.Find("Bar")->Get<engine::ui::ProgressBar>()->SetValue(static_cast<float>(entry.second) /
                                                               static_cast<float>(entries.front().second));
  });
}

REGISTER(DamageLedger)

}  // namespace game
