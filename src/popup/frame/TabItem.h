#pragma once

#include <string>

#include "kernel/Object.h"

namespace poker {
class DisplayObject;
}

namespace poker::popup {

class BaseView;

// A tab at the side of a window.
struct TabItem {
    std::string type; // its key among the others, and the type of the event that it raises
    // The window's title while the tab's page shows: this text or, if it is empty, the phrase. If both are
    // empty, the title stays as it is.
    std::string title;
    std::string titleLocaleTag;
    std::string defaultIconTexture;
    // The tab's own text: the phrase or, if it is empty, the label.
    std::string buttonLabelTag;
    std::string buttonLabel;
    std::string styleName;
    Ref<DisplayObject> tabIcon; // a badge over it
    // Makes its page. PopupMultiView::page fills it in.
    Ref<BaseView> (*clazz)() = nullptr;
};

} // namespace poker::popup
