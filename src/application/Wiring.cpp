#include "foundation/Wiring.h"

#include "application/SaveLogToFileCommand.h"
#include "application/view/ApplicationRoot.h"
#include "application/view/DebugConsole.h"
#include "application/view/MainViewContainer.h"
#include "application/view/PreloaderView.h"
#include "foundation/events/GameEvent.h"

namespace poker::application {

void wire(foundation::Wiring& to) {
    to.classes.singletons<DebugConsole>();
    to.events.map(foundation::GameEvent::SAVE_LOG_FILE).toCommand<SaveLogToFileCommand>();
    to.views.map<ApplicationRoot>().toMediator<ApplicationRootMediator>();
    to.views.map<MainViewContainer>().toMediator<MainViewContainerMediator>();
    to.views.map<PreloaderView>().toMediator<PreloaderViewMediator>();
}

} // namespace poker::application
