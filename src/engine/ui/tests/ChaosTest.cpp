/*
 * Builds, changes and destroys a random tree of interface objects, and mixes in touches, wheel
 * turns and frames. Step picks an object and one of many changes. Many of the changes leave a
 * callback behind that may take a further Step while the engine is in the middle of its own work.
 * The test body has no expectations: it passes if the engine gets through to the end. Random
 * choices come from one seeded generator, so a seed stands for a run.
 */
#include <random>

#include "engine/draw/Layers.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Texture.h"
#include "engine/pool/ObjectPool.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Template.h"
#include "engine/testing/ScreenTest.h"
#include "engine/tween/SpringPosition.h"
#include "engine/ui/Button.h"
#include "engine/ui/CenterOnChild.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Root.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/TweenWidget.h"
#include "engine/ui/Typewriter.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/WrapContent.h"

namespace engine::ui {

namespace {

// Calls Work from each of its lifecycle methods, so that a nested step can strike while an object
// is being enabled, updated or destroyed. Without Work it does nothing, which is its state until
// Step has assigned one after Add.
class Hook : public Component {
 public:
  Callback<> Work;
  void Do() {
    if (Work) Work();
  }
  void OnEnable() override { Do(); }
  void OnStart() override { Do(); }
  void OnUpdate() override { Do(); }
  void OnLateUpdate() override { Do(); }
  void OnDisable() override { Do(); }
  void OnDestroy() override { Do(); }
};

REGISTER(Hook)

class ChaosTest : public ScreenTest {
 protected:
  // Gives 0 to count - 1, so count must be at least 1. Callers that index a list check that it
  // isn't empty first.
  int Draw(int count) { return std::uniform_int_distribution(0, count - 1)(Source); }
  // The tree is collected anew for each pick, because the step before may have destroyed anything
  // in it. The root object isn't in the list, but is returned in one of eight picks and whenever
  // nothing else is there.
  SceneObject* Any() {
    std::vector<SceneObject*> all;
    for (SceneObject* each : Top->Host()->Children()) Collect(each, all);
    return all.empty() || Draw(8) == 0 ? Top->Host() : all[Draw(static_cast<int>(all.size()))];
  }
  // Leaves out an object named "Camera" with all below it, so Any never hands one to a step that
  // would move or destroy it.
  static void Collect(SceneObject* object, std::vector<SceneObject*>& all) {
    if (object->Name() == "Camera") return;
    all.push_back(object);
    for (SceneObject* child : object->Children()) Collect(child, all);
  }
  // Copies of large trees would fill the memory; a pool can't be copied.
  static bool IsCopyable(SceneObject* object) {
    // The object itself counts too, so a copy has at most nine collected objects.
    std::vector<SceneObject*> all;
    Collect(object, all);
    return all.size() < 10 && !object->FindInTree<ObjectPool>(Include::Inactive);
  }
  template <class T>
  T* Add(SceneObject* object) {
    return object->GetOrAdd<T>();
  }

