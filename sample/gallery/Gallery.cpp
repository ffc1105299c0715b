#include "gallery/Gallery.h"

#include "engine/core/Format.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Root.h"
#include "engine/ui/TweenWidget.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

constexpr float SideWidth = 360, TopHeight = 110;

// Opens one page at a time. A page is filled when it is first shown.
class Pages : public engine::Component {
 public:
  struct Page {
    std::string Name;
    void (*Fill)(SceneObject*);
    engine::Ref<Sprite> Tab;
    engine::Ref<SceneObject> Content;
  };

  void Add(const std::string& name, void (*fill)(SceneObject*), SceneObject* tabs) {
    float y = -130.f * static_cast<float>(m_Pages.size());
    Sprite* tab = AddSprite(tabs, "Tab", {SideWidth / 2 - 14, y}, {SideWidth - 76, 100});
    tab->SetName(name);
    tab->Host()->Add<engine::BoxCollider>();
    AddLabel(tab->Host(), name, {0, 0}, 36)->SetBold(true);
    int number = static_cast<int>(m_Pages.size());
    Listener::Of(tab->Host())->OnClick += {this, [this, number](SceneObject*) { Open(number); }};
    m_Pages.push_back({name, fill, tab, nullptr});
  }

  void Open(const std::string& name) {
    for (size_t i = 0; i < m_Pages.size(); ++i)
      if (m_Pages[i].Name == name) Open(static_cast<int>(i));
  }

  void Open(int number) {
    for (Page& page : m_Pages) {
      bool isOpen = &page == &m_Pages[number];
      TweenColor::Begin(page.Tab->Host(), 0.15f, isOpen ? colors::Blue : Color(0.25f, 0.32f, 0.52f, 0.55f));
      if (page.Content) page.Content->SetActive(isOpen);
    }
    Page& page = m_Pages[number];
    if (!page.Content) {
      page.Content = AddObject(Host(), page.Name);
      page.Content->Add<Panel>()->SetDepth(10);
      page.Fill(page.Content);
    }
    page.Content->Get<Panel>()->SetAlpha(0);
    TweenAlpha::Begin(page.Content, 0.2f, 1);
    page.Content->SetLocalPosition({40, 0, 0});
    engine::TweenPosition::Begin(page.Content, 0.25f, {0, 0, 0})->Easing = engine::Easing::EaseOut;
  }

 private:
  std::vector<Page> m_Pages;
};

void AddBackground(SceneObject* root) {
  AddSprite(root, "Sky", {0, 0})->TieEdges(root);
  Sprite* pattern = AddSprite(root, "Tile", {0, 0}, {100, 100}, {0.6f, 0.75f, 1, 0.55f});
  pattern->SetStyle(SpriteStyle::Tiled);
  pattern->TieEdges(root);
}

// How much the player owns, at the right of the top bar.
void AddCounter(SceneObject* bar, const std::string& icon, int amount, float fromRight) {
  Sprite* field = AddSprite(bar, "Field", {0, 0}, {270, 62});
  field->TieEdge(Side::Right, bar, 1, -fromRight);
  AddSprite(field->Host(), icon, {-118, 0}, {72, 72});
  Label* label = AddLabel(field->Host(), engine::Format("{0:n0}", amount), {18, 0}, 34);
  label->SetBold(true);
}

}  // namespace

void OpenPage(const std::string& name) {
  if (auto* pages = engine::World::Find<Pages>()) pages->Open(name);
}

void MakeScene() {
  auto* screen = Root::Create("Gallery");
  SceneObject* root = screen->Host();
  root->Add<Panel>();
  AddBackground(root);

  SceneObject* middle = AddObject(root, "Pages");
  auto* area = middle->Add<Widget>();
  area->TieEdges(root, SideWidth, 0, 0, -TopHeight);
  auto* pages = middle->Add<Pages>();

  Sprite* side = AddSprite(root, "Field", {0, 0});
  side->TieEdge(Side::Left, root, 0, -20);
  side->TieEdge(Side::Right, root, 0, SideWidth - 24);
  side->TieEdge(Side::Bottom, root, 0, -20);
  side->TieEdge(Side::Top, root, 1, -TopHeight + 16);

  Sprite* bar = AddSprite(root, "Ribbon", {0, 0}, {100, TopHeight});
  bar->TieEdge(Side::Left, root, 0);
  bar->TieEdge(Side::Right, root, 1);
  bar->TieEdge(Side::Top, root, 1);
  auto* corner = AddObject(bar->Host(), "Title")->Add<Widget>();
  corner->TieEdge(Side::Left, bar->Host(), 0, 40);
  Label* title = AddLeftLabel(corner->Host(), "Bastionar", {-50, 2}, 54, {1, 1, 1});
  title->SetBold(true);
  title->SetGradient({1, 0.95f, 0.7f}, {1, 0.62f, 0.2f});
  title->SetOutline({0.2f, 0.08f, 0, 0.9f}, 3);
  AddCounter(bar->Host(), "Gold", 1284500, 40);
  AddCounter(bar->Host(), "Gem", 3720, 360);

  auto* tabs = AddObject(side->Host(), "Tabs")->Add<Widget>();
  tabs->SetPivot({0, 1});
  tabs->TieEdge(Side::Left, root, 0);
  tabs->TieEdge(Side::Top, side->Host(), 1, -90);
  pages->Add("Controls", FillControls, tabs->Host());
  pages->Add("Texts", FillTexts, tabs->Host());
  pages->Add("Lists", FillLists, tabs->Host());
  pages->Add("Panels", FillPanels, tabs->Host());
  pages->Add("Motion", FillMotion, tabs->Host());
  pages->Add("Battle", FillBattle, tabs->Host());
  pages->Open(0);
}

}  // namespace gallery
