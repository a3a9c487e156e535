/*
 * Reads kinds of support from text and tells which of them need a value.
 */
#include "data/rewards/SystemSupport.h"

#include "core/generic/EnumUtil.h"
#include "core/text/TextUtil.h"
#include "sync/ISynchronizer.h"

namespace game {

// Walks the enum's own member table, so a new kind is found by its name without a change here. The
// text "none" and an unknown one give the same result.
SystemSupport::SupportType SystemSupport::getSupportType(std::string_view text) {
    for (const EnumMember& member : EnumUtil<SupportType>::table().members()) {
        if (equalsIgnoreCase(member.name, text)) return SupportType{member.value};
    }
    return SupportType::None;
}

// A new kind counts as needing no value until it is added here, as is the case for Subscribe.
bool SystemSupport::IsSupportValueRequired(SupportType type) {
    return type == SupportType::ExpandInventory || type == SupportType::ExpandWarehouse ||
           type == SupportType::OpenBattlePass;
}

void SystemSupport::sync(ISynchronizer& s) {
    s.syncenum("curType", curType);
    s.sync("supportValueInt", supportValueInt);
    s.sync("supportValueStr", supportValueStr);
    s.syncenum("srcTargetType", srcTargetType);
}

} // namespace game
