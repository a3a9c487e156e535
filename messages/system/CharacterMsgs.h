/*
 * Announcements about single characters, such as an item made stronger, a pet gained or a player
 * killed. They travel inside a SystemMsgNotify: SystemMsgFactory writes what type() returns, then
 * calls sync for the fields. When reading, it builds the class from that name and calls the same
 * sync to fill it, so one method fixes the format for both directions.
 */
#pragma once

#include "data/items/GradeType.h"
#include "data/items/ItemType.h"
#include "messages/system/SystemMsgBase.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game::NetMsg {

// What a character has achieved. avt is the character.

class ItemStrengthen : public SystemMsgBase {
public:
    std::shared_ptr<AvatarGuildSchema> avt;
    ItemType itemType = ItemType::None;
    int32_t strengthen = 0; // the item's new level

    // This is the name the class is registered under and the first thing written, so sender and
    // reader must agree on it.
    const char* type() const override { return "ItemStrengthen"; }
    void sync(ISynchronizer& s) override {
        s.sync("avt", avt);
        s.syncenum("itemType", itemType);
        s.sync("strengthen", strengthen);
    }
};

// Has the same three fields and keys as ItemStrengthen, so the name from type() is what tells the
// two apart.
class GetItem : public SystemMsgBase {
public:
    std::shared_ptr<AvatarGuildSchema> avt;
    ItemType itemType = ItemType::None;
    int32_t strengthen = 0;

    const char* type() const override { return "GetItem"; }
    void sync(ISynchronizer& s) override {
        s.sync("avt", avt);
        s.syncenum("itemType", itemType);
        s.sync("strengthen", strengthen);
    }
};

class GetPetVehicle : public SystemMsgBase {
public:
    // Tells both the way it was got and whether it is a pet or a vehicle. No other field here says
    // which of the two tables typeSid belongs to.
    GAME_NESTED_ENUM(GetMethod, NormalPet, NormalVehicle, CombinePet, CombineVehicle)

    std::shared_ptr<AvatarGuildSchema> avt;
    GradeType grade = GradeType::None;
    Text typeSid; // its row in the pet or vehicle table
    GetMethod getMethod = GetMethod::NormalPet;

    const char* type() const override { return "GetPetVehicle"; }
    void sync(ISynchronizer& s) override {
        s.sync("avt", avt);
        s.syncenum("grade", grade);
        s.sync("typeSid", typeSid);
        s.syncenum("getMethod", getMethod);
    }
};

// The collection is complete.
class GetCollection : public SystemMsgBase {
public:
    std::shared_ptr<AvatarGuildSchema> avt;
    int32_t collectionId = 0;

    const char* type() const override { return "GetCollection"; }
    void sync(ISynchronizer& s) override {
        s.sync("avt", avt);
        s.sync("collectionId", collectionId);
    }
};

// A player has killed another.
class PkNotify : public SystemMsgBase {
public:
    std::shared_ptr<AvatarGuildSchema> killer;
    std::shared_ptr<AvatarGuildSchema> victim;

    const char* type() const override { return "PkNotify"; }
    void sync(ISynchronizer& s) override {
        // Both characters have the same schema class, so the keys are what keeps killer and victim
        // from being mixed up.
        s.sync("killer", killer);
        s.sync("victim", victim);
    }
};

class InfTowerScore : public SystemMsgBase {
public:
    std::shared_ptr<AvatarGuildSchema> avt;
    int32_t stage = 0;

    const char* type() const override { return "InfTowerScore"; }
    void sync(ISynchronizer& s) override {
        s.sync("avt", avt);
        s.sync("stage", stage);
    }
};

} // namespace game::NetMsg
