#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class ToolTipHandler;

// How strong a card is in one way: a number and a bar. When the card has risen, both grow to what they are
// now, and "+77" tells by how much.
class StrengthLine final : public engine::Component {
 public:
  struct Data {
    std::string NameTerm;
    int Value = 0;
    float PartOfBar = 0;
    int Extra = 0;  // by gear and the like
  };
  void Show(const Data& data);
  // From what it shows to what it shows next, after so many seconds. While it grows it can begin again: the
  // gains add up.
  void Grow(float delay);
  // For another card.
  void Rest();

  engine::Ref<engine::Localizer> LineName;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Widget> BarEnd;  // is light while the bar grows
  engine::Ref<engine::ui::Label> Value, Extra, Gain;
  engine::Ref<ToolTipHandler> Tip;
  FIELDS(Component, LineName, Bar, BarEnd, Value, Extra, Gain, Tip)

  void OnUpdate() override;

 private:
  bool IsGrowing() const;
  void Draw();

  struct Place {
    float Value = 0, PartOfBar = 0;
  };
  Place Present() const;

  Data m_Data;
  Place m_From;         // where it began to grow
  float m_Before = 0;   // the value to which all gains add
  float m_Seconds = 1;  // since it began to grow; it is over by then
};

}  // namespace game
