#include <gtest/gtest.h>

#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "guide/PopupHelpView.h"
#include "support/TestWindows.h"

namespace poker::guide {
namespace {

TEST(Help, ShowsThePageOfTheTabInThePlayersLanguage) {
    TestWindows test;
    const auto& locale = foundation::LocaleUtil::getInstance();
    locale->clearLocaleData();
    locale->addLocaleData(R"(<locale><popups><help>
        <about><topicContent><header>About</header><paragraph available="web">Browser</paragraph></topicContent>
            <topicContent><paragraph>More</paragraph></topicContent></about>
        <combinations><topicContent><combinationParagraph><comboCards>14, 51</comboCards><text>Pair</text>
            </combinationParagraph><unknown>?</unknown></topicContent></combinations>
        </help></popups></locale>)");
    test.get<foundation::ApplicationProperties>()->setProperty("helpImageAddress", Json("http://here/"));
    test.popups->showPopup<PopupHelpView>();
    test.frame();
    const auto view = test.popups->getPopup<PopupHelpView>();
    EXPECT_NE(test.texts().find("About|More|"), std::string::npos);
    view->raise(popup::PopupTabPanel::TAB_CHANGE, popup::TabItem{.type = "on_button_combination_type"});
    EXPECT_EQ(test.texts().find("About"), std::string::npos);
    EXPECT_NE(test.texts().find("Pair|"), std::string::npos);
    EXPECT_EQ(test.texts().find("?"), std::string::npos);
}

} // namespace
} // namespace poker::guide
