#pragma once

#include <cstdint>
#include <string_view>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"

namespace game {

class ISynchronizer;

// A reward that changes what a character may do, such as more places in its bag.
class SystemSupport {
public:
    GAME_NESTED_ENUM(SupportType, None, ExpandInventory, ExpandWarehouse, OpenBattlePass, Subscribe)
    GAME_NESTED_ENUM(SrcType, ItemBuy, Reward)

    SupportType curType = SupportType::None;
    int32_t supportValueInt = 0;
    Text supportValueStr;
    SrcType srcTargetType = SrcType::ItemBuy;
    JSON_MEMBERS(curType, supportValueInt, supportValueStr, srcTargetType)

    // By name in any case, None for no such name.
    static SupportType getSupportType(std::string_view text);
    static bool IsSupportValueRequired(SupportType type);

    void sync(ISynchronizer& s);
};

} // namespace game
