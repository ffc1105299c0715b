/*
 * Loads the templates and looks up the names in them that otherwise come to light only in play:
 * texts, sounds, doors, sprites and methods. The first test walks the components of each template,
 * the inactive ones too, and names the template and the part in each failure. The second follows
 * the sounds of the style to their audio wells.
 */
#include "app/Scenes.h"
#include "engine/core/Class.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/io/Resources.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Sprite.h"
#include "testing/GameTest.h"
#include "ui/FeatureDoor.h"
#include "ui/UnLockBtnItemComponent.h"
#include "ui/WindowMotion.h"

namespace app {
namespace {

using namespace engine;

using TemplatesTest = game::GameTest;

// A name is first taken as a moment of the style, then as an audio well. An empty one is silent
// and passes. Whether a moment's own well exists is left to the second test.
void ExpectSound(const std::string& moment, const std::string& place) {
  if (moment.empty() || Style::Sounds().Has(moment)) return;
  EXPECT_TRUE(Resources::Find<SceneObject>("AudioWells/" + moment))
      << place << ": there is no moment and no audio well " << moment;
}

// A misspelt class, field or path is an error when a template is read. These names are looked up only when
// they are needed.
TEST_F(TemplatesTest, EachNameInATemplateExists) {
  DeclareScenes();  // brings the classes that only templates name
  LoadSampleBundle("extra_screen");
  LoadSampleBundle("extra_corvaletophud");
  std::vector<SceneObject*> templates = Resources::FindAll<SceneObject>("");
  // Without templates the loops below would check nothing and pass; this floor prevents that.
  EXPECT_GE(templates.size(), 4u);
  for (SceneObject* original : templates) {
    auto place = [&](const Component* part) { return original->Name() + ", " + part->Name(); };
    for (auto* localizer : original->GetAllInTree<Localizer>(Include::Inactive))
      EXPECT_TRUE(localizer->Term.empty() || Language::FindText(localizer->Term))
          << place(localizer) << ": there is no text " << localizer->Term;
    for (auto* motion : original->GetAllInTree<game::WindowMotion>(Include::Inactive))
      for (const std::string& sound : {motion->OpenSound, motion->CloseSound})
        ExpectSound(sound, place(motion));
    for (auto* button : original->GetAllInTree<game::UnLockBtnItemComponent>(Include::Inactive))
      EXPECT_TRUE(button->Type.empty() || game::FeatureDoor::IsThere(button->Type))
          << place(button) << ": there is no FeatureDoor " << button->Type;
    for (auto* sprite : original->GetAllInTree<ui::Sprite>(Include::Inactive))
      EXPECT_TRUE(sprite->SpriteName().empty() || sprite->Image())
          << place(sprite) << ": there is no sprite " << sprite->SpriteName();
    // A renderer finds its drawing only in its own atlas, so a name without an atlas fails. The
    // button's sprites further down are looked up without one.
    for (auto* picture : original->GetAllInTree<SpriteRenderer>(Include::Inactive))
      EXPECT_TRUE(picture->SpriteName.empty() ||
                  (picture->Atlas && picture->Atlas->Find(picture->SpriteName)))
          << place(picture) << ": there is no drawing " << picture->SpriteName;
    for (auto* button : original->GetAllInTree<ui::Button>(Include::Inactive)) {
      ExpectSound(button->PressSound, place(button));
      ExpectSound(button->ClickSound, place(button));
      for (const MethodCall& call : button->Calls) {
        const Component* receiver = FindReceiver(button, call);
        EXPECT_TRUE(receiver) << place(button) << ": there is no method " << call.Method;
        // The receiver is tested again because a failed EXPECT_TRUE doesn't end the test, and
        // Host() needs an object.
        EXPECT_FALSE(call.Method == "OnClick" && receiver && receiver->Host() == button->Host())
            << place(button) << ": who stands beside a button hears the tap anyway, and so twice";
      }
      for (const std::string& name : {button->HoverSprite, button->PressedSprite, button->DisabledSprite})
        EXPECT_TRUE(name.empty() || Atlas::WithDrawing(name))
            << place(button) << ": there is no sprite " << name;
    }
  }
}

TEST_F(TemplatesTest, EachMomentOfTheStyleHasItsAudioWell) {
  for (const auto& [moment, sound] : Style::Sounds().Members()) {
    // A moment's sound is either an object with a "Sound" field or the plain name of a well. An
    // empty name passes.
    std::string well = sound.IsObject() ? sound.Text("Sound") : sound.AsText();
    EXPECT_TRUE(well.empty() || Resources::Find<SceneObject>("AudioWells/" + well)) << moment;
  }
}

}  // namespace
}  // namespace app
