#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

enum RankType : int;

namespace game {

class RankingList;

// Who has got how far in one of the challenges.
class RaceBattleRankDialog final : public AbstractDialog {
 public:
  void OnInit(::RankType type);
  // Of one of the families.
  void OnInit(int campId);

  engine::Ref<RankingList> Ranks;
  FIELDS(AbstractDialog, Ranks)
};

}  // namespace game
