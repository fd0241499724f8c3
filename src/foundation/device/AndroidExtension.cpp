#include "foundation/device/AndroidExtension.h"

#include "foundation/errors/Errors.h"
#include "kernel/Number.h"

namespace poker::foundation {

namespace {
Ref<IAndroidDevice> theDevice;
Maybe<int> theSdkInt;
} // namespace

void AndroidExtension::setDevice(Ref<IAndroidDevice> device) {
    theDevice = std::move(device);
    theSdkInt.reset();
}

int AndroidExtension::sdkInt() {
    if (!theSdkInt) {
        const Json answer = ask("getVersionCode");
        theSdkInt = answer.isNumber() ? toInt32(answer.number()) : 0;
    }
    return *theSdkInt;
}

Json AndroidExtension::ask(const char* operation, const Text& argument) {
    if (!theDevice) throw EnvironmentError(EnvironmentError::ONLY_ANDROID);
    return theDevice->call(operation, argument);
}
Text AndroidExtension::askText(const char* operation) {
    const Json answer = ask(operation);
    return answer.isText() ? answer.text() : Text();
}
bool AndroidExtension::askFlag(const char* operation) {
    const Json answer = ask(operation);
    return answer.isBool() && answer.flag();
}

} // namespace poker::foundation
