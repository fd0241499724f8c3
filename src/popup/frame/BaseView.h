#pragma once

#include "kit/ListCollection.h"
#include "popup/frame/BasePopupView.h"

namespace poker::popup {

// A page of a framed window. It speaks to the frame through these; once hidden, it leaves no trace there.
class BaseView : public Styled<BaseView, LayoutGroup> {
public:
    // It shows already, and is to show what it has been given now.
    static constexpr EventName<ControlEvent> SHOWN_ANEW{"shown_anew"};

    explicit BaseView(Ref<Layout> layout = make<AnchorLayout>()) { setLayout(std::move(layout)); }

    void setBasePopupView(BasePopupView& popup) { popup_ = Weak<BasePopupView>(&popup); }

    virtual void onStart() {}
    virtual void onStop() {
        setShowLoadingBar(false);
        setHeaderLineText("");
        setHeaderLineColor(DEFAULT_HEADER_LINE_COLOR);
    }

    void setShowLoadingBar(bool isShown) { popup().setShowLoadingBar(isShown); }
    void setHeaderLineText(Words text) { popup().setHeaderLineText(std::move(text)); }
    void setHeaderLineColor(std::uint32_t color) { popup().setHeaderLineColor(color); }
    double viewPadding() const { return popup().viewPadding(); }
    void showEmptyContent(Words text) { popup().showEmptyContent(std::move(text)); }
    void hideEmptyContent() { popup().hideEmptyContent(); }
    // The text stands in for a list without items.
    void checkEmptyContent(const ListCollection* list, Words text) {
        list && list->length() > 0 ? hideEmptyContent() : showEmptyContent(std::move(text));
    }

protected:
    void draw() override {
        LayoutGroup::draw();
        if (isInvalid(SIZE | STYLES) && width() > 0 && height() > 0) layoutContent();
    }
    virtual void layoutContent() {}

private:
    static constexpr std::uint32_t DEFAULT_HEADER_LINE_COLOR = 0x9BFDFF;
    BasePopupView& popup() const {
        if (BasePopupView* popup = popup_.get()) return *popup;
        throw Error("The page is in no window");
    }
    Weak<BasePopupView> popup_;
};

// A page that is given something whenever it is shown.
template <class D>
class PageWith : public BaseView {
public:
    using BaseView::BaseView;
    D data;
};

} // namespace poker::popup
