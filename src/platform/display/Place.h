#pragma once

#include <cmath>

#include "kernel/Object.h"

namespace poker {

class DisplayObject;

// Where an object stands in its group, and how large it is. What isn't named is left to the layout:
//
//     add(description, {.left = GAP, .after = picture, .middle = 0, .width = 120});
//
// Names stand in this order: across, down, size. Distances are to the edges of the group, or to a sibling's
// edge where one is named; those of center and middle lead from centre to centre.
struct Place {
    double left = NAN;
    Weak<DisplayObject> after{};
    double right = NAN;
    Weak<DisplayObject> before{};
    double center = NAN;
    Weak<DisplayObject> centerOf{};

    double top = NAN;
    Weak<DisplayObject> below{};
    double bottom = NAN;
    Weak<DisplayObject> above{};
    double middle = NAN;
    Weak<DisplayObject> middleOf{};

    // A picture keeps its proportions when only one of them is named.
    double width = NAN;
    double height = NAN;
    // Of what the group, or its row, has left.
    double percentWidth = NAN;
    double percentHeight = NAN;
};

inline const Place CENTERED{.center = 0, .middle = 0};
inline const Place FILLING{.left = 0, .right = 0, .top = 0, .bottom = 0};
inline const Place NO_PLACE;

} // namespace poker
