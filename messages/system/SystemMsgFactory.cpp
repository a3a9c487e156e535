/*
 * Writes a system message as its name followed by its fields, and reads it back by building the
 * class with that name and letting it read the rest.
 */
#include "messages/system/SystemMsgFactory.h"

#include "core/generic/FactoryByEnum.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"

namespace game::NetMsg {

std::unique_ptr<SystemMsgBase> SystemMsgFactory::create(const std::string& type) {
    using Factory = FactoryByEnum<std::string, SystemMsgBase>;
    // The initializer of a static local runs once, at the first call, so the classes are
    // registered before the lookup below.
    [[maybe_unused]] static const bool registered = [] {
        const auto typeOf = [](const SystemMsgBase& message) { return message.type(); };
        Factory::registerAll<ItemStrengthen, GetItem, GetPetVehicle, GetCollection, PkNotify, InfTowerScore>(
            typeOf);
        Factory::registerAll<FieldBossKilledNotify, DungeonSchedule, FieldBossSchedule, EventSchedule,
                             SeasonPhaseNotify>(typeOf);
        return true;
    }();
    return Factory::create(type);
}

void SystemMsgFactory::serialize(SystemMsgBase& message, ISynchronizer& s) {
    // A PkNotify, for example, goes out as type "PkNotify", then killer, then victim.
    Text type = message.type();
    s.sync("type", type);
    message.sync(s);
}

std::unique_ptr<SystemMsgBase> SystemMsgFactory::deserialize(ISynchronizer& s) {
    Text type;
    s.sync("type", type);
    std::unique_ptr<SystemMsgBase> message = create(type);
    // Without an object nothing knows which fields follow, so they stay unread.
    if (message) message->sync(s);
    return message;
}

} // namespace game::NetMsg
