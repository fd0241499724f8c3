#pragma once

#include <functional>

#include "display/DisplayContainer.h"
#include "kit/TextRenderer.h"

namespace poker {

// What of the class can be seen there, in its order.
template <class T>
std::vector<Ref<T>> seen(DisplayObject& where) {
    std::vector<Ref<T>> found;
    const std::function<void(DisplayObject&)> look = [&](DisplayObject& object) {
        if (object.isHidden()) return;
        if (auto* match = dynamic_cast<T*>(&object)) found.emplace_back(match);
        auto* group = dynamic_cast<DisplayContainer*>(&object);
        for (std::size_t i = 0; group && i < group->numChildren(); ++i)
            look(*group->childAt(i));
    };
    look(where);
    return found;
}

inline std::string seenTexts(DisplayObject& where) {
    std::string said;
    for (const auto& text : seen<TextRenderer>(where))
        if (!text->text().empty()) said += text->text() + "|";
    return said;
}

} // namespace poker
