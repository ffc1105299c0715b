#pragma once

#include "engine/ui/Mask.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class SevenDayPanel;

// The tasks of the player's first week: an umbrella for each day, and a jar in which each reward that was
// taken lifts a box.
class SevenDayDialog final : public AbstractDialog {
 public:
  engine::Ref<SevenDayPanel> Days;
  engine::Ref<engine::ui::Widget> Water;     // in the whole jar, cut off where it ends
  engine::Ref<engine::SceneObject> Surface;  // with the box
  engine::Ref<engine::ui::Mask> Waves;       // on the surface, as far as the jar reaches
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::ui::Button> Open;
  engine::Ref<engine::Localizer> OpenText;
  FIELDS(AbstractDialog, Days, Water, Surface, Waves, Count, Open, OpenText)

  void OnReceiveBox();
  void OnClickBox();
  METHODS(AbstractDialog, OnReceiveBox, OnClickBox)

  void OnEnable() override;
  void Refresh() override;

 private:
  bool m_IsAnythingLeft = false;  // to take
};

}  // namespace game
