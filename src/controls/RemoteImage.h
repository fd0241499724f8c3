#pragma once

#include "controls/ImageContainer.h"

namespace poker::controls {

// A box with a picture from the network; a bar turns until it is there, also when it never comes. Off the
// stage it holds none.
//
//     add(make<RemoteImage>(resources->getAverageGiftURL(gift->name)), {.width = 60, .height = 60});
class RemoteImage : public Styled<RemoteImage, ImageContainer> {
public:
    // What many wait for can come first.
    enum class Turn : std::uint8_t { LAST, NEXT };

    explicit RemoteImage(Text url = {}, Turn turn = Turn::LAST) : url_(std::move(url)), turn_(turn) {}

    const Text& url() const noexcept { return url_; }
    // None empties the box.
    void setUrl(const Text& url);
    Turn turn() const noexcept { return turn_; }

private:
    Text url_;
    Turn turn_;
};

} // namespace poker::controls
