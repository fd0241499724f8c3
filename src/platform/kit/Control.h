#pragma once

#include <cmath>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "display/DisplayContainer.h"
#include "kit/StyleProvider.h"
#include "kit/Words.h"

namespace poker {

class Texture;

// A property that the theme may set as long as nobody else has.
template <class T>
struct Style {
    T value{};
    bool isOwn = false;
    bool isDressed = false; // by the theme

    operator const T&() const noexcept { return value; }
    const T& operator*() const noexcept { return value; }
    const T* operator->() const noexcept { return &value; }
};

// What the kit tells about its controls. They bubble.
class ControlEvent : public DisplayEvent {
public:
    using DisplayEvent::DisplayEvent;

    static constexpr EventName<ControlEvent> TRIGGERED{"triggered"};
    static constexpr EventName<ControlEvent> LONG_PRESS{"longPress"};
    static constexpr EventName<ControlEvent> CHANGE{"change"};
    static constexpr EventName<ControlEvent> RESIZE{"resize"};
    static constexpr EventName<ControlEvent> OPEN{"open"};
    static constexpr EventName<ControlEvent> CLOSE{"close"};
    static constexpr EventName<ControlEvent> SCROLL_COMPLETE{"scrollComplete"};
    static constexpr EventName<ControlEvent> BEGIN_INTERACTION{"beginInteraction"};
    static constexpr EventName<ControlEvent> END_INTERACTION{"endInteraction"};
    static constexpr EventName<ControlEvent> ENTER{"enter"};
    static constexpr EventName<ControlEvent> FOCUS_OUT{"focusOut"};
};

// The base of every control.
//
// It initialises as it enters the stage, or when it is validated earlier: it builds its children
// (initialize), then the theme dresses it. After that, setters mark what changed and the control redraws once
// before the next frame (draw). validate() does so at once, and measures.
class Control : public DisplayContainer {
public:
    // What has changed since the last draw. Subclasses add flags of their own from OWN on.
    enum Flag : std::uint32_t {
        DATA = 1,
        SIZE = 2,
        STYLES = 4,
        STATE = 8,
        SKIN = 16,
        LAYOUT = 32,
        SELECTED = 64,
        SCROLL = 128,
        TEXT_RENDERER = 256,
        OWN = 1U << 16,
        ALL = ~0U,
    };

    Control();
    ~Control() override;

    // The size that the control has; setting it fixes it, NaN gives it back to the control to measure.
    double width() const override { return actualWidth_; }
    double height() const override { return actualHeight_; }
    void setWidth(double width) override { setStyle(explicitWidth_, width, SIZE); }
    void setHeight(double height) override { setStyle(explicitHeight_, height, SIZE); }
    void setSize(double width, double height) {
        setWidth(width);
        setHeight(height);
    }
    double explicitWidth() const { return explicitWidth_; }
    double explicitHeight() const { return explicitHeight_; }
    double minWidth() const { return minWidth_; }
    double minHeight() const { return minHeight_; }
    double maxWidth() const { return maxWidth_; }
    void setMinWidth(double width) { setStyle(minWidth_, width, SIZE); }
    void setMinHeight(double height) { setStyle(minHeight_, height, SIZE); }
    void setMaxWidth(double width) { setStyle(maxWidth_, width, SIZE); }
    void setMaxHeight(double height) { setStyle(maxHeight_, height, SIZE); }
    // Small controls answer touches round them too.
    void setMinTouchWidth(double width) { setStyle(minTouchWidth_, width, SIZE); }
    void setMinTouchHeight(double height) { setStyle(minTouchHeight_, height, SIZE); }
    // Whether touches beside its children are the control's. Layout groups leave them to what lies below.
    void setSolid(bool isSolid) noexcept { isSolid_ = isSolid; }
    // Touches count only where this picture, as large as the control, shows anything.
    void setHitTexture(Ref<Texture> texture);

    bool isEnabled() const noexcept { return isEnabled_; }
    virtual void setEnabled(bool isEnabled);

    // The looks asked of the theme. Changing them dresses a living control again.
    const std::vector<std::string>& styleNames() const noexcept { return styleNames_; }
    void setStyleName(const std::string& name);
    void addStyleName(const std::string& name);
    void removeStyleName(const std::string& name);
    // The theme leaves the control alone.
    void setUnstyled() noexcept { isStyled_ = false; }

    const std::string& toolTip() const { return toolTip_; }
    void setToolTip(Words text) { toolTip_ = std::move(text); }

    // Whether the layout of the parent counts it at all.
    bool isInLayout() const noexcept { return isInLayout_; }
    void setInLayout(bool isInLayout);

