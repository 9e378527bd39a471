/*
 * Divides without signs, picks random points and indexes, and computes spiral cells and rectangle
 * centres.
 */
#include "framework/util/MathHelper.h"

#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "engine/core/Application.h"
#include "engine/math/Random.h"

namespace framework {

int32_t MathHelper::GetDivideTime(int32_t number, int32_t divideNumber) {
  if (divideNumber == 0) throw std::invalid_argument("nothing fits into zero");
  // In 64 bits, because the absolute value of the smallest int32_t does not fit into 32.
  return int32_t(std::abs(int64_t(number)) / std::abs(int64_t(divideNumber)));
}

engine::Vector3 MathHelper::RandomPointOnUnitCircle(float radius) {
  const engine::Vector2 point = engine::Local<engine::Random>().NextInDisc() * radius;
  return {point.x, 0, point.y};
}

int MathHelper::RandomIndex(int count) {
  return engine::Local<engine::Random>().NextInt(0, count);
}

engine::Vector2 MathHelper::GetSpiralPositionByIndex(int32_t n) {
  // k is the ring and last its highest number, (2k + 1) squared. The sides are tried from the end
  // backwards: for n = 6, k is 1 and last is 9, the first side takes 7 to 9, and the second gives
  // (-1, 0).
  const int k = int(std::ceil((std::sqrt(double(n)) - 1) / 2));
  const int side = 2 * k;
  int last = (side + 1) * (side + 1);
  const auto cell = [](int x, int y) { return engine::Vector2(float(x), float(y)); };
  if (n >= last - side) return cell(k - (last - n), -k);
  last -= side;
  if (n >= last - side) return cell(-k, -k + (last - n));
  last -= side;
  if (n >= last - side) return cell(-k + (last - n), k);
  return cell(k, k - (last - n - side));
}

engine::Vector2 GetCenterOffset(const engine::RectTransform& rectTransform) {
  const engine::Vector2 size = rectTransform.Size(), pivot = rectTransform.Pivot();
  // With the pivot at (0, 0), a size of 100 by 40 gives (50, 20).
  return {-size.x * (pivot.x - 0.5f), -size.y * (pivot.y - 0.5f)};
}

}  // namespace framework
