/*
 * Works out values over time from sorted keys: a curve by cubic interpolation with slopes, a
 * gradient by straight lines, with colour and alpha looked up separately. The setters sort, and
 * the lookups rely on that order for their binary search. A curve first brings an outside time
 * into the range of its keys.
 */
#include "engine/core/Curve.h"

namespace engine {

namespace {

template <class Key>
void SortByTime(std::vector<Key>& keys) {
  // Stable, so keys of equal time keep their given order and make a jump: from that time on, the
  // last of them counts.
  std::stable_sort(keys.begin(), keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

// The first key later than the time.
template <class Key>
auto KeyAfter(const std::vector<Key>& keys, float time) {
  return std::upper_bound(keys.begin(), keys.end(), time,
                          [](float wanted, const Key& key) { return wanted < key.Time; });
}

// Brings a time outside of the keys to the one inside whose value counts.
float Wrap(float time, float start, float end, WrapMode mode) {
  float length = end - start;
  bool repeats = mode == WrapMode::Loop || mode == WrapMode::PingPong;
  if (!repeats || length <= 0) return std::clamp(time, start, end);
  // Floor also suits times before the start: with keys from 0 to 2, -0.5 gives round -1 and
  // position 1.5, which Loop reads at 1.5 and PingPong, in an odd round, at 0.5.
  float rounds = std::floor((time - start) / length);
  float position = std::clamp(time - start - rounds * length, 0.f, length);
  bool runsBack = mode == WrapMode::PingPong && std::fmod(rounds, 2.f) != 0;
  return runsBack ? end - position : start + position;
}

float Hermite(const CurveKey& left, const CurveKey& right, float time) {
  // Tested first, because an infinite slope times a weight of 0 would give NaN.
  if (!std::isfinite(left.OutTangent) || !std::isfinite(right.InTangent)) return left.Value;
  float length = right.Time - left.Time;
  // Slopes are per unit of time while t runs from 0 to 1, hence the factor length. From value 0 at
  // time 0 to 10 at time 2, slopes 4 and 0 give 5 + 0.125 * 2 * 4 = 6 at time 1.
  float t = (time - left.Time) / length, t2 = t * t, t3 = t2 * t;
  return (2 * t3 - 3 * t2 + 1) * left.Value + (t3 - 2 * t2 + t) * length * left.OutTangent +
         (3 * t2 - 2 * t3) * right.Value + (t3 - t2) * length * right.InTangent;
}

template <class Key, class Mix>
auto Linear(const std::vector<Key>& keys, float time, Mix mix) {
  auto right = KeyAfter(keys, time);
  // Needs at least one key, as the first is read here.
  if (right == keys.begin()) return right->Value;
  auto left = right - 1;
  if (right == keys.end()) return left->Value;
  return mix(left->Value, right->Value, (time - left->Time) / (right->Time - left->Time));
}

}  // namespace

Curve::Curve(std::vector<CurveKey> keys, WrapMode before, WrapMode after) : Before(before), After(after) {
  SetKeys(std::move(keys));
}

void Curve::SetKeys(std::vector<CurveKey> keys) {
  m_Keys = std::move(keys);
  SortByTime(m_Keys);
}

float Curve::Evaluate(float time) const {
  if (m_Keys.empty()) return 0;
  float start = m_Keys.front().Time, end = m_Keys.back().Time;
  if (time < start) time = Wrap(time, start, end, Before);
  if (time > end) time = Wrap(time, start, end, After);
  auto right = KeyAfter(m_Keys, time);
  if (right == m_Keys.begin()) return right->Value;
  if (right == m_Keys.end()) return m_Keys.back().Value;
  return Hermite(right[-1], *right, time);
}

Gradient::Gradient(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
  SetKeys(std::move(colors), std::move(alphas));
}

void Gradient::SetKeys(std::vector<ColorKey> colors, std::vector<AlphaKey> alphas) {
  m_Colors = std::move(colors);
  m_Alphas = std::move(alphas);
  SortByTime(m_Colors);
  SortByTime(m_Alphas);
}

Color Gradient::Evaluate(float time) const {
  Color color = m_Colors.empty()
                    ? Color()
                    : Linear(m_Colors, time, [](Color a, Color b, float t) { return Lerp(a, b, t); });
  auto mix = [](float a, float b, float t) { return a + (b - a) * t; };
  return color.WithAlpha(m_Alphas.empty() ? 1 : Linear(m_Alphas, time, mix));
}

}  // namespace engine
