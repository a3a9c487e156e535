/*
 * Connects message classes with their builders by type name, and keeps the log of messages.
 * Builders register themselves when constructed. A container looks its builder up at each call, so
 * text and icon are made on demand and not stored with the entry.
 */
#include "client/news/SystemMsgStore.h"

#include <map>

#include "client/news/LocalSystemMsgs.h"
#include "core/time/TimeUtil.h"

namespace game {

// --- How they are shown ---

static std::map<std::string_view, const SystemMsgBuilderBase*>& builders() {
    // Being inside a function, the map exists before the first builder registers, whatever the
    // order in which static objects are constructed. Its keys are views, so the type names must
    // live as long as the map is used.
    static std::map<std::string_view, const SystemMsgBuilderBase*> builders;
    return builders;
}

SystemMsgBuilderBase::SystemMsgBuilderBase(const char* type) {
    // A second builder for the same type replaces the first.
    builders()[type] = this;
}

const SystemMsgBuilderBase* SystemMsgContainer::GetBuilder(std::string_view type) {
    const auto found = builders().find(type);
    return found == builders().end() ? nullptr : found->second;
}

SystemMsgContainer::SystemMsgContainer(Msg message, uint32_t time)
    : msg(std::move(message)), Time(time ? time : TimeUtil::GetCurrentUSec()) {}

std::string SystemMsgContainer::BuildString() const {
    const auto* const builder = GetBuilder(msg->type());
    return builder ? builder->BuildString(*msg) : "";
}
bool SystemMsgContainer::SetImage(Image* image) const {
    const auto* const builder = GetBuilder(msg->type());
    return builder && builder->SetImage(*msg, image);
}
void SystemMsgContainer::OnClick() const {
    if (const auto* const builder = GetBuilder(msg->type())) builder->OnClick(*msg);
}
void SystemMsgContainer::OnNoticed() const {
    if (const auto* const builder = GetBuilder(msg->type())) builder->OnNoticed(*msg);
}

// --- The log ---

void SystemMsgLog::add(std::shared_ptr<const NetMsg::SystemMsgBase> msg, uint32_t time) {
    if (!msg || !SystemMsgContainer::GetBuilder(msg->type())) return;
    const Entry entry = std::make_shared<SystemMsgContainer>(std::move(msg), time);
    logs_.Add(entry);
    // The entry is stored before listeners hear of it, so they find it in the log. The local
    // pointer keeps it alive for OnNoticed even if a listener clears the log.
    onLogAdded(*entry);
    entry->OnNoticed();
}

// --- What the client writes ---

std::shared_ptr<LocalSystemMsg> LocalSystemMsg::of(const GetItemInfo& got) {
    // The order decides when more than one is set: an item goes before a material, that before a
    // pet, and a vehicle is what remains.
    if (got.item) return std::make_shared<LocalGetItemLog>(got);
    if (got.mat) return std::make_shared<LocalGetMaterialLog>(got.mat);
    if (got.pet) return std::make_shared<LocalGetPetLog>(got.pet);
    return std::make_shared<LocalGetVehicleLog>(got.vehicle);
}

} // namespace game
