#include "lobby/preview/LobbyGameView.h"

#include <algorithm>

#include "assets/AssetUtil.h"
#include "controls/LoadingBar.h"
#include "foundation/view/ViewUtil.h"
#include "game/PokerGameModel.h"
#include "game/view/MetaTable.h"
#include "lobby/preview/LobbyPlaceView.h"

namespace poker::lobby {

void LobbyGameRoom::setPlaces(const game::MetaTable& layout, int placesCount, bool isVideo) {
    clear();
    for (int index = 0; index < placesCount; ++index) {
        points_.push_back(layout.getPlaceMetaByIndex(index).position);
        places_.push_back(isVideo ? Ref<LobbyPlaceView>(make<LobbyVideoPlaceView>(index))
                                  : make<LobbyPlaceView>(index));
        addChild(places_.back());
    }
    for (double Point::* way : {&Point::x, &Point::y}) {
        const auto [least, most] = std::ranges::minmax(points_, {}, way);
        const double start = least.*way;
        const double length = most.*way - start;
        for (Point& point : points_)
            point.*way = length > 0 ? (point.*way - start) / length : 0.5;
    }
}

void LobbyGameRoom::clear() {
    for (const Ref<LobbyPlaceView>& place : std::exchange(places_, {}))
        place->dispose();
    points_.clear();
}

void LobbyGameRoom::draw() {
    LayoutGroup::draw();
    if (places_.empty() || !isInvalid(SIZE | LAYOUT)) return;
    // As large as they can be without covering each other.
    constexpr double LEAST = 0.5;
    for (double scale = 1; scale >= LEAST; scale -= 0.02) {
        spread(scale);
        if (!isCovered()) break;
    }
}

void LobbyGameRoom::spread(double scale) {
    const double seatWidth = scale * LobbyPlaceView::WIDTH;
    const double seatHeight = scale * LobbyPlaceView::HEIGHT;
    for (std::size_t i = 0; i < places_.size(); ++i) {
        places_[i]->setSize(seatWidth, seatHeight);
        places_[i]->moveTo(points_[i].x * (width() - seatWidth), points_[i].y * (height() - seatHeight));
    }
}

bool LobbyGameRoom::isCovered() const {
    for (const Ref<LobbyPlaceView>& one : places_) {
        for (const Ref<LobbyPlaceView>& other : places_) {
            if (one != other && std::abs(one->x() - other->x()) < one->explicitWidth() + TINY_INDENT &&
                std::abs(one->y() - other->y()) < one->explicitHeight() + TINY_INDENT)
                return true;
        }
    }
    return false;
}

PlaceInfoPanel::PlaceInfoPanel() {
    setBackgroundSkin(scale9("panelPlayersFon"));
    setLayout(Column{.gap = TINY_INDENT,
                     .padding = TINY_INDENT,
                     .horizontal = HorizontalAlign::CENTER,
                     .vertical = VerticalAlign::MIDDLE});
    add(picture("horizontalLine"), {.percentWidth = 100});
    count_ = add(Words(""));
    add(picture("horizontalLine"), {.percentWidth = 100});
}

void PlaceInfoPanel::setPlayers(int players, int places) {
    count_->setText(std::to_string(players) + " / " + std::to_string(places));
}

const std::string& PlaceInfoPanel::text() const {
    return count_->text();
}

LobbyGameView::LobbyGameView(double width, double height) {
    setSize(width, height);
    const auto table = assets::AssetUtil::getInstance()->getTableImage(StageSize::width, StageSize::height);
    foundation::ViewUtil::scale(*table, 0.65 * width, 0.8 * height,
                                foundation::ScaleMode::PROPORTIONAL_INSIDE);
    add(table, CENTERED);
    const double side = DEFAULT_INDENT + StageSize::sideIndent;
    left_ = addArrow("theme_style_name_lobby_game_left_button", LEFT_BUTTON_TRIGGERED,
                     {.left = side, .middle = 0});
    right_ = addArrow("theme_style_name_lobby_game_right_button", RIGHT_BUTTON_TRIGGERED,
                      {.right = side, .middle = 0});
    room_ = add(make<LobbyGameRoom>(), {.left = DEFAULT_INDENT,
                                        .after = left_,
                                        .right = DEFAULT_INDENT,
                                        .before = right_,
                                        .top = TINY_INDENT,
                                        .bottom = TINY_INDENT});
    const double countHeight = 0.11 * height;
    count_ = add(make<PlaceInfoPanel>(), {.center = 0,
                                          .top = (height - table->height()) / 2 - 0.9 * countHeight,
                                          .width = 0.1 * width,
                                          .height = countHeight});
    play_ =
        add(make<Button>(phrase("view.middleLobby.gotoButton"), "theme_style_name_lobby_game_play_button"),
            CENTERED);
    play_->setMinWidth(0.15 * width);
    play_->listen(ControlEvent::TRIGGERED, this, [this] { raise(PLAY_BUTTON_TRIGGERED); });
    bar_ = add(make<controls::LoadingBar>(), CENTERED);
    bar_->setBarSize(CONTROL_SIZE);
    clear();
}

Ref<Button> LobbyGameView::addArrow(const char* style, const EventName<ControlEvent>& event,
                                    const Place& place) {
    const auto arrow = add(make<Button>("", style), place);
    arrow->setEnabled(false);
    arrow->listen(ControlEvent::TRIGGERED, this, [this, event] { raise(event); });
    return arrow;
}

void LobbyGameView::setPokerGame(const game::PokerGameModel& game) {
    setPokerGame(*game.metaTable, game.countPokerPlayersWithOutMePlayer(), game.places().placesCount(),
                 game.table().video());
}

void LobbyGameView::setPokerGame(const game::MetaTable& layout, int players, int places, bool isVideo) {
    room_->setPlaces(layout, places, isVideo);
    updateCountPlayers(players, places);
    count_->setVisible(true);
    play_->setVisible(true);
}

void LobbyGameView::clear() {
    room_->clear();
    count_->setVisible(false);
    play_->setVisible(false);
}

void LobbyGameView::setShowLoadingBar(bool isShown) {
    isShown ? bar_->show() : bar_->hide();
}

bool LobbyGameView::isLoading() const {
    return bar_->isShowing();
}

void LobbyGameView::setArrowsEnabled(bool isEnabled) {
    left_->setEnabled(isEnabled);
    right_->setEnabled(isEnabled);
}

} // namespace poker::lobby
