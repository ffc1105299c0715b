#pragma once

#include <deque>

#include "engine/movie/MoviePlayer.h"
#include "foundation/Singleton.h"

class RewardList;

namespace game {

// Plays the game's full-screen movies, with the music off. They are seen by the camera on the object tagged
// "MovieCamera", whose first child lies behind them. Touches and the back key don't reach what they cover.
class VideoManager final : public Singleton<VideoManager> {
 public:
  engine::Ref<engine::MoviePlayer> videoPlayer;
  FIELDS(Singleton, MAYBE(videoPlayer))

  // Each calls `complete` once: at the end, when the player skips it, and when there is no such movie.
  void PlayVideo(const std::string& videoName, engine::Callback<> complete);
  // Of a chapter, which it notes as the last one played.
  void PlayMainStoryMovie(int chapterID, engine::Callback<> complete);
  // The chapter's movie, once, when the player has just come there.
  void PlayChapterMovie(int chapterid);
  // Whether the farthest stage of the player is the first one of a chapter. The campaign answers it.
  engine::Callback<bool(int chapter)> IsAtStartOfChapter;

  // For a card draw: that of the pool for ten cards at once, then one for each of the best heroes.
  void PlayDrawCardVideo(const ::RewardList& rewardList, engine::Callback<> complete, bool isTen, int type);
  // Whether the movies of a card draw are running: its screen is black behind them.
  engine::Event<bool> OnDrawCardVideo;

  bool IsShowing() const { return m_IsShowing; }
  // To the next movie of a card draw, or to the end.
  void SkipCurClip();
  void ShowSkipButton(bool isShown);

  // None, with an error in the log, while the bundle of movies is not loaded.
  static engine::MovieClip* GetVideoClip(const std::string& name);

  void OnStart() override;
  void OnUpdate() override;

 private:
  using Clips = std::deque<engine::Ref<engine::MovieClip>>;
  enum class Skipping { ByKey, ByPanel };
  void Show(Clips clips, Skipping skipping, engine::Callback<> complete);
  void PlayNext();
  void Finish();
  void SwitchMusicOnForNewPlayer();

  engine::Ref<engine::Camera> m_MovieCamera;
  engine::Ref<engine::SceneObject> m_SkipPanel;
  Clips m_Clips;  // still to come
  engine::Callback<> m_Complete;
  float m_MusicVolume = 0;  // from before
  bool m_IsShowing = false;
};

}  // namespace game
