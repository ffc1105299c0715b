#include "gallery/Gallery.h"

#include "engine/audio/PlaySound.h"
#include "engine/scene/BoxCollider.h"
#include "engine/scene/Style.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Root.h"
#include "engine/ui/TweenWidget.h"
#include "gallery/Parts.h"

namespace gallery {

using namespace engine::ui;

namespace {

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
    Sprite* tab = AddSprite(tabs, "row", {TabWidth * m_Pages.size(), 0}, {TabWidth - 16, 76});
    tab->SetName(name);
    tab->Host()->Add<engine::BoxCollider>();
    AddLabel(tab->Host(), name, {0, 3});
    int number = static_cast<int>(m_Pages.size());
    Listener::Of(tab->Host())->OnClick += {this, [this, number](SceneObject*) {
                                             engine::PlaySound("tab.open");
                                             Open(number);
                                           }};
    m_Pages.push_back({name, fill, tab, nullptr});
  }
  // Brings the tabs into the middle.
  void Center(SceneObject* tabs) {
    tabs->SetLocalPosition(tabs->LocalPosition() -
                           engine::Vector3(TabWidth * (static_cast<float>(m_Pages.size()) - 1) / 2, 0, 0));
  }

  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const Page& page : m_Pages) names.push_back(page.Name);
    return names;
  }
  void Open(const std::string& name) {
    for (size_t i = 0; i < m_Pages.size(); ++i)
      if (m_Pages[i].Name == name) Open(static_cast<int>(i));
  }

  void Open(int number) {
    for (Page& page : m_Pages) {
      bool isOpen = &page == &m_Pages[number];
      page.Tab->SetSpriteName(isOpen ? "row-own" : "row");
      ApplyStyle(*page.Tab->Host()->GetInTree<Label>(), isOpen ? "Title30Plain" : "Title30");
      if (page.Content) page.Content->SetActive(isOpen);
    }
    Page& page = m_Pages[number];
    if (!page.Content) {
      page.Content = AddObject(Host(), page.Name);
      page.Content->Add<Panel>()->SetDepth(10);
      page.Fill(page.Content);
    }
    page.Content->Get<Panel>()->SetAlpha(0);
    page.Content->SetLocalPosition({24, 0, 0});
    ApplyStyle(*TweenAlpha::Begin(page.Content, 1, 1), "SheetSlides");
    ApplyStyle(*engine::TweenPosition::Begin(page.Content, 1, {0, 0, 0}), "SheetSlides");
  }

 private:
  static constexpr float TabWidth = 158;
  std::vector<Page> m_Pages;
};

void AddBackground(SceneObject* area) {
  auto* world = AddObject(area, "World")->Add<Backdrop>();
  world->SetSpriteName("backdrop-low-crossing");
  world->SetSize(2400, 1080);
  Sprite* curtain = AddSprite(area, "plain", {0, 0});
  curtain->SetColor(engine::Style::FindColor("Curtain")->WithAlpha(0.58f));
  curtain->TieEdges(area);
}

}  // namespace

void OpenPage(const std::string& name) {
  if (auto* pages = engine::World::Find<Pages>()) pages->Open(name);
}

std::vector<std::string> PageNames() {
  return engine::World::Find<Pages>()->Names();
}

void MakeScene() {
  SceneObject* area = AddObject(Root::Create("Gallery")->Host(), "Area");
  area->Add<DesignArea>();
  area->Add<Panel>();
  AddBackground(area);

  auto* pages = AddObject(area, "Pages")->Add<Pages>();
  SceneObject* tabs = AddObject(area, "Tabs", {0, -485});
  pages->Add("Controls", FillControls, tabs);
  pages->Add("States", FillStates, tabs);
  pages->Add("Drawings", FillDrawings, tabs);
  pages->Add("Texts", FillTexts, tabs);
  pages->Add("Lists", FillLists, tabs);
  pages->Add("Tracks", FillTracks, tabs);
  pages->Add("Panels", FillPanels, tabs);
  pages->Add("Motion", FillMotion, tabs);
  pages->Add("Floats", FillFloats, tabs);
  pages->Add("Battle", FillBattle, tabs);
  pages->Add("Figures", FillFigures, tabs);
  pages->Add("Sound", FillSound, tabs);
  pages->Center(tabs);
  pages->Open(0);
}

}  // namespace gallery
