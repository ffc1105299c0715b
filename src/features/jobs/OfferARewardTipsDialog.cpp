/*
 * Explains the level of the job board: a page for the present level, one for the next, and how far
 * the player is on the way there. Refresh reads all of it from PlayerBounty and the table of
 * levels, so the board must have been loaded before.
 */
#include "features/jobs/OfferARewardTipsDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/jobs/BountyLevelPrototype.h"
#include "features/jobs/PlayerBounty.h"
#include "model/PlayerData.h"
#include "ui/StarComponent.h"

namespace game {

namespace {

// A page about one level: how many jobs a day, and how many stars they have.
class BountyLevelPage final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::Localizer> Count;
  engine::Ref<engine::ui::Grid> Grades;
  engine::Ref<engine::SceneObject> GradeTemplate;
  FIELDS(Component, Level, Count, Grades, GradeTemplate)

  void SetData(const BountyLevelPrototype& row) {
    Level->SetText(engine::ToText(row.Id));
    Count->SetParameter("Count", std::to_string(row.MaxLimit));
    Grades->Show(row.RandomStars, GradeTemplate,
                 [](StarComponent& stars, int grade) { stars.SetData(grade); });
  }
};

REGISTER(BountyLevelPage)

}  // namespace

void OfferARewardTipsDialog::Refresh() {
  const auto& board = PlayerData::Get().Record<PlayerBounty>();
  const BountyLevelPrototype* next = BountyLevelDatas.Find(board.Level + 1);
  Now->Get<BountyLevelPage>()->SetData(*board.LevelProto());
  // Without a row for Level + 1 this is the highest level: the next page and the condition hide,
  // and Highest shows.
  Next->SetActive(next);
  Condition->SetActive(next);
  Highest->SetActive(!next);
  if (next) Next->Get<BountyLevelPage>()->SetData(*next);
  const std::vector<int>& wanted = board.LevelProto()->LevelUpRequire;
  // Both numbers are needed below. A row with fewer leaves the condition as it is.
  if (wanted.size() < 2) return;
  // At least 1, as the bar divides by it.
  const int grade = wanted[0], count = std::max(wanted[1], 1);
  WantedStars->SetData(grade);
  WantedCount->SetParameter("Count", std::to_string(count));
  // The words stand close to the stars.
  const float half = 17.f * static_cast<float>(grade > 5 ? grade - 5 : grade) + 12;
  // Grade 3 gives 17 * 3 + 12 = 63, so the words go 63 to either side of the middle. Grade 8
  // counts as 8 - 5 = 3 and gives the same.
  const engine::Vector3 middle = WantedStars->Host()->LocalPosition();
  Wanted->SetLocalPosition(middle - engine::Vector3{half, 0, 0});
  WantedCount->Host()->SetLocalPosition(middle + engine::Vector3{half, 0, 0});
  // With 3 of 12 the bar stands at 0.25.
  Bar->SetValue(static_cast<float>(board.CurCount) / static_cast<float>(count));
  Progress->SetText(engine::Format("{0} / {1}", board.CurCount, count));
}

REGISTER(OfferARewardTipsDialog)

}  // namespace game
