/*
 * Gathers figures from Linux's process files, the allocator, the textures and the scene into one
 * line of the log.
 */
#include "app/MemoryReport.h"

#include <malloc.h>

#include <filesystem>
#include <fstream>

#include "engine/core/Console.h"
#include "engine/core/Format.h"
#include "engine/draw/Texture.h"
#include "engine/scene/World.h"

namespace app {

void ReportMemory(const std::string& after) {
  long pages = 0;
  // The first field is the whole address space; the second read overwrites it with the resident
  // pages.
  std::ifstream("/proc/self/statm") >> pages >> pages;
  std::filesystem::directory_iterator files("/proc/self/fd");
  const auto heap = mallinfo2();
  size_t parts = 0;
  for (const engine::SceneObject* root : engine::World::Roots())
    parts += root->GetAllInTree<engine::Component>(engine::Include::Inactive).size();
  // Pages count as 4 KB each, so 25600 of them are 100 MB.
  engine::Console::Log(
      engine::Format("After {0}: {1} MB of memory, {2} MB of it on the heap, {3} MB of textures, {4} parts "
                     "in the scene, {5} open files",
                     after, pages * 4 / 1024, (heap.uordblks + heap.hblkhd) >> 20,
                     engine::Texture::BytesOnCard() >> 20, parts, std::distance(begin(files), end(files))));
}

}  // namespace app
