#include "foundation/storage/StorageManager.h"

#include "foundation/platform/SystemUtil.h"
#include "runtime/ItemStore.h"

namespace poker::foundation {

std::unique_ptr<ItemStore> openStore(std::string_view nameInBrowser) {
    if (SystemUtil::isAppRuntime()) return std::make_unique<EncryptedStore>();
    return std::make_unique<SharedObject>(nameInBrowser);
}

void StorageManager::attempt(const char* action, std::string_view key,
                             const std::function<void()>& work) const {
    try {
        work();
    } catch (...) {
        if (!safeMode) throw StorageError(std::string(action) + " property: '" + std::string(key) + "'");
    }
}

Maybe<std::string> StorageManager::read(std::string_view key) const {
    return openStore(name_)->getItem(key);
}
void StorageManager::write(std::string_view key, std::string_view text) const {
    openStore(name_)->setItem(key, text);
}

} // namespace poker::foundation
