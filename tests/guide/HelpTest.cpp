#include <gtest/gtest.h>

#include "controls/View.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "guide/HelpItems.h"
#include "guide/PopupHelpView.h"
#include "support/Flavour.h"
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

TEST(Help, ShowsWhoDealsInThisEdition) {
    const TestWindows test;
    for (const auto& [edition, width] : {std::pair(2, 10.0), {4, 8.5}}) {
        const Flavour flavour(edition);
        LayoutGroup page;
        addHelpItem(page, {.name = "image", .text = "croupier,10,12"}, "");
        page.validate();
        EXPECT_DOUBLE_EQ(page.width(), SHP(width)) << edition;
        EXPECT_DOUBLE_EQ(page.height(), SHP(12)) << edition;
    }
}

} // namespace
} // namespace poker::guide
