#include "data/rewards/SystemSupport.h"

#include "sync/ISynchronizer.h"

namespace game {

SystemSupport::SupportType SystemSupport::getSupportType(std::string_view text) {
    SupportType type = SupportType::None;
    EnumUtil<SupportType>::TryParse(text, true, type);
    return type;
}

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
