#include "application/developer/PopupTestsView.h"

#include "application/developer/TestGameView.h"
#include "application/developer/TestNotificationsView.h"
#include "application/developer/TestsView.h"
#include "controls/View.h"

namespace poker::application {

PopupTestsView::PopupTestsView() {
    setSize(SHP(120), SHP(85));
    setSidePanelDataProvider(
        {page<TestsView>({.type = TestsView::TYPE, .title = "Texts", .buttonLabel = "Texts"}),
         page<TestNotificationsView>(
             {.type = TestNotificationsView::TYPE, .title = "Notifications", .buttonLabel = "News"}),
         page<TestGameView>({.type = TestGameView::TYPE, .title = "Game", .buttonLabel = "Game"})});
}

} // namespace poker::application
