#pragma once

namespace poker {

// How a value moves between its ends: takes the share of time, gives the share of the way.
using Ease = double (*)(double share);

namespace ease {

double linear(double t);
double quadOut(double t);
double cubicOut(double t);
double expoIn(double t);
double expoOut(double t);
double backIn(double t); // overshoots
double backOut(double t);
double backInOut(double t);

} // namespace ease
} // namespace poker
