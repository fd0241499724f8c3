#pragma once

#include "assets/pictures/IImageService.h"
#include "mvc/Injector.h"

namespace poker::assets {

// A picture in the network, as long as its owner shows it: it is asked for, given back, and ends with the
// owner. That is an object of the injector, such as a mediator; a view adds a RemoteImage instead.
//
//     RemotePicture photo_{bind(this, &AvatarMediator::showPhoto)};
//
//     photo_.load(user->photoBigUrl());
class RemotePicture final : public Object, public ILoadImageListener {
public:
    using Show = Callback<const Ref<Texture>&>;

    // Called once for each load, perhaps at once: with none when there is no picture to be had.
    explicit RemotePicture(Show show) : show_(std::move(show)) {}
    ~RemotePicture() override { clear(); }

    // Instead of the one before. No address is no picture.
    void load(const Text& url, const ImageData& data = {}, int priority = 0);
    // Nobody hears of a picture that still loads.
    void clear();

private:
    void onLoadImageComplete(const Ref<Texture>& texture, const ImageData& data) override;
    void onLoadImageError(const Ref<Error>& error, const ImageData& data) override;

    Inject<IImageService> images;
    Show show_;
    Text url_; // of what loads
    Ref<Texture> texture_;
};

} // namespace poker::assets
