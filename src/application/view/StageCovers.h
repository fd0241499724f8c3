#pragma once

#include "controls/LoadingBar.h"
#include "controls/View.h"
#include "display/Animator.h"

namespace poker::application {

// Dims everything while a table is entered or left, or the language changes.
class TransitionView final : public StageGroup {
public:
    static constexpr double ALPHA_LIMIT = 0.7;
    static constexpr double ANIMATION_SPEED = 0.5;

    TransitionView();
    void appear();
    // Calls back once nothing of it shows.
    void disappear(const Callback<>& onDisappear);

private:
    Ref<Quad> overlay_ = make<Quad>(1, 1, 0x000000);
    Ref<controls::LoadingBar> spinner_ = make<controls::LoadingBar>();
};

// A band across everything that says how the connection is doing.
class ErrorView final : public StageGroup {
public:
    ErrorView();
    void setLabelText(Words text);
    void showLoading(bool isShown);

private:
    Ref<controls::LoadingBar> spinner_ = make<controls::LoadingBar>();
    Ref<Label> label_;
};

} // namespace poker::application
