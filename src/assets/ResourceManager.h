#pragma once

#include <map>

#include "display/Image.h"
#include "kernel/Error.h"
#include "kernel/EventDispatcher.h"
#include "kernel/Signal.h"
#include "mvc/ILogger.h"

namespace poker::assets {

// What happens to the manager's queue.
class ResourceEvent : public DataEvent {
public:
    using DataEvent::DataEvent;
    static constexpr EventName<ResourceEvent> COMPLETE{"complete"};
    static constexpr EventName<ResourceEvent, double> PROGRESS{"progress"}; // from 0 to 1
};

// All textures, by name: single pictures and the parts of atlases.
class ResourceManager : public EventDispatcher {
public:
    // Pixels of a texture for one unit of the stage: 1, 2 or 3.
    double scaleFactor() const noexcept { return scaleFactor_; }
    void setScaleFactor(double factor) noexcept { scaleFactor_ = factor; }
    Ref<ILogger> logger;

    // Throws an Error that names the texture when there is none.
    Ref<Texture> getTexture(std::string_view name) const;
    bool hasTexture(std::string_view name) const { return static_cast<bool>(find(name)); }
    bool hasTextureAtlas(std::string_view name) const { return atlases_.contains(name); }

    // A texture that a name stood for lives on in the images that show it.
    void addTexture(const std::string& name, Ref<Texture> texture);
    // The description lists the parts of the picture.
    void addTextureAtlas(const std::string& name, const Ref<Texture>& sheet, std::string_view description);
    // Makes letters on a picture known to texts, by the font's name.
    void addBitmapFont(const std::string& name, const Ref<Texture>& sheet, std::string_view description);
    void removeTexture(std::string_view name);
    void removeTextureAtlas(std::string_view name);

    // A file to be loaded under a name: a picture, or what describes the parts or the letters on one
    // (its name ends in "_xml" or "_fnt").
    void enqueue(const std::string& name, const std::string& file);
    // Begins to read a file that will be queued soon. What nobody queues within a minute is let go.
    void readAhead(const std::string& file);
    // Loads what was queued, beside the loop. A file that can't be read is reported, and the rest goes on.
    void loadQueue(Callback<ResourceManager&> onComplete, Callback<const std::string&> onError = {},
                   Callback<double> onProgress = {});

    // The middle fifth of a texture stretches, unless another part is named.
    const Rectangle& getDefaultScale9Rect(const std::string& name);
    const Rectangle& getDefaultScale3Rect(const std::string& name);
    Ref<Image> getScale9Image(const std::string& name, Maybe<Rectangle> grid = {});
    Ref<Image> getScale3Image(const std::string& name, Maybe<Rectangle> grid = {});

    // The tile behind the screens, drawn for each platform.
    Ref<Texture> getTileTextureForPlatform() const;
    Ref<Texture> getLocaleIconTexture(const std::string& code) const { return getTexture("Locale_" + code); }

private:
    struct Queue;
    struct Reading;
    Ref<Texture> find(std::string_view name) const;
    Ref<Reading> read(const std::string& file);
    void loadNext(const Ref<Queue>& queue);
    void take(Queue& queue, const std::string& name, Reading& file);

    double scaleFactor_ = 1;
    std::map<std::string, Ref<Texture>, std::less<>> textures_;
    std::map<std::string, std::map<std::string, Ref<Texture>, std::less<>>, std::less<>> atlases_;
    std::vector<std::pair<std::string, std::string>> queued_;
    std::map<std::string, Ref<Reading>> ahead_; // by file
    std::map<std::string, Rectangle> scale9Rects_;
    std::map<std::string, Rectangle> scale3Rects_;
};

} // namespace poker::assets