  // The two objects are drawn independently: they may be the same, or one may lie below the other.
  // Cases that can't bear this check it themselves.
  void Step() {
    SceneObject* object = Any();
    SceneObject* other = Any();
    // One call in three takes a nested step, up to three deep. Without the limit, a step that
    // fires callbacks which take steps might never come to an end. Depth is raised only around the
    // nested call, so it is 0 again once the outermost step is done.
    Callback<> shake = {Nobody, [this] {
                          if (Draw(3) == 0 && Depth < 3) {
                            ++Depth;
                            Step();
                            --Depth;
                          }
                        }};
    // Five of the 42 numbers (24, 25, 39, 40 and 41) have no case of their own and go to the
    // default, which acts as the player.
    switch (Draw(42)) {
      // Four numbers share this case, so images are made more often than anything else. Many other
      // cases do nothing unless they find a widget on their object.
      case 0:
      case 1:
      case 2:
      case 3: {
        SceneObject* child = SceneObject::Create("x", object);
        child->SetLayer(object->Layer());
        child->SetLocalPosition({Draw(600) - 300, Draw(600) - 300, 0});
        auto* image = child->Add<Image>();
        image->SetTexture(Texture::White());
        image->SetSize(Draw(400), Draw(400));
        child->Add<BoxCollider>();
        break;
      }
      case 4: {
        auto* panel = Add<Panel>(object);
        panel->SetClipping(Draw(3) != 0);
        panel->SetDepth(Draw(5));
        panel->SetClipRegion({0, 0}, {Draw(600), Draw(600)});
        panel->OnClipMoved += {Nobody, [=](Panel*) { shake(); }};
        break;
      }
      case 5: {
        Add<Panel>(object)->SetClipping(true);
        auto* view = Add<ScrollView>(object);
        view->Movement = static_cast<ScrollMovement>(Draw(3));
        view->OnDragStarted += shake;
        view->OnDragFinished += shake;
        view->OnStoppedMoving += shake;
        view->OnMomentumMoved += shake;
        break;
      }
      case 6:
        Add<Grid>(object)->OnRepositioned += shake;
        break;
      case 7:
        // Both ways of destroying are drawn, since one takes effect at once, even inside a
        // callback, and the other later.
        if (auto* panel = object->Find<Panel>()) Draw(2) ? Destroy(panel) : DestroyNow(panel);
        break;
      case 8:
        // The root object must outlive the steps: Any falls back on it, and the test takes it down
        // itself at the end.
        if (object != Top->Host()) Destroy(object);
        break;
      case 9:
        if (object != Top->Host()) DestroyNow(object);
        break;
      case 10:
        // An object can't go below itself or below one of its own descendants, which would close
        // the tree into a ring.
        if (object != Top->Host() && object != other && !other->IsBelow(object)) object->SetParent(other);
        break;
      case 11:
        if (object != Top->Host()) object->SetActive(Draw(3) != 0);
        break;
      case 12:
        if (auto* panel = object->Find<Panel>()) panel->SetEnabled(Draw(2));
        break;
      case 13:
        if (auto* widget = object->Find<Widget>()) widget->SetDepth(Draw(10));
        break;
      case 14:
        if (auto* widget = object->Find<Widget>()) {
          widget->OnPostFill += {Nobody, [=](Widget*, std::vector<Vertex>&) { shake(); }};
          widget->OnVerticesChanged += shake;
          widget->HitChecks += {Nobody, [=](Vector3) {
                                  shake();
                                  return true;
                                }};
        }
        break;
      case 15:
        if (auto* element = object->Find<Element>()) element->TieEdges(other);
        break;
      case 16: {
        SceneObject* child = SceneObject::Create("t", object);
        child->SetLayer(object->Layer());
        auto* label = child->Add<Label>();
        label->SetText("Text");
        child->Add<Typewriter>()->OnFinished += shake;
        break;
      }
      case 17: {
        auto* listener = Listener::Of(object);
        listener->OnClick += {Nobody, [=](SceneObject*) { shake(); }};
        listener->OnPress += {Nobody, [=](SceneObject*, bool) { shake(); }};
        listener->OnHover += {Nobody, [=](SceneObject*, bool) { shake(); }};
        listener->OnSelect += {Nobody, [=](SceneObject*, bool) { shake(); }};
        if (Draw(2)) listener->OnDrag += {Nobody, [=](SceneObject*, Vector2) { shake(); }};
        break;
      }
      case 18:
        if (object->Find<Widget>()) Add<Button>(object)->OnClick += shake;
        break;
      case 19:
        if (object->Find<Widget>()) TweenAlpha::Begin(object, 0.05f, Draw(2))->OnFinished += shake;
        break;
      case 20:
        if (object->Find<Widget>()) Add<TextInput>(object)->OnFocusLost += shake;
        break;
      case 21:
        if (object->Find<ScrollView>())
          Add<CenterOnChild>(object)->OnCentered += {Nobody, [=](SceneObject*) { shake(); }};
        break;
      case 22:
        if (IsCopyable(object)) Instantiate(object, other);
        break;
      case 26: {
        auto* hook = object->Add<Hook>();
        hook->Work = shake;
        break;
      }
      case 27: {
        SceneObject* eye = SceneObject::Create("eye", object);
        auto* camera = eye->Add<Camera>();
        camera->OrthographicSize = 1;
        camera->Order = Draw(3);
        if (Draw(2)) {
          // The texture is kept in Targets because the camera may be gone long before the
          // destructor destroys it.
          Targets.emplace_back(Texture::CreateTarget(64, 64));
          camera->Target = Targets.back();
        }
        if (Draw(2)) eye->Add<UICamera>();
        break;
      }
      case 28: {
        SceneObject* child = SceneObject::Create("s", object);
        child->SetLayer(object->Layer());
        auto* sprite = child->Add<SpriteRenderer>();
        sprite->Sprite = Square;
        sprite->SortingOrder = Draw(5);
        // Two separate draws, so a sprite may have its own material, its own properties, both or
        // neither.
        if (Draw(2)) sprite->OwnMaterial()->SetFloat("_X", 1);
        if (Draw(2)) sprite->Properties.SetFloat("_X", 1);
        break;
      }
      case 29: {
        SceneObject* child = SceneObject::Create("p", object);
        auto* particles = child->Add<ParticleSystem>();
        particles->Rate = 100;
        break;
      }
      case 30:
        if (object->Find<Widget>()) {
          auto* list = Add<PopupList>(object);
          list->Items = {"a", "b"};
          list->OnChange += {Nobody, [=](const std::string&) { shake(); }};
          list->Click();
        }
        break;
      case 31:
        if (auto* widget = object->Find<Widget>()) {
          auto* bar = Add<ScrollBar>(object);
          bar->Thumb = widget;
          bar->OnChange += {Nobody, [=](float) { shake(); }};
          // The view comes from the other object, so the bar and the view it moves may lie in
          // different branches and be destroyed in either order.
          if (auto* view = other->Find<ScrollView>()) view->AttachBars(nullptr, bar);
        }
        break;
      case 32:
        if (auto* widget = object->Find<Widget>()) {
          auto* slider = Add<Slider>(object);
          slider->Foreground = widget;
          // Assigned, not added as in the other cases: drawing this case again for the same slider
          // replaces the callback.
          slider->OnChange = {Nobody, [=](float) { shake(); }};
        }
        break;
      case 33:
        if (object->FindInParents<ScrollView>())
          Add<WrapContent>(object)->OnItem += {Nobody, [=](SceneObject*, int) { shake(); }};
        break;
      case 34:
        Add<Table>(object)->Columns = 2;
        break;
      case 35:
        // Made when this case is first drawn, then used by all later spawns and returns.
        if (!Pool) Pool = ObjectPool::Create("pool");
        if (object != Top->Host() && IsCopyable(object)) Pool->Spawn(object, Draw(2) ? other : nullptr);
        break;
      case 36:
        // Three times in four the first spawned object goes back, otherwise all of them.
        if (Pool && !Pool->Spawned().empty()) Draw(4) ? Pool->Return(Pool->Spawned()[0]) : Pool->ReturnAll();
        break;
      case 37:
        if (auto* toggle = object->Find<Widget>() ? Add<Toggle>(object) : nullptr) {
          toggle->OnChange += {Nobody, [=](bool) { shake(); }};
          toggle->Click();
        }
        break;
      case 38:
        // The root object stays in its place; a new child gets the spring instead.
        SpringPosition::Begin(object == Top->Host() ? SceneObject::Create("b", object) : object, {1, 1, 0},
                              900)
            ->OnFinished += shake;
        break;
      case 23:
        if (auto* widget = object->Find<Widget>())
          widget->OnRender += {Nobody, [=](engine::Material&, const DrawOrder&) {}};
        break;
      default:
        // Act runs a whole frame, which must not start from inside a callback that may itself
        // belong to a frame. A nested step that ends up here does nothing.
        if (Depth == 0) Act();
    }
  }

