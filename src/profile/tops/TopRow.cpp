/*
 * Lays out one place of a ranking and connects it with what can be done about its player. The row
 * itself just raises events, for the avatar and for three buttons; its data provider turns them
 * into an opened profile, a message, a gift or a respect. The texts are set at once with the row's
 * data, while the avatar follows when its model has loaded.
 */
#include "profile/tops/TopRow.h"

#include "foundation/format/NumberFormatter.h"
#include "profile/CurrencyContainer.h"
#include "profile/ExtendedAvatar.h"
#include "profile/window/ProfilePage.h"

namespace poker::profile {

using Row = TopViewListItemRenderer;

void TopViewListItemRenderer::initialize() {
    setBackgroundSkin(tiles());
    position_ = add(make<Label>("", "style_label_myriad_pro_semi_bold_medium_mint_styles"),
                    {.left = DEFAULT_INDENT, .middle = 0});
    // A minimum width keeps the avatars in one column, whether the place has one digit or two.
    position_->setMinWidth(3.5 * DEFAULT_INDENT);
    avatar_ = add(make<ExtendedAvatar>(),
                  {.left = DEFAULT_INDENT, .after = position_, .middle = 0, .width = FACE_WIDTH});
    avatar_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        // The tap opens the profile, so it must not also count as a tap on what encloses the
        // avatar.
        event.stopPropagation();
        raise(AVATAR_TRIGGERED);
    });
    gain_ = add(make<CurrencyContainer>(),
                {.left = DEFAULT_INDENT, .after = avatar_, .right = DEFAULT_INDENT, .top = GAP});
    // The events double as keys: setButtonEnabled() finds a button by the event given here.
    const std::vector<PlayerButton> buttons{
        {SEND_PRIVATE_MESSAGE, "style_button_user_message", "toolTip.writeMessage"},
        {SEND_GIFT, "style_button_user_gift", "toolTip.sendGift"},
        {SEND_RESPECT, "style_button_user_respect", "toolTip.sendRespect"},
    };
    buttons_ = add(make<PlayerButtons>(*this, buttons),
                   {.left = DEFAULT_INDENT, .after = avatar_, .bottom = DEFAULT_INDENT});
}

void TopViewListItemRenderer::setTopModel(const TopPlace& place) {
    constexpr int DIGITS = 10;
    // The index counts from zero, so the first row shows 1.
    position_->setText(std::to_string(index() + 1));
    gain_->setCurrency(place.topType);
    gain_->setText(foundation::NumberFormatter::format(place.userModel->gain(), DIGITS));
}

void TopViewListItemRenderer::setAvatarModel(const Ref<player::UserBaseModel>& user) {
    avatar_->setData(user);
}

void TopViewListItemRenderer::clear() {
    avatar_->clearAll();
    gain_->setAmount(0);
}

void TopViewListItemRendererDataProvider::initialize() {
    row().listen(Row::AVATAR_TRIGGERED, this, [this] { profiles->open({.user = user()}); });
    row().listen(Row::SEND_PRIVATE_MESSAGE, this, [this] {
        if (!user()->isSignedIn()) actions->write(user());
    });
    row().listen(Row::SEND_GIFT, this, [this] { actions->give(user()); });
    row().listen(Row::SEND_RESPECT, this, [this] {
        // Checked here as well as in show(), so a respect to oneself isn't sent even if the event
        // comes while the button is enabled.
        if (!user()->isSignedIn()) actions->respect(user());
    });
}

void TopViewListItemRendererDataProvider::show() {
    const bool isAnother = !user()->isSignedIn();
    row().setButtonEnabled(Row::SEND_PRIVATE_MESSAGE, isAnother);
    row().setButtonEnabled(Row::SEND_RESPECT, isAnother);
    // Bound to what the row shows now, since the row may have gone to another player by the time
    // the model arrives.
    user()->getAvatarModel().then(shown_.bind([this] { row().setAvatarModel(user()); }));
}

} // namespace poker::profile
