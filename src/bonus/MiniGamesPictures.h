#pragma once

#include "kernel/Callback.h"
#include "mvc/Injector.h"

namespace poker {
class DirectCommandMap;
}

namespace poker::bonus {

// The pictures of the bonus games. They are loaded for whoever shows one, and go when nobody does any more.
class MiniGamesPictures final : public Object {
public:
    // They stay as long as somebody keeps what this returns. Calls back once they are there.
    Ref<Object> use(Callback<> onLoaded);

private:
    struct Use;
    void leave();
    void dispose();

    Inject<Injector> injector;
    Inject<DirectCommandMap> commands;
    int users_ = 0;
    int loads_ = 0;
};

} // namespace poker::bonus
