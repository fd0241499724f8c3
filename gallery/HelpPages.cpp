/*
 * Registers seven help pages, each with its own topic, tab and language. When a page opens, it
 * looks up its topic in the loaded texts and hands that element to the help window.
 */
#include "Pages.h"
#include "controls/View.h"
#include "foundation/locale/LocaleUtil.h"
#include "guide/PopupHelpView.h"

// The help, a page in each language.
namespace poker::gallery {

namespace {

Page helpPage(const std::string& language, const std::string& topic, int tab) {
    return {"help-" + topic,
            [=] {
                const auto help = make<guide::PopupHelpView>();
                help->setTitle(phrase("popups.help.caption"));
                help->setSidePanelSelectedIndex(tab);
                // Goes down from the root through popups and help to the topic. Once a child is
                // missing, page stays null and showTopic gets that null.
                const foundation::LocaleElement* page = &foundation::LocaleUtil::getInstance()->xml();
                for (const std::string& name : {std::string("popups"), std::string("help"), topic})
                    if (page) page = page->child(name);
                help->showTopic(page, "");
                return help;
            },
            language};
}

const bool isAdded = addPages([] {
    return std::vector<Page>{helpPage("de", "about", 0),  helpPage("fr", "holdem", 1),
                             helpPage("it", "omaha", 2),  helpPage("en", "combinations", 3),
                             helpPage("ru", "sitNgo", 4), helpPage("es", "rules", 5),
                             helpPage("tr", "chat", 6)};
});

} // namespace

} // namespace poker::gallery
