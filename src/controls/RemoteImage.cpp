#include "controls/RemoteImage.h"

namespace poker::controls {

void RemoteImage::setUrl(const Text& url) {
    if (url_ == url) return;
    url_ = url;
    raise(ControlEvent::CHANGE);
}

} // namespace poker::controls
