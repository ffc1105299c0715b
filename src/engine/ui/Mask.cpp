/*
 * Changes a widget's finished triangles by cutting them along straight lines. Mask builds a
 * rounded window from such lines, RadialFill a sector around the widget's centre. Cut takes each
 * triangle through CutShape once for each line and splits what is left into triangles again. A new
 * window or value marks the mesh as changed.
 */
#include "engine/ui/Mask.h"

#include "engine/core/Class.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(Mask)
REGISTER(RadialFill)

namespace {

using Corner = MeshEffect::Corner;
using Triangles = MeshEffect::Triangles;

// What lies to the left of a line stays.
struct Line {
  Vector2 Start, Way;
  float Side(const Corner& corner) const {
    Vector2 to = Vector2(corner.Position) - Start;
    // The cross product is positive to the left of the line, 0 on it and negative to the right.
    return Way.x * to.y - Way.y * to.x;
  }
};

Corner Between(const Corner& a, const Corner& b, float factor) {
  // Whatever is not blended below is taken from the first corner.
  Corner corner = a;
  corner.Position = glm::mix(a.Position, b.Position, factor);
  corner.UV0 = glm::mix(a.UV0, b.UV0, factor);
  corner.Color = Lerp(a.Color, b.Color, factor).ToBytes();
  return corner;
}

std::vector<Corner> CutShape(const std::vector<Corner>& shape, const Line& line) {
  std::vector<Corner> kept;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Corner &corner = shape[i], &next = shape[(i + 1) % shape.size()];
    float side = line.Side(corner), nextSide = line.Side(next);
    if (side >= 0) kept.push_back(corner);
    // The edge crosses the line where the distance becomes 0: with sides 3 and -1 the factor is
    // 0.75. As exactly one side is negative, the divisor cannot be 0.
    if ((side >= 0) != (nextSide >= 0)) kept.push_back(Between(corner, next, side / (side - nextSide)));
  }
  return kept;
}

// The part of the triangles that lies to the left of all lines.
Triangles Cut(const Triangles& triangles, const std::vector<Line>& lines) {
  Triangles kept;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    std::vector<Corner> shape(triangles.begin() + i, triangles.begin() + i + 3);
    for (const Line& line : lines) shape = CutShape(shape, line);
    // A triangle cut by straight lines stays convex, so a fan from its first corner fills it.
    // Fewer than 3 corners yield nothing.
    for (size_t corner = 2; corner < shape.size(); ++corner)
      kept.insert(kept.end(), {shape[0], shape[corner - 1], shape[corner]});
  }
  return kept;
}

}  // namespace

void Mask::SetWindow(const Rect& window) {
  if (Window == window) return;
  Window = window;
  MarkChanged();
}

void Mask::ChangeMesh(Triangles& triangles) {
  Rect window = Window.Width > 0 ? Window : Get<Widget>()->Area();
  // Limited for each axis: a window of 100 by 40 with a radius of 30 gets corners of 30 by 20.
  Vector2 radius = glm::min(Vector2(Radius), Vector2(window.Width, window.Height) / 2.f);
  constexpr int Steps = 8;  // of each corner
  std::vector<Vector2> outline;
  for (int step = 0; step < 4 * Steps; ++step) {
    // Each corner's 8 points run from its first angle to its last, both included, so the next
    // corner starts at the same angle and the straight edge lies between them. The outline has to
    // run against the clock, because the inside must lie to the left.
    float angle = 90 * (step / Steps + step % Steps / (Steps - 1.f));
    bool isRight = step < Steps || step >= 3 * Steps, isAbove = step < 2 * Steps;
    Vector2 center(isRight ? window.Right() - radius.x : window.X + radius.x,
                   isAbove ? window.Top() - radius.y : window.Y + radius.y);
    outline.push_back(center + Direction(angle) * radius);
  }
  std::vector<Line> lines;
  for (size_t i = 0; i < outline.size(); ++i) {
    Vector2 way = outline[(i + 1) % outline.size()] - outline[i];
    // With a radius of 0 the points of a corner coincide and give no direction; only the 4 edges
    // remain.
    if (glm::length(way) > 0.001f) lines.push_back({outline[i], way});
  }
  triangles = Cut(triangles, lines);
}

void RadialFill::SetValue(float value) {
  value = glm::clamp(value, 0.f, 1.f);
  if (m_Value == value) return;
  m_Value = value;
  MarkChanged();
}

void RadialFill::ChangeMesh(Triangles& triangles) {
  if (m_Value >= 1) return;
  Vector2 center = Get<Widget>()->Area().Center();
  // At most half a turn at once: only then it is what lies between two lines.
  auto sector = [&](float from, float to) {
    auto at = [](float turn) { return Direction(90 - turn * 360); };
    // Turns count with the clock from the top. The first line is reversed, so that its left side
    // is the one after "from".
    return from < to ? Cut(triangles, {{center, -at(from)}, {center, at(to)}}) : Triangles();
  };
  // The filled part ends at the top: a value of 0.25 keeps the turns from 0.75 to 1, the upper
  // left quarter. At 0 both sectors are empty and nothing is drawn.
  float start = 1 - m_Value;
  Triangles first = sector(start, 0.5f), second = sector(std::max(start, 0.5f), 1);
  first.insert(first.end(), second.begin(), second.end());
  triangles = std::move(first);
}

}  // namespace engine::ui
