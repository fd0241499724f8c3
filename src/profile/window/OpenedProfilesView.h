#pragma once

#include <map>

#include "mvc/Mediator.h"
#include "profile/window/ProfilePage.h"

namespace poker::player {
class UserApplicationModel;
class UserService;
} // namespace poker::player

namespace poker::profile {

struct OpenedProfile {
    Text globalUserId;
    Text nickName;
};

class HeaderItemRenderer final : public RowOf<HeaderItemRenderer, Words> {
    void initialize() override;
    void commitData() override { caption_->setText(item()); }
    Ref<Label> caption_;
};

class OpenedProfilesListItemRenderer final : public RowOf<OpenedProfilesListItemRenderer, OpenedProfile> {
    void initialize() override;
    void commitData() override;
    Ref<Label> name_;
};

// Whose social profiles the player has opened, and who has opened his.
class OpenedProfilesView final : public ListPage {
public:
    using Users = std::map<std::string, Text>; // names by their ids

    OpenedProfilesView();
    void setModel(const Users& openedUsers, const Users& viewers);

private:
    void addSection(const char* caption, const Users& users);
    Ref<ListCollection> rows_ = make<ListCollection>();
};

class OpenedProfilesViewMediator final : public Mediator {
public:
    void initialize() override;

private:
    Inject<OpenedProfilesView> view;
    Inject<player::UserApplicationModel> me;
    Inject<player::UserService> users;
    Inject<popup::Window<popup::ProfileOpening>> profiles;
};

} // namespace poker::profile
