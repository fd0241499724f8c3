#include "foundation/Wiring.h"

#include <limits>

#include "assets/pictures/RemotePicture.h"
#include "controls/RemoteImage.h"
#include "foundation/text/StringUtil.h"

namespace poker::controls {

namespace {

class RemoteImageMediator final : public Mediator {
public:
    void initialize() override {
        view->listen(ControlEvent::CHANGE, this, &RemoteImageMediator::load);
        load();
    }
    void destroy() override { view->clear(); }

private:
    void load() {
        constexpr int FIRST = std::numeric_limits<int>::max();
        view->clear();
        view->setWaiting(foundation::StringUtil::isTextValid(view->url()));
        picture_.load(view->url(), {}, view->turn() == RemoteImage::Turn::NEXT ? FIRST : 0);
    }
    Inject<RemoteImage> view;
    assets::RemotePicture picture_{
        bind(this, [this](const Ref<Texture>& texture) { view->setTexture(texture); })};
};

} // namespace

void wire(foundation::Wiring& to) {
    to.views.map<RemoteImage>().toMediator<RemoteImageMediator>();
}

} // namespace poker::controls
