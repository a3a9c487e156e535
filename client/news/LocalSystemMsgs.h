#pragma once

#include <memory>
#include <string>
#include <utility>

#include "client/news/GetItemInfo.h"
#include "data/characters/levels/GainExpInfo.h"
#include "messages/system/SystemMsgBase.h"

namespace game {

class AvatarGuildSchema;

// What the client itself writes into the log of the character. It never travels.
class LocalSystemMsg : public NetMsg::SystemMsgBase {
public:
    void sync(ISynchronizer&) final {}
    static std::shared_ptr<LocalSystemMsg> of(const GetItemInfo& got); // one of those below
};

class LocalEnterBattleStateLog : public LocalSystemMsg {
public:
    std::string fieldId;

    explicit LocalEnterBattleStateLog(std::string field = {}) : fieldId(std::move(field)) {}
    const char* type() const override { return "LocalEnterBattleStateLog"; }
};

class LocalGetExpLog : public LocalSystemMsg {
public:
    GainExpInfo expGain;

    explicit LocalGetExpLog(const GainExpInfo& gain = {}) : expGain(gain) {}
    const char* type() const override { return "LocalGetExpLog"; }
};

// The things are the character's own: a line shows them as they are now.
class LocalGetItemLog : public LocalSystemMsg {
public:
    std::shared_ptr<ItemSchema> item;
    std::shared_ptr<TeamUniqueElementSchemaBase> feededTo; // the pet or vehicle that ate it at once, or null

    explicit LocalGetItemLog(const GetItemInfo& got = {}) : item(got.item), feededTo(got.fedTo) {}
    const char* type() const override { return "LocalGetItemLog"; }
};

class LocalGetMaterialLog : public LocalSystemMsg {
public:
    std::shared_ptr<MaterialSchema> mat; // with how many came

    explicit LocalGetMaterialLog(std::shared_ptr<MaterialSchema> stack = {}) : mat(std::move(stack)) {}
    const char* type() const override { return "LocalGetMaterialLog"; }
};

class LocalGetPetLog : public LocalSystemMsg {
public:
    std::shared_ptr<PetSchema> Pet;

    explicit LocalGetPetLog(std::shared_ptr<PetSchema> pet = {}) : Pet(std::move(pet)) {}
    const char* type() const override { return "LocalGetPetLog"; }
};

class LocalGetVehicleLog : public LocalSystemMsg {
public:
    std::shared_ptr<VehicleSchema> Vehicle;

    explicit LocalGetVehicleLog(std::shared_ptr<VehicleSchema> vehicle = {}) : Vehicle(std::move(vehicle)) {}
    const char* type() const override { return "LocalGetVehicleLog"; }
};

class LocalPvpLog : public LocalSystemMsg {
public:
    std::shared_ptr<AvatarGuildSchema> killer, victim;

    LocalPvpLog() = default;
    LocalPvpLog(std::shared_ptr<AvatarGuildSchema> by, std::shared_ptr<AvatarGuildSchema> whom)
        : killer(std::move(by)), victim(std::move(whom)) {}
    const char* type() const override { return "LocalPvpLog"; }
};

} // namespace game
