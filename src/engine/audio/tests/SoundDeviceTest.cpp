/*
 * Plays sources into a recording instead of a device and judges the samples themselves: loudness
 * by side, length, the seam of a loop, a common start and the absence of clicks. Each Listen moves
 * the sound on by the given time, so the order of the calls is the timeline of a test.
 */
#include "engine/audio/SoundDevice.h"

#include <thread>

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundRecording.h"
#include "engine/io/Resources.h"
#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

class SoundDeviceTest : public EngineTest {
 protected:
  static AudioSource* Add(const char* clip) {
    auto* source = SceneObject::Create(clip)->Add<AudioSource>();
    source->Clip = Resources::Find<AudioClip>(clip);
    return source;
  }
  std::span<const StereoSample> Listen(double seconds) {
    size_t before = Heard.Samples().size();
    Heard.Continue(seconds);
    // The view covers the new samples only. It holds until the recording grows again, so evaluate
    // it before the next Listen.
    return std::span(Heard.Samples()).subspan(before);
  }
  static float Loudest(std::span<const StereoSample> samples, float StereoSample::*side) {
    float loudest = 0;
    for (const StereoSample& sample : samples) loudest = std::max(loudest, std::abs(sample.*side));
    return loudest;
  }
  // From one sample to the next.
  static float LargestJump(std::span<const StereoSample> samples) {
    float largest = 0;
    for (size_t i = 1; i < samples.size(); ++i)
      largest = std::max(largest, std::abs(samples[i].Left - samples[i - 1].Left));
    return largest;
  }

  // Exists before the test's body runs, so the device already counts as open when a source plays.
  SoundRecording Heard;
};

TEST_F(SoundDeviceTest, VolumePanAndPitchAreHeard) {
  AudioSource* source = Add("Sounds/button-down-1");  // a tenth of a second
  float length = source->Clip->Length();
  source->Play();
  auto plain = Listen(length);
  float left = Loudest(plain, &StereoSample::Left);
  EXPECT_GT(left, 0.01f);
  EXPECT_EQ(left, Loudest(plain, &StereoSample::Right)) << "one channel is heard on both sides";
  EXPECT_EQ(Loudest(Listen(1), &StereoSample::Left), 0) << "it is over";

  source->Volume = 0.5f;
  source->Pan = -0.5f;
  source->Pitch = 2;
  source->Play();
  auto changed = Listen(length / 2);
  // Panned to -0.5, the left keeps its full gain and the right half of it; with half the volume
  // that makes 1/2 and 1/4. The tolerance is there because double speed passes over samples,
  // perhaps the loudest one.
  EXPECT_NEAR(Loudest(changed, &StereoSample::Left), left / 2, left / 10);
  EXPECT_NEAR(Loudest(changed, &StereoSample::Right), left / 4, left / 10);
  EXPECT_EQ(Loudest(Listen(1), &StereoSample::Left), 0) << "an octave higher it takes half the time";
}

// Two recordings of one battle that run along each other would drift apart by what is lost at the seam.
TEST_F(SoundDeviceTest, LoopsCloseToTheSample) {
  AudioSource* music = Add("Music/battle-marsh");
  music->Loop = true;
  music->Play();
  // That is 3291429 samples. The 75 s recorded below leave room for the 5 s that are compared
  // after the seam.
  size_t length = std::lround(68.571438 * SoundReader::SamplesPerSecond);
  Heard.Continue(75);
  const auto& samples = Heard.Samples();
  for (size_t i = 0; i < 5 * SoundReader::SamplesPerSecond; ++i)
    ASSERT_NEAR(samples[i].Left, samples[length + i].Left, 0.001f) << "sample " << i;
  float usual = LargestJump(std::span(samples).first(length));
  // From 100 samples before the seam to 100 after it, no step may be larger than the music's own.
  EXPECT_LE(LargestJump(std::span(samples).subspan(length - 100, 200)), usual);
}

TEST_F(SoundDeviceTest, WhatStartsTogetherIsHeardFromTheSameSampleOn) {
  AudioSource* left = Add("Sounds/giant-sneeze");  // alike on both sides
  AudioSource* right = Add("Sounds/giant-sneeze");
  // Fully panned, each side carries one source alone, so equal sides prove an equal start.
  left->Pan = -1;
  right->Pan = 1;
  // Stands in for the device's thread with mixes of 1 ms.
  std::jthread device([this](std::stop_token stop) {
    while (!stop.stop_requested()) Heard.Continue(0.001);
  });
  {
    SoundDevice::Together together;
    left->Play();
    // Long enough for several mixes, which would let the left one start early if the lock didn't
    // hold them back.
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
    right->Play();
  }
  device.request_stop();
  // The recording has no lock for its samples, so the thread must have ended before they are used
  // here.
  device.join();
  Heard.Continue(1);
  // Silence would pass the comparison below as well.
  EXPECT_GT(Loudest(Heard.Samples(), &StereoSample::Left), 0.01f);
  EXPECT_TRUE(std::ranges::all_of(Heard.Samples(), [](auto& sample) { return sample.Left == sample.Right; }));
}

TEST_F(SoundDeviceTest, NothingClicksWhenItStopsOrChanges) {
  AudioSource* music = Add("Music/title");
  music->Play();
  Listen(3);
  // A second of undisturbed music sets the measure for the steps that follow.
  float usual = LargestJump(Listen(1));
  music->Volume = 0.2f;
  Frame();
  EXPECT_LE(LargestJump(Listen(0.02)), usual);
  music->FadeSeconds = 0.3f;
  Frame();
  music->Stop();
  // The fade takes 14400 of these 19200 samples: the first third lies within it, the last 1000
  // well behind it.
  auto end = Listen(0.4);
  EXPECT_LE(LargestJump(end), usual);
  EXPECT_GT(Loudest(end.first(end.size() / 3), &StereoSample::Left), 0);
  EXPECT_EQ(Loudest(end.last(1000), &StereoSample::Left), 0);
}

}  // namespace
}  // namespace engine
