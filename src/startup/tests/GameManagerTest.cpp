#include "startup/GameManager.h"

#include <thread>

#include "engine/device/MainThreadQueue.h"
#include "engine/ui/Label.h"
#include "foundation/AudioManager.h"
#include "foundation/EventManager.h"
#include "foundation/TimeManager.h"
#include "model/UnitInventoryItem.h"
#include "testing/GameTest.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

using engine::Nobody;

namespace {

using GameManagerTest = GameTest;

TEST_F(GameManagerTest, RunsWhatOtherThreadsHandOver) {
  std::string calls;
  std::thread([&] {
    engine::MainThreadQueue::Add({Nobody, [&] {
                                    calls += "first ";
                                    engine::MainThreadQueue::Add({Nobody, [&] { calls += "added "; }});
                                  }});
    engine::MainThreadQueue::Add([] { throw engine::InvalidOperation("broken"); });
    engine::MainThreadQueue::Add({Nobody, [&] { calls += "last "; }});
  }).join();
  EXPECT_EQ(calls, "");
  ExpectError("broken");
  Frame();
  EXPECT_EQ(calls, "first last added ");
}

TEST_F(GameManagerTest, ANewOneEndsTheOldOneWithItsManagers) {
  engine::SceneObject::Create("GameManager")->Add<GameManager>();
  Frame();
  EXPECT_EQ(engine::World::FindAll<GameManager>().size(), 1u);
  EXPECT_EQ(engine::World::FindAll<EventManager>().size(), 1u);
  EXPECT_EQ(engine::World::FindAll<TimeManager>().size(), 1u);
  EXPECT_EQ(engine::World::FindAll<AudioManager>().size(), 1u);

  EventManager::QueueEvent(MusicVolumeChangeEvent{0.25f});
  Frame();
  EXPECT_EQ(AudioManager::Instance()->GetMusicVolume(), 0.25f);
}

TEST_F(GameManagerTest, SaysWhenCardsAreMissing) {
  EventManager::QueueEvent(InsufficientUnitsEvent{"oda", 3});
  Frame();
  auto* dialog = DialogManager::FindDialog<TipManagerDialog>();
  ASSERT_TRUE(dialog);
  EXPECT_EQ(dialog->m_ContentLabel->Get<engine::ui::Label>()->Text(),
            "You need more copies of this card first.");
}

}  // namespace
}  // namespace game
