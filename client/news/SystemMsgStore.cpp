#include "client/news/SystemMsgStore.h"

#include <map>

#include "client/news/LocalSystemMsgs.h"
#include "core/time/TimeUtil.h"

namespace game {

// --- How they are shown ---

static std::map<std::string_view, const SystemMsgBuilderBase*>& builders() {
    static std::map<std::string_view, const SystemMsgBuilderBase*> builders;
    return builders;
}

SystemMsgBuilderBase::SystemMsgBuilderBase(const char* type) {
    builders()[type] = this;
}

const SystemMsgBuilderBase* SystemMsgBuilderBase::find(std::string_view type) {
    const auto found = builders().find(type);
    return found == builders().end() ? nullptr : found->second;
}

// --- The log ---

void SystemMsgLog::add(std::shared_ptr<const NetMsg::SystemMsgBase> msg, uint32_t time) {
    const SystemMsgBuilderBase* const builder = msg ? SystemMsgBuilderBase::find(msg->type()) : nullptr;
    if (!builder) return;
    const Entry entry = std::make_shared<SystemMsgContainer>(
        SystemMsgContainer{std::move(msg), time ? time : TimeUtil::GetCurrentUSec(), builder});
    logs_.Add(entry);
    onLogAdded(*entry);
    builder->OnNoticed(*entry->msg);
}

// --- What the client writes ---

std::shared_ptr<LocalSystemMsg> LocalSystemMsg::of(const GetItemInfo& got) {
    if (got.item) return std::make_shared<LocalGetItemLog>(got);
    if (got.mat) return std::make_shared<LocalGetMaterialLog>(got.mat);
    if (got.pet) return std::make_shared<LocalGetPetLog>(got.pet);
    return std::make_shared<LocalGetVehicleLog>(got.vehicle);
}

} // namespace game
