#pragma once

#include "kernel/Json.h"
#include "kernel/Promise.h"

namespace poker::social {

// The albums of a player's photos, where his network has them. Each answers as the network does.
class IPhotoAlbums {
public:
    virtual ~IPhotoAlbums() = default;
    virtual Promise<Json> getAlbums() = 0;
    virtual Promise<Json> createAlbum(const Text& name) = 0;
    virtual Promise<Json> photosGetUploadServer(int albumId) = 0;
    // What the upload has answered, with a caption.
    virtual Promise<Json> savePhotoToAlbum(const Json& data) = 0;
};

} // namespace poker::social
