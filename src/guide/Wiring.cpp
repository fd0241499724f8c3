#include "foundation/Wiring.h"

#include "guide/PopupHelpView.h"

namespace poker::guide {

void wire(foundation::Wiring& to) {
    to.classes.map<popup::Window<popup::HelpOpening>>().toSingleton<popup::WindowOf<PopupHelpView>>();
    to.views.map<PopupHelpView>().toMediator<PopupHelpViewMediator>();
}

} // namespace poker::guide
