#pragma once

#include "controls/Lists.h"
#include "controls/View.h"
#include "kit/Rows.h"
#include "player/user/UserBaseModel.h"
#include "popup/Windows.h"
#include "popup/frame/BaseView.h"

namespace poker::profile {

// A page of a player's window. It is given the player, and what of his to show first.
using ProfilePage = popup::PageWith<popup::ProfileOpening>;

// In place of what the server hasn't told.
void showLoadError(ProfilePage& page);

// One that is a list. As it leaves, it lets go of all that it shows.
class ListPage : public ProfilePage {
public:
    controls::CustomList& list() const noexcept { return *list_; }

protected:
    ListPage() { add(list_, FILLING); }
    void onRemovedFromStage() override {
        ProfilePage::onRemovedFromStage();
        if (list_->dataProvider()) list_->dataProvider()->removeAll();
    }

private:
    Ref<controls::CustomList> list_ = make<controls::CustomList>();
};

// Of a face that stands beside other things: there is room for most names.
constexpr assets::Size FACE_WIDTH{70, 55};

// The platform's tile, repeated.
Ref<Image> tiles();

} // namespace poker::profile
