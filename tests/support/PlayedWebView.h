#pragma once

#include "runtime/WebAddress.h"
#include "runtime/WebView.h"

namespace poker {

// A web view that the test plays: what it is told, and what it tells.
//
//     PlayedWebView::Screen screen;
//     … screen.view()->land("https://…#access_token=x");
class PlayedWebView final : public WebView {
public:
    // While it lives, all web views are played.
    class Screen : public Object {
    public:
        Screen() {
            create = [this](Stage&) {
                const auto view = make<PlayedWebView>();
                view_ = Weak<PlayedWebView>(view.get());
                return view;
            };
        }
        ~Screen() override { create = usual_; }
        // None when no page is open.
        Ref<PlayedWebView> view() const { return view_.lock(); }

    private:
        std::function<Ref<WebView>(Stage&)> usual_ = create;
        Weak<PlayedWebView> view_;
    };

    void setViewPort(const Frame& place) override { frame = place; }
    void load(const std::string& place) override { address = place; }
    // The network's last address, which also tells which sign-in it ends.
    void land(const std::string& place) {
        locationChanging.dispatch(place + "&state=" + parametersOf(address).at("state"));
    }

    Frame frame;
    std::string address;
};

} // namespace poker
