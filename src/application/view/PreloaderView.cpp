#include "application/view/PreloaderView.h"

#include "assets/Sizes.h"
#include "display/Animator.h"
#include "display/GpuStage.h"
#include "display/Touch.h"
#include "display/VectorDrawing.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/events/ServerEvent.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/view/ViewUtil.h"
#include "market/billing/BillingFactory.h"
#include "runtime/ProgramFiles.h"
#include "session/sequences/StartupFailure.h"
#include "theme/PokerTheme.h"

namespace poker::application {

using foundation::ApplicationEvent;
using foundation::GUIUtil;
using foundation::LocaleUtil;
using foundation::ServerEvent;
using foundation::ViewUtil;
using theme::PokerTheme;

namespace {

constexpr double TOP = 30; // above the emblem: three rows of buttons fit below
constexpr double BAR_WIDTH = 200;
constexpr double BALL_SIZE = 14;
constexpr double TEXT_WIDTH = 240; // of the room beside the picture
constexpr double BUTTON_WIDTH = 80;
constexpr double BUTTON_HEIGHT = 34;

Ref<VectorDrawing> drawing(const char* name) {
    return VectorDrawing::fromFile(programFile(std::string("art/") + name + ".svg").string());
}

// The networks appear as plain lettering on their own colours.
struct Network {
    const char* type;
    const char* label;
    std::uint32_t color;
};
constexpr Network NETWORKS[] = {{"LOCAL", "Local", 0x2E9372},   {"GUEST", "", 0x2E9372},
                                {"VK", "VK", 0x3F74B4},         {"FB", "FB", 0x3A5FA8},
                                {"GOOGLE_PLAY", "G", 0xC8453C}, {"OK", "OK", 0xD98A1E}};

} // namespace

SocialAuthPanel::SocialAuthPanel(const std::vector<std::string>& authTypes) {
    auto column = make<VerticalLayout>();
    column->setGap(assets::DEFAULT_INDENT);
    column->setHorizontalAlign(HorizontalAlign::CENTER);
    setLayout(column);
    title_->setText(LocaleUtil::getInstance()->getPhrase("socialAuth.signIn"));
    title_->setStyleName(PokerTheme::STATUS_LABEL);
    const Ref<VectorDrawing> strip = drawing("signIn");
    title_->setBackgroundSkin(make<Image>(GUIUtil::getTexture(*strip, strip->width(), strip->height(), 2)));
    title_->setPadding(assets::GAP);
    addChild(title_);
    // Two in a row: beside the picture there is no room for more.
    auto buttons = make<LayoutGroup>();
    auto rows = make<FlowLayout>();
    rows->setGap(assets::MEDIUM_INDENT);
    rows->setRowGap(assets::DEFAULT_INDENT);
    rows->setHorizontalAlign(HorizontalAlign::CENTER);
    buttons->setLayout(rows);
    buttons->setMaxWidth(2 * BUTTON_WIDTH + assets::MEDIUM_INDENT);
    for (const std::string& type : authTypes) {
        for (const Network& network : NETWORKS) {
            if (type != network.type) continue;
            auto button = make<Button>();
            button->setStyleName(PokerTheme::PRELOADER_BUTTON);
            button->setLabel(type == "GUEST"
                                 ? std::string(LocaleUtil::getInstance()->getPhrase("socialAuth.GUEST"))
                                 : network.label);
            button->setSkin(
                ViewUtil::getRoundedRectCanvas(BUTTON_WIDTH, BUTTON_HEIGHT, 10, {}, network.color));
            button->setSize(BUTTON_WIDTH, BUTTON_HEIGHT);
            button->setScaleWhenDown(0.95);
            button->listen(ControlEvent::TRIGGERED, this,
                           [this, type] { raiseBubbling(BUTTON_TRIGGERED, type); });
            buttons->addChild(button);
        }
    }
    addChild(buttons);
    notice_->setText(LocaleUtil::getInstance()->getPhrase("socialAuth.notice"));
    notice_->setStyleName(PokerTheme::PROGRESS_LABEL);
    notice_->setWordWrap(true);
    addChild(notice_);
}

void SocialAuthPanel::setTextWidth(double width) {
    title_->setWidth(width);
    notice_->setWidth(width);
}

void PreloaderView::initialize() {
    ball_ = make<Image>(GUIUtil::getTexture(*drawing("chip"), BALL_SIZE, BALL_SIZE, stage()->contentScale()));
    ball_->centerPivot();
    ball_->setY(1.5);
    name_->setText(foundation::EnvironmentUtil::applicationName());
    name_->setFontStyles(
        {.font = "bold condensed", .size = 30, .color = 0xFFE08A, .align = TextAlign::CENTER});
    status_->setStyleName(PokerTheme::STATUS_LABEL);
    status_->setWordWrap(true);
    percent_->setStyleName(PokerTheme::PROGRESS_LABEL);
    percent_->setY(10);
    for (const Ref<DisplayObject>& part : {Ref<DisplayObject>(track_), Ref<DisplayObject>(fill_),
                                           Ref<DisplayObject>(ball_), Ref<DisplayObject>(percent_)})
        progress_->addChild(part);
    addChild(name_);
    addChild(status_);
    addChild(progress_);
}

void PreloaderView::drawPictures() {
    const double scale = stage()->contentScale();
    const auto show = [&](Ref<Image>& image, const char* name, Point box) {
        const Ref<VectorDrawing> art = drawing(name);
        const Point size = ViewUtil::scaled({art->width(), art->height()}, box.x, box.y,
                                            foundation::ScaleMode::PROPORTIONAL_INSIDE);
        if (image) image->removeFromParent();
        image = make<Image>(GUIUtil::getTexture(*art, size.x, size.y, scale));
        addChildAt(image, 0);
    };
    show(emblem_, "emblem", {90, 90});
    show(picture_, "preloader", {width() * 0.62, height()});
    picture_->moveTo(0, height() - picture_->height());
}

void PreloaderView::draw() {
    saveMeasurements(stage()->stageWidth(), stage()->stageHeight());
    if (isInvalid(SIZE)) drawPictures();
    const double middle = picture_->width() + (width() - picture_->width()) / 2;
    emblem_->moveTo(middle - emblem_->width() / 2, TOP);
    name_->validate();
    name_->moveTo(middle - name_->width() / 2, TOP + 95);
    status_->setWidth(TEXT_WIDTH);
    status_->moveTo(middle - TEXT_WIDTH / 2, TOP + 145);
    progress_->moveTo(middle - BAR_WIDTH / 2, height() * 0.84);
    if (market_) {
        status_->validate();
        market_->validate();
        market_->moveTo(middle - market_->width() / 2,
                        status_->y() + status_->height() + assets::DEFAULT_INDENT);
    }
    if (!panel_) return;
    panel_->setTextWidth(TEXT_WIDTH);
    panel_->validate();
    panel_->moveTo(middle - panel_->width() / 2, height() - panel_->height() - 20);
}

void PreloaderView::showSocialAuthPanel(const std::vector<std::string>& authTypes) {
    if (panel_) return;
    panel_ = make<SocialAuthPanel>(authTypes);
    addChild(panel_);
    invalidate(LAYOUT);
}
void PreloaderView::hideSocialAuthPanel() {
    if (panel_) panel_->dispose();
    panel_ = nullptr;
}
void PreloaderView::showProgress(bool isShown) {
    progress_->setVisible(isShown);
}

void PreloaderView::setProgress(int percent) {
    const double end = BAR_WIDTH * percent / 100;
    Animator::current().cancelTweensOf(*fill_);
    Animator::current().cancelTweensOf(*ball_);
    Animator::current().tween(*fill_, 1).to(property::SCALE_X, std::max(1.0, end));
    Animator::current().tween(*ball_, 1).to(property::X, end);
    percent_->setText(LocaleUtil::getInstance()->getPhrase("loading", percent));
    percent_->validate();
    percent_->setX((BAR_WIDTH - percent_->width()) / 2);
}

void PreloaderView::resetProgress() {
    Animator::current().cancelTweensOf(*fill_);
    if (ball_) Animator::current().cancelTweensOf(*ball_);
    fill_->setScaleX(1);
    if (ball_) ball_->setX(0);
    percent_->setText("");
}

void PreloaderView::showStatus(const std::string& text) {
    status_->setText(text);
}

void PreloaderView::addVisitMarketButton() {
    if (market_) return;
    market_ = make<Button>();
    market_->setStyleName(foundation::SystemUtil::isIOS() ? "theme_style_name_button_apple_app_store"
                                                          : "theme_style_name_button_google_play");
    market_->listen(ControlEvent::TRIGGERED, this, [this] { raise(VISIT_MARKET); });
    addChild(market_);
    invalidate(LAYOUT);
}

void PreloaderViewMediator::initialize() {
    bus->listen(ApplicationEvent::CREATE_PRELOADER, this, &PreloaderViewMediator::showProgressAlone);
    bus->listen(ApplicationEvent::CHECK_NETWORK_IS_CONNECTED, this,
                &PreloaderViewMediator::showProgressAlone);
    bus->listen(ApplicationEvent::CHECK_NETWORK_NOT_CONNECTED, this,
                [this] { showStatusAlone(locale->getPhrase("errors.network_fail")); });
    bus->listen(ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, this, &PreloaderViewMediator::onAuthPanel);
    bus->listen(ApplicationEvent::SOCIAL_COMPLETE_AUTH, this, [this] {
        view->hideSocialAuthPanel();
        view->showProgress(true);
    });
    // The player may choose again.
    bus->listen(ApplicationEvent::SOCIAL_CANCEL_AUTH, this, [this] { isChosen_ = false; });
    bus->listen(ApplicationEvent::SOCIAL_ERROR_AUTH, this, [this] { isChosen_ = false; });
    bus->listen(ApplicationEvent::LOAD_PROGRESS, this, [this](ApplicationEvent& event) {
        view->setProgress(static_cast<int>(std::lround(event.data.number() * 100)));
    });
    bus->listen(ServerEvent::DESTROY_SESSION, this, [this] {
        errors_->remove();
        showStatusAlone(locale->getPhrase("errors.parallelLaunch"));
    });
    view->listen(PreloaderView::VISIT_MARKET, this,
                 [this] { market::MobileHelper::visitMarket(*properties); });
    view->listen(SocialAuthPanel::BUTTON_TRIGGERED, this, &PreloaderViewMediator::onChoice);
    showProgressAlone();
    view->resetProgress();
}

void PreloaderViewMediator::showProgressAlone() {
    // Also after a session was ended: errors of the new run count again.
    errors_ = bus->listen(ApplicationEvent::INIT_APPLICATION_ERROR, this, &PreloaderViewMediator::onError);
    view->showStatus("");
    view->showProgress(true);
}

void PreloaderViewMediator::showStatusAlone(const std::string& text) {
    view->showStatus(text);
    view->hideSocialAuthPanel();
    view->resetProgress();
    view->showProgress(false);
}

void PreloaderViewMediator::onAuthPanel(ApplicationEvent& event) {
    isChosen_ = false;
    view->showSocialAuthPanel(event.data.get<std::vector<std::string>>());
    view->resetProgress();
    view->showProgress(false);
}

void PreloaderViewMediator::onChoice(ControlEvent& event) {
    if (isChosen_) return;
    isChosen_ = true;
    bus->raise(ApplicationEvent::ON_USER_SOCIAL_CHANGE, event.data);
}

void PreloaderViewMediator::onError(ApplicationEvent& event) {
    const auto& failure = event.data.get<session::StartupFailure>();
    showStatusAlone(locale->getPhrase("errors." + failure.error, failure.localeArgs));
    if (failure.visitMarket) view->addVisitMarketButton();
    if (retry_) retry_->remove();
    if (!failure.restartAvailable) return;
    retry_ = view->stage()->listen(TouchEvent::TOUCH, this, [this](TouchEvent& touch) {
        if (touch.phase == TouchPhase::BEGAN) tryAgain();
    });
}

void PreloaderViewMediator::tryAgain() {
    retry_->remove();
    view->showStatus("");
    bus->raise(ApplicationEvent::INIT_APPLICATION_TRY_AGAIN);
}

} // namespace poker::application
