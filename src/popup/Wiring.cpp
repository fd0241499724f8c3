#include "foundation/Wiring.h"

#include "popup/PopupManager.h"
#include "popup/prompt/PromptManager.h"

namespace poker::popup {

void wire(foundation::Wiring& to) {
    to.classes.singletons<PopupManager, PromptManager>();
    to.classes.map<IPopupManager>().toSame<PopupManager>();
    to.classes.map<IPromptManager>().toSame<PromptManager>();
}

} // namespace poker::popup
