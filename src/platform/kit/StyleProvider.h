#pragma once

#include <functional>
#include <map>
#include <string>

namespace poker {

class Control;

// Dresses the controls of one class: by style names, or by a default where none of a control's names is
// known. A class without registrations of its own is dressed as its parent.
class StyleProvider {
public:
    using Function = std::function<void(Control&)>;

    explicit StyleProvider(const StyleProvider* parent) : parent_(parent) {}

    void setDefault(Function function) { default_ = std::move(function); }
    void set(const std::string& name, Function function) { named_[name] = std::move(function); }
    void apply(Control& control) const;

private:
    const StyleProvider* parent_;
    Function default_;
    std::map<std::string, Function, std::less<>> named_;
};

// Gives a control class a style provider of its own:
//     class Slider : public Styled<Slider, Control> { … };
//     Slider::styles().setDefault(…);
//     Slider::style("name", [](Slider& slider) { … }); // with the class's own type
template <class Self, class Base>
class Styled : public Base {
public:
    using Base::Base;

    static StyleProvider& styles() {
        static StyleProvider provider(&Base::styles());
        return provider;
    }
    static void style(const std::string& name, std::function<void(Self&)> function) {
        styles().set(name, [function](Control& control) { function(static_cast<Self&>(control)); });
    }
    static void style(std::function<void(Self&)> function) {
        styles().setDefault([function](Control& control) { function(static_cast<Self&>(control)); });
    }

protected:
    const StyleProvider& styleProvider() const override { return styles(); }
};

} // namespace poker
