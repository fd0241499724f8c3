#include "assets/pictures/RemotePicture.h"

#include "foundation/text/StringUtil.h"

namespace poker::assets {

void RemotePicture::load(const Text& url, const ImageData& data, int priority) {
    clear();
    if (!foundation::StringUtil::isTextValid(url)) return show_(nullptr);
    url_ = url;
    images->load(url, *this, data, priority);
}

void RemotePicture::clear() {
    if (!images) return; // the program ends
    if (!url_.isNone()) images->cancel(std::exchange(url_, {}), *this);
    if (texture_) images->releaseTexture(std::exchange(texture_, nullptr));
}

// show_() comes last: it may destroy the owner, and this object with it.
void RemotePicture::onLoadImageComplete(const Ref<Texture>& texture, const ImageData&) {
    url_ = {};
    texture_ = texture;
    show_(texture);
}

void RemotePicture::onLoadImageError(const Ref<Error>&, const ImageData&) {
    url_ = {};
    show_(nullptr);
}

} // namespace poker::assets
