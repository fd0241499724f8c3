#include "guide/HelpItems.h"

#include <charconv>

#include "assets/AssetUtil.h"
#include "cards/CardModel.h"
#include "cards/CardsUtil.h"
#include "controls/RemoteImage.h"
#include "controls/View.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "game/view/TableView.h"

namespace poker::guide {

namespace {

using foundation::LocaleElement;

// A card's tile, of the stage's height.
constexpr double TILE_WIDTH = 6.3;
constexpr double TILE_HEIGHT = 4.2;
constexpr std::uint32_t OUTSIDE_COMBINATION = 0x999999;

std::string textOf(const LocaleElement& element) {
    return std::string(foundation::LocaleUtil::getInstance()->replacementTags(
        foundation::StringUtil::cutLineBreaksAndExtraSpaces(element.text), {}));
}

std::string childText(const LocaleElement& item, std::string_view name) {
    const LocaleElement* child = item.child(name);
    return child ? textOf(*child) : "";
}

std::vector<std::string> split(const Text& text, char separator) {
    std::vector<std::string> parts;
    for (const Text& part : foundation::StringUtil::split(text, separator))
        parts.push_back(foundation::StringUtil::trim(part));
    return parts;
}

template <class Number>
Number number(const std::string& text) {
    Number value{};
    std::from_chars(text.data(), text.data() + text.size(), value);
    return value;
}

void addText(LayoutGroup& page, const LocaleElement& item, const std::string& style, double padding) {
    auto label = page.add(make<Label>(textOf(item), style), {.percentWidth = 100});
    label->setPadding(0, padding, 0, padding);
    label->setWordWrap(true);
}

// Its name, and its size in percents of the stage's height: "croupier,30,40".
void addPicture(LayoutGroup& page, const std::string& spec) {
    const std::vector<std::string> fields = split(spec, ',');
    if (fields.size() < 3) throw Error("A help picture reads \"name,width,height\", not \"" + spec + "\"");
    const double width = SHP(number<double>(fields[1]));
    const double height = SHP(number<double>(fields[2]));
    if (fields[0] == "croupier") {
        page.add(game::croupierPicture(width, height));
    } else {
        page.add(picture(fields[0]), {.width = width, .height = height});
    }
}

void addCard(LayoutGroup& row, const std::string& code, std::uint32_t ground) {
    const cards::CardModel card(std::clamp(number<int>(code), 0, 51));
    auto tile = row.add(make<LayoutGroup>(), {.width = SHP(TILE_WIDTH), .height = SHP(TILE_HEIGHT)});
    tile->add(scale9("card_background"), FILLING)->setColor(ground);
    const auto sign = [&](const std::string& name, double center) {
        const Ref<Image> image = picture(name);
        const double height = 0.6 * SHP(TILE_HEIGHT);
        const double width = image->width() * height / image->height();
        image->setInk(Ink::DISTANCE_FIELD);
        image->setColor(cards::CardsUtil::getCardColor(card.value));
        tile->add(
            image,
            {.left = center * SHP(TILE_WIDTH) - width / 2, .middle = 0, .width = width, .height = height});
    };
    sign(cards::CardModel::getQualityPicture(card.quality), 0.3);
    sign(cards::CardModel::getSuitPicture(card.suit), 0.7);
}

void addCombination(LayoutGroup& page, const LocaleElement& item) {
    auto row = page.add(Row{.gap = DEFAULT_INDENT, .vertical = VerticalAlign::MIDDLE}, {.percentWidth = 100});
    auto cards = row->add(Row{.gap = TINY_INDENT});
    for (const std::string& code : split(childText(item, "comboCards"), ','))
        addCard(*cards, code, 0xFFFFFF);
    for (const std::string& code : split(childText(item, "noComboCards"), ','))
        addCard(*cards, code, OUTSIDE_COMBINATION);
    row->add(make<Label>(childText(item, "text")), {.percentWidth = 100})->setWordWrap(true);
}

void addPictureWithText(LayoutGroup& page, const LocaleElement& item) {
    auto row = page.add(Row{.gap = DEFAULT_INDENT, .vertical = VerticalAlign::MIDDLE}, {.percentWidth = 100});
    addPicture(*row, childText(item, "picture"));
    auto text = row->add(make<Label>(childText(item, "text")), {.percentWidth = 100});
    text->setPadding(5, 5, 5, 5);
    text->setWordWrap(true);
}

// Each from the network, and asked for anew whenever the page shows.
void addRemotePictures(LayoutGroup& page, const LocaleElement& item, const std::string& address) {
    auto row =
        page.add(Row{.gap = DEFAULT_INDENT, .horizontal = HorizontalAlign::CENTER}, {.percentWidth = 100});
    for (const std::string& entry : split(textOf(item), ';')) {
        const std::string path = entry.substr(0, entry.find(','));
        row->add(make<controls::RemoteImage>(Text(address + path)), {.width = 150, .height = 100})
            ->setLoadingBarSize(20);
    }
}

} // namespace

void addHelpItem(LayoutGroup& page, const LocaleElement& item, const std::string& imageAddress) {
    constexpr double PADDING = 5;
    if (item.name == "header") {
        addText(page, item, "style_label_myriad_pro_semi_bold_medium_centered", 0);
    } else if (item.name == "paragraph") {
        addText(page, item, "", PADDING);
    } else if (item.name == "paragraphColor") {
        addText(page, item, "style_label_myriad_pro_semi_bold_small_yellow", PADDING);
    } else if (item.name == "image") {
        addPicture(page, textOf(item));
    } else if (item.name == "imagedParagraph") {
        addPictureWithText(page, item);
    } else if (item.name == "combinationParagraph") {
        addCombination(page, item);
    } else if (item.name == "multipleImagesParagraph") {
        addRemotePictures(page, item, imageAddress);
    }
}

} // namespace poker::guide
