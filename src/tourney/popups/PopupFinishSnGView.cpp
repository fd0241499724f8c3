#include "tourney/popups/PopupFinishSnGView.h"

#include "controls/View.h"
#include "foundation/format/NumberFormatter.h"
#include "player/currencies/Currency.h"
#include "profile/CurrencyContainer.h"

namespace poker::tourney {

namespace {

constexpr std::uint32_t MEDALS[] = {0xFFD700, 0xC0C0C0, 0xCD7F32};

// Shows the second half mirrored.
Ref<LayoutGroup> wreath(double height, std::uint32_t color) {
    auto both = make<LayoutGroup>();
    both->setTouchable(false);
    for (const bool isMirrored : {false, true}) {
        const Ref<Image> half = picture("tourneyPrizePlace_wreath");
        const double scale = height / half->height();
        const double width = half->width() * scale;
        half->setColor(color);
        half->setScaleX(isMirrored ? -scale : scale);
        half->setScaleY(scale);
        half->setX(isMirrored ? 2 * width : 0);
        both->addChild(half);
    }
    return both;
}

constexpr const char* WORDS = "popups.finishTourney.";

// Where no place is told, the tourney was called off.
bool isCalledOff(const table::FinishTourneyContract& finish) {
    return finish.tourneyPosition < 1;
}

// Who has won something has words of his own.
std::string wordsOf(const table::FinishTourneyContract& finish) {
    if (isCalledOff(finish)) return std::string(WORDS) + "calledOff.";
    if (finish.tourneyPosition == 1) return std::string(WORDS) + "winner.";
    return finish.tourneyPrize > 0 ? std::string(WORDS) + "prize." : WORDS;
}

} // namespace

PopupFinishSnGView::PopupFinishSnGView() {
    setSize(SHP(Size{70, 50}), SHP(Size{69, 57}));
    const auto done = add(make<Button>(phrase("popups.finishTourney.doneButton")),
                          {.center = 0, .bottom = 0, .percentWidth = 30});
    done->listen(ControlEvent::TRIGGERED, this, [this] { raise(ON_DONE_BUTTON_TRIGGERED); });
    const auto prize = add(Row{.gap = TINY_INDENT}, {.center = 0, .bottom = DEFAULT_INDENT, .above = done});
    prizeCaption_ = prize->add(make<Label>());
    prize_ = prize->add(make<profile::CurrencyContainer>());
    prize_->setCurrency(player::CurrencyType::CHIPS);
    prize_->setIconPosition(profile::CurrencyContainer::IconSide::RIGHT);
    const auto tourney = add(make<Label>(phrase("popups.finishTourney.tourneyPosition"),
                                         "style_label_myriad_pro_semi_bold_medium"),
                             {.center = 0, .bottom = DEFAULT_INDENT, .above = prize});
    caption_ = add(make<Label>(), {.center = 0, .top = 0});
    // As high as the others leave room.
    const auto box = add(make<LayoutGroup>(), {.center = 0,
                                               .top = TINY_INDENT,
                                               .below = caption_,
                                               .bottom = TINY_INDENT,
                                               .above = tourney,
                                               .width = SHP(36)});
    box->setBackgroundSkin(scale9("ChatReceiverItem_bg"));
    position_ = box->add(make<LayoutGroup>(), FILLING);
}

void PopupFinishSnGView::setModel(const table::FinishTourneyContract& finish) {
    const std::string words = wordsOf(finish);
    setTitle(phrase(words + "caption"));
    caption_->setText(phrase(words + "positionCaption"));
    prizeCaption_->setText(phrase((isCalledOff(finish) ? words : WORDS) + "tourneyPrize"));
    prize_->setText(foundation::NumberFormatter::format(finish.tourneyPrize));
    position_->removeChildren();
    const auto number =
        position_->add(make<Label>(isCalledOff(finish) ? "–" : std::to_string(finish.tourneyPosition),
                                   "style_label_myriad_pro_semi_bold_extreme_large"),
                       CENTERED);
    if (finish.tourneyPosition < 1 || finish.tourneyPosition > static_cast<int>(std::size(MEDALS))) return;
    const std::uint32_t medal = MEDALS[finish.tourneyPosition - 1];
    number->validate(); // takes its style
    TextFormat format = number->fontStyles();
    format.color = medal;
    number->setFontStyles(format);
    validate();
    position_->add(wreath(position_->height(), medal), CENTERED);
}

void PopupFinishSnGViewMediator::initialize() {
    view->setModel(view->data);
    view->listen(PopupFinishSnGView::ON_DONE_BUTTON_TRIGGERED, this, [this] { onClose(); });
}

} // namespace poker::tourney
