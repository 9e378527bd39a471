#include "engine/math/Easing.h"

#include "engine/math/Mathf.h"

namespace engine {

namespace {

constexpr double TwoPi = 6.283185307179586;

// An easing family is defined by its "in" form. Two of the families swing wider when the form is
// used for a half of "in and out".
using WayIn = double (*)(double t, bool isHalf);

template <int Power>
double PowerIn(double t, bool) {
  double product = t;
  for (int i = 1; i < Power; ++i) product *= t;
  return product;
}

double SineIn(double t, bool) {
  return 1.0 - std::cos(t * TwoPi / 4.0);
}
double ExpoIn(double t, bool) {
  return std::pow(2.0, 10.0 * (t - 1.0));
}
double CircIn(double t, bool) {
  return 1.0 - std::sqrt(1.0 - t * t);
}

double BounceIn(double t, bool) {
  // Seen backwards, a ball falls and bounces three times, each time a quarter as high.
  constexpr struct {
    double end, middle, height;
  } Bounces[] = {{1.0, 0.0, 0.0}, {2.0, 1.5, 0.75}, {2.5, 2.25, 0.9375}, {2.75, 2.625, 0.984375}};
  const double time = (1.0 - t) * 2.75;
  for (const auto& [end, middle, height] : Bounces) {
    if (time <= end) return 1.0 - height - (time - middle) * (time - middle);
  }
  return 0.0;
}

double BackIn(double t, bool isHalf) {
  const double swing = isHalf ? 1.70158 * 1.525 : 1.70158;
  return t * t * ((swing + 1.0) * t - swing);
}

double ElasticIn(double t, bool isHalf) {
  const double period = isHalf ? 0.45 : 0.3;
  return std::pow(2.0, 10.0 * (t - 1.0)) * std::cos((t - 1.0) * TwoPi / period);
}

double Spring(double t) {
  const double swing = std::sin(t * TwoPi / 2.0 * (0.2 + 2.5 * t * t * t));
  return (swing * std::pow(1.0 - t, 2.2) + t) * (1.0 + 1.2 * (1.0 - t));
}

// In the order of the enumeration, in which each family has three members: in, out, both.
constexpr WayIn Families[] = {PowerIn<2>, PowerIn<3>, PowerIn<4>, PowerIn<5>, SineIn,
                              ExpoIn,     CircIn,     BounceIn,   BackIn,     ElasticIn};

double EaseWithin(Easing easing, double t) {
  if (easing == Easing::Linear) return t;
  if (easing == Easing::Spring) return Spring(t);
  const int member = static_cast<int>(easing) - (easing > Easing::Spring ? 2 : 0);
  const WayIn wayIn = Families[member / 3];
  switch (member % 3) {
    case 0:
      return wayIn(t, false);
    case 1:
      return 1.0 - wayIn(1.0 - t, false);
    default:
      return t < 0.5 ? wayIn(t * 2.0, true) / 2.0 : 1.0 - wayIn(2.0 - t * 2.0, true) / 2.0;
  }
}

}  // namespace

float Ease(Easing easing, float t) {
  if (t >= 1.0f || easing >= Easing::Immediately) return 1.0f;
  return t > 0.0f ? static_cast<float>(EaseWithin(easing, t)) : 0.0f;
}

float Ease(Easing easing, float from, float to, float t) {
  return LerpUnclamped(from, to, Ease(easing, t));
}

}  // namespace engine
