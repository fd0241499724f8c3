#pragma once

#include "kit/Label.h"
#include "kit/Rows.h"

namespace poker::chat {

// Somebody by his name, with a light behind whoever is chosen. Lists of players build their rows on it:
//
//     class ChatUserListItemRenderer final : public RowOf<ChatUserListItemRenderer, Ref<UserChatModel>, PlayerRow> {
class PlayerRow : public Styled<PlayerRow, ListItemRenderer> {
public:
    void setNickName(const Text& nick);

protected:
    PlayerRow();
    void draw() override;

private:
    Ref<DisplayObject> light_;
    Ref<Label> nick_;
};

} // namespace poker::chat
