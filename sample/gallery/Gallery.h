#pragma once

#include "engine/scene/SceneObject.h"

namespace gallery {

// The scene "Gallery": every widget in its states, on pages that the tabs at the left open.
void MakeScene();
// By the text of its tab; an unknown page changes nothing.
void OpenPage(const std::string& name);

// Fill a page; its middle is the middle of an area of 1720 x 930 units.
void FillControls(engine::SceneObject* page);
void FillTexts(engine::SceneObject* page);
void FillLists(engine::SceneObject* page);
void FillPanels(engine::SceneObject* page);
void FillMotion(engine::SceneObject* page);
void FillBattle(engine::SceneObject* page);
void FillFigures(engine::SceneObject* page);

}  // namespace gallery
