#include "profile/window/OpenedProfilesView.h"

#include "foundation/platform/SystemUtil.h"
#include "foundation/text/StringUtil.h"
#include "player/user/TriedTexts.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserService.h"

namespace poker::profile {

namespace {
constexpr std::size_t NAME_LENGTH = 20;
}

void HeaderItemRenderer::initialize() {
    setLayout(Row{.padding = 1, .horizontal = HorizontalAlign::CENTER});
    caption_ = add("");
}

void OpenedProfilesListItemRenderer::initialize() {
    const auto ground = make<Quad>(1, 1);
    ground->setAlpha(0.05);
    setBackgroundSkin(ground);
    setHeight(foundation::SystemUtil::isAppRuntime() ? SHP(10) : LARGE_INDENT);
    name_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_small_safe"),
                {.left = DEFAULT_INDENT, .middle = 0});
}

void OpenedProfilesListItemRenderer::commitData() {
    name_->setText(
        std::string(foundation::truncate(player::TriedTexts::nickNameOr(item().nickName), NAME_LENGTH)));
}

OpenedProfilesView::OpenedProfilesView() {
    list().setArrangement({.gap = DEFAULT_INDENT});
    list().setRowKinds([](const Any& item) { return item.find<OpenedProfile>() ? "user" : "header"; },
                       {{"user", [] { return make<OpenedProfilesListItemRenderer>(); }},
                        {"header", [] { return make<HeaderItemRenderer>(); }}});
    list().setDataProvider(rows_);
}

void OpenedProfilesView::setModel(const Users& openedUsers, const Users& viewers) {
    addSection("popups.userProfilePopup.openedProfiles.openedProfilesCaption", openedUsers);
    addSection("popups.userProfilePopup.openedProfiles.viewersCaption", viewers);
    checkEmptyContent(rows_.get(), phrase("popups.userProfilePopup.openedProfiles.empty"));
}

void OpenedProfilesView::addSection(const char* caption, const Users& users) {
    if (users.empty()) return;
    rows_->add(phrase(caption));
    for (const auto& [id, name] : users)
        rows_->add(OpenedProfile{id, name});
}

void OpenedProfilesViewMediator::initialize() {
    view->list().listen(ListControl::TRIGGERED, this, [this](const Any& item) {
        const auto* tapped = item.find<OpenedProfile>();
        if (!tapped) return;
        // None for an id that names nobody.
        if (const auto user = users->getOrCreateUserBaseModel(tapped->globalUserId))
            profiles->open({.user = user});
    });
    view->setModel(me->profile().openedUsers(), me->profile().viewers());
}

} // namespace poker::profile
