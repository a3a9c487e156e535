#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"

namespace game {

class GuildSchema;
class GuildUnionSchema;

// The requests for unions that the player's guild has sent or got.
class GuildUnionWidget : public WidgetBase {
public:
    GAME_NESTED_ENUM(SortType, All, Send, Receive) // which ones are listed

    Ref<Dropdown> sortMethod;
    Ref<SmartGrid> grid; // of GuildUnionItemWidget

    void Set(const List<uint64_t>& unionIdList);
    void UnionDataClear();

    void onCreate() override;
    COMPONENT

private:
    struct Entry {
        std::shared_ptr<GuildUnionSchema> request;
        std::shared_ptr<GuildSchema> guild; // the other one
        int32_t memberNum;
    };

    bool has(const std::vector<uint64_t>& unionIds) const;
    void load(const std::vector<uint64_t>& unionIds);
    void DataSort();

    std::vector<Entry> unionGuildDataList_;
    SortType sortType_ = SortType::All;
};

} // namespace game
