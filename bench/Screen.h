// A window without a display, in which a benchmark shows screens of the game.
//   GALLIUM_NOOP=1 taskset -c 0 build/bin/bench-mainscreen     on one core, without the work of Mesa's driver
#pragma once

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

#include "data/AssetBundleManager.h"
#include "data/DataTableManager.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Window.h"
#include "engine/io/Files.h"
#include "engine/scene/FrameLoop.h"
#include "engine/ui/Start.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "startup/GameManager.h"
#include "ui/GameScreen.h"

// The milliseconds that it took.
inline double Frame() {
  auto begin = std::chrono::steady_clock::now();
  engine::FrameLoop::Advance(1 / 60.f);
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - begin).count();
}

// A percentile of the frame times: At(0.99, frames) is what 99 % of the frames stay below.
inline double At(double part, std::vector<double>& frames) {
  std::ranges::sort(frames);
  return frames[static_cast<size_t>(static_cast<double>(frames.size() - 1) * part)];
}

inline void StartGame(const ::Init& player, std::vector<const char*> bundles) {
  engine::Files::UseFolders({engine::Files::PackageFolder(), "/tmp/bench-screen", "/tmp/bench-screen"});
  engine::Window::Open({"Benchmark", 1920, 1080, true});
  engine::Window::Start();
  engine::ui::Start();
  engine::SceneObject::Create("GameManager")->Add<game::GameManager>();
  game::MakeGameScreen();
  for (const char* bundle : bundles)
    game::AssetBundleManager::Instance()->OnInitAssetBundleInfo(
        bundle, engine::Bundle::Load(std::string("sample/content/bundles/") + bundle));
  game::DataTableManager::LoadConfigData();
  game::DataManager::Instance()->BuildNativerPlayer(player);
}