    bool isInitialized() const noexcept { return isInitialized_; }
    void invalidate(std::uint32_t flags = ALL);
    void validate();

    DisplayObject* hitTest(Point point) override;
    Rectangle localBounds() const override { return {0, 0, actualWidth_, actualHeight_}; }

    static StyleProvider& styles();

protected:
    // Builds the children.
    virtual void initialize() {}
    // Brings the control up to date; isInvalid tells which parts are stale.
    virtual void draw() {}
    virtual const StyleProvider& styleProvider() const { return styles(); }

    bool isInvalid(std::uint32_t flags = ALL) const noexcept { return (drawing_ & flags) != 0; }

    // Sets a style unless the theme is at work and somebody else has set it before. Tells whether it changed.
    template <class T, class V>
    bool setStyle(Style<T>& style, V&& value, std::uint32_t flags = STYLES) {
        if (styling_) {
            if (style.isOwn) return false;
            if (!std::exchange(style.isDressed, true)) keepPlain(style);
        } else {
            style.isOwn = true;
        }
        if constexpr (std::equality_comparable<T>) {
            if (style.value == value) return false;
        }
        if constexpr (std::is_same_v<T, double>) {
            if (std::isnan(style.value) && std::isnan(value)) return false;
        }
        style.value = std::forward<V>(value);
        invalidate(flags);
        return true;
    }
    // Sets what is no style; equal values change nothing.
    template <class T, class V>
    void setProperty(T& property, V&& value, std::uint32_t flags = DATA) {
        if (property == value) return;
        property = std::forward<V>(value);
        if constexpr (std::is_same_v<T, Words>) {
            if (property.isPhrase()) followLanguage();
        }
        invalidate(flags);
    }
    // The result of measuring, within the bounds that are set. Tells whether the size changed.
    bool saveMeasurements(double width, double height);
    bool needsWidth() const { return std::isnan(*explicitWidth_); }
    bool needsHeight() const { return std::isnan(*explicitHeight_); }

    void onAddedToStage() override;
    void childPlaced() override { invalidate(LAYOUT); }
    void takeSize(double width, double height) override;

private:
    friend class StyleProvider;
    friend class ValidationQueue;
    friend class Words;
    static void redrawPhrases();

    void initializeNow();
    // What a style was before the theme set it. It is the same for all controls of a class, so the class
    // keeps it, by the style's place in the control.
    struct Plain {
        virtual ~Plain() = default;
        virtual void restore(void* style) const = 0;
    };
    template <class T>
    struct PlainStyle final : Plain {
        explicit PlainStyle(const T& before) : value(before) {}
        void restore(void* place) const override {
            auto& style = *static_cast<Style<T>*>(place);
            if (std::exchange(style.isDressed, false) && !style.isOwn) style.value = value;
        }
        T value;
    };
    using PlainStyles = std::unordered_map<std::ptrdiff_t, std::unique_ptr<Plain>>;
    template <class T>
    void keepPlain(const Style<T>& style) {
        auto& plain =
            (*styling_)[reinterpret_cast<const char*>(&style) - reinterpret_cast<const char*>(this)];
        if (!plain) plain = std::make_unique<PlainStyle<T>>(style.value);
    }

    void applyStyles();
    void followLanguage();

    Style<double> explicitWidth_{NAN};
    Style<double> explicitHeight_{NAN};
    Style<double> minWidth_{0};
    Style<double> minHeight_{0};
    Style<double> maxWidth_{INFINITY};
    Style<double> maxHeight_{INFINITY};
    Style<double> minTouchWidth_{0};
    Style<double> minTouchHeight_{0};
    Style<Ref<Texture>> hitTexture_;
    double actualWidth_ = 0;
    double actualHeight_ = 0;
    std::uint32_t invalid_ = ALL;
    std::uint32_t drawing_ = 0;
    bool isEnabled_ = true;
    bool isInitialized_ = false;
    bool isInitializing_ = false;
    bool isStyled_ = true;
    bool isInLayout_ = true;
    bool isSolid_ = true;
    bool isQueued_ = false;
    bool isSayingPhrases_ = false;
    PlainStyles* styling_ = nullptr; // while the theme is at work
    std::vector<std::string> styleNames_;
    Words toolTip_;
};

// The controls that have to redraw before the next frame, those further up first.
class ValidationQueue {
public:
    static ValidationQueue& get();
    void add(Control& control);
    void validateAll();
    bool isEmpty() const noexcept { return waiting_.empty(); }

private:
    std::vector<Weak<Control>> waiting_;
};

// Measures a display object that may be a control.
void validateIfControl(DisplayObject& object);

} // namespace poker
