#pragma once

#include "controls/LoadingBar.h"
#include "display/Animator.h"
#include "display/Image.h"
#include "kit/Label.h"

namespace poker::application {

// Dims everything while a table is entered or left, or the language changes.
class TransitionView final : public Control {
public:
    static constexpr double ALPHA_LIMIT = 0.7;
    static constexpr double ANIMATION_SPEED = 0.5;

    TransitionView();
    void appear();
    // Calls back once nothing of it shows.
    void disappear(const Callback<>& onDisappear);

protected:
    void onAddedToStage() override;
    void draw() override;

private:
    Ref<Quad> overlay_ = make<Quad>(1, 1, 0x000000);
    Ref<controls::LoadingBar> spinner_ = make<controls::LoadingBar>();
};

// A band across everything that says how the connection is doing.
class ErrorView final : public Control {
public:
    ErrorView();
    void setLabelText(const std::string& text);
    void showLoading(bool isShown);

protected:
    void draw() override;

private:
    Ref<Quad> dimming_ = make<Quad>(1, 1, 0x000000);
    Ref<Image> band_;
    Ref<controls::LoadingBar> spinner_ = make<controls::LoadingBar>();
    Ref<Label> label_ = make<Label>();
};

} // namespace poker::application
