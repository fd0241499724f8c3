#include "foundation/Wiring.h"

#include "application/SaveLogToFileCommand.h"
#include "application/developer/PopupTestsView.h"
#include "application/developer/TestGameView.h"
#include "application/developer/TestNotificationsView.h"
#include "application/developer/TestsView.h"
#include "application/view/ApplicationRoot.h"
#include "application/view/DebugConsole.h"
#include "application/view/MainViewContainer.h"
#include "application/view/PreloaderView.h"
#include "table/GameEvent.h"

namespace poker::application {

void wire(foundation::Wiring& to) {
    to.classes.singletons<DebugConsole, SimulatedTable>();
    to.events.map(table::GameEvent::SAVE_LOG_FILE).toCommand<SaveLogToFileCommand>().oneAtATime();
    to.views.map<ApplicationRoot>().toMediator<ApplicationRootMediator>();
    to.views.map<MainViewContainer>().toMediator<MainViewContainerMediator>();
    to.views.map<PopupTestsView>().toMediator<PopupTestsViewMediator>();
    to.views.map<TestsView>().toMediator<TestsViewMediator>();
    to.views.map<TestNotificationsView>().toMediator<TestNotificationsViewMediator>();
    to.views.map<TestGameView>().toMediator<TestGameViewMediator>();
    to.views.map<PreloaderView>().toMediator<PreloaderViewMediator>();
}

} // namespace poker::application
