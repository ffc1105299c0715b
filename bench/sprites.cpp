// 20,000 moving sprites from one atlas, against SDL's own testsprite2 with the same number (package
// libsdl2-tests), each for some seconds in 640 x 480: in a window, or without a display off screen.
//   xvfb-run build/bin/bench-sprites           frames in a second
//   GALLIUM_NOOP=1 build/bin/bench-sprites     the same without the work of Mesa's driver
#include <sys/resource.h>

#include <cstdio>
#include <random>

#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/FrameLoop.h"

using namespace engine;

namespace {

constexpr int Count = 20000, Width = 640, Height = 480, ImageSize = 32;
constexpr double Seconds = 5;

// Moves all sprites from one component, so that a frame costs one call of OnUpdate and not 20,000.
class Mover : public Component {
 public:
  struct Moving {
    SceneObject* Object;
    // The position is kept here and written to the object, never read back. Speed is in points a
    // frame, as OnUpdate uses no elapsed time.
    Vector2 Position, Speed;
  };
  std::vector<Moving> Sprites;

  void OnUpdate() override {
    for (Moving& sprite : Sprites) {
      sprite.Position += sprite.Speed;
      // The sprite's centre turns back once it is past the edge: at x = 320.5 with a speed of 0.8,
      // the speed becomes -0.8 and the next frame has it at 319.7.
      if (std::abs(sprite.Position.x) > Width / 2.f) sprite.Speed.x = -sprite.Speed.x;
      if (std::abs(sprite.Position.y) > Height / 2.f) sprite.Speed.y = -sprite.Speed.y;
      sprite.Object->SetLocalPosition(Vector3(sprite.Position, 0));
    }
  }
};

// Four images: discs of different colours.
Atlas* MakeAtlas() {
  auto* texture = new Texture(ImageSize * 4, ImageSize);
  texture->SetFilter(TextureFilter::Point);  // as testsprite2 has it
  auto* atlas = new Atlas(texture);
  constexpr Color32 colors[] = {{255, 210, 80}, {90, 200, 255}, {255, 110, 110}, {140, 230, 120}};
  std::vector<Color32> pixels(ImageSize * ImageSize);
  for (int image = 0; image < 4; ++image) {
    for (int i = 0; i < ImageSize * ImageSize; ++i) {
      // 15.5 is the middle of pixels 0 to 31. The corner pixel is 21.9 away and stays transparent,
      // while those nearer than 15 get the colour.
      Vector2 way(i % ImageSize - 15.5f, i / ImageSize - 15.5f);
      pixels[i] = glm::length(way) < 15 ? colors[image] : Color32{0, 0, 0, 0};
    }
    texture->SetPixels(image * ImageSize, 0, ImageSize, ImageSize, reinterpret_cast<uint8_t*>(pixels.data()));
    atlas->Add(std::to_string(image), {image * 32.f, 0, 32, 32});
  }
  return atlas;
}

void MakeScene() {
  auto* camera = SceneObject::Create("Camera")->Add<Camera>();
  // Half the height, so that one unit of the world is one pixel of the window.
  camera->OrthographicSize = Height / 2.f;
  auto* mover = camera->Host()->Add<Mover>();
  std::vector<Sprite*> images = MakeAtlas()->Sprites();
  // The fixed seed gives the same places and speeds in each run.
  std::mt19937 random(1);
  std::uniform_real_distribution<float> part(-1, 1);
  for (int i = 0; i < Count; ++i) {
    auto* object = SceneObject::Create("Sprite");
    // Makes up for the points in a unit, so that an image of 32 pixels covers 32 units and thus 32
    // pixels on the screen.
    object->SetLocalScale({Sprite::PointsPerUnit, Sprite::PointsPerUnit, 1});
    object->Add<SpriteRenderer>()->Sprite = images[i % images.size()];
    mover->Sprites.push_back(
        {object, {part(random) * Width / 2, part(random) * Height / 2}, {part(random), part(random)}});
  }
}

// Decides for both programs whether they draw in a window or off screen, so that they are compared
// under the same conditions.
bool HasDisplay() {
  return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY");
}

// User and system time together. For RUSAGE_CHILDREN the system counts only children that have
// ended and been waited for, so RunTheirs asks after pclose.
double ProcessorSeconds(int who) {
  rusage usage;
  getrusage(who, &usage);
  auto seconds = [](timeval time) { return static_cast<double>(time.tv_sec) + time.tv_usec * 1e-6; };
  return seconds(usage.ru_utime) + seconds(usage.ru_stime);
}

void Print(const char* who, double framesPerSecond, double processorSeconds, double seconds) {
  // The product is the number of frames: 500 a second for 5 seconds are 2500, and 5 s of processor
  // time make 2 ms for each.
  std::printf("%-12s %7.1f frames a second, %6.2f ms of processor time each\n", who, framesPerSecond,
              processorSeconds / (framesPerSecond * seconds) * 1000);
}

void RunOurs() {
  Window::Open({"Sprites", Width, Height, !HasDisplay()});
  Window::Start();
  MakeScene();
  // The first frames have extra work to do, so three are drawn before the clocks start.
  for (int i = 0; i < 3; ++i) FrameLoop::Advance(1 / 60.f);
  double start = Clock::RealTime(), processorStart = ProcessorSeconds(RUSAGE_SELF), passed = 0;
  int frames = 0;
  // The time is taken after each frame, so the loop ends with the first frame past five seconds,
  // and the rate is divided by the time that really passed.
  for (; passed < Seconds; passed = Clock::RealTime() - start, ++frames) FrameLoop::Advance(1 / 60.f);
  Print("bastionar", frames / passed, ProcessorSeconds(RUSAGE_SELF) - processorStart, passed);
}

void RunTheirs() {
  // It reports every five seconds, and ends only when it is told to.
  if (!HasDisplay()) setenv("SDL_VIDEODRIVER", "offscreen", 1);
  // The interrupt after 10.5 seconds leaves room for two reports, and a kill follows 6 seconds
  // later if the program is still there. Its error output is joined to the pipe, so that reports
  // are found on either.
  FILE* output = popen(
      "timeout --foreground -k 6 -s INT 10.5 "
      "/usr/libexec/installed-tests/SDL2/testsprite2 --renderer opengles2 20000 2>&1",
      "r");
  char line[200];
  double sum = 0, value;
  int reports = 0;
  // Lines that are no report do not match and are passed over; the reports are averaged.
  while (std::fgets(line, sizeof line, output))
    if (std::sscanf(line, "INFO: %lf frames per second", &value) == 1) sum += value, ++reports;
  pclose(output);
  if (reports == 0)
    return static_cast<void>(std::puts("testsprite2 gave no figure; is libsdl2-tests there?"));
  Print("testsprite2", sum / reports, ProcessorSeconds(RUSAGE_CHILDREN), 10.5);
}

}  // namespace

int main() {
  RunTheirs();
  RunOurs();
}
