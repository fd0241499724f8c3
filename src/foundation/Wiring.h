#pragma once

#include "mvc/Context.h"

namespace poker::theme {
class Look;
}

namespace poker::foundation {

// How the subsystems dress their own controls, once the main pictures are there.
class Looks final : public Object {
public:
    using Dress = void (*)(theme::Look& look);
    void add(Dress dress) { rows_.push_back(dress); }
    const std::vector<Dress>& rows() const noexcept { return rows_; }

private:
    std::vector<Dress> rows_;
};

// What a subsystem brings to the program: which class stands for what, which event starts what, which view
// has which mediator. Its file Wiring.cpp has a function that adds the rows:
//
//     void wire(foundation::Wiring& to) { to.classes.map<BonusService>().toSingleton(); }
//
// Rows only say what there is. Objects are made once all rows are there.
struct Wiring {
    Injector& classes;
    EventCommandMap& events;
    MediatorMap& views;
    Looks& looks;
};

} // namespace poker::foundation
