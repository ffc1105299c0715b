#pragma once

#include "engine/ui/Widgets.h"
#include "features/waysdown/RougeLikeMapData.h"
#include "model/Refusal.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;
class RougeLikeLifeBar;
class RougeLikeMap;

// A rogue-like map, on which the player walks from page to page. A tap sends him somewhere; of whomever he
// has tapped, the notice tells more.
class RougeLikeMainDialog final : public AbstractDialog {
 public:
  void OnInit(int id);

  engine::Ref<engine::ui::Sprite> Scenery;
  engine::Ref<RougeLikeMap> Map;
  engine::Ref<engine::Localizer> Floor;
  engine::Ref<RougeLikeLifeBar> Lives;
  engine::Ref<Countdown> TimeLeft;             // until there is a new map
  engine::Ref<engine::SceneObject> Condition;  // what a new map needs, until he has done it
  engine::Ref<engine::ui::Grid> Blessings;     // the last ones
  engine::Ref<engine::SceneObject> Bookmark;   // their template
  engine::Ref<engine::SceneObject> Notice;
  engine::Ref<engine::ui::Sprite> Face;
  engine::Ref<engine::Localizer> FaceName;
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::ui::Label> ChiefLives;  // in its place
  engine::Ref<engine::ui::Button> Go;
  FIELDS(AbstractDialog, Scenery, Map, Floor, Lives, TimeLeft, Condition, Blessings, Bookmark, Notice, Face,
         FaceName, Level, ChiefLives, Go)

  void OnShop();
  void OnBlessings();
  void OnRecords();
  void OnGo();
  METHODS(AbstractDialog, OnShop, OnBlessings, OnRecords, OnGo)

  void OnCreate() override;
  void Refresh() override;
  void OnDisable() override;
  void OnPause(bool isPaused) override;

 private:
  void ShowPage();
  void ShowBookmarks();
  void ShowNotice();
  void ShowFace(const std::string& drawing) const;
  void TellNews();
  void OfferToSkip();
  void GoTo(MapCell cell, engine::Callback<> arrived = {});
  Refusal WhyNotGo() const;
  void Meet();
  void SendSteps() const;
  // Whom he has tapped, once he sees him and as long as he is there.
  const MapPiece* FindChosen() const;

  int m_Id = 0;  // none yet
  int m_PageShown = 0;
  int m_EventsTold = 0;
  MapCell m_Chosen;  // which he has tapped last
};

}  // namespace game
