#pragma once

#include <deque>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/text/Localizer.h"
#include "foundation/Singleton.h"
#include "ui/AbstractOBTaskScript.h"
#include "ui/TextBubble.h"
#include "ui/Toast.h"

namespace engine {
class Texture;
}

namespace game {

class TooltipWidget;
struct RewardData;

// The pane in front of all dialogs: it keeps touches away from them, and shows what points at them and speaks
// about them. What a script puts there belongs to it: it is hidden while another script has the pane, and
// goes with its own.
class GlassPaneManager final : public Singleton<GlassPaneManager> {
 public:
  // --- Touches ---
  // Of the present script, until it unblocks them or ends. Code that may fail uses an InputBlock.
  static void BlockInput();
  static void UnblockInput();
  static bool IsBlocking();
  // Whether it took the device's back key: as a tap on what is being said, or because nothing may be touched.
  static bool HandleBackButton();

  // --- Scripts ---
  // The script gets the pane; the present one pauses, and goes on when this one has been popped. When the
  // present one can't be interrupted, the new one waits.
  void PushState(engine::Pin<IPausable> pausable);
  void PopState(const engine::Pin<IPausable>& pausable);
  bool IsShowingOnboarding() const { return m_States.size() > 1; }
  size_t StateCount() const { return m_States.size(); }

  // --- Pointing at things ---
  // Lifts what can be clicked over the blocked pane. False when it has no collider.
  bool HoistClickableUI(engine::SceneObject* object,
                        engine::Callback<void(engine::SceneObject*)> altClickReaction = nullptr);
  bool HoistClickableWorldObject(engine::SceneObject* object,
                                 engine::Callback<void(engine::SceneObject*)> altClickReaction);
  // A hand beside it: the offset is in halves of the target's size, the rotation in degrees.
  engine::SceneObject* HighlightUI(engine::SceneObject* target, float rotation = 0,
                                   engine::Vector3 offset = {}, float scale = 1);
  engine::SceneObject* HighlightWorldObject(engine::SceneObject* target, float rotation = 0,
                                            engine::Vector3 offset = {}, float scale = 1);
  engine::SceneObject* ShowTextureOnUI(engine::Texture* texture, engine::SceneObject* target,
                                       engine::Vector2 offset = {}, float scale = 1);
  engine::SceneObject* ShowTexture(engine::Texture* texture, engine::Vector2 position = {}, float scale = 1);
  void HideHighlightingObjects() { HighlightRoot->SetActive(false); }
  void ShowHighlightingObjects() { HighlightRoot->SetActive(true); }
  // What else goes with the present script; and all of it at once.
  void AddGarbage(engine::SceneObject* object);
  void GarbageCollect();

  // --- Speaking ---
  // Replaces what the script said before. `co_await` waits until it has been tapped away.
  engine::Pin<WaitForTextBubble> ShowOnScreenText(LocKey text,
                                                  TextBubble::Align align = TextBubble::Align::Center,
                                                  TextBubbleClickMode clickMode = TextBubbleClickMode::Close,
                                                  float minShowTime = 0);

  // --- Explaining: who asks for a tooltip destroys its object. See ToolTipHandler. ---
  TooltipWidget* ShowTextTooltip(const std::string& term, engine::Vector3 positionAt,
                                 std::vector<engine::TextParameter> parameters = {});
  TooltipWidget* ShowTitleAndTextTooltip(const std::string& titleTerm, const std::string& textTerm,
                                         engine::Vector3 positionAt);
  TooltipWidget* ShowRewardToolTip(const std::vector<RewardData>& rewards, engine::Vector3 positionAt);

  // --- Toasts: one after the other ---
  static void QueueToast(engine::Pin<AbstractToast> toast, ToastLength length = ToastLength::Long);
  bool IsToastPlaying() const { return m_Toast || !m_ToastQueue.empty(); }
  void EatAllToasts();

  // Whether anything is on the pane.
  bool HasChild() const;

  // Takes all touches.
  engine::Ref<engine::SceneObject> Glass;
  engine::Ref<engine::SceneObject> HighlightRoot, HoistRoot, ToastRoot;
  engine::Ref<engine::SceneObject> ArrowTemplate, TextBubbleTemplate, ToastWidgetTemplate,
      TextTooltipTemplate, TitleAndTextTipWidgetTemplate, RewardTooltipWidgetTemplate;
  FIELDS(Singleton, Glass, HighlightRoot, HoistRoot, ToastRoot, ArrowTemplate, TextBubbleTemplate,
         ToastWidgetTemplate, TextTooltipTemplate, TitleAndTextTipWidgetTemplate, RewardTooltipWidgetTemplate)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  friend class InputBlock;
  struct ManagerState {
    engine::Pin<IPausable> Pausable;  // none at the bottom
    bool IsBlocking = false;
    bool AlreadyPopped = false;
    std::optional<bool> WasGamePaused;  // when it was interrupted
    std::vector<engine::Ref<engine::SceneObject>> Garbage;
    engine::Pin<WaitForTextBubble> CurrentTextBubble;
  };
  ManagerState& Current() { return m_States.back(); }
  void Interrupt(ManagerState& state);
  void Resume(ManagerState& state);
  static void Collect(ManagerState& state);
  static void SetObjectsActive(ManagerState& state, bool isActive);
  void RefreshGlass();

  engine::SceneObject* Hoist(engine::SceneObject* object,
                             engine::Callback<void(engine::SceneObject*)> altClickReaction);
  engine::SceneObject* Highlight(float rotation, float scale);
  template <class T>
  T* ShowTooltip(const engine::Ref<engine::SceneObject>& original);

  std::vector<ManagerState> m_States = std::vector<ManagerState>(1);  // the last one has the pane
  int m_Blocks = 0;
  std::deque<engine::Pin<AbstractToast>> m_ToastQueue;
  engine::Ref<ToastWidget> m_Toast;
};

// Keeps the player from touching anything for as long as it exists, whoever has the pane meanwhile.
class InputBlock {
 public:
  InputBlock() : m_Pane(GlassPaneManager::Instance()) { Add(1); }
  ~InputBlock() { Add(-1); }
  InputBlock(const InputBlock&) = delete;

 private:
  void Add(int count);
  engine::Ref<GlassPaneManager> m_Pane;
};

}  // namespace game
