/*
 * Shows the skills of a card and what further stars add to the chosen one. SkillLessons gathers
 * the unit's rows that say something about a skill, and the first of them describes it while the
 * others become the list below. Show and a tap on a skill both end in OnChangeNewSkill, which
 * fills the whole page anew from the stored card and the chosen index. The cells keep no card of
 * their own; a tapped one finds the page through its parents.
 */
#include "battle/sim/UnitPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/heroes/KnapsackUnitDetailsDialog.h"
#include "features/heroes/SkillLessons.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "model/HeroData.h"
#include "ui/UIUtils.h"

namespace game {

// "NULL" stands where a star brings nothing new.
std::vector<const UnitPrototype*> SkillLessons(const UnitPrototype& unit, size_t skill) {
  auto stars = FindAllUnitPrototype(&unit);
  // The base row goes in front, so that the lesson of the first star leads. It may be null, which
  // the filter below removes.
  stars.insert(stars.begin(), unit.BaseUnitPrototype());
  std::erase_if(stars, [skill](const UnitPrototype* star) {
    // The order matters: first null, then the length, then the text. A row with two descriptions
    // is dropped for skill 2 before that index is read.
    return !star || skill >= star->AttackDescription.size() || star->AttackDescription[skill] == "NULL";
  });
  return stars;
}

namespace {

// What a card learns with a number of stars: the row of the unit at that star describes it.
struct Lesson {
  const UnitPrototype* Unit;
  int Skill;
};

// Pairs each row with the skill's index, so that Describe can find the text without the page.
std::vector<Lesson> LessonsOf(const UnitPrototype& unit, int skill) {
  std::vector<Lesson> lessons;
  for (const UnitPrototype* star : SkillLessons(unit, skill)) lessons.push_back({star, skill});
  return lessons;
}

void Describe(engine::Localizer& text, const Lesson& lesson) {
  const UnitPrototype& unit = *lesson.Unit;
  text.SetTerm(unit.AttackDescription[lesson.Skill]);
  const float odds[] = {unit.SpecialOdds, unit.Special1Odds, unit.Special2Odds};
  // The parameters are numbered from 1: SpecialOdds fills A1, Special1Odds A2 and Special2Odds A3.
  for (int i = 0; i < 3; ++i) text.SetParameter(engine::Format("A{0}", i + 1), UIUtils::Percentage(odds[i]));
  const UnitPrototype* withOneStar = unit.BaseUnitPrototype();
  // The gain over the base row as a fraction: a BaseDPS of 150 against 100 gives 0.5, a gain of
  // half. Without a base row it is 0.
  const float more = withOneStar ? unit.BaseDPS / withOneStar->BaseDPS - 1 : 0;
  text.SetParameter("Force", engine::ToText(more, "0%"));
}

// A skill to choose, with the star that brings it, or the last one that has improved it.
class KnapSkillItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::Localizer> SkillName;
  engine::Ref<engine::SceneObject> Chosen;
  engine::Ref<engine::ui::Sprite> Star;
  engine::Ref<engine::ui::Label> StarCount;
  FIELDS(Component, Icon, SkillName, Chosen, Star, StarCount)

  void SetData(const UnitSkillPrototype& skills, int skill, const HeroData& card, bool isChosen) {
    m_Skill = skill;
    Icon->SetSpriteName(skills.SkillIconList[skill]);
    SkillName->SetTerm(skills.SkillNameList[skill]);
    Chosen->SetActive(isChosen);
    auto lessons = LessonsOf(*card.UnitProto, skill);
    // Starts with the star that brings the skill; one without lessons counts as there from star 1.
    int star = lessons.empty() ? 1 : lessons.front().Unit->Rarity;
    Star->SetSpriteName(star > card.Star ? "star-unlit" : "star-lit");
    // The last match wins, so the lessons have to come in rising order of stars. With lessons at
    // 1, 3 and 5, a card with four stars shows 3. With lessons at 3 and 5, a card with two stars
    // matches none and keeps an unlit 3.
    for (const Lesson& lesson : lessons)
      if (lesson.Unit->Rarity <= card.Star) star = lesson.Unit->Rarity;
    StarCount->SetText(std::to_string(star));
  }

