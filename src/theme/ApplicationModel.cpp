#include "theme/ApplicationModel.h"

#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"

namespace poker::theme {

namespace {

Ref<PokerTheme> chooseTheme() {
    if (foundation::SystemUtil::isAppRuntime()) return make<PokerMobileTheme>();
    if (foundation::EnvironmentUtil::isRurer4()) return make<Rurer4WebTheme>();
    return make<PokerWebTheme>();
}

} // namespace

ApplicationModel::ApplicationModel() : theme_(chooseTheme()) {
    theme_->initialize();
}

} // namespace poker::theme
