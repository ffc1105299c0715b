/*
 * Lets a developer choose a window width and works out the height that keeps the first shape.
 * Typing and the step buttons only change the wanted size, held in m_Width and m_Height, by way of
 * SetTargetResolution; BTN_ApplyResolution passes it on to the screen. The colour of the numbers
 * tells whether the two agree.
 */
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Widgets.h"
#include "ui/GlassPaneManager.h"

namespace game {

namespace {

using engine::Screen;

// Makes the window as wide as a developer likes. Its shape stays that of the beginning.
class ScreenResolutionWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::TextInput> WidthInput;
  engine::Ref<engine::ui::Label> HeightLabel;
  FIELDS(Component, WidthInput, HeightLabel)

  void OnCreate() override { FirstSize(); }
  void OnStart() override {
    WidthInput->OnChange += engine::Bind<&ScreenResolutionWidget::OnWidthInputChange>(this);
  }
  // Each showing begins with the real width, so a size that was chosen but not applied is dropped.
  void OnEnable() override { SetTargetResolution(Screen::Width()); }

  void BTN_IncreaseResolution() { SetTargetResolution(m_Width + RezModifyDelta); }
  void BTN_DecreaseResolution() { SetTargetResolution(m_Width - RezModifyDelta); }
  void BTN_SetToDefault() {
    SetTargetResolution(FirstSize().x);
    BTN_ApplyResolution();
  }
  void BTN_ApplyResolution() {
    Screen::SetSize(m_Width, m_Height);
    GlassPaneManager::QueueToast(
        engine::Make<PlainToast>(engine::Format("New rez: {0}x{1}", m_Width, m_Height)));
    ShowWhetherApplied();
  }
  METHODS(Component, BTN_IncreaseResolution, BTN_DecreaseResolution, BTN_SetToDefault, BTN_ApplyResolution)

 private:
  static constexpr int RezModifyDelta = 5;

  static glm::ivec2 FirstSize() {
    // Fixed by the first call and kept until the program ends. That is why OnCreate calls it,
    // before a button here can change the size.
    static const glm::ivec2 size(Screen::Width(), Screen::Height());
    return size;
  }
  void OnWidthInputChange() { SetTargetResolution(engine::ParseNumber(WidthInput->Value(), FirstSize().x)); }
  void SetTargetResolution(int width) {
    m_Width = std::max(width, GameConfig::Get().MinScreenWidth);
    // Multiplies before dividing, as these are whole numbers: from 1600x900 a width of 1000 gives
    // 900000 / 1600 = 562, whereas 900 / 1600 first would give 0.
    m_Height = m_Width * FirstSize().y / FirstSize().x;
    // Set without notice, as OnChange would lead straight back into this method.
    WidthInput->SetValue(std::to_string(m_Width), engine::ui::TextInput::Notice::Keep);
    HeightLabel->SetText(engine::Format("× {0}", m_Height));
    ShowWhetherApplied();
  }
  void ShowWhetherApplied() {
    // Comparing the width is enough, since the height follows from it.
    const engine::Color color =
        Screen::Width() == m_Width ? engine::Color(0.2f, 0.13f, 0.29f) : engine::Color(0.8f, 0.1f, 0.1f);
    WidthInput->Label->SetColor(color);
    HeightLabel->SetColor(color);
  }

  int m_Width = 0, m_Height = 0;
};

REGISTER(ScreenResolutionWidget)

}  // namespace

}  // namespace game
