/*
 * Holds the game in its first scene until the main expansion file is there, then loads NextScene.
 * OnStart starts Load as a routine and, where cheats are allowed, adds a panel that shows the
 * files and can fetch them or go on at once.
 */
#include "features/older/expansion/ObbLoader.h"

#include "engine/core/Class.h"
#include "engine/device/services/ExpansionFiles.h"
#include "engine/draw/DeveloperGui.h"
#include "engine/io/OpenFile.h"
#include "engine/scene/World.h"
#include "settings/CheatsData.h"
#include "startup/PlayerEditorSettings.h"

namespace game {

using engine::DeveloperGui;
using engine::ExpansionFiles;

void ObbLoader::OnStart() {
  if (CheatsData::IsCheatable()) DeveloperGui::Drawing() += engine::Bind<&ObbLoader::DrawStatus>(this);
  StartRoutine(Load());
}

engine::Routine ObbLoader::Load() {
  ExpansionFiles& files = ExpansionFiles::Get();
  const bool isExpected = PlayerEditorSettings(EditorSettingsFile).IsObbEnabled && files.Folder();
  // A main file that is there from the start is neither fetched nor opened for the check below.
  if (isExpected && !files.MainFile()) {
    constexpr float betweenLooks = 0.5f;
    // Asked for once; after that the loop only looks for the file every half second.
    files.Fetch();
    while (!files.MainFile()) co_await engine::RealSeconds(betweenLooks);
    // Throws when it is damaged: then the game doesn't begin.
    engine::OpenFile(*files.MainFile(), engine::OpenFile::For::Reading);
  }
  engine::World::LoadSceneAsync(NextScene);
}

void ObbLoader::DrawStatus() {
  ExpansionFiles& files = ExpansionFiles::Get();
  DeveloperGui::Column column;
  DeveloperGui::Label("Main = " + files.MainFile().value_or("NOT EXIST"));
  // Only shown: Load doesn't wait for a patch.
  DeveloperGui::Label("Patch = " + files.PatchFile().value_or("NOT EXIST"));
  if (DeveloperGui::Button("Fetch OBBs")) files.Fetch();
  if (DeveloperGui::Button("Force Entering Next Scene")) engine::World::LoadSceneAsync(NextScene);
}

REGISTER(ObbLoader)

}  // namespace game
