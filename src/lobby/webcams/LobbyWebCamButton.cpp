#include "lobby/webcams/LobbyWebCamButton.h"

#include <numbers>

#include "controls/View.h"

namespace poker::lobby {

LobbyWebCamButton::LobbyWebCamButton() : Styled(phrase("view.middleLobby.streams.webCamButton")) {
    for (Ref<DisplayObject>& line : lines_) {
        line = make<Quad>(1, 1, 0x5BB1A0);
        line->setTouchable(false);
        addChild(line);
    }
}

void LobbyWebCamButton::setWebCamButtonState(bool isClosed) {
    if (std::exchange(isClosed_, isClosed) == isClosed) return;
    setLabel(
        phrase(isClosed ? "view.middleLobby.streams.webCamButton" : "view.middleLobby.streams.lobbyButton"));
    invalidate(STATE);
}

DisplayObject* LobbyWebCamButton::hitTest(Point point) {
    if (!localBounds().contains(point)) return nullptr;
    return Button::hitTest(isClosed_ ? point : Point{width() - point.x, height() - point.y});
}

void LobbyWebCamButton::draw() {
    Button::draw();
    if (DisplayObject* skin = shownSkin()) {
        skin->setRotation(isClosed_ ? 0 : std::numbers::pi);
        skin->moveTo(isClosed_ ? 0 : width(), isClosed_ ? 0 : height());
    }
    TextRenderer* caption = labelRenderer();
    DisplayObject* icon = shownIcon();
    if (!caption || !icon) return;
    const double arrow = icon->height() + *captionGap_;
    caption->setMaxWidth(height() - paddingTop() - paddingBottom() - arrow);
    caption->validate();
    const double breadth = caption->height();
    const double length = caption->width();
    const double left = isClosed_ ? width() - paddingRight() - breadth : paddingLeft();
    const double top = (height() - length - arrow) / 2;

    icon->setScaleX(isClosed_ ? std::abs(icon->scaleX()) : -std::abs(icon->scaleX()));
    const Rectangle bounds = icon->bounds();
    icon->moveTo(icon->x() - bounds.x + left + (breadth - bounds.width) / 2,
                 icon->y() - bounds.y + top + (isClosed_ ? length + *captionGap_ : 0));

    const double start = top + (isClosed_ ? 0 : arrow);
    caption->setRotation(-std::numbers::pi / 2);
    caption->moveTo(left, start + length);
    for (DisplayObject* line : {lines_[0].get(), lines_[1].get()}) {
        line->setHeight(length);
        line->moveTo(line == lines_[0].get() ? left - 2 : left + breadth + 1, start);
    }
}

} // namespace poker::lobby
