#include "tourney/popups/TourneyListPage.h"

#include "profile/window/ProfilePage.h"

namespace poker::tourney {

TourneyListPage::TourneyListPage(const std::string& caption, const std::vector<std::string>& titles,
                                 double gap) {
    constexpr double TITLES_HEIGHT = 20;
    const std::string phrases = "popups.tourneyInfo.";
    const auto top = add(make<Label>(phrase(phrases + caption), "style_label_myriad_pro_semi_bold_medium"),
                         {.center = 0, .top = 0});
    const auto header =
        add(make<controls::HeaderList>(),
            {.left = 0, .right = 0, .top = DEFAULT_INDENT, .below = top, .height = TITLES_HEIGHT});
    header->setCustomItemFactory([phrases](const Any& title) {
        auto cell = make<LayoutGroup>();
        cell->add(phrase(phrases + title.text()), {.left = TINY_INDENT, .middle = 0});
        return cell;
    });
    header->setDataProvider(make<Items<std::string>>(titles));
    addChildAt(profile::tiles(), 0);
    childAt(0)->setPlace({.left = 0, .right = 0, .middle = 0, .middleOf = header, .height = TITLES_HEIGHT});

    list_->setSelectable(false);
    list_->setArrangement({.gap = gap});
    add(list_, {.left = 0, .right = 0, .top = TINY_INDENT, .below = header, .bottom = 0});
}

} // namespace poker::tourney
