#pragma once

#include "kit/Label.h"
#include "kit/LayoutGroup.h"
#include "mvc/Mediator.h"
#include "popup/control/LoadingBar.h"

namespace poker::foundation {
class ApplicationEvent;
class ILocaleUtil;
} // namespace poker::foundation

namespace poker::config {

// Covers everything while the connection is being built anew.
class NetworkErrorView final : public Control {
public:
    void show(const std::string& text, bool isLoading);

protected:
    void draw() override;

private:
    Ref<Quad> cover_ = make<Quad>(1, 1, 0x081C1F);
    Ref<Label> label_ = make<Label>();
    Ref<popup::LoadingBar> bar_;
};

// Everything that shows: one screen at a time, windows over it, covers over all.
class ApplicationRoot final : public DisplayContainer {
public:
    // The screen before goes.
    void showScreen(const Ref<DisplayObject>& screen);
    DisplayObject* screen() const noexcept { return screen_.get(); }
    void showNetworkError(const std::string& text, bool isLoading);
    void hideNetworkError();

private:
    Ref<DisplayObject> screen_;
    Ref<NetworkErrorView> networkError_;
};

class ApplicationRootMediator final : public Mediator {
public:
    void initialize() override;

private:
    void onNetworkError(foundation::ApplicationEvent& event);

    Inject<ApplicationRoot> root;
    Inject<foundation::ILocaleUtil> locale;
};

} // namespace poker::config
