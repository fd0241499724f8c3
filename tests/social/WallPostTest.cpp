#include "social/WallPost.h"

#include <gtest/gtest.h>

using namespace poker::social;

TEST(WallPost, isHandedOverOnceWithItsPicture) {
    WallPostBuilder builder;
    builder.init().setMessage("Level 5!").addAttachment({Attachment::TYPE_PHOTO, "level.png"});
    const auto post = builder.build();
    ASSERT_TRUE(post);
    EXPECT_EQ(post->message, "Level 5!");
    EXPECT_TRUE(post->ownerId.isNone());
    EXPECT_EQ(post->getAttachmentById(0)->uri, "level.png");
    EXPECT_FALSE(post->getAttachmentById(1));
    EXPECT_FALSE(builder.build());
}
