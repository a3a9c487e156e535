/*
 * Three requests that work on one pet, named by petId, with their replies. What is spent goes
 * along in the request: material records for GivePet, item types for the other two. Each reply
 * brings a PetSchema record of a pet, and those of StrengthenPet and PromotePet also say whether
 * it succeeded.
 */
#pragma once

#include "data/items/ItemType.h"
#include "messages/base/NetMsgBase.h"
#include "messages/base/NetMsgResponse.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"

namespace game::NetMsg {

// The client sends none of these.

class GivePet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;
    List<std::shared_ptr<MaterialSchema>> materials;

    void doSync(ISynchronizer& s) override {
        s.sync("petId", petId);
        s.sync("materials", materials);
    }
};

class GivePet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<PetSchema> petInfo;

    void doSync(ISynchronizer& s) override { s.sync("petInfo", petInfo); }
};

class StrengthenPet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;
    List<ItemType> stones;

    void doSync(ISynchronizer& s) override {
        s.sync("petId", petId);
        // The elements are enum values, so the list goes through syncenum and not through sync as
        // the ids and records do.
        s.syncenum("stones", stones);
    }
};

class StrengthenPet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<PetSchema> pet;
    // Starts as false, so a reply counts as a failure until this is set.
    bool success = false;

    void doSync(ISynchronizer& s) override {
        s.sync("pet", pet);
        s.sync("success", success);
    }
};

class PromotePet : public NetMsgBase {
public:
    class Result;

    uint64_t petId = 0;
    // Must not be mixed up with petId: both are plain uint64_t, and the compiler would not notice
    // a swap.
    uint64_t composePetId = 0; // the pet that is used up
    List<ItemType> stones;

    void doSync(ISynchronizer& s) override {
        s.sync("petId", petId);
        s.sync("composePetId", composePetId);
        s.syncenum("stones", stones);
    }
};

class PromotePet::Result : public NetMsgResponse {
public:
    using NetMsgResponse::NetMsgResponse;

    std::shared_ptr<PetSchema> pet;
    bool success = false;
    List<std::shared_ptr<MaterialSchema>> returnStones;

    void doSync(ISynchronizer& s) override {
        s.sync("pet", pet);
        s.sync("success", success);
        s.sync("returnStones", returnStones);
    }
};

} // namespace game::NetMsg
