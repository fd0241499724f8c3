/*
 * Wires the program's services once and starts a local HTTP server that gives out picture files,
 * so that views load them over HTTP. The server's port goes into an asset address, which is set as
 * a property and stands before each picture's name. A view added to the stage of a page group gets
 * its mediator, a request for a picture ends in answer(), and fileOf() turns its path back into a
 * file. hasPictures() asks the same fileOf() to tell when there is nothing left to wait for.
 */
#include "Program.h"

#include <filesystem>

#include "GalleryTheme.h"
#include "HttpServer.h"
#include "application/Features.h"
#include "controls/RemoteImage.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "player/user/UserBaseModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"
#include "player/user/records/UserContracts.h"
#include "popup/CloseViewManager.h"
#include "profile/Avatar.h"
#include "runtime/Files.h"
#include "runtime/ProgramFiles.h"
#include "support/Seen.h"

namespace poker::gallery {

namespace {

const std::string ASSETS = "/assets/";

// Takes what follows the first "/assets/", so a request path and a full address lead to the same
// file: ".../assets/faces/3_big.jpg" is faces/3_big.jpg in the pictures folder. The address must
// contain that part.
std::filesystem::path fileOf(const std::string& address) {
    return programFile("../server/pictures/" + address.substr(address.find(ASSETS) + ASSETS.size()));
}

server::HttpResponse answer(const server::HttpRequest& request) {
    if (auto picture = readFile(fileOf(request.path))) return {.body = std::move(*picture)};
    // A missing picture gets no answer instead of an error, so its view goes on waiting.
    return {.delay = server::HttpResponse::NEVER};
}

} // namespace

// The address needs the port, so server_ must stay declared before assetAddress_.
Program::Program()
    : server_(make<server::HttpServer>(0, answer)),
      assetAddress_("http://127.0.0.1:" + std::to_string(server_->port()) + ASSETS) {
    server_->open();
    to.map<foundation::IZOEventDispatcher>().toValue(bus);
    to.map<ILogger>().toProvider(
        [logs = make<LogManager>()](Injector&, TypeId) { return logs->createLogger("gallery"); });
    application::wireFeatures(context);
    to.get<foundation::ApplicationProperties>()->setProperty("assetAddress", assetAddress_);
    to.map<popup::CloseViewManager>().toValue(backKey());
    to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
}

Program::~Program() = default;

Program& Program::get() {
    static const auto only = make<Program>();
    return *only;
}

std::string Program::served(const std::string& folder, const std::string& name, const char* size) const {
    return assetAddress_ + folder + "/" + name + size + ".png";
}

Ref<player::UserBaseModel> Program::user(const Text& name, int level, int face, bool isMobile) {
    const auto user = to.get<player::UserService>()->getOrCreateUserBaseModel(name);
    player::UserAvatarContract known;
    known.globalUserId = known.nickName = name;
    known.pokerLevel = level;
    known.isMobile = isMobile;
    // Face 3 gives "faces/3_big.jpg"; 0 or less gives an empty address, which hasPictures() counts
    // as done.
    known.photoBig = face > 0 ? assetAddress_ + "faces/" + std::to_string(face) + "_big.jpg" : "";
    user->setAvatarModel(known);
    return user;
}

bool PageGroup::hasMediators(DisplayObject& view) const {
    return dynamic_cast<controls::RemoteImage*>(&view) || dynamic_cast<profile::Avatar*>(&view);
}

void PageGroup::onAddedToStage() {
    StageGroup::onAddedToStage();
    const auto mediators = Program::get().to.get<MediatorMap>();
    stage()->objectAdded.add(bind(this, [this, mediators](DisplayObject& view) {
        if (hasMediators(view)) mediators->mediate(view);
    }));
    stage()->objectRemoved.add(bind(mediators.get(), &MediatorMap::unmediate));
}

bool hasPictures(DisplayContainer& group) {
    const auto isThere = [](const Text& address, const Ref<Texture>& texture) {
        // An absent file counts as done, because the server would never answer for it and the wait
        // would not end.
        return texture || address.empty() || !std::filesystem::exists(fileOf(std::string(address)));
    };
    return std::ranges::all_of(present<controls::RemoteImage>(group),
                               [&](const auto& image) { return isThere(image->url(), image->texture()); }) &&
           std::ranges::all_of(present<profile::Avatar>(group), [&](const auto& avatar) {
               // An avatar without data has no address to ask for.
               return !avatar->data() ||
                      isThere(avatar->data()->profile().photoBigUrl(), avatar->avatarTexture());
           });
}

} // namespace poker::gallery
