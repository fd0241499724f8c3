#pragma once

#include "display/Geometry.h"
#include "kernel/Object.h"

namespace poker {

class DisplayObject;
class Texture;

// Lets through what lies inside a rectangle or, with a texture, as much as the texture covers there. Each
// object has its own.
class Mask : public Object {
public:
    explicit Mask(Rectangle area, Ref<Texture> texture = {});
    ~Mask() override;

    const Rectangle& area() const noexcept { return area_; }
    const Ref<Texture>& texture() const noexcept { return texture_; }

    // From 0 to 1: only where the texture's alpha is above it does anything show. Moving it wipes a shape
    // open. Below 0, the default, the alpha itself is the share that shows.
    double threshold() const noexcept { return threshold_; }
    void setThreshold(double threshold);

private:
    friend class DisplayObject;
    void changed() const;

    Rectangle area_;
    Ref<Texture> texture_;
    double threshold_ = -1;
    Weak<DisplayObject> masked_;
};

} // namespace poker
