/*
 * Puts a picture into the game's album in the player's network by a chain of requests: list the
 * albums, find or create the right one, get an address, upload the file and save it. ask() joins a
 * request to the handler of its answer, and tryTo() leads what a handler throws to fail(). The
 * chain ends in onSaved() or fail(), which both end the subscriptions, tell the player and
 * complete the command. A logout on the way cancels it.
 */
#include "social/posts/SavePhotoCommand.h"

#include "foundation/locale/ILocaleUtil.h"
#include "kernel/Number.h"
#include "social/SocialService.h"

namespace poker::social {

// The empty line parts the headers from the file's bytes, and the last line break parts the bytes
// from the next boundary. The closing boundary is added by data(), so further files can follow.
void MultipartData::addFile(const std::string& file, const std::string& name, const std::string& fileName) {
    parts_ += std::string("--") + BOUNDARY + "\r\nContent-Disposition: form-data; name=" + name +
              "; filename=" + fileName + "\r\nContent-Type: application/octet-stream\r\n\r\n" + file + "\r\n";
}

void SavePhotoCommand::execute() {
    bus->listen(SocialEvent::ON_USER_LOGOUT, this, [this] { cancel(); });
    tryTo([this] { ask(albums().getAlbums(), &SavePhotoCommand::onAlbums); });
}

// The handlers run when execute() may long have returned, so they need this catch of their own to
// reach fail().
void SavePhotoCommand::tryTo(const std::function<void()>& work) {
    try {
        work();
    } catch (...) {
        fail(currentError());
    }
}

void SavePhotoCommand::ask(Promise<Json> question, void (SavePhotoCommand::*onAnswer)(const Json&)) {
    // onAnswer is copied, since the answer comes later; the inner lambda may hold references
    // because tryTo() runs it at once.
    question.then(
        bind(this, [this, onAnswer](const Json& answer) { tryTo([&] { (this->*onAnswer)(answer); }); }),
        bind(this, &SavePhotoCommand::fail));
}

IPhotoAlbums& SavePhotoCommand::albums() const {
    const Ref<IPhotoAlbums> albums = social->albums();
    if (!albums) throw Error("The player's network has no albums");
    return *albums;
}

// A full album is followed by a second one.
void SavePhotoCommand::onAlbums(const Json& answer) {
    constexpr double FULL = 500;
    std::string name = locale->getPhrase("social.nameAlbum");
    Json found;
    // The search goes on in the same pass under the new name: if "Game" holds 500 pictures, "Game
    // 2" is looked for among the albums that follow, and created when it isn't there.
    for (const Json& album : answer["items"].items()) {
        if (album["title"].text() != name) continue;
        found = album;
        // The negated comparison also lets a size that is NaN count as room left; "size < FULL"
        // would take such an album for a full one.
        if (!(album["size"].number() >= FULL)) continue; // not every answer tells it
        found = {};
        name += " 2";
    }
    if (!found.isNone()) return onAlbum(found);
    ask(albums().createAlbum(name), &SavePhotoCommand::onAlbum);
}

// Both an album from the list and the answer to createAlbum() arrive here, so the id is checked
// for both.
void SavePhotoCommand::onAlbum(const Json& album) {
    if (!album.has("id")) throw Error("There is no album");
    ask(albums().photosGetUploadServer(toInt32(album["id"].number())), &SavePhotoCommand::onAddress);
}

void SavePhotoCommand::onAddress(const Json& answer) {
    const Text address = answer["upload_url"].text();
    if (address.empty()) throw Error("There is no address for the picture");
    MultipartData body;
    body.addFile(photo->png, "file");
    // The header must name the same boundary that divides the body, or the server can't find the
    // parts.
    upload_ = http->send({.url = address,
                          .headers = {{"Content-type", std::string("multipart/form-data; boundary=") +
                                                           MultipartData::BOUNDARY}},
                          .body = body.data()},
                         bind(this, &SavePhotoCommand::onUploaded), bind(this, &SavePhotoCommand::fail));
}

void SavePhotoCommand::onUploaded(HttpResponse& response) {
    tryTo([&] {
        Json data = parseJson(response.body);
        if (!data.isObject()) throw Error("The upload's answer can't be read");
        // The upload's own answer goes back to the network to save the picture, with the caption
        // added to it.
        data.set("caption", locale->getPhrase("social.albumPhotoCaption"));
        ask(albums().savePhotoToAlbum(data), &SavePhotoCommand::onSaved);
    });
}

void SavePhotoCommand::onSaved(const Json& answer) {
    // An empty list means that nothing was saved, though the request itself went through.
    if (answer.items().empty()) throw Error("The picture isn't in the album");
    endSubscriptions();
    prompts->showPrompt(locale->getPhrase("social.screenshot"), popup::PromptIcon::CONFIRM);
    if (photo->notification) notifications->removeNotification(photo->notification);
    dispatchComplete(true);
}

void SavePhotoCommand::fail(const Ref<Error>& error) {
    endSubscriptions();
    logger->error("The picture is not shared: {0}", error->text());
    prompts->showPrompt(locale->getPhrase("social.errorScreenshot"), popup::PromptIcon::ERROR);
    // The item stays in the inbox with its button working again, so the player can retry; after a
    // success it is removed instead.
    if (photo->notification) photo->notification->setShareButtonEnabled(true);
    dispatchComplete(false);
}

} // namespace poker::social