  // Presses, moves and releases of three fingers are drawn without regard to each other, so a
  // release may come without a press and a press may never be released. Apart from clearing the
  // tree, this is where frames run: in about 180 of the 1500 steps, so several changes usually
  // pile up between two frames.
  void Act() {
    Vector2 place(Draw(1280), Draw(720));
    switch (Draw(5)) {
      case 0:
        Press(place, Draw(3));
        break;
      case 1:
        MoveTo(place, Draw(3));
        break;
      case 2:
        Release(Draw(3));
        break;
      case 3:
        Input::MoveMouse(place);
        // From -2 to 2 notches, including none.
        Input::TurnWheel(Draw(5) - 2);
        break;
      default:
        Pixel(1, 1);
    }
    Frame();
  }

  ~ChaosTest() override {
    for (auto& target : Targets) DestroyNow(target);
    DestroyNow(Square);
  }
  std::vector<Ref<Texture>> Targets;
  Ref<engine::Sprite> Square = engine::Sprite::Of(Texture::White());
  Ref<ObjectPool> Pool;
  Root* Top = Root::Create("Screen");
  std::mt19937 Source;
  int Depth = 0;
};

// Changes a screen at random, also from inside its own hooks and notices. SEED=7 plays another run.
TEST_F(ChaosTest, NothingBreaks) {
  // Without SEED the run is that of seed 1, so an ordinary run repeats itself. Text that isn't a
  // number gives 0.
  const char* seed = std::getenv("SEED");
  Source.seed(seed ? std::atoi(seed) : 1);
  Top->Host()->Add<Panel>();
  for (int i = 0; i < 1500; ++i) {
    Step();
    std::vector<SceneObject*> all;
    // The count includes the root object. From 60 on, all its children but the camera are
    // destroyed and a frame runs, so that trees stay small and the cleaning up is tried as well.
    // The children are copied first, as destroying may change the list.
    Collect(Top->Host(), all);
    if (all.size() < 60) continue;
    for (SceneObject* child : std::vector(Top->Host()->Children()))
      if (child->Name() != "Camera") Destroy(child);
    Frame();
  }
  Depth = 3;  // the hooks do nothing more, since this object will be gone when the last of them run
  DestroyNow(Top->Host());
  // Takes down what stands outside the screen's tree, again from a copy of the list.
  for (SceneObject* root : std::vector(World::Roots())) DestroyNow(root);
}

}  // namespace

}  // namespace engine::ui
