#include "foundation/Wiring.h"

#include <limits>

#include "assets/pictures/RemotePicture.h"
#include "controls/RemoteImage.h"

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
        view->setWaiting(true);
        picture_.load(view->url(), {}, view->turn() == RemoteImage::Turn::NEXT ? FIRST : 0);
    }
    void show(const Ref<Texture>& texture) {
        view->setTexture(texture);
        view->setWaiting(false);
    }

    Inject<RemoteImage> view;
    assets::RemotePicture picture_{bind(this, &RemoteImageMediator::show)};
};

} // namespace

void wire(foundation::Wiring& to) {
    to.views.map<RemoteImage>().toMediator<RemoteImageMediator>();
}

} // namespace poker::controls
