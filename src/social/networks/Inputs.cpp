#include "social/networks/Inputs.h"

#include "foundation/text/StringUtil.h"
#include "kernel/Error.h"
#include "runtime/HostingPage.h"

namespace poker::social {

const Text& need(const Text& value, const char* name) {
    if (!foundation::StringUtil::isTextValid(value)) throw Error(std::string(name) + " is invalid");
    return value;
}

std::string pictureOf(const WallPost& post) {
    const Attachment* picture = post.getAttachmentById(0);
    if (!picture) throw Error("attachment is invalid");
    return picture->uri;
}

Text pageParameter(const std::string& name) {
    const Ref<HostingPage>& page = HostingPage::current();
    if (!page) return {};
    const auto found = page->parameters.find(name);
    return found == page->parameters.end() ? Text() : Text(found->second);
}

} // namespace poker::social
