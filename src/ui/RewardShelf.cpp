/*
 * Lays out its children as rows around the middle: their number gives the columns, the columns
 * give scale and spacing, and each child then gets a position and a scale. The size, cell scale
 * and overfull flag read through the getters come from the latest Place.
 */
#include "ui/RewardShelf.h"

#include "engine/core/Class.h"
#include "engine/scene/SceneObject.h"

namespace game {

using engine::Vector2;

namespace {

constexpr int MostInRow = 8, MostInOneRow = 5, MostInView = 2 * MostInRow;
constexpr float CellSize = 172, Gap = 36, LineHeight = 220;

// Seven cells give 4 columns, so rows of 4 and 3; from 17 on it stays at 8 columns and rows are
// added. An empty shelf still counts one column, as Place divides by the result.
int CountColumns(int cells) {
  if (cells <= MostInOneRow) return std::max(cells, 1);
  return std::min((cells + 1) / 2, MostInRow);
}

// More than six share the width of six.
float ScaleInTwoRows(int columns) {
  // No gap follows the last cell: six take 1212 and eight 1628, so eight are scaled by about 0.74.
  auto width = [](int cells) { return static_cast<float>(cells) * (CellSize + Gap) - Gap; };
  return std::min(width(6) / width(columns), 1.f);
}

float SizeInOneRow(int cells) {
  return cells <= 3 ? 244 : cells == 4 ? 220 : 196;
}

}  // namespace

void RewardShelf::Place(const std::vector<engine::SceneObject*>& children) {
  int count = static_cast<int>(children.size());
  int columns = CountColumns(count);
  int rows = (count + columns - 1) / columns;
  int rowsInView = std::min(rows, 2);
  m_IsOverfull = count > MostInView;
  float scale = ScaleInTwoRows(columns), lineHeight = LineHeight * scale;
  float size = rows <= 1 ? SizeInOneRow(count) : CellSize * scale;
  float step = size + (columns <= 4 ? 56 : Gap * scale);
  m_CellScale = size / CellSize;
  m_Size = {(columns - 1) * step + size, (rowsInView - 1) * lineHeight + size};

  Vector2 place{0, (rowsInView - 1) * lineHeight / 2};
  for (int first = 0; first < count; first += columns, place.y -= lineHeight) {
    int inRow = std::min(columns, count - first);
    for (int i = 0; i < inRow; ++i) {
      // Centres each row by its own count: three cells stand at -step, 0 and step.
      place.x = (i - (inRow - 1) / 2.f) * step;
      children[first + i]->SetLocalPosition(engine::Vector3(place, 0));
      children[first + i]->SetLocalScale(engine::Vector3(m_CellScale));
    }
  }
}

REGISTER(RewardShelf)

}  // namespace game
