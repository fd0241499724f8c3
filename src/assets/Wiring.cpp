/*
 * Adds the rows for pictures, resources and the change of language to the injector and the event
 * map.
 */
#include "foundation/Wiring.h"

#include "assets/AssetUtil.h"
#include "assets/locales/DeviceService.h"
#include "assets/locales/LocaleCommands.h"
#include "assets/pictures/ImageService.h"
#include "assets/resources/ResourceService.h"
#include "assets/resources/ResourcesModel.h"
#include "foundation/events/ApplicationEvent.h"

namespace poker::assets {

void wire(foundation::Wiring& to) {
    to.classes.singletons<ResourcesModel, ResourceService, DeviceService>();
    to.classes.map<IImageService>().toSingleton<ImageService>();
    // The manager comes from getInstance, so injected and direct users share one set of textures.
    to.classes.map<AssetUtil>().toInstance(&AssetUtil::getInstance);
    to.events.map(foundation::ApplicationEvent::CHANGE_LANGUAGE).toCommand<ChangeLanguageCommand>();
}

} // namespace poker::assets
