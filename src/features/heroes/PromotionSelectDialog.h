#pragma once

#include "engine/core/Callback.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct HeroData;

// A choice of cards for one place. Where there are none, it says who is looked for.
class PromotionSelectDialog final : public AbstractDialog {
 public:
  using Card = std::shared_ptr<HeroData>;
  struct Question {
    std::string Title, WhenEmpty;  // terms
    std::vector<engine::TextParameter> Parameters;
  };
  void SetData(const std::vector<Card>& cards, const Question& question,
               engine::Callback<void(const Card&)> choose);

  engine::Ref<engine::Localizer> Title, Empty;
  engine::Ref<engine::ui::Grid> Cards;
  engine::Ref<engine::SceneObject> CardTemplate;
  FIELDS(AbstractDialog, Title, Empty, Cards, CardTemplate)

 private:
  engine::Callback<void(const Card&)> m_Choose;
};

}  // namespace game
