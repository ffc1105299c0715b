#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "gallery/Gallery.h"

namespace gallery {

namespace {

// An ordinary window and an ordinary question, as a template. Gorrum comments on what is done with them.
class ControlsPage final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> VolumeValue, Answer;
  FIELDS(Component, VolumeValue, Answer)

  void OnVolume(float value) { VolumeValue->SetText(engine::Format("{0:0}", value * 100)); }
  void OnClose() { Answer->SetText("Windows stay open here. It is a gallery."); }
  void OnCredits() { Answer->SetText("Bread and onions: me. Everything else: others."); }
  void OnSave() { Answer->SetText(engine::Format("Saved. That makes {0}. Better too often.", ++m_Saved)); }
  void OnStay() { Answer->SetText("Good. There is stew."); }
  void OnLeave() { Answer->SetText("The door is behind you. So is the soup."); }
  METHODS(Component, OnVolume, OnClose, OnCredits, OnSave, OnStay, OnLeave)

 private:
  int m_Saved = 0;
};
REGISTER(ControlsPage)

}  // namespace

void FillControls(engine::SceneObject* page) {
  engine::Instantiate("gallery/Controls", page);
}

}  // namespace gallery
