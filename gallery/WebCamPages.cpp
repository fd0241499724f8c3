/*
 * Shows the lobby's web-cams in five states, and two windows about cameras. panel() brings a new
 * lobby to the wished state by the steps that lead there, returns as soon as it is reached, and
 * fills the tiles with names and drawn faces. claim() uses such a face as its picture.
 */
#include "Pages.h"
#include "camera/TestCamera.h"
#include "controls/View.h"
#include "lobby/LobbyView.h"
#include "lobby/webcams/LobbyWebCamItemRenderer.h"
#include "lobby/webcams/LobbyWebCamView.h"
#include "support/Seen.h"
#include "video/popups/PopupCameraPermission.h"
#include "video/popups/PopupClaimVideo.h"

// The lobby's web-cams in each state, and the windows about cameras.
namespace poker::gallery {

namespace {

Bitmap face(std::uint8_t red) {
    Bitmap picture(Camera::WIDTH, Camera::HEIGHT);
    for (std::size_t i = 0; i < picture.pixels.size(); i += 4) {
        // Four bytes make a pixel, so i / 4 is its number, and the row length splits that into x
        // and y. Factor 0.8 stretches the circle into an oval, 60 to each side and 75 up and down.
        const auto x = static_cast<int>(i / 4) % Camera::WIDTH;
        const auto y = static_cast<int>(i / 4) / Camera::WIDTH;
        const bool isFace = std::hypot(x - Camera::WIDTH / 2, 0.8 * (y - Camera::HEIGHT / 2)) < 60;
        picture.pixels[i] = isFace ? 230 : red;
        picture.pixels[i + 1] = isFace ? 180 : 90;
        picture.pixels[i + 2] = isFace ? 150 : static_cast<std::uint8_t>(y);
        picture.pixels[i + 3] = 255;
    }
    return picture;
}

// The picture is drawn once and never changes, so the count of frames stays at 1.
struct Face final : Object, profile::IVideoSource {
    explicit Face(std::uint8_t red) : bitmap(face(red)) {}
    std::uint32_t decodedFrames() const override { return 1; }
    const Bitmap& picture() const override { return bitmap; }
    Bitmap bitmap;
};

enum class State { CLOSED, WAITING, OPEN, EMPTY, FAILED };

Ref<DisplayObject> panel(GpuStage& stage, State state) {
    auto lobby = make<lobby::LobbyView>();
    stage.addChild(lobby);
    // Lets the lobby build its parts first; at(0) needs the view to be there.
    ValidationQueue::get().validateAll();
    const auto view = present<lobby::LobbyWebCamView>(*lobby).at(0);
    if (state == State::CLOSED) return lobby;
    view->toggleWebCamView(0);
    if (state == State::WAITING) return lobby;
    // The state is part of the condition: OPEN adds seven streams, while EMPTY and FAILED go on
    // with none.
    for (int i = 0; state == State::OPEN && i < 7; ++i)
        view->addStream(std::to_string(i));
    view->checkStreamsAvailable();
    // After the check, so that the message is the last thing set.
    if (state == State::FAILED) view->showMessage(phrase("Errors.videoServiceError"));
    // Once more, so that tiles for the new streams exist before they are collected.
    ValidationQueue::get().validateAll();
    int number = 0;
    for (const auto& tile : present<lobby::LobbyWebCamItemRenderer>(*lobby)) {
        tile->setContract({.tableName = number == 1 ? "Constantinople" : "Lisbon",
                           .nickname = number == 2 ? "Wilhelmina Montgomery" : "Anna",
                           .gameType = "REGULAR",
                           .tableMinBlind = number == 1 ? 100'000.0 : 50.0});
        // The fourth tile shows how one looks without a stream. The others differ in red, cut to a
        // byte: a sixth tile would have 300, which becomes 44.
        number == 3 ? tile->clearStream()
                    : tile->showStream(make<Face>(static_cast<std::uint8_t>(60 * number)));
        ++number;
    }
    return lobby;
}

Ref<DisplayObject> claim() {
    auto window = make<video::PopupClaimVideo>();
    window->setTitle(phrase("popups.claimVideo.caption"));
    // Called by hand, before the image is given.
    window->onStart();
    window->showClaimImage(face(80));
    return window;
}

Ref<DisplayObject> permission() {
    auto window = make<video::PopupCameraPermission>();
    window->setTitle(phrase("popups.cameraPermNeed.title"));
    return window;
}

const bool isAdded = addPages([] {
    // Makes a page's function out of a state, which is copied because the inner lambda outlives
    // this call.
    const auto in = [](State state) { return [state](GpuStage& stage) { return panel(stage, state); }; };
    return std::vector<Page>{{"webcams-closed", in(State::CLOSED), EACH_LANGUAGE},
                             {"webcams-waiting", in(State::WAITING)},
                             {"webcams-open", in(State::OPEN), EACH_LANGUAGE},
                             {"webcams-empty", in(State::EMPTY), EACH_LANGUAGE},
                             {"webcams-failed", in(State::FAILED), EACH_LANGUAGE},
                             {"webcams-claim", claim, EACH_LANGUAGE},
                             {"webcams-permission", permission, EACH_LANGUAGE}};
});

} // namespace

} // namespace poker::gallery
