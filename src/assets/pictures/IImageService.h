#pragma once

#include "display/Texture.h"
#include "foundation/view/ViewUtil.h"
#include "kernel/Error.h"

namespace poker::assets {

// How a remote picture is wanted. Without a size it has its own, a stage unit for each pixel.
struct ImageData {
    Maybe<double> width;
    Maybe<double> height;
    Maybe<foundation::ScaleMode> scaleMode;
    Any own; // the asker's, handed back
};

class ILoadImageListener {
public:
    virtual ~ILoadImageListener() = default;
    // It holds the texture until it gives it back.
    virtual void onLoadImageComplete(const Ref<Texture>& texture, const ImageData& data) = 0;
    virtual void onLoadImageError(const Ref<Error>& error, const ImageData& data) = 0;
};

// Makes textures of pictures in the network. Most views need a RemotePicture, or a RemoteImage, instead.
class IImageService {
public:
    virtual ~IImageService() = default;
    // The listener may be called at once. While an address is loading it gets one answer, however often it
    // asks. The priority is that of LoaderManager::load.
    virtual void load(const Text& url, ILoadImageListener& listener, const ImageData& data = {},
                      int priority = 0) = 0;
    virtual void cancel(const Text& url, const ILoadImageListener& listener) = 0;
    // Once for each texture that a listener got.
    virtual void releaseTexture(const Ref<Texture>& texture) = 0;
};

} // namespace poker::assets
