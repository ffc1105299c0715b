/*
 * Builds the start scene and the gallery on the same managers. The start hands over to the title
 * screen; the gallery doesn't pass the title, so it loads bundles, tables and language itself
 * before it builds its widgets.
 */
#include "app/StartScene.h"

#include "data/AssetBundleManager.h"
#include "data/ConfigConstants.h"
#include "data/ConfigurationManager.h"
#include "data/DataTableManager.h"
#include "engine/io/Bundle.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/net/NetworkSecurity.h"
#include "gallery/Gallery.h"
#include "settings/LanguageManager.h"
#include "settings/QualityUtils.h"
#include "startup/GameManager.h"
#include "startup/TitleScreenView.h"
#include "ui/GameScreen.h"

using namespace engine;
using namespace game;

namespace app {

namespace {

// The sounds are recorded as loud as they should be heard.
void TurnSoundOn() {
  // Only a missing volume is set, so one that the player has chosen stays, even 0.
  for (const char* volume :
       {ConfigConstants::PlayerSettingsMusicVolume, ConfigConstants::PlayerSettingsSoundVolume})
    if (!Preferences::Has(volume)) Preferences::Set(volume, 1.f);
}

void AddManagers() {
  TurnSoundOn();
  QualityUtils::TestDeviceQuality();
  SceneObject::Create("ConfigurationManager")->Add<ConfigurationManager>();
  SceneObject::Create("GameManager")->Add<GameManager>();
  MakeGameScreen();
}

void LoadBundles() {
  constexpr std::string_view ending = ".bundle";
  for (const std::string& file : Files::List(Files::PackageFolder())) {
    // Other files in the folder are passed over; "icons.bundle" is entered under the name "icons".
    if (!file.ends_with(ending)) continue;
    std::string name = file.substr(0, file.size() - ending.size());
    AssetBundleManager::Instance()->OnInitAssetBundleInfo(name,
                                                          Bundle::Load(Files::PackageFolder() + "/" + file));
  }
}

}  // namespace

void MakeStartScene() {
  NetworkSecurity::Settings().PlainSessionsOnLoopback = true;
  AddManagers();
  GameStateManager::SwitchToState<TitleScreenState>();
}

// The order counts: the scene is made last, when the data and the language that its widgets may
// ask for are there.
void MakeGalleryScene() {
  AddManagers();
  LoadBundles();
  DataTableManager::LoadConfigData();
  LanguageManager::Instance()->Init();
  gallery::MakeScene();
}

}  // namespace app
