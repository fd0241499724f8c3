#include "display/Ease.h"

#include <cmath>
#include <numbers>

namespace poker::ease {

namespace {

constexpr double PI = std::numbers::pi;
constexpr double OVERSHOOT = 1.70158;

// The other end of a movement, and both ends joined in the middle.
template <Ease in>
double turned(double t) {
    return 1 - in(1 - t);
}
template <Ease in>
double joined(double t) {
    return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

} // namespace

double linear(double t) {
    return t;
}
double quadIn(double t) {
    return t * t;
}
double quadOut(double t) {
    return turned<quadIn>(t);
}
double quadInOut(double t) {
    return joined<quadIn>(t);
}
double cubicIn(double t) {
    return t * t * t;
}
double cubicOut(double t) {
    return turned<cubicIn>(t);
}
double cubicInOut(double t) {
    return joined<cubicIn>(t);
}
double quartIn(double t) {
    return t * t * t * t;
}
double quartOut(double t) {
    return turned<quartIn>(t);
}
double quartInOut(double t) {
    return joined<quartIn>(t);
}
double sineIn(double t) {
    return 1 - std::cos(t * PI / 2);
}
double sineOut(double t) {
    return turned<sineIn>(t);
}
double sineInOut(double t) {
    return joined<sineIn>(t);
}
double expoIn(double t) {
    return t <= 0 ? 0 : std::exp2(10 * t - 10);
}
double expoOut(double t) {
    return turned<expoIn>(t);
}
double circOut(double t) {
    return std::sqrt(1 - (t - 1) * (t - 1));
}
double backIn(double t) {
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}
double backOut(double t) {
    return turned<backIn>(t);
}
double backInOut(double t) {
    return joined<backIn>(t);
}
double elasticOut(double t) {
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    return std::exp2(-10 * t) * std::sin((t - 0.075) * 2 * PI / 0.3) + 1;
}
double bounceOut(double t) {
    constexpr double STEEP = 7.5625;
    if (t < 1 / 2.75) return STEEP * t * t;
    if (t < 2 / 2.75) return STEEP * (t - 1.5 / 2.75) * (t - 1.5 / 2.75) + 0.75;
    if (t < 2.5 / 2.75) return STEEP * (t - 2.25 / 2.75) * (t - 2.25 / 2.75) + 0.9375;
    return STEEP * (t - 2.625 / 2.75) * (t - 2.625 / 2.75) + 0.984375;
}

} // namespace poker::ease
