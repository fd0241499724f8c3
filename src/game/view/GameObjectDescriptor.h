#pragma once

#include <vector>

#include "game/view/IGameObjectDescriptor.h"
#include "game/view/MetaTable.h"
#include "mvc/Injector.h"

namespace poker::assets {
class AssetUtil;
}

namespace poker::game {

// Reads MetaTableConfig.json, whose units are those of its item "board": the whole felt.
class GameObjectDescriptor final : public Object, public IGameObjectDescriptor {
public:
    void init() override;
    // For a felt of this size.
    void init(std::string_view config, double tableWidth, double tableHeight);

    Ref<MetaTable> determinePreferredMetaTable(int placeCount, bool isVideo, bool isVip) override;
    const std::vector<Ref<MetaTable>>& tables() const noexcept { return tables_; }
    // Throws an ArgumentError when there is no such item.
    const Item& getItemDescriptionByName(std::string_view name) const;

private:
    Inject<assets::AssetUtil> pictures;
    double stageWidth_ = NAN; // that the tables are measured for
    std::vector<Item> items_;
    std::vector<Ref<MetaTable>> tables_;
};

} // namespace poker::game