  // Defined further down, because it needs the complete HeroSkillsPage.
  void OnClick();
  METHODS(Component, OnClick)

 private:
  int m_Skill = 0;
};

// What a skill gains with more stars.
class SkillLesson final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Star;
  engine::Ref<engine::ui::Label> StarCount;
  engine::Ref<engine::Localizer> Text;
  FIELDS(Component, Star, StarCount, Text)

  void SetData(const Lesson& lesson, int stars) {
    bool isKnown = lesson.Unit->Rarity <= stars;
    Star->SetSpriteName(isKnown ? "star-lit" : "star-unlit");
    StarCount->SetText(std::to_string(lesson.Unit->Rarity));
    Describe(*Text, lesson);
    Text->Get<engine::ui::Label>()->SetColor(*engine::Style::FindColor(isKnown ? "OnPaper" : "OnPaperQuiet"));
  }
};

class HeroSkillsPage final : public HeroPage {
 public:
  engine::Ref<engine::ui::Grid> Skills, Lessons;
  engine::Ref<engine::SceneObject> SkillTemplate, LessonTemplate;
  engine::Ref<engine::Localizer> SkillName, Description;
  engine::Ref<engine::SceneObject> SixthStar;  // how it looks, as a card has room for five
  FIELDS(HeroPage, Skills, Lessons, SkillTemplate, LessonTemplate, SkillName, Description, SixthStar)

  void Show(const std::shared_ptr<HeroData>& card) override {
    // Stores the new card and compares it with the old one in one step. A refresh of the same card
    // keeps the chosen skill; another card starts at its first, as the old index might not exist
    // there.
    const bool isNew = std::exchange(m_Card, card) != card;
    OnChangeNewSkill(isNew ? 0 : m_Chosen);
  }

  void OnChangeNewSkill(int chosen) {
    m_Chosen = chosen;
    const UnitPrototype& unit = *m_Card->UnitProto;
    const UnitSkillPrototype& row = UnitSkillDatas[unit.BaseUnitId()];
    std::vector<int> skills;
    // A skill needs both a name and an icon, so the shorter list sets the number. With four names
    // and three icons there are three skills.
    for (size_t i = 0; i < std::min(row.SkillNameList.size(), row.SkillIconList.size()); ++i)
      skills.push_back(static_cast<int>(i));
    Skills->Show(skills, SkillTemplate,
                 [&](KnapSkillItem& cell, int skill) { cell.SetData(row, skill, *m_Card, skill == chosen); });

    auto lessons = LessonsOf(unit, chosen);
    // The test keeps a unit without skills from reading a name that is not there.
    SkillName->SetTerm(skills.empty() ? "" : row.SkillNameList[chosen]);
    Description->Host()->SetActive(!lessons.empty());
    // The first lesson moves up into the description and leaves the list: with lessons at 1, 3 and
    // 5, the list shows 3 and 5.
    if (!lessons.empty()) {
      Describe(*Description, lessons.front());
      lessons.erase(lessons.begin());
    }
    constexpr int starsInRow = 5;
    // Judged after the first lesson has been taken out. It shows when the last one left needs more
    // than five stars and the card has at most five. The test for an empty list has to stand
    // before back().
    SixthStar->SetActive(m_Card->Star <= starsInRow && !lessons.empty() &&
                         lessons.back().Unit->Rarity > starsInRow);
    Lessons->Show(lessons, LessonTemplate,
                  [&](SkillLesson& cell, const Lesson& lesson) { cell.SetData(lesson, m_Card->Star); });
  }

 private:
  std::shared_ptr<HeroData> m_Card;
  int m_Chosen = 0;
};

// Reports the skill to the page, which redraws the cells, so the mark moves from the old choice to
// this one.
void KnapSkillItem::OnClick() {
  Host()->FindInParents<HeroSkillsPage>()->OnChangeNewSkill(m_Skill);
}

REGISTER(KnapSkillItem)
REGISTER(SkillLesson)
REGISTER(HeroSkillsPage)

}  // namespace

}  // namespace game
