#pragma once

#include <string>

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct EquipData;

// A short note that floats up over everything and is gone, or makes room for the next one:
//   TipDialog::Show("Tip/NoMatEnough");
class TipDialog final : public AbstractDialog {
 public:
  using Parameters = std::vector<engine::TextParameter>;
  enum class Background { Plain, Patterned, Equipment };

  // In the player's language, for a second. What takes longer to read stays longer, here and below.
  static void Show(const std::string& term, Parameters parameters = {});
  // Why the player doesn't get what he asked for; it is heard as well.
  static void Refuse(const std::string& term, Parameters parameters = {});

  // For so many seconds of real time.
  void ShowTerm(const std::string& term, float seconds = 1, Parameters parameters = {},
                Background background = Background::Plain);
  // A text that is final already.
  void ShowText(const std::string& text, float seconds = 1, Background background = Background::Plain);

  // A piece of equipment has risen to its present level.
  void ShowEquipStrengthSuccess(const EquipData& equip);

  const std::string& Text() const;

  engine::Ref<engine::Localizer> m_ContentLabel;
  engine::Ref<engine::SceneObject> center, m_Bg1, m_Bg2, EquipBG;
  engine::Ref<engine::ui::Sprite> EquipIcon;
  engine::Ref<engine::Localizer> m_oldLevelLb, m_newLevelLb;
  FIELDS(AbstractDialog, m_ContentLabel, center, m_Bg1, m_Bg2, EquipBG, EquipIcon, m_oldLevelLb, m_newLevelLb)

  // What lies below goes on as if the note weren't there.
  bool IsFloating() const override { return true; }
  int Depthes() const override { return AbstractDialog::Depthes() + 1000000; }
  void OnCreate() override;
  bool DoShow() override;

 private:
  void Begin(float seconds, float fadeSeconds, Background background);
  engine::Routine Leave();

  float m_Seconds = 0, m_FadeSeconds = 0;
};

}  // namespace game
