#pragma once

#include "controls/View.h"

namespace poker::application {

// The shares of a line, in percents.
struct FormLine {
    double caption = 50;
    double control = 20;
};

// A caption with its control.
template <class C>
Ref<C> addLine(LayoutGroup& form, const char* caption, Ref<C> control, const FormLine& line = {}) {
    auto row = form.add(Row{.horizontal = HorizontalAlign::CENTER}, {.percentWidth = 100});
    row->add(make<Label>(caption), {.percentWidth = line.caption});
    return row->add(control, {.percentWidth = line.control});
}

inline bool isDigit(char32_t letter) {
    return letter >= '0' && letter <= '9';
}

} // namespace poker::application
