#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "kernel/Text.h"

namespace poker::social {

// A picture of a post: its address, or what the network calls it.
struct Attachment {
    static constexpr const char* TYPE_PHOTO = "photo";
    Text type;
    Text uri;
};

// What the player's friends in his network read of a success in the game.
struct WallPost {
    Text ownerId; // whose wall
    Text message = "";
    Text tags = "";
    Text appLink;

    void addAttachment(Attachment attachment) { attachments_.push_back(std::move(attachment)); }
    // None past the last one.
    const Attachment* getAttachmentById(std::size_t index) const {
        return index < attachments_.size() ? &attachments_[index] : nullptr;
    }

private:
    std::vector<Attachment> attachments_;
};

// Puts a post together; networks preset what is theirs. build() hands the post over, once.
//
//     builder.init().setMessage(text).addAttachment({Attachment::TYPE_PHOTO, picture}).build()
class WallPostBuilder {
public:
    WallPostBuilder& init() {
        post_.emplace();
        return *this;
    }
    WallPostBuilder& setMessage(const Text& message) { return set(&WallPost::message, message); }
    WallPostBuilder& setTags(const Text& tags) { return set(&WallPost::tags, tags); }
    WallPostBuilder& setOwnerId(const Text& id) { return set(&WallPost::ownerId, id); }
    WallPostBuilder& setAppLink(const Text& link) { return set(&WallPost::appLink, link); }
    WallPostBuilder& addAttachment(Attachment attachment) {
        post_.value().addAttachment(std::move(attachment));
        return *this;
    }
    std::optional<WallPost> build() { return std::exchange(post_, std::nullopt); }

private:
    WallPostBuilder& set(Text WallPost::* field, const Text& value) {
        post_.value().*field = value;
        return *this;
    }
    std::optional<WallPost> post_;
};

} // namespace poker::social
