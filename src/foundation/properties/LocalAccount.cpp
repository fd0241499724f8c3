#include "foundation/properties/LocalAccount.h"

#include <random>

#include "foundation/properties/ApplicationProperties.h"
#include "foundation/storage/StorageManager.h"
#include "mvc/ILogger.h"

namespace poker::foundation {

namespace {

// Like "TomivaLukedo48213": easy to read aloud, and drawn from more than 10^15.
std::string makeNickName() {
    std::random_device random;
    const auto oneOf = [&](std::string_view letters) {
        return letters[std::uniform_int_distribution<std::size_t>(0, letters.size() - 1)(random)];
    };
    std::string name;
    for (int syllable = 0; syllable < 6; ++syllable) {
        name += oneOf(syllable % 3 == 0 ? "BDKLMNRSTV" : "bdklmnrstv");
        name += oneOf("aeiou");
    }
    for (int digit = 0; digit < 5; ++digit)
        name += oneOf("0123456789");
    return name;
}

std::string installationNickName(ILogger& logger) {
    constexpr const char* KEY = "installation_nick_name";
    StorageManager storage("Installation", false);
    const auto attempt = [&](auto work) {
        try {
            work();
        } catch (const StorageError&) {
            logger.error("The local nickname can't be kept: {0}", currentError());
        }
    };
    Text name;
    attempt([&] { name = storage.getValue<Text>(KEY).value_or(Text()); });
    if (name.empty()) {
        name = makeNickName();
        attempt([&] { storage.setValue(KEY, name); });
    }
    return name;
}

} // namespace

void setLocalAccount(ApplicationProperties& properties, ILogger& logger) {
    properties.setProperty("socialNetType", "LOCAL");
    Text nickName;
    if (properties.hasProperty("localNickName")) nickName = properties.getProperty("localNickName").text();
    if (nickName.empty()) nickName = installationNickName(logger);
    properties.setProperty("localNickName", nickName);
}

} // namespace poker::foundation
