#include "social/networks/Inputs.h"

#include "foundation/properties/ApplicationProperties.h"
#include "foundation/text/StringUtil.h"
#include "kernel/Error.h"

namespace poker::social {

const Text& need(const Text& value, const char* name) {
    if (!foundation::StringUtil::isTextValid(value)) throw Error(std::string(name) + " is invalid");
    return value;
}

Text registeredId(const foundation::ApplicationProperties& settings, const char* key) {
    const Text id = settings.hasProperty(key) ? settings.getProperty(key).text() : Text();
    return id == "0" ? Text() : id;
}

std::string pictureOf(const WallPost& post) {
    const Attachment* picture = post.getAttachmentById(0);
    if (!picture) throw Error("attachment is invalid");
    return picture->uri;
}

} // namespace poker::social
