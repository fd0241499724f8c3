#pragma once

#include "assets/pictures/IImageService.h"
#include "assets/pictures/LoaderManager.h"
#include "assets/pictures/TextureCache.h"
#include "mvc/ILogger.h"
#include "mvc/Injector.h"

namespace poker::assets {

class AssetUtil;

// One download serves all who wait for its address, one texture all who want it alike.
class ImageService final : public Object, public IImageService, public ILoaderListener {
public:
    ImageService();

    void load(const Text& url, ILoadImageListener& listener, const ImageData& data = {},
              int priority = 0) override;
    void cancel(const Text& url, const ILoadImageListener& listener) override;
    void releaseTexture(const Ref<Texture>& texture) override { textures_.release(texture); }

    // How many textures stay that nobody shows.
    std::size_t maxUnretainedTextures() const noexcept { return textures_.maxUnretainedTextures(); }
    void setMaxUnretainedTextures(std::size_t count) { textures_.setMaxUnretainedTextures(count); }

private:
    struct Request {
        Weak<ILoadImageListener> listener;
        ImageData data;
    };
    // Those who wait for an address.
    struct Responder : Object {
        std::string url;
        std::vector<Request> listeners;
        bool isLoading = true;
    };

    void onLoadComplete(const std::string& url, Photo& photo) override;
    void onLoadError(const std::string& url, const Ref<Error>& error) override;
    Ref<Responder> find(const std::string& url) const;
    template <class Tell>
    void answer(const std::string& url, Tell tell);

    Inject<ILogger> logger;
    Inject<HttpClient> http;
    Inject<AssetUtil> assets;
    Ref<LoaderManager> loader_;
    TextureCache textures_{20};
    std::vector<Ref<Responder>> responders_;
};

} // namespace poker::assets
