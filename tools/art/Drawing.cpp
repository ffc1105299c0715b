/*
 * Draws smooth-edged pictures from shapes, which are functions that give a point's distance to an
 * edge, negative inside and positive outside. Shapes are combined by taking the smaller or larger
 * distance. Drawing turns the distance at each pixel's centre into a share of cover and blends the
 * color over what is there, so the order of calls decides what lies on top.
 */
#include "Drawing.h"

namespace art {

Shape Circle(Vector2 center, float radius) {
  return [=](Vector2 point) { return glm::distance(point, center) - radius; };
}

Shape Box(Vector2 from, Vector2 to, float cornerRadius) {
  // The half size is reduced by the radius, which is taken off the distance again at the end, so
  // rounding keeps the outer size. For a box from 0 to 10 with radius 2, half is 3 and the corner
  // (10, 10) gives 2.83 - 2 = 0.83, outside.
  Vector2 center = (from + to) / 2.f, half = (to - from) / 2.f - cornerRadius;
  return [=](Vector2 point) {
    Vector2 way = glm::abs(point - center) - half;
    return glm::length(glm::max(way, Vector2(0))) + std::min(std::max(way.x, way.y), 0.f) - cornerRadius;
  };
}

Shape Line(Vector2 from, Vector2 to, float width) {
  return [=](Vector2 point) {
    Vector2 way = to - from;
    // Clamping to the two ends makes them round. The ends must differ, as the squared length is
    // the divisor.
    float along = glm::clamp(glm::dot(point - from, way) / glm::dot(way, way), 0.f, 1.f);
    return glm::distance(point, from + way * along) - width / 2;
  };
}

Shape Polygon(std::vector<Vector2> corners, float cornerRadius) {
  return [=](Vector2 point) {
    float nearest = glm::distance(point, corners[0]);
    bool isInside = false;
    for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
      Vector2 a = corners[i], b = corners[j], way = b - a;
      float along = glm::clamp(glm::dot(point - a, way) / glm::dot(way, way), 0.f, 1.f);
      nearest = std::min(nearest, glm::distance(point, a + way * along));
      // Counts the edges to the right of the point; an odd number means inside. Level edges fail
      // the first test, so way.y is not 0 in the division.
      if ((a.y > point.y) != (b.y > point.y) && point.x < way.x * (point.y - a.y) / way.y + a.x)
        isInside = !isInside;
    }
    // Unlike in Box, the radius makes the shape grow outwards.
    return (isInside ? -nearest : nearest) - cornerRadius;
  };
}

Shape StarOf(Vector2 center, float outerRadius, float innerRadius, int points) {
  std::vector<Vector2> corners;
  for (int i = 0; i < points * 2; ++i) {
    // Starts straight up and alternates outer and inner corners: five points give ten corners, 36
    // degrees apart.
    float angle = glm::half_pi<float>() + glm::pi<float>() * i / points;
    corners.push_back(center +
                      Vector2(std::cos(angle), std::sin(angle)) * (i % 2 ? innerRadius : outerRadius));
  }
  return Polygon(corners, 1.5f);
}

Shape Both(Shape a, Shape b) {
  return [=](Vector2 point) { return std::max(a(point), b(point)); };
}
Shape Either(Shape a, Shape b) {
  return [=](Vector2 point) { return std::min(a(point), b(point)); };
}
Shape Without(Shape a, Shape cut) {
  // Negating the distance swaps inside and outside of the cut.
  return [=](Vector2 point) { return std::max(a(point), -cut(point)); };
}

Drawing::Drawing(int width, int height)
    : m_Width(width), m_Height(height), m_Pixels(width * height, Color(0, 0, 0, 0)) {}

template <class Coverage>
void Drawing::Paint(const Coverage& coverage, Color top, Color bottom) {
  for (int y = 0; y < m_Height; ++y) {
    // Row 0 gets the bottom color, so rows count upwards.
    Color color = engine::Lerp(bottom, top, (y + 0.5f) / m_Height);
    for (int x = 0; x < m_Width; ++x) {
      float share = coverage(Vector2(x + 0.5f, y + 0.5f)) * color.A;
      // Skipping these pixels also keeps alpha above 0 for the division in mix, which is needed
      // because colors are stored without being multiplied by their alpha.
      if (share <= 0) continue;
      Color& pixel = m_Pixels[y * m_Width + x];
      float alpha = share + pixel.A * (1 - share);
      auto mix = [&](float above, float below) {
        return (above * share + below * pixel.A * (1 - share)) / alpha;
      };
      pixel = {mix(color.R, pixel.R), mix(color.G, pixel.G), mix(color.B, pixel.B), alpha};
    }
  }
}

void Drawing::Fill(const Shape& shape, Color top, Color bottom) {
  // The edge is softened over one pixel: distance -0.5 is fully covered, 0 half and 0.5 not at
  // all.
  Paint([&](Vector2 point) { return glm::clamp(0.5f - shape(point), 0.f, 1.f); }, top, bottom);
}

void Drawing::Outline(const Shape& shape, float width, Color top, Color bottom) {
  auto coverage = [&](Vector2 point) {
    float distance = shape(point);
    // The line lies inside the edge. With width 2, distance -1 is fully covered, -2 half and -3
    // not at all.
    return glm::clamp(0.5f - distance, 0.f, 1.f) * glm::clamp(distance + width + 0.5f, 0.f, 1.f);
  };
  Paint(coverage, top, bottom);
}

void Drawing::Shadow(const Shape& shape, Vector2 offset, float blur, Color color) {
  auto coverage = [&](Vector2 point) {
    // Full inside the moved shape and fading outside; halfway through the blur, 0.5 squared leaves
    // a quarter. The blur must be above 0.
    float share = glm::clamp(1 - shape(point - offset) / blur, 0.f, 1.f);
    return share * share;
  };
  Paint(coverage, color, color);
}

std::vector<engine::Color32> Drawing::Pixels() const {
  std::vector<engine::Color32> pixels;
  for (const Color& pixel : m_Pixels) pixels.push_back(pixel.ToBytes());
  return pixels;
}

}  // namespace art
