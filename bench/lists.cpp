// A dialog with a list of 2,000 players: how long it takes to open, what a frame costs while the list flies
// past, and whether that uses more and more memory.

#include <malloc.h>

#include <algorithm>
#include <cstdio>

#include "ProcessorTime.h"
#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/draw/Window.h"
#include "engine/io/Bundle.h"
#include "engine/scene/FrameLoop.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Start.h"
#include "startup/GameManager.h"
#include "ui/DialogManager.h"
#include "ui/GameScreen.h"
#include "ui/PlayerIconCell.h"
#include "ui/UILoopTitleGrid.h"

using namespace engine;
using namespace game;

namespace {

constexpr int Players = 2000;

struct Rank {
  int Place;
  std::string Name;
};

// Shows one player in a row of the list. FillItem sets every part anew, so that nothing of another
// player remains when a row is filled again.
class RankItem final : public LoopGridBaseItem<Rank> {
 public:
  Ref<ui::Label> Place, Power;
  Ref<PlayerIconCell> Player;
  FIELDS(Component, Place, Power, Player)

  void FillItem(const std::vector<Rank>& ranks, int index) override {
    const Rank& rank = ranks[index];
    Place->SetText(std::to_string(rank.Place));
    // A division of whole numbers, from 2,500,000 for the first place down to 1,250 for the last.
    // Places start at 1, so it never divides by 0.
    Power->SetText(Format("Power {0:n0}", 2500000 / rank.Place));
    Player->SetData(1 + index % 6, 1 + index % 3, rank.Place);
    Player->SetNameAndLevel(rank.Name, 1 + index % 60);
  }
};
REGISTER(RankItem)

class RankingDialog final : public AbstractDialog {};
REGISTER(RankingDialog)

struct Times {
  // Report sorts the times in place and needs at least one. Of 39 times it prints the twentieth as
  // the median.
  std::vector<double> All;
  void Report(const char* what) {
    std::sort(All.begin(), All.end());
    std::printf("%-34s %6.2f ms, the slowest %6.2f ms\n", what, All[All.size() / 2], All.back());
  }
};

// The whole list is handed over at once; building the view for it is part of the opening time.
Ref<RankingDialog> Open(const std::vector<Rank>& ranks) {
  auto dialog = DialogManager::PopDialog<RankingDialog>();
  dialog->Host()->GetInTree<UILoopTitleGrid>()->CreateScrollView<RankItem>(ranks);
  return dialog;
}

}  // namespace

int main() {
  Window::Open({"Lists", 1920, 1080, true});
  ui::Start();
  Window::Start();
  SceneObject::Create("GameManager")->Add<GameManager>();
  MakeGameScreen();
  AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_corvale", Bundle::Load("bench/dialogs"));
  AssetBundleManager::Instance()->OnInitAssetBundleInfo(
      "extra_gamedata", Bundle::Load("sample/content/bundles/extra_gamedata"));
  DataTableManager::LoadConfigData();
  std::vector<Rank> ranks;
  for (int place = 1; place <= Players; ++place) ranks.push_back({place, Format("Player {0}", place * 37)});

  Times opening, firstFrame;
  // 40 rounds give 39 times. Opening and first frame are timed apart, since work that the dialog
  // leaves to the next frame would otherwise go unseen.
  for (int round = 0; round < 40; ++round) {
    double start = ProcessorTime();
    Ref<RankingDialog> dialog = Open(ranks);
    double opened = ProcessorTime();
    FrameLoop::Advance(1 / 60.f);
    if (round > 0) {  // the first one loads the template
      opening.All.push_back(opened - start);
      firstFrame.All.push_back(ProcessorTime() - opened);
    }
    dialog->DestroyDialog();
    // Not timed: gives the engine a frame after the dialog is destroyed, before the next round
    // starts its clock.
    FrameLoop::Advance(1 / 60.f);
  }
  opening.Report("opening, with 2,000 players");
  firstFrame.Report("its first frame");

  // A view's height in each frame, so that each shows other players in all its rows.
  Ref<RankingDialog> dialog = Open(ranks);
  auto* view = dialog->Host()->GetInTree<ui::ScrollView>();
  constexpr int passes = 6, frames = 300;
  Times scrolling;
  // Reserved beforehand, so that the growth of this list does not show up in the memory printed
  // below.
  scrolling.All.reserve(passes * frames);
  for (int pass = 1; pass <= passes; ++pass) {
    // Odd passes go one way and even ones back, so the list is not pushed further and further past
    // its end.
    float way = pass % 2 ? 700.f : -700.f;
    for (int i = 0; i < frames; ++i) {
      double start = ProcessorTime();
      view->MoveBy({0, way});
      FrameLoop::Advance(1 / 60.f);
      // The first pass does not count, as rows may still load things then that later passes find
      // ready.
      if (pass > 1) scrolling.All.push_back(ProcessorTime() - start);
    }
    // Both readings follow a pass in the same direction, so they compare like with like: a higher
    // number after pass 6 means that scrolling keeps memory. It counts the bytes that malloc has
    // handed out, not all that the process holds.
    if (pass == 2 || pass == passes)
      std::printf("memory after pass %-2d                 %zu KB\n", pass, mallinfo2().uordblks / 1024);
  }
  scrolling.Report("a frame while all rows change");
}
