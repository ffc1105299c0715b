#pragma once

#include <functional>
#include <vector>

#include "engine/core/Math.h"

namespace art {

using engine::Color;
using engine::Vector2;

// A shape is the distance of a point from its edge, negative inside.
using Shape = std::function<float(Vector2 point)>;

Shape Circle(Vector2 center, float radius);
Shape Box(Vector2 from, Vector2 to, float cornerRadius);
Shape Line(Vector2 from, Vector2 to, float width);
Shape Polygon(std::vector<Vector2> corners, float cornerRadius = 0);
Shape StarOf(Vector2 center, float outerRadius, float innerRadius, int points);
Shape Both(Shape a, Shape b);
Shape Either(Shape a, Shape b);
Shape Without(Shape a, Shape cut);

// A small picture that is painted with shapes. The origin is the lower left corner.
class Drawing {
 public:
  Drawing(int width, int height);

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }

  // A vertical gradient over the whole picture's height, or over that of the given span.
  void Fill(const Shape& shape, Color top, Color bottom);
  void Fill(const Shape& shape, Color color) { Fill(shape, color, color); }
  // Along the inside of the edge.
  void Outline(const Shape& shape, float width, Color top, Color bottom);
  // Fades out over so many pixels outside the shape.
  void Shadow(const Shape& shape, Vector2 offset, float blur, Color color);

  std::vector<engine::Color32> Pixels() const;  // rows from the bottom up

 private:
  template <class Coverage>
  void Paint(const Coverage& coverage, Color top, Color bottom);

  int m_Width, m_Height;
  std::vector<Color> m_Pixels;
};

}  // namespace art
