#pragma once

#include "mvc/Context.h"

// Which class stands for what, which event starts what, which view has which mediator. A feature adds its
// rows.
namespace poker::application {

// What keeps the player's data, and needs no screen.
void mapPlayerServices(Injector& to);

class ServicesConfig : public Object {
public:
    void configure();

private:
    Inject<Injector> injector;
};

class CommandsConfig : public Object {
public:
    void configure();

private:
    Inject<EventCommandMap> events;
};

class MediatorsConfig : public Object {
public:
    void configure();

private:
    Inject<MediatorMap> mediators;
};

} // namespace poker::application
