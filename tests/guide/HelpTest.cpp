#include <gtest/gtest.h>

#include "assets/AssetUtil.h"
#include "display/text/Fonts.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "guide/PopupHelpView.h"
#include "kit/Label.h"
#include "popup/CloseViewManager.h"
#include "support/TestPlayer.h"
#include "support/TestStage.h"

namespace poker::guide {
namespace {

std::string textsOf(const DisplayContainer& parent) {
    std::string texts;
    for (std::size_t i = 0; i < parent.numChildren(); ++i) {
        const DisplayObject* child = parent.childAt(i);
        if (const auto* label = dynamic_cast<const Label*>(child)) {
            texts += label->text() + "|";
        } else if (const auto* group = dynamic_cast<const DisplayContainer*>(child)) {
            texts += textsOf(*group);
        }
    }
    return texts;
}

TEST(Help, ShowsThePageOfTheTabInThePlayersLanguage) {
    TestPlayer test;
    Fonts::get().add("test", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
    for (const char* name :
         {"card_background", "cards_font_3", "cards_font_a", "cards_diamonds", "cards_peaks"})
        assets::AssetUtil::getInstance()->addTexture(name, Texture::fromBitmap(Bitmap(4, 4)));
    const auto& locale = foundation::LocaleUtil::getInstance();
    locale->clearLocaleData();
    locale->addLocaleData(R"(<locale><popups><help>
        <about><topicContent><header>About</header><paragraph available="web">Browser</paragraph></topicContent>
            <topicContent><paragraph>More</paragraph></topicContent></about>
        <combinations><topicContent><combinationParagraph><comboCards>14, 51</comboCards><text>Pair</text>
            </combinationParagraph><unknown>?</unknown></topicContent></combinations>
        </help></popups></locale>)");
    test.get<foundation::ApplicationProperties>()->setProperty("helpImageAddress", Json("http://here/"));
    const auto native = make<TestStage>();
    test.injector().map<popup::CloseViewManager>().toValue(make<popup::CloseViewManager>(*native));
    const auto view = make<PopupHelpView>();
    test.injector().map<PopupHelpView>().toValue(view);
    const auto mediator = test.injector().create<PopupHelpViewMediator>();
    mediator->initialize();
    const auto shows = [&] {
        view->validate();
        return textsOf(*view);
    };
    EXPECT_NE(shows().find("About|More|"), std::string::npos);
    view->raise(popup::PopupTabPanel::TAB_CHANGE, popup::TabItem{.type = "on_button_combination_type"});
    EXPECT_EQ(shows().find("About"), std::string::npos);
    EXPECT_NE(shows().find("Pair|"), std::string::npos);
    EXPECT_EQ(shows().find("?"), std::string::npos);
}

} // namespace
} // namespace poker::guide
