#pragma once

#include "popup/MultiViewMediator.h"

namespace poker::application {

// What developers try the program with. "/tests" in the debug console opens it.
class PopupTestsView final : public popup::PopupMultiView<> {
public:
    PopupTestsView();
};

class PopupTestsViewMediator final : public popup::MultiViewMediator<PopupTestsView> {
public:
    void initialize() override { view->showFirstView(); }
};

} // namespace poker::application
