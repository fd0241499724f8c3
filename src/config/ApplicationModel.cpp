#include "config/ApplicationModel.h"

#include "config/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::config {

namespace {

Ref<assets::PokerTheme> chooseTheme() {
    if (foundation::SystemUtil::isAppRuntime()) return make<assets::PokerMobileTheme>();
    if (EnvironmentUtil::isRurer4()) return make<assets::Rurer4WebTheme>();
    return make<assets::PokerWebTheme>();
}

} // namespace

ApplicationModel::ApplicationModel() : theme_(chooseTheme()) {
    theme_->initialize();
}

} // namespace poker::config
