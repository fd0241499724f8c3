#pragma once

#include <typeindex>
#include <unordered_map>
#include <vector>

#include "mvc/Mediator.h"
#include "mvc/Payload.h"

namespace poker {

// Gives each view its mediators: one for every mapping that it matches, in the order of the mappings.
//
//     mediators.map<PlaceView>().toMediator<PlaceViewMediator>();
//     mediators.map<IVideoPlaceView>().except<LobbyVideoPlaceView>().toMediator<VideoPlaceViewMediator>();
//
// A view matches by its class, a base class or an interface. The mediator has it injected under its own class
// and under the types that the mapping names.
class MediatorMap : public Object {
public:
    class Mapper {
    public:
        // Views that are of this type too.
        template <class T>
        Mapper also() && {
            types_.push_back({[](Object& view) { return dynamic_cast<T*>(&view) != nullptr; },
                              [](Object& view) { return payload(Ref<T>(dynamic_cast<T*>(&view))); }});
            return std::move(*this);
        }
        // But not those.
        template <class T>
        Mapper except() && {
            excluded_.push_back([](Object& view) { return dynamic_cast<T*>(&view) != nullptr; });
            return std::move(*this);
        }
        template <class M>
        void toMediator() && {
            create_ = [](Injector& injector) -> Ref<Mediator> { return injector.create<M>(); };
            map_->mappings_.push_back(std::move(*this));
            map_->matches_.clear();
        }

    private:
        friend class MediatorMap;
        explicit Mapper(MediatorMap* map) : map_(map) {}
        bool matches(Object& view) const;

        struct Type {
            bool (*matches)(Object& view);
            Payload (*offer)(Object& view);
        };
        MediatorMap* map_;
        std::vector<Type> types_;
        std::vector<bool (*)(Object& view)> excluded_;
        Ref<Mediator> (*create_)(Injector& injector) = nullptr;
    };

    template <class View>
    Mapper map() {
        return Mapper(this).also<View>();
    }

    // Every view that enters this stage gets its mediators, for as long as it is there.
    template <class Stage>
    void follow(Stage& stage) {
        stage.objectAdded.add(bind(this, &MediatorMap::mediate));
        stage.objectRemoved.add(bind(this, &MediatorMap::unmediate));
    }

    // Called as a view enters the stage, or earlier; a view that has its mediators gets no second set.
    void mediate(Object& view);
    // Called as it leaves.
    void unmediate(Object& view);

private:
    const std::vector<std::size_t>& matchesOf(Object& view);

    Inject<Injector> injector_;
    std::vector<Mapper> mappings_;
    std::unordered_map<std::type_index, std::vector<std::size_t>> matches_;
    std::unordered_map<Object*, std::vector<Ref<Mediator>>> mediators_;
};

} // namespace poker
