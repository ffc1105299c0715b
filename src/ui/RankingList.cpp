/*
 * Fills a ranking from a set of entries and keeps the player's own row over its edge while his
 * place is out of view. The one-argument Show makes sure that he has an entry, and the other finds
 * it, copies it into the separate row and hands the rest to the grid. From then on OnUpdate
 * compares the own place with the visible area in each frame.
 */
#include "ui/RankingList.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "engine/ui/ScrollView.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "rank.pb.h"
#include "ui/RankingRow.h"

namespace game {

// "Among the best 100 %" would mock whoever comes last.
static std::string AmongTheBest(float percentage) {
  // The formatted text is compared, not the number, so a value that only becomes 100 by formatting
  // counts as well.
  const std::string part = engine::ToText(percentage, "0.#");
  if (part == "100") return engine::Language::Text("Rank/OnTheList");
  return engine::Language::Text("Rank/Best", {{"Value", part}});
}

RankEntry::RankEntry() : Squad(FormationType::ArenaFormation) {}

RankEntry::RankEntry(const ::RankInfo& rank) : RankEntry() {
  Uid = rank.uid();
  Rank = rank.rank();
  Percentage = rank.percentage();
  Icon = rank.icon();
  Frame = rank.avatarframeid();
  Name = rank.name();
  Score = engine::Format("{0:n0}", rank.score());
  // What he will get may depend on it.
  if (Uid == PlayerData::Get().Uuid && Percentage > 0) Note = AmongTheBest(Percentage);
}

void RankingList::Show(std::vector<RankEntry> entries) {
  const PlayerData& player = PlayerData::Get();
  // The added entry keeps the default Rank of -1, so the other Show takes it out of the list again
  // and it appears in the separate row alone.
  if (std::ranges::count(entries, player.Uuid, &RankEntry::Uid) == 0) {
    RankEntry own;
    own.Uid = player.Uuid;
    own.Icon = player.PlayerIcon;
    own.Frame = PlayerData::Get().Record<PlayerAvatarFrames>().AvatarFrameId;
    own.Name = player.Nickname();
    entries.push_back(own);
  }
  Show(std::move(entries), player.Uuid);
}

void RankingList::Show(std::vector<RankEntry> entries, int64_t ownUid) {
  // The server sends the player's own entry once more at the end.
  if (std::ranges::count(entries, ownUid, &RankEntry::Uid) > 1) entries.pop_back();
  auto own = std::ranges::find(entries, ownUid, &RankEntry::Uid);
  m_HasOwn = own != entries.end();
  m_OwnIndex = -1;
  if (m_HasOwn) {
    Own->Host()->SetActive(true);  // it may never have been so far
    own->IsOwn = true;
    // Has to come before the erase and the move below, since own points into entries.
    Own->SetOwnData(*own);
    // Without a rank, the player's own entry stands below the list only.
    if (own->Rank > 0)
      m_OwnIndex = static_cast<int>(own - entries.begin());
    else
      entries.erase(own);
  }
  Nobody->SetActive(entries.empty());
  Grid->CreateScrollView<RankingRow>(std::move(entries));
  OnUpdate();
}

void RankingList::OnUpdate() {
  Own->Host()->SetActive(m_HasOwn && !IsOwnInView());
}

bool RankingList::IsOwnInView() const {
  if (m_OwnIndex < 0) return false;
  auto* view = Grid->Host()->FindInParents<engine::ui::ScrollView>();
  // Places count downwards from 0: with a CellHeight of 100, index 3 lies at y = -300 and reaches
  // from -350 to -250.
  const engine::Vector3 inList(0, -Grid->CellHeight * static_cast<float>(m_OwnIndex), 0);
  const float middle = view->Host()->ToLocal(Grid->Host()->ToWorld(inList)).y;
  const engine::Rect area = view->ViewArea();
  const float half = Grid->CellHeight / 2;
  // The whole cell has to be inside. A row cut off at the edge still counts as out of view.
  return middle - half >= area.Y && middle + half <= area.Y + area.Height;
}

REGISTER(RankingList)

}  // namespace game
