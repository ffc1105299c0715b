#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ChallengeEntry;

// The Long Way Round: the points of a day are places on a road, with presents beside it.
class EndLessBattleReadyDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> Group, TodayScore;
  engine::Ref<engine::SceneObject> Presents, ClaimAll;
  engine::Ref<engine::SceneObject> Scores;  // what points are given for
  engine::Ref<engine::SceneObject> Here;    // Quill, who has come so far
  std::vector<engine::Vector3> Way;  // where she stands, beside the presents: a place for every 125 points
  engine::Ref<ChallengeEntry> Entry;
  FIELDS(AbstractDialog, Group, TodayScore, Presents, ClaimAll, Scores, Here, Way, Entry)

  void OnClaimAll();
  void OnRanks();
  METHODS(AbstractDialog, OnClaimAll, OnRanks)

  void OnEnable() override;
  void Refresh() override;

 private:
  void ShowScores() const;
  // Quill walks there from where she stood.
  void ShowPlace(int64_t score);
  engine::Routine Walk(float from, float to);

  float m_Place = -1;  // on the way, once it was shown
};

}  // namespace game
