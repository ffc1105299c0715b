#pragma once

#include "engine/scene/SceneObject.h"

namespace gallery {

// The scene "Gallery": every widget in its states, on pages that the tabs at the bottom open.
void MakeScene();
// By the text of its tab; an unknown page changes nothing.
void OpenPage(const std::string& name);
std::vector<std::string> PageNames();

// Fill a page. Its middle is that of the window, which has room for 1920 x 1080; the lowest 110 are the
// tabs'.
void FillControls(engine::SceneObject* page);
void FillStates(engine::SceneObject* page);
void FillDrawings(engine::SceneObject* page);
void FillTexts(engine::SceneObject* page);
void FillLists(engine::SceneObject* page);
void FillTracks(engine::SceneObject* page);
void FillPanels(engine::SceneObject* page);
void FillMotion(engine::SceneObject* page);
void FillFloats(engine::SceneObject* page);
void FillBattle(engine::SceneObject* page);
void FillFigures(engine::SceneObject* page);
void FillSound(engine::SceneObject* page);

}  // namespace gallery
