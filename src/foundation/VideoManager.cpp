/*
 * Plays a queue of movies with the music silenced, then restores the music's volume and calls the
 * caller back. The public methods gather clips for Show, which ends a running show, prepares
 * camera and skip panel, and calls PlayNext. The player's Finished event calls PlayNext again for
 * the next clip, and an empty queue leads to Finish. Skipping just moves the current clip to its
 * end, so it takes the same path.
 */
#include "foundation/VideoManager.h"

#include "battle/sim/UnitPrototype.h"
#include "data/AssetBundleManager.h"
#include "data/ConfigConstants.h"
#include "engine/core/Class.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Input.h"
#include "engine/io/Preferences.h"
#include "engine/io/Resources.h"
#include "foundation/AudioManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "reward.pb.h"
#include "settings/SettingUtil.h"

namespace game {

using engine::Callback;
using engine::MovieClip;
using engine::Preferences;
using engine::SceneObject;
using engine::World;

namespace {

constexpr const char* MusicVolumeKey = ConfigConstants::PlayerSettingsMusicVolume;
constexpr int BestQuality = 4;

// Movies follow the music's volume only in so far that they are silent when it is 0.
float SoundVolume() {
  // A volume that was never saved counts as sound on.
  return Preferences::Has(MusicVolumeKey) && Preferences::Float(MusicVolumeKey) == 0 ? 0.f : 1.f;
}

}  // namespace

// Stands on the button and gets its clicks.
class SkipMovieButton final : public engine::Component {
 public:
  void OnClick() { VideoManager::Instance()->SkipCurClip(); }
  METHODS(Component, OnClick)
};
REGISTER(SkipMovieButton)

void VideoManager::OnStart() {
  engine::Input::Start();
  if (!videoPlayer) videoPlayer = Host()->GetOrAdd<engine::MoviePlayer>();
  videoPlayer->Finished += engine::Bind<&VideoManager::PlayNext>(this);
  if (SceneObject* camera = World::FindTagged("MovieCamera")) {
    m_MovieCamera = camera->Find<engine::Camera>();
    // Off until Show needs it; Finish switches it off again.
    m_MovieCamera->SetEnabled(false);
  }
  SceneObject* root = World::FindObject("VideoUIRoot");
  m_SkipPanel = root ? root->Find("Root") : nullptr;
  if (SceneObject* button = root ? root->Find("Root/VideoUIPanel/Btn") : nullptr)
    button->Add<SkipMovieButton>();
  else
    LoggerHelper::Error("m_VideoSkipBtn is null");
  ShowSkipButton(false);
}

void VideoManager::OnUpdate() {
  // The key works during both kinds of show; Skipping only decides whether the panel appears.
  if (engine::Input::WentDown(engine::Key('P'))) SkipCurClip();
}

void VideoManager::PlayVideo(const std::string& videoName, Callback<> complete) {
  MovieClip* clip = GetVideoClip(videoName);
  if (!clip) LoggerHelper::Error("videoName:动画文件不存在: there is no film " + videoName);
  // A missing clip is queued as null. PlayNext passes over it, so `complete` is called all the
  // same.
  Show({clip}, Skipping::ByKey, std::move(complete));
}

void VideoManager::PlayMainStoryMovie(int chapterID, Callback<> complete) {
  std::string name = "Chapter" + std::to_string(chapterID);
  MovieClip* clip = GetVideoClip(name);
  if (!clip) LoggerHelper::Error(name + "动画文件不存在: there is no such film");
  // Stored before the movie starts, so PlayChapterMovie does not offer the chapter again when the
  // movie is missing or is not watched to its end.
  SettingUtil::SetPlayerInt(EPlayerSettingKey::PLAYER_MOVIE, chapterID);
  // Called after Finish has restored the old volume, which would otherwise overwrite the one for a
  // new player.
  Show({clip}, Skipping::ByPanel, {this, [this, complete] {
                                     SwitchMusicOnForNewPlayer();
                                     if (complete) complete();
                                   }});
}

void VideoManager::PlayChapterMovie(int chapterid) {
  // While IsAtStartOfChapter is not set, no chapter movie is played from here.
  if (!IsAtStartOfChapter || !IsAtStartOfChapter(chapterid)) return;
  // With a stored 3, chapters up to 3 are passed over and 4 is played.
  if (SettingUtil::GetPlayerInt(EPlayerSettingKey::PLAYER_MOVIE) < chapterid)
    PlayMainStoryMovie(chapterid, {});
}

void VideoManager::SwitchMusicOnForNewPlayer() {
  if (!IsAtStartOfChapter || !IsAtStartOfChapter(1)) return;
  if (AudioManager* audio = AudioManager::Instance()) audio->SetMusicVolume(1);
  // Saved as well, because SoundVolume reads the setting and would keep later movies silent at a
  // stored 0.
  Preferences::Set(MusicVolumeKey, 1.f);
  Preferences::Save();
}

void VideoManager::PlayDrawCardVideo(const ::RewardList& rewardList, Callback<> complete, bool isTen,
                                     int type) {
  Clips clips;
  // The opening movie belongs to a draw of ten; a single draw starts with the heroes.
  if (isTen) clips.push_back(GetVideoClip(type == 2 ? "DrawCard2" : "DrawCard"));
  for (const ::Reward& reward : rewardList.reward()) {
    if (reward.type() != ::HeroType) continue;
    const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(reward.id());
    // Rewards that are no hero, or a hero of another quality, add no clip. The same hero twice
    // adds two.
    if (!unit || unit->Quality != BestQuality) continue;
    // A movie among the resources comes before one in the bundle, which is then not asked for.
    auto* packaged = engine::Resources::Find<MovieClip>("_Corvale/Movie/" + unit->Id);
    clips.push_back(packaged ? packaged : GetVideoClip(unit->Id));
  }
  // With no clips at all, Show reaches Finish at once, so the callback and the call with false
  // still follow.
  OnDrawCardVideo(true);
  Show(std::move(clips), Skipping::ByPanel, {this, [this, complete] {
                                               if (complete) complete();
                                               OnDrawCardVideo(false);
                                             }});
}

MovieClip* VideoManager::GetVideoClip(const std::string& name) {
  if (engine::Bundle* movies = AssetBundleManager::GetAssetBundle("extra_movie"))
    return movies->Find<MovieClip>(name);
  LoggerHelper::Error("extra_movie assetbundle is null");
  return nullptr;
}

void VideoManager::Show(Clips clips, Skipping skipping, Callback<> complete) {
  while (m_IsShowing) Finish();  // what is called at the end may show another one
  m_IsShowing = true;
  m_Clips = std::move(clips);
  m_Complete = std::move(complete);
  if (AudioManager* audio = AudioManager::Instance()) {
    // Read after an earlier show has ended and restored its volume; otherwise the 0 of that show
    // would be kept as the volume to return to.
    m_MusicVolume = audio->GetMusicVolume();
    audio->SetMusicVolume(0);
  }
  if (m_MovieCamera) {
    m_MovieCamera->SetEnabled(true);
    if (m_MovieCamera->Host()->ChildCount() > 0)
      m_MovieCamera->Host()->Child(0)->SetLayerOfTree(engine::Layers::Number("Loading"));
  }
  ShowSkipButton(skipping == Skipping::ByPanel);
  PlayNext();
}

// Movies that are missing or can't be played are left out.
void VideoManager::PlayNext() {
  while (!m_Clips.empty()) {
    videoPlayer->Clip = m_Clips.front();
    // Taken out before it plays, so that the next call of PlayNext finds the clip after it.
    m_Clips.pop_front();
    videoPlayer->TargetCamera = m_MovieCamera;
    videoPlayer->SoundVolume = SoundVolume();
    // Whether it worked is judged by IsPlaying alone. If not, the loop tries the next clip;
    // otherwise it returns and waits for Finished.
    engine::Guarded([&] { videoPlayer->Play(); });
    if (videoPlayer->IsPlaying()) return;
  }
  Finish();
}

void VideoManager::Finish() {
  // Cleared before the callback, which may call Show: with the flag still set, that would finish
  // this show a second time.
  m_IsShowing = false;
  videoPlayer->Stop();
  videoPlayer->Clip = nullptr;  // movies are large, and can be unloaded now
  ShowSkipButton(false);
  if (m_MovieCamera) m_MovieCamera->SetEnabled(false);
  if (AudioManager* audio = AudioManager::Instance()) audio->SetMusicVolume(m_MusicVolume);
  // Called last, when camera and music are restored, and moved out of m_Complete first, as a new
  // Show stores its own callback there.
  if (Callback<> complete = std::exchange(m_Complete, {})) complete();
}

// Skips one clip, not the show: with three in a row, the other two still follow once the player
// reports the end.
void VideoManager::SkipCurClip() {
  videoPlayer->SetTime(videoPlayer->Length());
}

// Without the panel in the scene this does nothing, and the movies play all the same.
void VideoManager::ShowSkipButton(bool isShown) {
  if (m_SkipPanel) m_SkipPanel->SetActive(isShown);
}

MANAGER(VideoManager)

}  // namespace game
