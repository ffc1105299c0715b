#pragma once

#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class NewHeroGetDialog;
struct HeroData;

// Several new cards at one door, in NewHeroGetDialog: shows who is in, and how many still wait. Soldiers come
// in by themselves, one after the other; a hero wants to be greeted.
class CardQueue final : public engine::Component {
 public:
  void SetData(const std::vector<int64_t>& heroUUIDs);

  engine::Ref<engine::ui::Grid> Cards;
  engine::Ref<engine::SceneObject> CardTemplate;
  FIELDS(Component, Cards, CardTemplate)

  void OnAllAtOnce();
  METHODS(Component, OnAllAtOnce)

  void OnUpdate() override;

 private:
  NewHeroGetDialog* Dialog() const;
  bool CallNext();
  void OnEntered();
  void Show();

  std::vector<std::shared_ptr<HeroData>> m_Cards;
  size_t m_Next = 0;  // the first one who is not in
  static constexpr double Never = std::numeric_limits<double>::infinity();
  double m_PassesAt = Never;  // when a soldier makes room for the next one, in real time
};

}  // namespace game
