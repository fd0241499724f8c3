#pragma once

#include "controls/View.h"
#include "foundation/events/ExtendedEventDispatcher.h"
#include "mvc/Context.h"

namespace poker::player {
class UserBaseModel;
}
namespace poker::server {
class HttpServer;
}

namespace poker::gallery {

// The program without its screen, for pages that show what only its services know. Of the server it has the
// pictures alone, which come over HTTP.
struct Program final : Object {
    Program();
    ~Program() override;
    static Program& get();

    // A picture's address. What the server doesn't have is still to come.
    std::string served(const std::string& folder, const std::string& name, const char* size = "_150") const;
    // Somebody with one of the server's faces; 0: he has no photo.
    Ref<player::UserBaseModel> user(const Text& name, int level = 1, int face = 0, bool isMobile = false);

    Ref<foundation::ExtendedEventDispatcher> bus = make<foundation::ExtendedEventDispatcher>();
    Context context{bus};
    Injector& to = context.injector();

private:
    Ref<server::HttpServer> server_;
    std::string assetAddress_;
};

// Its faces and remote pictures load by themselves, as they do in the program.
class PageGroup : public Styled<PageGroup, StageGroup> {
protected:
    void onAddedToStage() override;
    // All other views are as the page makes them.
    virtual bool hasMediators(DisplayObject& view) const;
};
// Whether all pictures that the server has are loaded.
bool hasPictures(DisplayContainer& group);

} // namespace poker::gallery
